import { refuse } from './operations'

const LOOPBACK = /^(::1|(::ffff:)?127(\.\d+){3})$/
/** Here a proxy on this machine names for whom it asks. */
const PASSED_ON = ['forwarded', 'x-forwarded-for', 'x-real-ip']

/**
 * Refuses calls that don't come from this machine. Whoever reads the SMS codes can sign in as anybody, and with `--host` the whole
 * network reaches the server. A page of another site, open in the developer's browser, calls from this machine as well.
 */
export function needDeveloper({ url, headers }: Request, sender: string) {
  const isHere = LOOPBACK.test(sender) && !PASSED_ON.some(name => headers.has(name))
  const { origin } = new URL(url)
  if (!isHere || (headers.get('origin') ?? origin) !== origin) refuse('开发页面只能在运行服务器的电脑上使用')
}
