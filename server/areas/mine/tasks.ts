import type { Replies as SignInReplies } from '@/api/taskCenter/signIn'
import type { Replies as TaskReplies } from '@/api/taskCenter/task'
import { ReviewStatus } from '@/types/common'
import { ContentStatus } from '@/types/content'
import { TaskKind, type TaskRecord } from '@/types/wallet'
import { forgetRowsWithAccount } from '../../base/closing'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { changeCoins } from '../../base/payment'
import { table, type Row } from '../../base/records'
import { day } from '../../base/time'
import { operationLog } from '../../family/log'
import { corrections } from '../../family/records'
import { people } from '../../sample/people'
import { contents, follows } from '../content/records'
import { changePoints, sampleVisits, series } from './points'

/** One visit of a day. `turn` is its number in the week's series. */
const visits = table<Row & { userId: number; day: string; turn: number }>('signInVisits', () =>
  sampleVisits().map((visit, i) => ({ ...visit, id: i + 1, userId: people.chenXiaolan.id })),
)
const shares = table<Row & { userId: number; day: string }>('taskShares')
/** Rewards that were drawn; `day` is empty for tasks that are done only once. */
const rewards = table<Row & { userId: number; taskId: number; day: string }>('taskRewards')
forgetRowsWithAccount(visits, shares, rewards)

const visitOn = ({ db, user }: Call, date: string) =>
  db(visits).find(row => row.userId === user.id && row.day === date)

/** The place in the series of today's visit, whether it was made yet or not. */
function turnOf(call: Call) {
  const before = visitOn(call, day(-1))?.turn ?? 0
  return visitOn(call, day())?.turn ?? (before % series.length) + 1
}

interface Task extends Pick<TaskRecord, 'id' | 'name' | 'remark' | 'count'> {
  /** The name of its picture. */
  img: string
  kind: number
  /** Points for a daily task, coins for an advanced one. */
  reward: number
  /** How often it has been done since a day; an empty one is before all others. */
  done: (call: Call, since: string) => number
}

/** The user's changes in the tree, made alone or by corrections that others accepted. */
const edits: Task['done'] = ({ db, user }, since) =>
  db(operationLog).where(
    row => row.userId === user.id && row.title.endsWith('族员') && row.createTime >= since,
  ).length +
  db(corrections).where(
    ({ userId, status, reviewerId, acceptTime = '' }) =>
      userId === user.id && status === ReviewStatus.accepted && reviewerId !== user.id && acceptTime >= since,
  ).length

const daily: Task[] = [
  {
    id: 1,
    name: '每日签到',
    remark: '连续签到，积分越来越多',
    img: 'sign-in',
    kind: TaskKind.signIn,
    count: 1,
    reward: 0,
    done: (call, since) => (visitOn(call, since) ? 1 : 0),
  },
  {
    id: 2,
    name: '分享家谱给亲人',
    remark: '让远方的叔伯也看一看',
    img: 'share',
    kind: TaskKind.share,
    count: 3,
    reward: 5,
    done: ({ db, user }, since) =>
      db(shares).where(row => row.userId === user.id && row.day === since).length,
  },
  {
    id: 3,
    name: '补写族员资料',
    remark: '哪怕一句话，也是家史',
    img: 'tree',
    kind: TaskKind.family,
    count: 5,
    reward: 20,
    done: edits,
  },
  {
    id: 4,
    name: '发一条家族动态',
    remark: '老照片、旧物件都可以',
    img: 'photo',
    kind: TaskKind.other,
    count: 1,
    reward: 15,
    done: ({ db, user }, since) =>
      db(contents).where(
        row => row.userId === user.id && row.status === ContentStatus.published && row.createTime >= since,
      ).length,
  },
]

const advanced: Task[] = [
  {
    id: 11,
    name: '累计编修20位族员',
    remark: '一支一支，慢慢写全',
    img: 'tree',
    kind: TaskKind.family,
    count: 20,
    reward: 10,
    done: edits,
  },
  {
    id: 12,
    name: '累计签到7天',
    remark: '常来看看',
    img: 'sign-in',
    kind: TaskKind.other,
    count: 7,
    reward: 3,
    done: ({ db, user }) => db(visits).where(row => row.userId === user.id).length,
  },
  {
    id: 13,
    name: '关注5位宗亲',
    remark: '多走动，多来往',
    img: 'share',
    kind: TaskKind.other,
    count: 5,
    reward: 2,
    done: ({ db, user }) => db(follows).where(row => row.userId === user.id).length,
  },
]

const isDaily = (one: Task) => daily.includes(one)
/** The day from which on a task counts; empty for one that is done only once. */
const startOf = (one: Task) => (isDaily(one) ? day() : '')

function show(call: Call, one: Task): TaskRecord {
  const { id, name, remark, count, kind } = one
  const { db, user } = call
  const since = startOf(one)
  // Each visit in a row is worth more than the one before.
  const reward = kind === TaskKind.signIn ? series[turnOf(call) - 1]! : one.reward
  return {
    id,
    name,
    remark,
    count,
    img: `/images/app2/task/${one.img}.svg`,
    progress: Math.min(one.done(call, since), count),
    point: isDaily(one) ? reward : 0,
    coin: isDaily(one) ? 0 : reward,
    task: { value: kind, label: ['签到', '分享', '修谱', '其他'][kind]! },
    type: isDaily(one) ? 0 : 1,
    isDrawReward: !!db(rewards).find(row => row.userId === user.id && row.taskId === id && row.day === since),
  }
}

function signIn(call: Call) {
  if (visitOn(call, day())) refuse('今天已经签到过了')
  call.db(visits).add({ userId: call.user.id, day: day(), turn: turnOf(call) })
}

/** The rules, by what the pages ask for: 1 points, 2 coins. */
const rules: Record<number, string> = {
  1: `<h3>怎样得到积分</h3><p>每天签到、分享家谱、补写族员资料、发布家族动态，都可以得到积分。连续签到七天为一轮，积分逐日增加；中断后从第一天重新开始。</p>
<p>日常任务每天零点重新开始，当天没有领取的奖励不再保留。</p>
<h3>积分的用处</h3><p>积分可以在任务中心兑换商品、优惠券和谱币。实物寄往您的默认收货地址。</p><p>积分不能提现，也不能转给他人。</p>`,
  2: `<h3>什么是谱币</h3><p>谱币是Qarvel里的通用币，1 谱币等于 1 元。供奉、电子谱书、头像装扮等都可以用谱币支付。</p>
<h3>怎样得到谱币</h3><p>可以直接充值，也可以完成任务中心的进阶任务。充值时赠送的谱币与充值的谱币用法相同。</p>
<h3>请您留意</h3><p>谱币长期有效，不能提现，也不能转给他人。充值后没有到账的，请联系客服。</p>`,
}

export default {
  'GET /task/list/:kind': forUsers(call =>
    ok((call.int('kind') ? advanced : daily).map(one => show(call, one))),
  ),
  'GET /task/execute/:kind': forUsers(call => {
    const kind = call.int('kind')
    if (kind === TaskKind.signIn) signIn(call)
    else if (kind === TaskKind.share) call.db(shares).add({ userId: call.user.id, day: day() })
    else refuse('请前往对应页面完成任务')
    return ok()
  }),
  'GET /task/drawTaskReward/:id': forUsers(call => {
    const { db, user, int } = call
    const one = [...daily, ...advanced].find(({ id }) => id === int('id')) ?? refuse('任务不存在')
    const { progress, count, isDrawReward, point, coin, name } = show(call, one)
    if (progress < count) refuse('任务还没有完成')
    if (isDrawReward) refuse('奖励已经领取')
    db(rewards).add({ userId: user.id, taskId: one.id, day: startOf(one) })
    if (point) changePoints(db, user, point, name)
    if (coin) changeCoins(db, user, coin * 100, `任务奖励：${name}`)
    return ok()
  }),
  'GET /task/describe/:kind': ({ int }) => ok({ content: rules[int('kind')] ?? '' }),
  'GET /signIn/log': forUsers(call => {
    const signed = turnOf(call) - (visitOn(call, day()) ? 0 : 1)
    return ok(series.map((point, i) => ({ day: i + 1, point, isSignIn: i < signed })))
  }),
} satisfies Operations<TaskReplies & SignInReplies>
