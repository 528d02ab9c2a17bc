import { build } from 'vite'

/** The browser tests run the app as it ships, so its libraries must not take this for a test. */
export default async function setup() {
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = 'production'
  await build({ logLevel: 'warn' })
  process.env.NODE_ENV = NODE_ENV
}
