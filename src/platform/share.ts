import { copyText } from './clipboard'

/** A card for the platform's share service. Browsers use its title, summary and link. */
export interface ShareRequest {
  provider: string
  type: number
  scene: string
  title: string
  summary: string
  href: string
  imageUrl: string
  miniProgram: { id: string; path: string; type: number; webUrl: string }
}

interface NativeShare {
  providers(): Promise<string[]>
  share(request: ShareRequest): Promise<unknown>
}

declare global {
  /** Given by a packaged app. */
  var qarvelShare: NativeShare | undefined
}

/** The apps that can be shared to. A browser does not say: it shows its own list when sharing, or the link is copied. */
export const shareProviders = async (): Promise<string[]> =>
  globalThis.qarvelShare?.providers() ?? (globalThis.navigator ? ['weixin', 'qq', 'sinaweibo'] : [])

/** Resolves with what happened, so that the user can be told when the link was only copied. */
export async function shareTo(request: ShareRequest): Promise<'shared' | 'copied'> {
  if (globalThis.qarvelShare) {
    await globalThis.qarvelShare.share(request)
    return 'shared'
  }
  const { title, summary: text, href: url } = request
  if (navigator.share) {
    await navigator.share({ title, text, url })
    return 'shared'
  }
  if (await copyText(url)) return 'copied'
  throw new Error('nothing to share with')
}
