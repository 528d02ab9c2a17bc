import { BuildConfig } from '@/config'
import type { PaymentParams } from '@/types/wallet'
import { keepFocus } from './dom'
import { addLayer } from './leaving'
import { topPage } from './pages'
import { storage } from './storage'

/** A purchase in the phone's own store, which keeps it until it is finished. */
export interface Transaction {
  id: string
  state: 'purchased' | 'failed' | 'pending'
  productid: string
  /** The number of the order that it pays. */
  username: string
}

export interface AppStore {
  init(): Promise<void>
  /** Those of the named products that can be bought. */
  products(ids: string[]): Promise<{ productid: string }[]>
  /** The transactions that are not finished: those of one order, or all. */
  restore(username: string | null): Promise<Transaction[]>
  finish(transaction: Transaction): Promise<void>
}

interface NativePayment {
  /** Resolves once the provider says that the order is paid: with the transaction when the phone's store sold it. Its error says "cancel" when the user gave up. */
  request(params: PaymentParams): Promise<Transaction | null>
  appStore: AppStore
}

declare global {
  /** Given by a packaged app. */
  var qarvelPayment: NativePayment | undefined
}

/** Shows the provider's web page over the app until it reports what became of the order. */
function payOnPage(address: URL): Promise<string> {
  const frame = document.createElement('iframe')
  frame.src = address.href
  frame.title = '支付'
  frame.className = 'payment'
  frame.style.cssText = 'position:absolute;inset:0;z-index:4200;width:100%;height:100%;border:0'
  // The way out when the provider's page does not load.
  const close = document.createElement('button')
  close.type = 'button'
  close.textContent = '返回'
  close.style.cssText =
    'position:absolute;top:env(safe-area-inset-top);left:0;z-index:4200;min-width:64px;height:44px;border-radius:0 0 12px;background:rgb(0 0 0 / 60%);color:#fff;font-size:16px'
  const below = topPage()?.element?.parentElement ?? document.body
  const giveBack = keepFocus()
  return new Promise<string>(resolve => {
    const end = (outcome: string) => {
      window.removeEventListener('message', hear)
      removeLayer()
      frame.remove()
      close.remove()
      giveBack()
      resolve(outcome)
    }
    const hear = ({ source, origin, data }: MessageEvent) => {
      if (source === frame.contentWindow && origin === address.origin && data?.payment)
        end(String(data.payment))
    }
    const leave = () => end('cancelled')
    const removeLayer = addLayer(leave)
    close.addEventListener('click', leave)
    window.addEventListener('message', hear)
    below.append(frame, close)
  })
}

const KEY = 'app-store'
const unfinished = (): Transaction[] => JSON.parse(storage.get(KEY) ?? '[]')
const keep = (transactions: Transaction[]) => storage.set(KEY, JSON.stringify(transactions))

/** In a browser an order is paid on a web page, when the server offers one. */
const browserPayment: NativePayment = {
  async request({ provider, orderInfo, outTradeNo }) {
    const { page, productid = '' } = typeof orderInfo === 'object' ? orderInfo : {}
    if (typeof page !== 'string') throw new Error(`${provider} is not at hand in a browser`)
    const outcome = await payOnPage(new URL(page, BuildConfig.baseUrl))
    if (outcome === 'cancelled') throw new Error('cancelled by the user')
    if (outcome === 'failed') throw new Error('the payment failed')
    if (provider !== 'appleiap') return null
    const transaction: Transaction = { id: outTradeNo, state: 'purchased', productid, username: outTradeNo }
    keep([...unfinished(), transaction])
    return transaction
  },
  appStore: {
    init: async () => {},
    products: async ids => ids.map(productid => ({ productid })),
    restore: async username => unfinished().filter(found => !username || found.username === username),
    finish: async ({ id }) => keep(unfinished().filter(found => found.id !== id)),
  },
}

export const { request: requestPayment, appStore } = globalThis.qarvelPayment ?? browserPayment
