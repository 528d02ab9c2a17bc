import type { HouseholdDetails, HouseholdMember } from '@/types/collect'

/** What can be done with somebody of a household: whom to add beside them, and where to move them. */

export interface Tapped {
  /** The member of the line: the one that was tapped, or whom the tapped spouse is married to. */
  member: HouseholdMember
  card: Pick<HouseholdMember, 'id' | 'fullName' | 'photo' | 'sex' | 'isWife'>
  /** The father's children, in their order. */
  siblings: HouseholdMember[]
}

export interface Relation {
  /** Why it cannot be done; empty when it can. */
  reason: string
  /** What the form of the new member starts with. */
  query?: Record<string, string | number>
  /** The new place, counted from 1. */
  place?: number
}

/** Why nobody may change a household now; empty when they may. */
export function closedReason({ status, isManager }: Pick<HouseholdDetails, 'status' | 'isManager'>) {
  if (status === -1) return '已作废的家庭无法修改'
  if (status > 0 && !isManager) return `${status === 1 ? '已提交' : '已关联'}的家庭无法修改`
  return ''
}

export function relationsOf(
  { member, card, siblings }: Tapped,
  household: HouseholdDetails,
  rankingType: number,
) {
  const closed = closedReason(household)
  const isSpouse = card.id !== member.id
  const { fatherId, generation, firstName, familyId, children, wife } = member
  const isTop = !fatherId
  const start = household.startGeneration
  const order = isSpouse ? wife : siblings
  const index = order.findIndex(({ id }) => id === card.id)
  const can = (reason: string, query: Relation['query']): Relation => ({
    reason: closed || reason,
    query: { familyId, ...query },
  })
  const child = (sex: '男' | '女') =>
    can('', {
      ...{ fatherId: member.id, motherId: (isSpouse ? card.id : wife.at(-1)?.id) ?? 0, sex, firstName },
      generation: generation + 1,
      ranking: children.filter(other => rankingType !== 2 || other.sex === sex).length + 1,
    })
  const move = (step: -1 | 1): Relation => {
    const isEnd = !order[index + step]
    const end = step < 0 ? '成员已经在最前位置了' : '成员已经在最后位置了'
    return {
      reason: closed || (isEnd ? (isSpouse ? '当前成员不能移动位置' : end) : ''),
      place: index + 1 + step,
    }
  }
  const fatherReason = () => {
    if (isSpouse) return '当前成员不能添加父亲'
    if (!isTop) return '您已添加父亲，请勿重复添加'
    return start && start >= generation ? `本次采丁仅允许采集 ${start} 世之后的族员信息` : ''
  }
  const motherReason = isSpouse ? '当前成员不能添加母亲' : isTop ? '请添加父亲后再添加母亲' : ''
  const siblingReason = isSpouse ? '当前成员不能添加兄妹' : isTop ? '户主之前的世数不能添加兄妹' : ''
  return {
    father: can(fatherReason(), {
      childId: member.id,
      generation: generation - 1,
      firstName,
      sex: '男',
      firstNode: 1,
    }),
    mother: can(motherReason, {
      childId: member.id,
      husbandId: fatherId,
      generation: generation - 1,
      sex: '女',
    }),
    spouse: can(isSpouse ? '当前成员不能添加配偶' : '', {
      ...{ husbandId: member.id, generation },
      sex: card.sex === '男' ? '女' : '男',
    }),
    sibling: can(siblingReason, { fatherId, generation, firstName, ranking: siblings.length + 1 }),
    son: child('男'),
    daughter: child('女'),
    left: move(-1),
    right: move(1),
  }
}
