import { resolve } from 'node:path'
import { build } from 'vite'

/** The browser tests run the app as it ships, so its libraries must not take this for a test. */
export default async function setup() {
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = 'production'
  const server = resolve('node_modules/.server')
  await Promise.all([
    build({ logLevel: 'warn' }),
    build({
      logLevel: 'warn',
      build: { ssr: 'tests/server.ts', outDir: server, emptyOutDir: true, copyPublicDir: false },
    }),
  ])
  process.env.NODE_ENV = NODE_ENV
  process.env.QARVEL_SERVER = `${server}/server.js`
}
