import { refuse } from './operations'

/** How this machine calls itself: as a sender, and in an address. */
const HERE = /^(localhost|::1|\[::1\]|(::ffff:)?127(\.\d+){3})$/
/** A proxy on this machine calls from here as well. In these it names the caller, or else keeps the address that was called. */
const PASSED_ON = ['forwarded', 'x-forwarded-for', 'x-real-ip']

/**
 * Refuses calls that don't come from this machine. Whoever reads the SMS codes can sign in as anybody, and with `--host` the
 * whole network reaches the server. A page of another site, open in the developer's browser, calls from this machine as well.
 */
export function needDeveloper({ url, headers }: Request, sender: string) {
  const { hostname, origin } = new URL(url)
  const isHere = HERE.test(sender) && HERE.test(hostname) && !PASSED_ON.some(name => headers.has(name))
  if (!isHere || (headers.get('origin') ?? origin) !== origin) refuse('开发页面只能在运行服务器的电脑上使用')
}
