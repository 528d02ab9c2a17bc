import type { Direction, Relation as Relative } from '@/components/family-tree/little-family.vue'
import { placeBehind } from '@/family/member-words'
import { RankingType } from '@/types/clan'
import {
  HouseholdStatus,
  type HouseholdDetails,
  type HouseholdMember,
  type HouseholdPerson,
} from '@/types/collect'

/** The relatives that can be added beside somebody of a household, and the places to move them to. */

export interface Tapped {
  /** The member of the line: the tapped one, or the one whom the tapped spouse is married to. */
  member: HouseholdMember
  card: Omit<HouseholdPerson, 'familyId'>
  /** None at the top of the line. */
  father?: HouseholdMember
}

export interface Relation {
  /** Why it cannot be done, which greys its button; empty when it can. */
  reason: string
  /** Why it cannot be done although its button is offered. */
  tip?: string
  /** The values that the form of the new member starts with. */
  query?: Record<string, string | number>
  /** The new place, counted from 1. */
  place?: number
}

export type Action = Relative | Direction

type Standing = Pick<HouseholdDetails, 'status' | 'isManager' | 'memberId'>

/** Why nobody may change a household now; empty when they may. */
export function closedReason({ status, isManager, memberId }: Standing) {
  if (status === HouseholdStatus.void) return '已作废的家庭无法修改'
  if (status > HouseholdStatus.open && !isManager)
    return `${status === HouseholdStatus.submitted ? '已提交' : '已关联'}的家庭无法修改`
  return memberId ? '该家庭已关联到族谱，请在树谱中修改' : ''
}

const UNKNOWN = '当前按钮无法点击'

/** The surname that a father gives his children. Those of a man who married into his wife's family have hers. */
const surnameOf = (partner?: Tapped['card']) =>
  partner?.sex === '男' && !/[赘招]/.test(partner.relation ?? '') && partner.firstName

const siblingsOf = ({ member, father }: Tapped) => father?.children ?? [member]

function move(tapped: Tapped, rankingType: number, step: -1 | 1): Relation {
  const { member, card } = tapped
  const siblings = siblingsOf(tapped)
  const isSpouse = card.id !== member.id
  const order = isSpouse ? (member.wife ?? []) : siblings
  const index = order.findIndex(({ id }) => id === card.id)
  const place = index + 1 + step
  const isLast = !order[index + step]
  if (isSpouse) return { reason: isLast ? '当前成员不能移动位置' : '', place }
  if (isLast) return { reason: step < 0 ? '成员已经在最前位置了' : '成员已经在最后位置了', place }
  // Where sons and daughters are ranked apart, only those of the same sex can be passed.
  const peers = siblings.filter(({ sex }) => sex === member.sex).length
  const isFirstOrLast = step < 0 ? member.rankingOfSex === 0 : member.rankingOfSex >= peers - 1
  return { reason: rankingType === RankingType.apart && isFirstOrLast ? UNKNOWN : '', place }
}

export function relationsOf(
  tapped: Tapped,
  household: Standing & Pick<HouseholdDetails, 'startGeneration'>,
  rankingType: number,
): Record<Action, Relation> {
  const { member, card, father } = tapped
  const isSpouse = card.id !== member.id
  /** A daughter's children stand below her, and their father beside her. */
  const isHers = father?.sex === '女'
  const { id, fatherId, generation, firstName, familyId, isMain, isParent } = member
  const start = Math.max(Number(household.startGeneration), 1)

  /** Why a relative of somebody of the line cannot be added; spouses have their own families. */
  const unlessSpouse = (relative: string, reason = '') => (isSpouse ? `当前成员不能添加${relative}` : reason)
  /** The place of a new child, behind those whom it is ranked with, and the one that it has with the other sex. */
  const placeAmong = (others: HouseholdMember[], sex: '男' | '女') => {
    const place = (own: '男' | '女') =>
      placeBehind(others.filter(other => rankingType !== RankingType.apart || other.sex === own))
    return { ranking: place(sex), otherRanking: place(sex === '男' ? '女' : '男') }
  }
  /** The other parent of a child that is added: the last spouse, unless another one was tapped. */
  const partner = isSpouse ? card : member.wife?.at(-1)
  const child = (sex: '男' | '女'): Relation => ({
    reason: '',
    query: {
      fatherId: id,
      motherId: partner?.id ?? '',
      familyId,
      firstName: surnameOf(partner) || firstName,
      sex,
      generation: generation + 1,
      ...placeAmong(member.children ?? [], sex),
    },
  })
  const besideParent = { childId: id, husbandId: fatherId, familyId, generation: generation - 1 }
  const relations: Record<Action, Relation> = {
    father: isHers
      ? { reason: unlessSpouse('父亲'), query: { ...besideParent, sex: '男' } }
      : {
          reason: unlessSpouse('父亲', fatherId ? '您已添加父亲，请勿重复添加' : ''),
          tip: start >= generation ? `本次采丁仅允许采集 ${start} 世之后的族员信息` : '',
          query: { childId: id, familyId, generation: generation - 1, firstName, sex: '男', firstNode: 1 },
        },
    mother: {
      reason: unlessSpouse(
        '母亲',
        isHers ? '您已添加母亲，请勿重复添加' : fatherId ? '' : '请添加父亲后再添加母亲',
      ),
      query: { ...besideParent, sex: '女' },
    },
    spouse: {
      reason: unlessSpouse('配偶'),
      query: { husbandId: id, familyId, generation, sex: card.sex === '男' ? '女' : '男' },
    },
    sibling: {
      reason: unlessSpouse(
        '兄妹',
        fatherId ? '' : isMain || isParent ? '户主之前的世数不能添加兄妹' : UNKNOWN,
      ),
      query: {
        fatherId,
        motherId: member.motherId || (father?.wife?.at(-1)?.id ?? ''),
        familyId,
        generation,
        firstName,
        ...placeAmong(siblingsOf(tapped), '男'),
      },
    },
    son: child('男'),
    daughter: child('女'),
    left: move(tapped, rankingType, -1),
    right: move(tapped, rankingType, 1),
  }

  const closed = closedReason(household)
  if (closed) for (const relation of Object.values(relations)) relation.reason = closed
  return relations
}
