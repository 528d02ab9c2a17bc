import type { Replies } from '@/api/content'
import { accounts, faceOf } from '../../base/accounts'
import { refuse, type Call, type Operations } from '../../base/operations'
import { wholeName } from '../../family/life'
import { openItem, pledgesOf, type PledgeRow } from './records'

/** A donor's picture: the account's own, but not for the relatives whom its user has entered. */
export function donorPicture({ db }: Call, { userId, name }: PledgeRow) {
  const account = db(accounts).get(userId)
  const { firstName = '', realName = '' } = account?.profile ?? {}
  const isOwn = [account?.nickName, wholeName(firstName, realName)].includes(name)
  return faceOf(db, isOwn ? userId : 0).photo
}

function donationList(call: Call) {
  const { int } = call
  const campaign = openItem(call)
  const floor = Number(campaign.donation?.minRankingAmount ?? 0)
  const all = pledgesOf(call, campaign.id)
  const received = all.filter(({ confirmAmount }) => confirmAmount)
  const rows =
    [
      all,
      received.filter(row => row.confirmAmount >= floor).sort((a, b) => b.confirmAmount - a.confirmAmount),
      received,
    ][int('type')] ?? all
  const end = int('pageIndex') * int('pageSize')
  return {
    // Managers read the donors' phones in lists of their own.
    list: rows.slice(end - int('pageSize'), end).map(pledge => {
      const { userId: _, ...row } = pledge
      return { ...row, phone: '', avatar: donorPicture(call, pledge) }
    }),
    hasNextPage: end < rows.length,
  }
}

export default {
  'GET /content/donation/:id': call => openItem(call).donation ?? refuse('没有捐款信息'),
  'GET /content/donation/list': donationList,
} satisfies Operations<Replies>
