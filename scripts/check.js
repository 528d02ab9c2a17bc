// Types, lint and unit tests, side by side. Each says its piece once it has ended.
import { spawn } from 'node:child_process'

const checks = ['vue-tsc --noEmit', 'eslint . --max-warnings 0', 'vitest run']

const run = command =>
  new Promise(resolve => {
    const check = spawn(`npx ${command}`, { shell: true })
    const said = []
    for (const stream of [check.stdout, check.stderr]) stream.on('data', text => said.push(text))
    check.on('error', error => said.push(Buffer.from(String(error))))
    check.on('close', status => {
      process.stdout.write(
        Buffer.concat([Buffer.from(`\n> ${command}${status === 0 ? '' : ' failed'}\n`), ...said]),
      )
      resolve(status === 0)
    })
  })

const passed = await Promise.all(checks.map(run))
process.exit(passed.every(Boolean) ? 0 : 1)
