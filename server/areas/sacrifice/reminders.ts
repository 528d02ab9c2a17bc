import type { Person } from './memorials'
import { notices, notify, onReading } from '../../base/notify'
import { stamp } from '../../base/time'
import { daysLeft, memorials } from './memorials'

const SYSTEM = 1

const days = ({ name, birthData, deathData }: Person) => [
  { date: birthData, content: `今天是${name}的诞辰` },
  { date: deathData, content: `今天是${name}的忌日` },
]

/** Tells those who made a memorial of its anniversaries, on the day and once. */
onReading((db, userId) => {
  const today = stamp().slice(0, 10)
  for (const { person } of db(memorials).where(row => row.userId === userId && row.isRemind))
    for (const { date, content } of person ? days(person) : []) {
      if (daysLeft(date) !== 0) continue
      const isTold = db(notices).find(
        row => row.userId === userId && row.content === content && row.createTime.startsWith(today),
      )
      if (!isTold) notify(db, userId, { type: SYSTEM, title: '纪念日提醒', content })
    }
})
