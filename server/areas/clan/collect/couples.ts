import { unknownRanking } from '@/family/member-words'
import { spouseWord } from '../../../family/forms'
import { keepRanks, rankByOrder, standardRanking } from '../../../family/ranks'
import type { Lineage, Member } from '../../../family/records'
import { Tree } from '../../../family/tree'
import { enteredName } from './matching'
import type { Person } from './types'

/**
 * Brings a household into the form of the tree. There each couple is led by the one who is of the lineage; in a household, by
 * whoever registered it.
 *
 * 林秀英 registers her father, her late husbands 陈甲 and 陈乙, and a son of each. In the tree of the family 陈 these are two couples:
 *
 *     林大山                              陈甲 = 林秀英      陈乙 = 林秀英
 *       林秀英 = 陈甲, 陈乙        →        陈大               陈小
 *         陈大 (陈甲's), 陈小 (陈乙's)
 *
 * Her father stands in another family's book. So would a third husband 王五, and his children.
 */

/** How surely somebody is of the lineage: by the surname, as a child of parents who are named, or as one whom the tree has. */
const Claim = { none: 0, surname: 1, child: 2, known: 3 } as const

/** Somebody's spouse as a child of the lineage. Parents who stand above a widow are her husband's then. */
function asChild(spouse: Member, { fatherId, motherId }: Member): Member {
  const { sex, rankingText } = spouse
  const writtenRank = rankingText === unknownRanking(sex) ? undefined : rankingText
  return {
    ...spouse,
    isWife: 0,
    husbandId: 0,
    fatherId,
    motherId,
    relation: '生',
    fatherName: '',
    rankingText: writtenRank ?? standardRanking(1, sex),
    writtenRank,
  }
}

/** Somebody who married into the lineage, beside the one who leads the couple. */
function asSpouse(person: Member, leader: Member, children: Member[], settings: Lineage['settings']): Member {
  const isMarriedIn = person.sex === '男' && children.some(child => child.firstName === leader.firstName)
  return {
    ...person,
    isWife: 1,
    husbandId: leader.id,
    fatherId: 0,
    motherId: 0,
    relation: isMarriedIn ? '入赘' : spouseWord(settings, person.sex),
    rankingText: unknownRanking(person.sex),
    writtenRank: undefined,
  }
}

/**
 * A household whose couples are led by the lineage. Who married into it twice stands beside each spouse. `known` has the ids of
 * those whom the tree has as its own. A `stranger` seems to have married in, but no spouse from the lineage is registered.
 */
export function ledByLineage(registered: Tree, { firstName, settings }: Lineage, known: Set<number>) {
  const { rankingType } = settings
  const household = new Tree(registered.members.map(person => ({ ...person })))
  for (const { id } of household.members) keepRanks(household.children(id), rankingType)

  /** Who has neither parent's surname and wasn't adopted may be the widow of their child. */
  function claim(person: Member, parents: Member[] = []) {
    const isNamedAfter = (parent: Member) =>
      parent.firstName === person.firstName && (parent.sex === '男' || !parent.isWife)
    if (known.has(person.id)) return Claim.known
    if (/[嗣祧抚养]/.test(person.relation) || parents.some(isNamedAfter)) return Claim.child
    return person.firstName === firstName ? Claim.surname : Claim.none
  }
  const spousesAsChildren = (person: Member) =>
    household.spouses(person.id).map(spouse => asChild(spouse, person))

  /** The spouses who are of the lineage rather than this person. A husband who was entered twice is one. */
  function leadersBeside(person: Member, parents: Member[]) {
    const own = claim(person, parents)
    // The widow 陈秀英 of 陈丙 registers his family, unless the tree says that she is of the lineage herself.
    const isWidow = !!(person as Person).isMain && person.sex === '女' && own < Claim.known
    const isHers = (husband: Member) => isWidow && !!husband.status && husband.firstName === firstName
    const leaders = spousesAsChildren(person).filter(spouse => claim(spouse) > own || isHers(spouse))
    return leaders.filter(
      (one, i) => leaders.findIndex(other => enteredName(other) === enteredName(one)) === i,
    )
  }

  /** A couple and everybody below. A child's spouse may lead there, and stands elsewhere among the siblings then. */
  function couple(leader: Member, spouses: Member[], children: Member[]) {
    const below = children.flatMap(child => family(child, [leader, ...spouses]))
    const siblings = below.filter(({ isWife, fatherId }) => !isWife && fatherId === leader.id)
    rankByOrder(siblings, rankingType)
    return [leader, ...spouses, ...below]
  }

  /** The couples of a child of these parents, or of the eldest, who has none here. */
  function family(person: Member, parents: Member[]): Member[] {
    const children = household.children(person.id)
    const leaders = leadersBeside(person, parents)
    const [first] = leaders
    if (!first) return couple(person, household.spouses(person.id), children)
    const otherParent = ({ motherId }: Member) => household.get(motherId) ?? first
    return leaders.flatMap(leader => {
      const own = children
        .filter(child => enteredName(otherParent(child)) === enteredName(leader))
        .map(child => ({ ...child, fatherId: leader.id, motherId: person.id }))
      return couple(leader, [asSpouse(person, leader, own, settings)], own)
    })
  }

  const spousesClaim = (person: Member) =>
    Math.max(Claim.none, ...spousesAsChildren(person).map(spouse => claim(spouse)))
  const head = household.members.find(person => (person as Person).isMain) ?? household.ancestor!
  const line = [head, ...household.ancestors(head)]
  /** How surely somebody of the line is of the lineage, or anybody above. */
  const claims = line.map((_, i) => Math.max(...line.slice(i).map(person => claim(person))))
  // 林秀英 has married in, as 陈甲 has more of a claim than she and her father.
  const [married] = line
    .filter((person, i) => spousesClaim(person) > claims[i]!)
    .toSorted((a, b) => spousesClaim(b) - spousesClaim(a))
  const eldest = { ...(married ?? household.ancestor!), fatherId: 0, motherId: 0 }
  return {
    people: new Tree(family(eldest, [])),
    stranger: married ? undefined : line[claims.indexOf(Claim.none)],
  }
}
