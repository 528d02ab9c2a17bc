import { webAddress } from '@/utils/links'

export interface VrContext {
  token: string
  platform: string
  /** The page that shows the scene. */
  returnUrl: string
  title: string
  hallId?: number
}

/**
 * The address of a VR work with what its page needs to know. It is added as text, since the query may stand behind a "#".
 * Pages of others get the address as it is, and no token.
 */
export function vrAddress(url: string, { token, platform, returnUrl, title, hallId }: VrContext): string {
  if (!webAddress(url)?.embed) return url
  const values = {
    token,
    platform,
    returnUrl: encodeURIComponent(returnUrl),
    vrtitle: encodeURIComponent(title),
    ...(hallId && { hid: hallId }),
  }
  return (
    url +
    Object.entries(values)
      .map(([key, value]) => `&${key}=${value}`)
      .join('')
  )
}
