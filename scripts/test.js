// Everything that must hold before a change lands: types, lint, unit tests, the build, and the app in a real browser.
import { spawnSync } from 'node:child_process'
import { needChromium } from './chromium.js'

const env = { ...process.env, CHROMIUM: needChromium() }

for (const script of ['check', 'test:browser']) {
  const { status } = spawnSync(`npm run --silent ${script}`, { shell: true, stdio: 'inherit', env })
  if (status !== 0) process.exit(status ?? 1)
}
