import type { CollectCampaign, CollectedMember, Collector, Household, HouseholdStatus } from '@/types/collect'
import type { Row } from '../../../base/records'
import type { Member } from '../../../family/types'

export interface Campaign
  extends Row, Pick<CollectCampaign, 'title' | 'description' | 'shareImage' | 'config' | 'createTime'> {
  projectId: number
  endTime: string
  startGeneration: number
}

export interface HouseholdRecord extends Household, Row {
  projectId: number
  status: HouseholdStatus
  /** The status of a void household before that. */
  formerStatus: HouseholdStatus
  /**
   * The head as a member of the tree, once the household was linked; its eldest, where the family stood in another house before.
   * Those that were linked long ago have none.
   */
  memberId?: number
  createUserId: number
  /** The users who were invited to fill it in. */
  assistIds: number[]
  /** The users who may only look at it. */
  readerIds?: number[]
  /** The key in the link that invites others, since ids can be guessed. */
  inviteKey?: string
  createTime: string
}

/** Somebody of a household. The household is its own small lineage, whose top member tells the generation. */
export interface Person extends Member, Pick<CollectedMember, 'familyId' | 'remarkText'> {
  generation: number
  isMain: 0 | 1
}

export interface CollectorRecord extends Collector, Row {
  collectId: number
  projectId: number
  /** 0 until somebody accepts. */
  userId: number
  createUserId: number
}
