import { api } from '@/api'
import type { DonationPledge, DonationQuery } from '@/types/content'
import { dataOf, refuse } from '@/utils/reply'

/** The first donations of a campaign, as a kind of list holds them. */
export async function donations(id: number, type: DonationQuery['type'], pageSize = 9999) {
  return dataOf(await api.content.donationList({ id, type, pageIndex: 1, pageSize })).list ?? []
}

/** A typed amount without its sign and its parts of a cent. */
export const cutToCents = (typed: string) => typed.replace('-', '').replace(/(\.\d\d)\d+$/, '$1')

/** An amount to the cent, or 0 for what is none. */
export function amountOf(typed: string) {
  const amount = /^\s*\d*\.?\d{0,2}\s*$/.test(typed) ? Number(typed) : 0
  return Math.round(amount * 100) / 100 || 0
}

/** An account's number as it stands on a bank card, so that it can be compared and copied by hand. */
export const inFours = (number: string) => number.replace(/\s/g, '').replace(/\d{4}(?=\d)/g, '$& ')

/** Yuan without the leftovers of binary fractions. */
export const exact = (yuan: number) => Math.round(yuan * 100) / 100

/** Refuses to go on with a pledge that is no longer what the user sees: it may have been raised or audited since. */
export async function checkSeen(
  { amount, confirmAmount }: DonationPledge,
  read: () => Promise<DonationPledge>,
) {
  const now = await read()
  if (now.amount !== amount || now.confirmAmount !== confirmAmount) refuse('捐款金额有变化，请核对后再提交')
}

export const statusOf = ({ status }: DonationPledge) => (status ? '追加待审核' : '未完成')
