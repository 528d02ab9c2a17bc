import type { Replies } from '@/api/chat'
import {
  LONGEST_MESSAGE,
  type ChatMessage,
  type ConversationRecord,
  type DeliveredMessage,
} from '@/types/message'
import { accounts } from '../../base/accounts'
import { forgetWithAccount } from '../../base/closing'
import { callClient, hubMethod, isConnected, negotiation } from '../../base/hub'
import { forUsers, ok, unlessRefused, type Call, type Operations } from '../../base/operations'
import { noteOn, table, type Database, type Row } from '../../base/records'
import { day, friendlyTime, stamp } from '../../base/time'
import { people } from '../../sample/people'

interface StoredMessage extends Row {
  from: number
  to: number
  body: string
  createTime: string
  read: boolean
}

/** Earlier letters, a row each: who wrote to whom, how many days ago, and when. The last is still new. */
const talks = [
  ['chenZhiming', 'chenXiaolan', 5, '21:08:30', '三房的生卒都补齐了，有空帮我看一眼。'],
  ['linXiuying', 'chenXiaolan', 3, '09:12:40', '读完你写的那篇，睡不着。那双新布鞋，我阿嬷也讲过。'],
  ['chenXiaolan', 'linXiuying', 3, '09:14:05', '您阿嬷是哪一位？'],
  ['linXiuying', 'chenXiaolan', 3, '09:15:22', '陈秀兰，嫁到石码林家的。她说三十岁才第一次见到父亲。'],
  ['chenXiaolan', 'linXiuying', 3, '09:18:47', '秀兰是我阿公的亲妹妹！谱里写到她出嫁，后面就空着了。'],
  ['linXiuying', 'chenXiaolan', 3, '09:36:11', '那我们是亲戚了！空着的那几行，我来讲，你来写。'],
  ['chenWenyuan', 'chenXiaolan', 1, '19:42:10', '晓岚，上次说的老族谱找到了，一共三册。'],
  ['chenXiaolan', 'chenWenyuan', 1, '19:45:31', '太好了！能先拍几页发给我吗？'],
  ['chenWenyuan', 'chenXiaolan', 1, '20:03:02', '好，周末回老家时拍。'],
] as const

const messages = table<StoredMessage>('messages', () =>
  talks.map(([from, to, daysAgo, time, body], i) => ({
    id: i + 1,
    from: people[from].id,
    to: people[to].id,
    body,
    createTime: `${day(-daysAgo)} ${time}`,
    read: i < talks.length - 1,
  })),
)
forgetWithAccount(({ db, user: { id } }) => db(messages).remove(({ from, to }) => from === id || to === id))

function deliver({ db }: { db: Database }, { id, from, body, createTime }: StoredMessage): DeliveredMessage {
  const sender = db(accounts).get(from)
  return {
    id,
    senderId: from,
    body,
    createTime,
    friendlyTime: friendlyTime(createTime),
    avatar: sender?.photo ?? '',
    nickname: sender?.nickName ?? '',
  }
}

function send(db: Database, from: number, to: number, body: string) {
  const message = db(messages).add({ from, to, body, createTime: stamp(), read: false })
  callClient(db, to, 'message', deliver({ db }, message))
}

const answers: [RegExp, string][] = [
  [/你好|您好|在吗|hello|hi\b/i, '在呢！最近族谱修得怎么样？'],
  [/谢谢|感谢|辛苦/, '一家人不用客气。'],
  [/再见|晚安|拜拜/, '好的，改天再聊！'],
  [/[?？吗呢]\s*$/, '这个我得问问家里的长辈，问到了告诉你。'],
  [/./s, '收到，我记下了。'],
]

hubMethod('send', ({ db, user }, { to, body }) => {
  const text = String(body ?? '').trim()
  const receiver = db(accounts).get(to)
  if (user.isMuted) throw new Error('muted')
  if (!text || !receiver || receiver.id === user.id) throw new Error('nobody to send this to')
  if (text.length > LONGEST_MESSAGE) throw new Error('too long')
  send(db, user.id, receiver.id, text)
  // While nobody uses this sample account, it answers by itself.
  if (receiver.id === people.chenWenyuan.id && !isConnected(db, receiver.id))
    setTimeout(() => {
      const [, answer] = answers.find(([asked]) => asked.test(text))!
      unlessRefused(() => send(db, people.chenWenyuan.id, user.id, answer))
    }, 1200)
})

const between = ({ db, user }: Call, other: number) =>
  db(messages).where(
    row => (row.from === user.id && row.to === other) || (row.from === other && row.to === user.id),
  )

const unread = ({ db, user }: Pick<Call, 'db' | 'user'>) =>
  db(messages).where(row => row.to === user.id && !row.read)
export const hasNewLetters = (call: Pick<Call, 'db' | 'user'>) => unread(call).length > 0

export default {
  'POST /chathub/negotiate': negotiation,
  'GET /chat/conversations': forUsers((call): ConversationRecord[] => {
    const others = new Set(
      call
        .db(messages)
        .where(row => row.from === call.user.id || row.to === call.user.id)
        .reverse()
        .map(row => (row.from === call.user.id ? row.to : row.from)),
    )
    return [...others].map(other => {
      const last = deliver(call, between(call, other).at(-1)!)
      const { photo = '', nickName = '' } = call.db(accounts).get(other) ?? {}
      return {
        senderId: other,
        avatar: photo,
        nickname: nickName,
        lastMessage: last.body,
        lastMessageTime: last.friendlyTime,
        unReadCount: unread(call).filter(row => row.from === other).length,
      }
    })
  }),
  // Opening a conversation marks its letters as read.
  'GET /chat/conversation': forUsers((call): ChatMessage[] => {
    const talk = between(call, call.int('id'))
    for (const row of talk) if (row.to === call.user.id) noteOn(row, { read: true })
    return talk.map(row => ({ ...deliver(call, row), isMine: row.from === call.user.id }))
  }),
  'GET /chat/readMessage': forUsers(call => {
    for (const row of unread(call)) if (row.id === call.int('id')) row.read = true
    return ok()
  }),
  'GET /chat/unReadCount': forUsers(call => ok(unread(call).length)),
} satisfies Operations<Replies, 'POST /chathub/negotiate'>
