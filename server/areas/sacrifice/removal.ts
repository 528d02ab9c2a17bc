import type { Database } from '../../base/records'
import { forgetWithFamily, forgetWithMember } from '../../family/removal'
import { favourites } from './favourites'
import { memorials, type Memorial } from './memorials'
import { leavePlaces } from './offerings'

export function dropMemorials(db: Database, test: (memorial: Memorial) => boolean) {
  const gone = db(memorials).where(test)
  leavePlaces(db, ...gone.flatMap(({ id }) => [`memorial-${id}`, `tomb-${id}`] as const))
  db(favourites).remove(({ memorialId }) => gone.some(({ id }) => id === memorialId))
  db(memorials).remove(memorial => gone.includes(memorial))
}

// What users have made for themselves stays theirs.
forgetWithFamily(({ db }, { memberIds }) =>
  dropMemorials(db, ({ userId, memberId }) => !userId && memberIds.has(memberId)),
)
forgetWithMember((db, { id }) => dropMemorials(db, ({ userId, memberId }) => !userId && memberId === id))
