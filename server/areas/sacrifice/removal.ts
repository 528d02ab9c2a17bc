import { forgetWithAccount } from '../../base/closing'
import { refuseOnce } from '../../base/edits'
import type { Call } from '../../base/operations'
import type { Database } from '../../base/records'
import type { Member } from '../../family/records'
import { forgetWithFamily, forgetWithMember, lostWithFamily } from '../../family/removal'
import { fullName } from '../../family/views'
import { halls } from './hall/halls'
import { favourites } from './favourites'
import { memorials, type Memorial } from './memorials'
import { dropMessages, messages } from './messages'
import { leavePlaces, offerings, paidAt } from './offerings'
import type { Place } from './places'

export const placesOf = (gone: Memorial[]) =>
  gone.flatMap(({ id }) => [`memorial-${id}`, `tomb-${id}`] as const)

export function dropMemorials(db: Database, test: (memorial: Memorial) => boolean) {
  const gone = db(memorials).where(test)
  const places = placesOf(gone)
  leavePlaces(db, ...places)
  dropMessages(db, ...places)
  db(favourites).remove(({ memorialId }) => gone.some(({ id }) => id === memorialId))
  db(memorials).remove(memorial => gone.includes(memorial))
}

// Memorials that users have made for themselves stay theirs.
const isOf =
  (member: Pick<Member, 'id'>) =>
  ({ userId, memberId }: Memorial) =>
    !userId && memberId === member.id
forgetWithFamily(({ db }, { memberIds }) =>
  dropMemorials(db, ({ userId, memberId }) => !userId && memberIds.has(memberId)),
)
lostWithFamily((db, { id, memberIds }) => {
  const shrines = db(memorials).where(({ userId, memberId }) => !userId && memberIds.has(memberId))
  const temples = db(halls).where(({ projectId }) => projectId === id)
  return [paidAt(db, ...placesOf(shrines), ...temples.map(hall => `hall-${hall.id}` as const)), '份付费祭品']
})
forgetWithAccount(({ db, user }) => {
  dropMemorials(db, ({ userId }) => userId === user.id)
  // Gifts that the user brought to others stay on their altars.
  db(offerings).remove(({ userId, title }) => userId === user.id && !!title)
})
forgetWithMember((db, member) => dropMemorials(db, isOf(member)))

/** What was brought to places and written there, in words. */
function giftsAt(db: Database, ...places: Place[]) {
  const words = db(messages).where(({ place }) => places.includes(place)).length
  const paid = paidAt(db, ...places)
  return [words && `${words}条留言`, paid && `${paid}份付费祭品`].filter(Boolean).join('和')
}

/** Refuses once to delete places with which others would lose what they have brought and written there. */
export function needNoGifts(call: Call, name: string, ...places: Place[]) {
  const lost = giftsAt(call.db, ...places)
  if (lost) refuseOnce(call, `delete ${places}`, `${name}有${lost}，再次删除将一并删除`)
}

/** The same for the memorials that go with an account. */
export function needNoVisitors(call: Call) {
  const own = call.db(memorials).where(({ userId }) => userId === call.user.id)
  const lost = giftsAt(call.db, ...placesOf(own))
  if (lost)
    refuseOnce(
      call,
      'close account with memorials',
      `您创建的纪念馆有${lost}，注销后将一并删除。如仍要注销，请再点一次“注销”。`,
    )
}

/** The same for a member of a tree, whose memorial would go as well. */
export const needNoMourners = (call: Call, member: Member) =>
  needNoGifts(call, `${fullName(member)}的纪念馆`, ...placesOf(call.db(memorials).where(isOf(member))))
