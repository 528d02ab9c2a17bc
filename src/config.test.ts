/*
 * Imports the config anew for each server setting and checks the API address built from it.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => void vi.unstubAllEnvs())

test.each([
  ['', 'http://localhost:3000/app/api'],
  ['https://api.example.com', 'https://api.example.com/app/api'],
  ['https://api.example.com/', 'https://api.example.com/app/api'],
])('the server %o is asked at %s', async (setting, address) => {
  vi.stubEnv('VITE_BASE_URL', setting)
  // `BuildConfig` reads the environment once, on import; a cached module would keep the former
  // host.
  vi.resetModules()
  const { BuildConfig } = await import('./config')
  expect(`${BuildConfig.baseUrl}/app/api`).toBe(address)
})
