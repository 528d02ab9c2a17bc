import { forgetRowsWithAccount } from '../base/closing'
import { table, type Database, type Row } from '../base/records'
import { sampleFamilies } from '../sample/families'
import type {
  Application,
  Binding,
  Correction,
  CouncilRole,
  Family,
  FamilyFavourite,
  Invitation,
  Lineage,
  Member,
  MemberFavourite,
  Place,
  Ticket,
  Visit,
} from './types'

export type * from './types'

const from =
  <K extends keyof ReturnType<typeof sampleFamilies>>(key: K) =>
  () =>
    structuredClone(sampleFamilies()[key])

/** A family's samples come together. Half of them, among records that have changed since, would not fit. */
const byFamily = ({ projectId }: { projectId: number }) => projectId
const byLineage = ({ clanId }: { clanId: number }) => clanId

export const families = table<Family>('families', from('families'))
export const lineages = table<Lineage>('lineages', from('lineages'), byFamily)
export const members = table<Member>('members', from('members'), byLineage)
/** The generation of one member. For many of a lineage, its tree tells them sooner. */
export function generationOf(db: Database, member: Member): number {
  const known = db(members, 'read')
  const holder = known.get(member.husbandId) ?? member
  let father = known.get(holder.fatherId)
  let generation = 1
  while (father) {
    father = known.get(father.fatherId)
    generation++
  }
  return generation
}

export const places = table<Place>('places', from('places'), byFamily)
export const bindings = table<Binding>('bindings', from('bindings'), byFamily)
export const invitations = table<Invitation>('invitations')
export const applications = table<Application>('applications', from('applications'))
export const corrections = table<Correction>('corrections', from('corrections'))
export const memberFavourites = table<MemberFavourite>('memberFavourites', from('memberFavourites'))
export const familyFavourites = table<FamilyFavourite>('familyFavourites', from('familyFavourites'))
export const visits = table<Visit>('visits', from('visits'))
export const councilRoles = table<CouncilRole>('councilRoles')
export const tickets = table<Ticket>('tickets')
/** The order in which a user wants the families. */
export const familyOrders = table<Row & { userId: number; ids: number[]; familyIds?: number[] }>(
  'familyOrders',
)

forgetRowsWithAccount(bindings, applications, memberFavourites, familyFavourites, visits, familyOrders)
