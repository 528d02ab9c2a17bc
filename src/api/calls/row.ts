import type { api } from '@/api'
import type { RequestOptions } from '@/types/common'

/**
 * A call of one operation and the request that must leave for it.
 * Every file of this folder but this one is a default-exported list of them, which `api.test.ts` runs:
 *
 *     { module: 'project', call: () => api.project.auth(5), request: 'POST /project/auth', body: { projectId: 5 } }
 */
export interface CallRow {
  module: keyof typeof api
  call: () => Promise<unknown>
  /**
   * Verb and address with its query, in any order: 'GET /village/history?key=&pageIndex=1&pageSize=3'.
   * Paths lie under the API base; anything outside it is written with its host. Chinese may stand as it is.
   */
  request: string
  /** What the body holds after missing values were dropped; left out when there is none. */
  body?: unknown
  /** The request options that are given; left out when there are none. */
  custom?: RequestOptions
}

/** A record with the few fields that a row needs, for operations that pass records on whole. */
export const some = <T>(fields: Partial<NoInfer<T>>) => fields as T

type Row = [call: CallRow['call'], request: string, body?: unknown]

/** The calls of one module, a line each. */
export const rows = (module: CallRow['module'], list: Row[], custom?: CallRow['custom']): CallRow[] =>
  list.map(([call, request, body]) => ({ module, call, request, body, custom }))
