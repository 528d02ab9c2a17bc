import type { TreeCard } from '@/components/family-tree/layout'
import type { Direction, Relation } from '@/components/family-tree/little-family.vue'
import { editorPath } from '@/components/member-form/member-form'
import { placeBehind } from '@/family/member-words'
import { RankingType } from '@/types/clan'
import type { Id } from '@/types/common'
import { LifeStatus, type WindowMember, type WindowSpouse } from '@/types/member'
import type { PermissionFlags } from '@/types/project'
import type { Sex } from '@/types/user'

/** The person that the relation dialog is about. */
export interface RelationTarget {
  /** The card, also when one of its spouses was tapped. */
  mainData: TreeCard
  currentData: WindowMember | WindowSpouse
  /** 1 when a child's rank counts all siblings, else those of the same sex. */
  rankingType: number
}

/** The user's rights to edit the tree. */
export interface EditorRights {
  permission: PermissionFlags
  /** 0 nothing more, 1 also the user's own member, 2 also the user's bloodline. */
  editType: number
  isTeamEditor: boolean
  hasBind: boolean
  bindId?: number
}

/** The user may change this member, as the server has marked it. */
export function mayEdit(
  { id, myTeam, blood }: Pick<WindowMember, 'id' | 'myTeam' | 'blood'>,
  { permission, editType, isTeamEditor, hasBind, bindId }: EditorRights,
): boolean {
  if (isTeamEditor ? myTeam : permission.projectEditMember) return true
  if (editType === 1) return hasBind && id === bindId
  return editType === 2 && blood === true
}

/** The user may change at least one member of the lineage. Who helps in another one, or has the own member there, may not. */
export const mayEditSome = ({
  permission,
  editType,
  bindId,
}: Omit<EditorRights, 'isTeamEditor' | 'hasBind'>) =>
  !!permission.projectEditMember || (!!bindId && editType > 0)

type Tapped = Pick<RelationTarget, 'mainData' | 'currentData'>

/** While the tree is being edited, a tap on this person opens the relation dialog. A spouse has the marks of the card. */
export const canEdit = ({ mainData: { member }, currentData: { id } }: Tapped, rights: EditorRights) =>
  mayEdit({ ...member, id }, rights)

export const KNOWN_MOTHER = '母亲已在谱中'
export const NOT_THE_PARENTS = '您没有编辑其父母的权限'

/** Why the user may not change the family that somebody is ranked in: the parents', or that of a spouse. */
function familyFault({ mainData: { member, parent }, currentData }: Tapped, rights: EditorRights): string {
  if (currentData.isWife === 1) return mayEdit(member, rights) ? '' : '您没有编辑其配偶的权限'
  return !parent || mayEdit(parent.member, rights) ? '' : NOT_THE_PARENTS
}

/** The first ancestor of the lineage. */
export const isFirst = (person: RelationTarget['currentData']) =>
  person.isWife === 0 && person.isAncestor === 1

/** Why a relative can't be added, for each entry of the dialog; empty where one can. */
export function relationFaults(target: Tapped, rights: EditorRights): Record<Relation, string> {
  const {
    mainData: { level, parent },
    currentData,
  } = target
  const child = { son: '', daughter: '' }
  if (currentData.isWife === 1) {
    const fault = '配偶只能添加子女'
    // The children stand below the card.
    const ofFamily = familyFault(target, rights)
    return { father: fault, mother: fault, spouse: fault, sibling: fault, son: ofFamily, daughter: ofFamily }
  }
  if (isFirst(currentData)) {
    const fault = '请先添加父亲'
    return { father: '', mother: fault, spouse: '', sibling: fault, ...child }
  }
  const fault = familyFault(target, rights)
  const sibling = level > 1 ? fault : '请先展开上一代'
  // A daughter's children stand below her.
  const known =
    parent?.member.sex === '女'
      ? { father: fault, mother: KNOWN_MOTHER }
      : { father: '父亲已在谱中', mother: fault }
  return { ...known, spouse: '', sibling, ...child }
}

/** The dialog's button about the member's account; the dead have a memorial, which some phones must not show. */
export type AccountAction = 'memorial' | 'bound' | 'deceased' | 'invite'

export function accountAction(
  { status, isBind }: Pick<WindowMember, 'status' | 'isBind'>,
  hideMemorial: boolean,
): AccountAction {
  if (status === LifeStatus.deceased && !hideMemorial) return 'memorial'
  if (isBind) return 'bound'
  return status === LifeStatus.deceased ? 'deceased' : 'invite'
}

const spouseIndex = ({ mainData, currentData }: RelationTarget) =>
  (mainData.member.wife ?? []).findIndex(({ id }) => id === currentData.id)

/** Why somebody can't be moved that way among the siblings or spouses; empty when it is offered. */
export function moveFault(target: RelationTarget, direction: Direction, rights: EditorRights): string {
  const { mainData, currentData, rankingType } = target
  const fault = familyFault(target, rights)
  if (fault) return fault
  const past = direction === 'left' ? '已经排在最前' : '已经排在最后'
  if (currentData.isWife === 1) {
    const length = mainData.member.wife?.length ?? 0
    if (length < 2) return '只有一位配偶'
    return spouseIndex(target) === (direction === 'left' ? 0 : length - 1) ? past : ''
  }
  if (currentData.isAncestor === 1) return '始祖没有兄妹'
  if (mainData.level <= 1) return '请先展开上一代'
  if (rankingType === RankingType.together) return ''
  const last = ((currentData.sex === '男' ? mainData.boyCount : mainData.girlCount) ?? 0) - 1
  const atEnd = direction === 'left' ? currentData.rankingOfSex === 0 : currentData.rankingOfSex >= last
  return atEnd ? past : ''
}

/** A move as the server takes it: of a child among its father's, or of a spouse among a member's. */
export type Move =
  | { memberId: number; ranking: number; fatherId: number; rankingType: number }
  | { memberId: number; ranking: number; husbandId: number }

/** The new place, counted from 1; null past either end. */
export function moveTo(target: RelationTarget, direction: Direction): Move | null {
  const { mainData, currentData, rankingType } = target
  const place = (index: number, count: number) => {
    const ranking = direction === 'left' ? index : index + 2
    return ranking >= 1 && ranking <= count ? { memberId: currentData.id, ranking } : null
  }
  if (currentData.isWife === 1) {
    const { id, wife } = mainData.member
    const placed = place(spouseIndex(target), wife?.length ?? 0)
    return placed && { ...placed, husbandId: id }
  }
  const index = rankingType === RankingType.together ? (mainData.brotherIndex ?? 0) : currentData.rankingOfSex
  const placed = place(index, mainData.brotherCount ?? 0)
  return placed && { ...placed, fatherId: currentData.fatherId, rankingType }
}

/** The window ends above the card's children: take them from the next window before a child is added. */
export const lacksChildren = ({ member }: TreeCard) => member.hasChild && !member.children?.length

/** The children that a window holds for a member, who may stand there more than once. */
function childrenIn(family: readonly WindowMember[], id: number): WindowMember[] | undefined {
  for (const member of family) {
    if (!member.children?.length) continue
    const found = member.id === id ? member.children : childrenIn(member.children, id)
    if (found) return found
  }
}

/** The card as it was, with the children that a newly loaded window holds for it. */
export function withChildren(card: TreeCard, family: readonly WindowMember[]): TreeCard {
  const children = childrenIn(family, card.member.id)
  return children ? { ...card, member: { ...card.member, children } } : card
}

/** The address of the editor for a new relative. */
export function relativePath(
  relation: Relation,
  { mainData, currentData, rankingType }: RelationTarget,
  family: { projectId: Id; clanId: Id },
): string {
  const { id, fatherId, firstName, wife, children } = mainData.member
  const motherId = currentData.isWife === 1 ? currentData.id : undefined
  /** A child comes last among those that it is ranked with. */
  const newChild = (father: Id, siblings: WindowMember[], sex?: Sex, mother?: Id) => {
    const place = (own: Sex) =>
      placeBehind(siblings.filter(other => rankingType === RankingType.together || other.sex === own))
    const places = [place('男'), place('女')]
    const [ranking, otherRanking] = sex === '女' ? places.toReversed() : places
    return editorPath({
      id: father,
      ...family,
      type: 'child',
      sex,
      firstName,
      motherId: mother,
      ranking,
      ...(otherRanking !== ranking && { otherRanking }),
    })
  }
  switch (relation) {
    case 'father':
      return isFirst(currentData)
        ? editorPath({ id, ...family, type: 'ancestor', sex: '男', firstName })
        : editorPath({ id, fatherId, ...family, type: 'mother', sex: '男' })
    case 'mother':
      return editorPath({ id, fatherId, ...family, type: 'mother', sex: '女' })
    case 'spouse': {
      const sex = currentData.sex === '男' ? '女' : '男'
      return editorPath({ id, ...family, sex, type: 'wife', ranking: (wife?.length ?? 0) + 1 })
    }
    case 'sibling':
      // The editor begins with a brother.
      return newChild(fatherId, mainData.parent?.member.children ?? [])
    case 'son':
    case 'daughter':
      return newChild(id, children ?? [], relation === 'son' ? '男' : '女', motherId)
  }
}

/** The address of the editor for the person shown; null without the right to edit. */
export function editPath(
  { mainData, currentData }: Pick<RelationTarget, 'mainData' | 'currentData'>,
  { permission, editType }: Pick<EditorRights, 'permission' | 'editType'>,
  family: { projectId: Id; clanId: Id },
): string | null {
  if (editType === 0 && !permission.projectEditMember) return null
  return editorPath({
    id: currentData.id,
    fatherId: mainData.member.fatherId,
    action: 'edit',
    ...family,
    type: currentData.isWife === 1 ? 'wife' : 'child',
  })
}
