/** The server operations that the app names: a module for each area, keyed by its file name. Each loads with the pages that use it. */
export * as api from './modules'
