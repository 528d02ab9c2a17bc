import {
  isInside,
  manages,
  PrivacyType,
  Role,
  type DateAudience,
  type FamilyEntry,
  type PermissionFlags,
} from '@/types/project'
import { DAY } from '@/utils/time'
import { accounts, type Account } from '../base/accounts'
import { groupBy } from '../base/groups'
import { onceInList, readList } from '../base/lists'
import { refuse, Refusal, type Call } from '../base/operations'
import type { Database } from '../base/records'
import { stamp } from '../base/time'
import {
  applications,
  bindings,
  councilRoles,
  families,
  invitations,
  lineages,
  memberFavourites,
  members,
  places,
  tickets,
  type Family,
  type Lineage,
  type Member,
  type Place,
  type Scope,
  type Ticket,
} from './records'
import { forgetLeaverEverywhere, forgetMemberEverywhere } from './removal'
import { flagsOf, rightsOfRole, type Right } from './rights'
import { Tree } from './tree'

/** A family in the list of somebody who registers a household with it. */
type Invitation = Pick<FamilyEntry, 'familyId' | 'endTime' | 'isExpire'>
type FindInvitation = (db: Database, userId: number, projectId: number) => Invitation | undefined
const sources: FindInvitation[] = []
/** Collections know who registers a household; such users are invited to the family. */
export const countAsInvited = (find: FindInvitation) => void sources.push(find)

export function invitationOf({ db, user, signedIn }: Call, projectId: number) {
  if (!signedIn) return
  for (const find of sources) {
    const invitation = find(db, user.id, projectId)
    if (invitation) return invitation
  }
}

/** True for the owner of a place: the account that was named or, until there was one, the one with its phone. */
export const holds = ({ id, phone }: Account, place: Place) =>
  place.userId ? place.userId === id : !!place.phone && place.phone === phone

/** Gives an account another number. Places that were offered to the old one stay with the account, not with the number. */
export function changePhone(db: Database, account: Account, phone: string) {
  for (const place of db(places).where(row => holds(account, row))) {
    place.userId = account.id
    if (place.phone) place.phone = phone
  }
  account.phone = phone
}

/** An account's places in a family, without those from which it is barred. */
const placesOf = (db: Database, account: Account | undefined, projectId: number) =>
  account ? db(places).where(row => row.projectId === projectId && !row.isBarred && holds(account, row)) : []

/** The highest of somebody's roles; 0 for none. */
const strongest = (held: Place[]) => held.reduce((role, place) => Math.min(role || Infinity, place.role), 0)

/** All roles of a user in a family. */
export const rolesIn = (db: Database, userId: number, projectId: number) =>
  placesOf(db, db(accounts).get(userId), projectId).map(({ role }) => role)

/** A user's role in a family; 0 for none. */
export const roleIn = (db: Database, userId: number, projectId: number) =>
  strongest(placesOf(db, db(accounts).get(userId), projectId))

/** Finds the role of each of a family's many people; 0 for none. */
export function rolesOfAll(db: Database, projectId: number) {
  const held = new Map(
    groupBy(
      db(places).where(row => row.projectId === projectId && !row.isBarred),
      ({ userId, phone }) => userId || phone,
    ),
  )
  return ({ id, phone }: Account) =>
    strongest([...(held.get(id) ?? []), ...((phone && held.get(phone)) || [])])
}

/** The call as another account would make it. */
export const callAs = (call: Call, user: Account, projectId = call.projectId): Call => ({
  ...call,
  user,
  signedIn: true,
  token: '',
  projectId,
  clanId: 0,
})

/** Those of a family's people who pass the check that an operation makes of its caller. */
export function peopleWho(call: Call, projectId: number, may: (caller: Call) => boolean): Account[] {
  const { db } = call
  const held = db(places).where(row => row.projectId === projectId)
  const bound = db(bindings).where(row => row.projectId === projectId)
  return readList(() =>
    db(accounts).where(
      user =>
        (held.some(place => holds(user, place)) || bound.some(({ userId }) => userId === user.id)) &&
        may(callAs(call, user, projectId)),
    ),
  )
}

/** Roles that nobody gets without wanting them. Co-managers and collaborators aren't asked. */
const chosen: Role[] = [Role.administrator, Role.member, Role.collector]

/** The families that somebody has joined of their own accord. */
export function joinedFamilies(db: Database, userId: number) {
  const joined = db(places).where(row => row.userId === userId && chosen.includes(row.role))
  const bound = db(bindings).where(row => row.userId === userId)
  return new Set([...joined, ...bound].map(({ projectId }) => projectId))
}

/** Makes a user a member of a family, whatever else they are there. */
export function join(db: Database, userId: number, projectId: number) {
  const isMember = db(places).find(
    row => row.userId === userId && row.projectId === projectId && row.role === Role.member,
  )
  if (!isMember) db(places).add({ userId, projectId, role: Role.member, createTime: stamp() })
}

/** Ends everything that ties a user to a family. */
export function leave(db: Database, userId: number, projectId: number) {
  const account = db(accounts).get(userId)
  forgetLeaverEverywhere(db, userId, projectId)
  db(places).remove(row => row.projectId === projectId && !!account && holds(account, row))
  db(bindings).remove(row => row.projectId === projectId && row.userId === userId)
  db(tickets).remove(row => row.projectId === projectId && row.holder === String(userId))
}

/**
 * Takes a role from somebody. Without another one in the family they are again what they were before, such as a relative who
 * registers a household.
 */
export function endPlace(db: Database, place: Place) {
  const { projectId, createTime } = place
  const account = db(accounts).find(row => holds(row, place))
  db(places).remove(row => row === place)
  if (!account || db(places).find(row => row.projectId === projectId && holds(account, row))) return
  const isBound = db(bindings).find(row => row.projectId === projectId && row.userId === account.id)
  if (!isBound) forgetLeaverEverywhere(db, account.id, projectId, createTime)
}

const rightsOf = ({ role, permissions = [] }: Place) =>
  role === Role.collaborator ? permissions : (rightsOfRole[role] ?? [])

/** The part of a lineage that a place is for: all of it, the branches below some members, or nothing. */
function scopeIn({ role, scopes = [] }: Place, clanId: number): Scope | undefined {
  const isWhole = manages(role) || scopes === null
  return isWhole ? { clanId, memberIds: [] } : scopes.find(scope => scope.clanId === clanId)
}

/** The rights that come with the roles of the council, which the members of the tree have and their users use. */
function councilRights(db: Database, userId: number, projectId: number): Right[] {
  const bound = db(bindings).find(row => row.userId === userId && row.projectId === projectId)
  if (!bound) return []
  return db(councilRoles)
    .where(row => row.projectId === projectId && row.memberIds.includes(bound.memberId))
    .flatMap(({ rights }) => rights)
}

const holderOf = ({ signedIn, user, token }: Call) => (signedIn ? String(user.id) : token)

/** Lets the caller read a family for some days. */
export function giveTicket(call: Call, projectId: number, days: number, source: Ticket['source']) {
  const holder = holderOf(call) || refuse('请先登录', 401)
  const until = Date.now() + Math.min(Math.max(days, 1), 30) * DAY
  call.db(tickets).remove(row => row.until < Date.now())
  call.db(tickets).add({ projectId, holder, until, source })
}

/** A guest who was let in stays in after signing in. */
export const adoptTickets = (db: Database, token: string, userId: number) =>
  db(tickets)
    .where(row => row.holder === token)
    .forEach(ticket => (ticket.holder = String(userId)))

/** Ends the tickets that were given in one way, as by a password that has changed since. */
export const endTickets = (db: Database, projectId: number, source: Ticket['source']) =>
  db(tickets).remove(row => row.projectId === projectId && row.source === source)

/** The calling user's role and rights in a family. */
export const standing = (call: Call, family: Family) =>
  onceInList(`standing ${call.user.id} ${call.token} ${family.id}`, () => readStanding(call, family))

function readStanding(call: Call, family: Family) {
  const { db, user } = call
  const held = placesOf(db, user, family.id)
  const ofCouncil = councilRights(db, user.id, family.id)
  const other = family.isExample ? Role.example : Role.visitor
  const flags = (rights: Right[]): PermissionFlags => ({
    ...flagsOf([...rights, ...ofCouncil]),
    isCreator: family.userId === user.id,
  })

  const isWhole = (place: Place) => (lineage: Lineage) => scopeIn(place, lineage.id)?.memberIds.length === 0
  const isForAll = (place: Place) => lineagesOf(call, family.id).every(isWhole(place))
  /** Members and essays are of a lineage. Its settings concern all of it: they rank and name also those beyond a branch. */
  function rightsInFamily(place: Place) {
    const scopes = lineagesOf(call, family.id).flatMap(({ id }) => scopeIn(place, id) ?? [])
    const needs: { [key in Right]?: boolean } = {
      projectEditMember: scopes.length > 0,
      projectEditArticle: scopes.length > 0,
      projectEditClan: scopes.some(({ memberIds }) => !memberIds.length),
    }
    return rightsOf(place).filter(right => needs[right] ?? true)
  }

  /** The rights that are left in one lineage, and the members below whom alone the user may edit; none for everywhere. */
  function inLineage(clanId: number) {
    const there = held.flatMap(place => {
      const heads = scopeIn(place, clanId)?.memberIds
      const isHere = (right: Right) => !heads?.length || right !== 'projectEditClan'
      return heads ? [{ rights: rightsOf(place).filter(isHere), heads }] : []
    })
    const editing = there.filter(({ rights }) => rights.includes('projectEditMember'))
    const isEverywhere = ofCouncil.includes('projectEditMember') || editing.some(({ heads }) => !heads.length)
    return {
      permission: flags(there.flatMap(({ rights }) => rights)),
      headIds: isEverywhere ? [] : editing.flatMap(({ heads }) => heads),
    }
  }

  const hasTicket = () =>
    !!db(tickets).find(
      row => row.projectId === family.id && row.holder === holderOf(call) && row.until > Date.now(),
    )
  return {
    role: strongest(held) || (invitationOf(call, family.id) ? Role.invited : other),
    permission: flags(held.flatMap(rightsInFamily)),
    inLineage,
    /** May run the family's collection, not only collect for it. That takes looking after the whole family. */
    runsCollection:
      ofCouncil.includes('projectEditCollect') ||
      held.some(
        place =>
          place.role !== Role.collector && rightsOf(place).includes('projectEditCollect') && isForAll(place),
      ),
    canView:
      !!held.length || !!family.isExample || family.appConfig.privacyType === PrivacyType.open || hasTicket(),
  }
}

export const familyOf = ({ db }: Call, id: number) => db(families).get(id) ?? refuse('家族不存在或已删除')

/** Names the closed family to readers of a shared link: they may still be let in there. */
export function refuseReader(projectId: number): never {
  throw new Refusal('您无权限查看该族谱', 0, projectId)
}

/** The family that the call names, if the user may see what is in it. */
export function openFamily(call: Call, id = call.projectId) {
  const family = familyOf(call, id)
  const own = standing(call, family)
  return own.canView ? { ...own, family } : refuseReader(family.id)
}

/** Lets only those on who hold a right in the family or lineage that was opened. */
export const needRight = <T extends { permission: PermissionFlags }>(
  opened: T,
  right: keyof PermissionFlags,
): T => (opened.permission[right] ? opened : refuse('您没有访问权限', 405))

export const lineagesOf = ({ db }: Call, projectId: number) =>
  db(lineages).where(row => row.projectId === projectId)

/** The lineages of a family in which the caller holds a right. */
export function lineagesWith(call: Call, right: Right, projectId = call.projectId) {
  const { inLineage } = standing(call, familyOf(call, projectId))
  return lineagesOf(call, projectId).filter(({ id }) => inLineage(id).permission[right])
}

/**
 * A family's lineages in the order that suits the caller: those whose members they may edit come first, and before their like
 * the one of their own member. Where work begins without a choice, it begins in the first.
 */
export function lineagesFor(call: Call, projectId = call.projectId) {
  const editable = lineagesWith(call, 'projectEditMember', projectId)
  const own = boundIn(call, projectId)?.clanId
  const place = (lineage: Lineage) => (editable.includes(lineage) ? 0 : 2) + (lineage.id === own ? 0 : 1)
  return lineagesOf(call, projectId).sort((a, b) => place(a) - place(b))
}

/** The member of a family that the caller's account is bound to. */
const boundIn = ({ db, user }: Call, projectId: number) =>
  db(bindings).find(row => row.userId === user.id && row.projectId === projectId)

/** The lineage that was chosen or, to read in, that of the caller's own member. Who has none begins where they work. */
export function chosenLineage(call: Call, clanId = call.clanId) {
  const { db, projectId } = call
  const id = clanId || boundIn(call, projectId)?.clanId || lineagesFor(call)[0]?.id
  return db(lineages).get(id) ?? refuse('谱系不存在或已删除')
}

/** Everything that reading or changing a lineage needs to know. */
export interface LineageAccess extends ReturnType<typeof openFamily> {
  lineage: Lineage
  tree: Tree
  isTeamEditor: boolean
  headIds: number[]
  /** The member that the user's account is bound to here; 0 for none. */
  bindId: number
  /** The account is bound to somebody of the family. */
  isBind: boolean
  inTeam: (member: Member) => boolean
  isBlood: (member: Member) => boolean
}

/** Opens a lineage to the calling user, or refuses. */
export function openLineage(call: Call, clanId = call.clanId): LineageAccess {
  const { db } = call
  const lineage = chosenLineage(call, clanId)
  const opened = openFamily(call, lineage.projectId)
  const { permission, headIds } = opened.inLineage(lineage.id)
  const tree = onceInList(
    `tree of ${lineage.id}`,
    () => new Tree(db(members).where(row => row.clanId === lineage.id)),
  )
  const bound = boundIn(call, opened.family.id)
  const bindId = bound?.clanId === lineage.id ? bound.memberId : 0
  const isTeamEditor = opened.role === Role.collaborator
  const isEditor = isTeamEditor && !!permission.projectEditMember
  let team: Set<number> | undefined
  let line: Set<number> | undefined
  const teamOf = () => new Set(headIds.flatMap(id => [...tree.branch(id)]))
  return {
    ...opened,
    permission,
    lineage,
    tree,
    isTeamEditor,
    headIds,
    bindId,
    isBind: !!bound,
    inTeam: member => isEditor && (!headIds.length || (team ??= teamOf()).has(tree.holder(member).id)),
    isBlood: member => !!bindId && (line ??= tree.bloodline(bindId)).has(member.id),
  }
}

/** Opens the lineage of a member. */
export function openMember(call: Call, id = call.int('id')) {
  const member = call.db(members).get(id) ?? refuse('族员不存在或已删除')
  return { ...openLineage(call, member.clanId), member }
}

/** Whether the user may change a member: by right, or because the family lets its own people do so. */
export function mayEdit(access: LineageAccess, member: Member): boolean {
  const { memberEditType } = access.family.appConfig
  return (
    (access.isTeamEditor ? access.inTeam(member) : !!access.permission.projectEditMember) ||
    (memberEditType > 0 && member.id === access.bindId) ||
    (memberEditType === 2 && access.isBlood(member))
  )
}

export function needEdit(access: LineageAccess, member: Member) {
  if (!mayEdit(access, member)) refuse('您没有编辑权限', 405)
}

/** Whether a date may leave the server for this user. */
export function maySee(access: LineageAccess, member: Member, audience: DateAudience) {
  if (member.id === access.bindId || mayEdit(access, member) || audience === 1) return true
  if (audience === 2) return isInside(access.role)
  return audience === 3 && access.isBlood(member)
}

/** Ends the ties to a member who is taken out now. Somebody who looked after only that branch has nothing left to edit. */
export function forgetMember(db: Database, member: Member) {
  forgetMemberEverywhere(db, member)
  const { id } = member
  const ofMember = (row: { memberId?: number }) => row.memberId === id
  db(bindings).remove(ofMember)
  db(invitations).remove(ofMember)
  db(memberFavourites).remove(ofMember)
  db(applications).remove(ofMember)
  for (const place of db(places).where(({ scopes }) => !!scopes))
    place.scopes = place.scopes!.flatMap(scope => {
      const memberIds = scope.memberIds.filter(other => other !== id)
      return memberIds.length || !scope.memberIds.length ? [{ ...scope, memberIds }] : []
    })
  for (const role of db(councilRoles).all) role.memberIds = role.memberIds.filter(other => other !== id)
}
