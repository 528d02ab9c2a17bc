import type { Replies } from '@/api/contribution'
import { ContentType, PledgeStatus, type DonationPledge } from '@/types/content'
import { refuseOnce } from '../../base/edits'
import {
  forUsers,
  limitedText,
  needVoice,
  ok,
  refuse,
  sentRecords,
  type Call,
  type Operations,
} from '../../base/operations'
import { stamp } from '../../base/time'
import { tell, tellDeciders } from '../../family/requests'
import { donorPicture } from './donations'
import {
  managesItem,
  openItem,
  pledges,
  pledgesOf,
  standingPledge,
  type ContentRow,
  type PledgeRow,
} from './records'

const campaign = (call: Call, id: number) => {
  const item = openItem(call, id)
  return item.contentType === ContentType.donation ? item : refuse('捐款活动不存在')
}

/** Sums of larger amounts would lose their cents. */
const MOST = 1e10

/** An amount as it was typed, in yuan and to the cent. */
function amountOf(typed: unknown, least: number) {
  const text = String(typed).trim()
  const amount = /^[\d.]+$/.test(text) ? Math.round(Number(text) * 100) / 100 : NaN
  return amount >= least && amount <= MOST ? amount : refuse('请输入正确的金额')
}
const CENT = 0.01

/** The amount of a pledge. Only the campaign's managers may enter less than it asks for. */
function pledgedAmount(call: Call, item: ContentRow, typed: unknown) {
  const amount = amountOf(typed, CENT)
  const least = Number(item.donation?.minAmount) || 0
  return amount >= least || managesItem(call, item) ? amount : refuse(`每笔捐款不能少于${least}元`)
}

function show(call: Call, row: PledgeRow): DonationPledge {
  const { userId: _, ...pledge } = row
  return { ...pledge, photo: donorPicture(call, row) }
}

function list(call: Call, wanted: (row: PledgeRow) => boolean) {
  const { id } = campaign(call, call.int('id'))
  const rows = pledgesOf(call, id).filter(wanted)
  return ok(rows.map(row => show(call, row)))
}

/** A pledge of a campaign that the caller looks after, or the caller's own. */
function pledge(call: Call, own = false) {
  const row = call.db(pledges).get(call.int('id')) ?? refuse('捐款信息不存在或已删除')
  const item = campaign(call, row.newsId)
  const isOwn = own && row.userId === call.user.id
  return isOwn || managesItem(call, item) ? row : refuse('您没有捐款管理权限', 405)
}

function tellManagers(call: Call, { newsId, name }: PledgeRow, gift: string) {
  const item = campaign(call, newsId)
  tellDeciders(call, item.projectId ?? 0, manager => managesItem(manager, item), {
    title: '捐款登记',
    content: `${name}为「${item.content}」${gift}元，收到后请选中这笔，点“审核”。`,
    page: `/content/donation-manage?id=${newsId}`,
  })
}

function tellDonor(call: Call, { newsId, userId, name }: PledgeRow, outcome: string) {
  const item = campaign(call, newsId)
  tell(call, item.projectId ?? 0, userId, {
    title: '捐款登记',
    content: `${name}为「${item.content}」登记的捐款${outcome}。`,
    page: `/content/notice-details?id=${newsId}`,
  })
}

/** How many people one form can name: the managers hear of each. */
const MOST_GIVERS = 100

export default {
  'POST /contribution/add': forUsers(call => {
    needVoice(call)
    const rows = sentRecords<Record<string, unknown>>(call.body)
    if (!rows.length) refuse('请输入捐款人姓名')
    if (rows.length > MOST_GIVERS) refuse(`一次最多登记${MOST_GIVERS}人，请分几次提交`)
    // All of them are looked at before any is kept.
    const checked = rows.map(row => {
      const item = campaign(call, Number(row.newsId))
      return {
        newsId: item.id,
        userId: call.user.id,
        name: limitedText(row.name, 20) || refuse('请输入捐款人姓名'),
        phone: limitedText(row.phone, 20) || refuse('请输入捐款人电话'),
        remark: limitedText(row.remark, 100),
        message: limitedText(row.message, 15),
        amount: pledgedAmount(call, item, row.amount),
        confirmAmount: 0,
        status: PledgeStatus.open,
        lastTime: stamp(),
      }
    })
    for (const row of checked) tellManagers(call, call.db(pledges).add(row), `登记了捐款${row.amount}`)
    return ok()
  }),
  'GET /contribution/append': forUsers(call => {
    const row = pledge(call, true)
    const message = 'message' in call.input ? limitedText(call.input.message, 15) : row.message
    if (message && message !== row.message) needVoice(call)
    const added = amountOf(call.text('amount'), CENT)
    const { amount, status } = standingPledge(row)
    row.amount = Math.round((amount + added) * 100) / 100
    row.status = status === PledgeStatus.confirmed ? PledgeStatus.raised : status
    row.message = message
    row.lastTime = stamp()
    tellManagers(call, row, `追加了捐款${added}`)
    return ok()
  }),
  'GET /contribution/confirm': forUsers(call => {
    const row = pledge(call)
    const sum = row.status === PledgeStatus.raised ? '共' : ''
    const amount = amountOf(call.text('amount'), 0)
    // After an addition, somebody may have entered that alone. Or another manager has just audited the same gift.
    if (amount < row.confirmAmount)
      refuseOnce(
        call,
        `confirm pledge ${row.id}`,
        `此前已确认收到${row.confirmAmount}元，再次提交将把总额改为${amount}元`,
      )
    row.confirmAmount = amount
    row.status = PledgeStatus.confirmed
    const received = `已确认${sum}收到${row.confirmAmount}元`
    tellDonor(call, row, row.confirmAmount ? received : '还没有收到')
    return ok()
  }),
  'GET /contribution/delete/:id': forUsers(call => {
    const row = pledge(call)
    tellDonor(call, row, '已被管理员删除')
    call.db(pledges).remove(one => one === row)
    return ok()
  }),
  'GET /contribution/details': forUsers(call => {
    if (!managesItem(call, campaign(call, call.int('id')))) refuse('您没有捐款管理权限', 405)
    return list(call, () => true)
  }),
  'GET /contribution/details/my': forUsers(call => list(call, row => row.userId === call.user.id)),
} satisfies Operations<Replies>
