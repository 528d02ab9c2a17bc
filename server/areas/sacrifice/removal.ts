import { forgetWithAccount } from '../../base/closing'
import type { Database } from '../../base/records'
import { forgetWithFamily, forgetWithMember } from '../../family/removal'
import { favourites } from './favourites'
import { memorials, type Memorial } from './memorials'
import { dropMessages } from './messages'
import { leavePlaces, offerings } from './offerings'

export function dropMemorials(db: Database, test: (memorial: Memorial) => boolean) {
  const gone = db(memorials).where(test)
  const places = gone.flatMap(({ id }) => [`memorial-${id}`, `tomb-${id}`] as const)
  leavePlaces(db, ...places)
  dropMessages(db, ...places)
  db(favourites).remove(({ memorialId }) => gone.some(({ id }) => id === memorialId))
  db(memorials).remove(memorial => gone.includes(memorial))
}

// What users have made for themselves stays theirs.
forgetWithFamily(({ db }, { memberIds }) =>
  dropMemorials(db, ({ userId, memberId }) => !userId && memberIds.has(memberId)),
)
forgetWithAccount(({ db, user }) => {
  dropMemorials(db, ({ userId }) => userId === user.id)
  // What the user brought to others stays on their altars.
  db(offerings).remove(({ userId, title }) => userId === user.id && !!title)
})
forgetWithMember((db, { id }) => dropMemorials(db, ({ userId, memberId }) => !userId && memberId === id))
