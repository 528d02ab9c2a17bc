import { api } from '@/api'
import { indicate } from '@/platform/feedback'
import { topPage } from '@/platform/pages'
import { appStore, type Transaction } from '@/platform/payment'
import { $cache } from '@/utils/cache'
import { session } from '@/utils/session'
import { twoDigits } from '@/utils/time'

const numbers = (count: number) => Array.from({ length: count }, (_, i) => twoDigits(i + 1))

/** The goods that the app sells through Apple. */
export const iapProductIds = [
  ...numbers(10).map(number => `qrvlreward${number}`),
  ...numbers(6).map(number => `qrvl.clan.coin.01${number}`),
]

/** Which account started an order on this phone: all of them share the phone's purchases. */
const STARTERS = 'app-store-orders'
const starters = () => $cache.get<Record<string, number>>(STARTERS) ?? {}

export const rememberStarter = (outTradeNo: string) =>
  $cache.set(STARTERS, { ...starters(), [outTradeNo]: session.user?.id })

export async function finishTransaction(transaction: Transaction) {
  await appStore.finish(transaction)
  const { [transaction.username]: _, ...others } = starters()
  $cache.set(STARTERS, others)
}

/** Brings one purchase to its end, as far as that is possible now. What the server has not taken in stays for the next time. */
async function close(transaction: Transaction, open: boolean) {
  const { state, username } = transaction
  if (open) {
    if (state === 'pending') return
    if (state === 'purchased' && (await api.payment.confirm(username, transaction)).msg !== 1) return
  } else if ((starters()[username] ?? session.user?.id) !== session.user?.id) {
    return
  }
  await finishTransaction(transaction)
}

/** Ends the purchases that were paid while nobody could confirm them. */
export async function restoreOrder(username: string | null = null) {
  if (!session.hasLogin) return
  // Nobody has asked for it: the page can be used meanwhile.
  const stop = indicate({ title: '正在检测已支付且未关闭的订单...', page: topPage() })
  try {
    const transactions = await appStore.restore(username)
    if (!transactions.length) return
    const reply = await api.payment.undone(3, username)
    if (reply.msg !== 1) return
    for (const transaction of transactions)
      await close(transaction, !!reply.data?.some(order => order.outTradeNo === transaction.username))
  } catch (error) {
    console.error('restore purchases', error)
  } finally {
    stop()
  }
}
