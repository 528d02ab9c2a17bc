declare global {
  /** Given by a packaged app. */
  var qarvelWeixin: { code(): Promise<string> } | undefined
}

/** The code with which the server asks WeChat who the user is. Rejects where there is no WeChat, as in a browser. */
export const weixinCode = async (): Promise<string> => {
  if (!globalThis.qarvelWeixin) throw new Error('WeChat is not at hand')
  return globalThis.qarvelWeixin.code()
}
