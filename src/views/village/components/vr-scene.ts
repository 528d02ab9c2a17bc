/** The scene that a manager is about to look at, handed to its page: a link alone must not show other sites in the app. */
let handedOver = ''

export const handOver = (url: string) => void (handedOver = url)

/** The manager has just chosen to see this address. Only the first question gets a yes. */
export function wasHandedOver(url: string): boolean {
  const isSame = !!url && url === handedOver
  handedOver = ''
  return isSame
}
