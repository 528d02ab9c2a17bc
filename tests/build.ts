import { build } from 'vite'

/** The browser tests run the app as it ships. */
export default async function setup() {
  await build({ logLevel: 'warn' })
}
