declare global {
  /** Given by a packaged app: WeChat's customer-service chat of an enterprise. */
  var qarvelService: { open(corpId: string, url: string): Promise<unknown> } | undefined
}

/** Opens the enterprise's chat in WeChat. Resolves with false where there is no WeChat, as in a browser. */
export async function openService(corpId: string, url: string): Promise<boolean> {
  if (!globalThis.qarvelService) return false
  await globalThis.qarvelService.open(corpId, url)
  return true
}
