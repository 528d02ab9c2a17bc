import { MessageType } from '@/types/message'
import { notices, notify, addReminder } from '../../base/notify'
import { stillOpen } from '../../base/operations'
import { stamp } from '../../base/time'
import { daysLeft } from './anniversaries'
import { memorials, openMemorial, type Person } from './memorials'

const days = ({ name, birthData, deathData }: Person) => [
  { date: birthData, content: `今天是${name}的诞辰` },
  { date: deathData, content: `今天是${name}的忌日` },
]

/** Tells those who have asked for it of the anniversaries that they may know, on the day and once. */
addReminder(call => {
  const { db, user } = call
  const today = stamp().slice(0, 10)
  const wanted = db(memorials).where(({ userId, isRemind, remindIds }) =>
    userId ? userId === user.id && !!isRemind : !!remindIds?.includes(user.id),
  )
  const people = stillOpen(wanted, ({ id }) => openMemorial(call, id).person)
  for (const { date, content } of people.flatMap(days)) {
    if (daysLeft(date) !== 0) continue
    const isTold = db(notices).find(
      row => row.userId === user.id && row.content === content && row.createTime.startsWith(today),
    )
    if (!isTold) notify(db, user.id, { type: MessageType.system, title: '纪念日提醒', content })
  }
})
