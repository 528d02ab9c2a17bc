import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome']
const places = [
  ...(process.env.PATH ?? '').split(delimiter).flatMap(folder => names.map(name => join(folder, name))),
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  ...['Google\\Chrome\\Application\\chrome.exe', 'Microsoft\\Edge\\Application\\msedge.exe'].flatMap(file =>
    ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].map(folder => `${process.env[folder]}\\${file}`),
  ),
]

function runnable(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The browser on this machine: the one that CHROMIUM names, or the first on the PATH. */
export const findChromium = () => process.env.CHROMIUM || places.find(runnable)

/** Finds a browser, or installs Debian's when that is possible. */
export function needChromium() {
  const found = findChromium()
  if (found) return found
  if (process.getuid?.() === 0 && runnable('/usr/bin/apt-get')) {
    console.log('No Chromium found: installing it with apt-get.')
    const apt = (...args) =>
      execFileSync('apt-get', ['-qq', ...args], {
        stdio: ['ignore', 'ignore', 'inherit'],
        env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      })
    apt('update')
    apt('install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk')
    const installed = findChromium()
    if (installed) return installed
  }
  console.error(
    'The browser tests need Chromium or Chrome: install one, or name it in the variable CHROMIUM.',
  )
  process.exit(1)
}
