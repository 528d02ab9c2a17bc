import { accounts, endSessions } from './accounts'
import { refuse, type Call } from './operations'
import { idsOf, type Database, type Row, type Table } from './records'

/** The account that is being closed is the caller's. */
type Closing = Pick<Call, 'db' | 'uploads' | 'user'>

const reasons: ((call: Call) => string | undefined)[] = []
/** Areas say here what has to be settled before an account can be closed, such as an order on its way. */
export const keepsAccountOpen = (reason: (call: Call) => string | undefined) => void reasons.push(reason)

const keepers: ((call: Closing) => void)[] = []
/** Areas say here how they delete an account's data. Those that belong to others stay, such as a family's tree. */
export const forgetWithAccount = (forget: (call: Closing) => void) => void keepers.push(forget)

type Owned = Row & { userId: number }

/** The same for tables whose rows are their users' alone. */
export const forgetRowsWithAccount = (...owned: Table<Owned>[]) =>
  forgetWithAccount(({ db, user }) => {
    for (const table of owned) db(table).remove(({ userId }) => userId === user.id)
  })

/** The same for lists of users' ids that records keep, such as of who likes them. */
export const forgetIdsWithAccount = <K extends string>(
  table: Table<Row & { [P in K]?: number[] }>,
  ...lists: K[]
) =>
  forgetWithAccount(({ db, user }) => {
    for (const row of db(table).all)
      for (const list of lists)
        if (row[list]?.includes(user.id))
          Object.assign(row, { [list]: row[list].filter(id => id !== user.id) })
  })

/**
 * The same for comments. Where others have answered below, a note holds the place. `above` is the field that names the comment
 * that one stands below, `text` the one that has its words; `forgetReactions` deletes what others think of them.
 */
export const forgetCommentsWithAccount = <K extends string, T extends string>(
  table: Table<Owned & { [P in K]: number | null } & { [P in T]: string }>,
  above: K,
  text: T,
  forgetReactions?: (db: Database, ids: Set<number>) => void,
) =>
  forgetWithAccount(({ db, user }) => {
    const isOwn = ({ userId }: Owned) => userId === user.id
    const own = db(table).where(isOwn)
    const answered = new Set<number | null>(
      db(table)
        .where(row => !isOwn(row))
        .map(row => row[above]),
    )
    db(table).remove(row => isOwn(row) && !answered.has(row.id))
    for (const row of own) if (answered.has(row.id)) Object.assign(row, { [text]: '该回复已删除' })
    forgetReactions?.(db, idsOf(own))
  })

/** Refuses while something keeps the caller's account open. */
export function needSettled(call: Call) {
  for (const reason of reasons) {
    const text = reason(call)
    if (text) refuse(`${text}，然后再注销账号。`)
  }
}

/** Deletes the caller's account, and all that areas keep of it. */
export function closeAccount(call: Closing) {
  const { db, user } = call
  for (const forget of keepers) forget(call)
  endSessions(db, user.id)
  db(accounts).remove(({ id }) => id === user.id)
}
