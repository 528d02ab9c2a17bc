import { expect, test } from 'vitest'
import { placeBehind } from '@/family/member-words'
import { seededRandom } from '../base/random'
import { dateOf } from '../sample/lineage'
import {
  rankChild,
  correctSex,
  placeIn,
  rankByOrder,
  rankedTogether,
  rankWithout,
  standardRanking,
  takePlace,
} from './ranks'
import { rankAll, Tree } from './tree'
import type { Member } from './types'

const FATHER = 1
const person = (id: number, sex: Member['sex'], fatherId = FATHER): Member => ({
  id,
  sex,
  fatherId,
  motherId: 0,
  husbandId: 0,
  clanId: 1,
  isWife: 0,
  firstName: '陈',
  name: '',
  status: 0,
  ranking: 0,
  rankingText: '',
  relation: '生',
})

const isAscending = (places: number[]) => places.every((place, i) => i === 0 || place > places[i - 1]!)

/** A father whose children are born, moved, corrected and taken out as chance will have it. */
function family(seed: number, isTyped: boolean) {
  const random = seededRandom(seed)
  const any = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!
  const people = [person(FATHER, '男', 0)]
  const children = () => new Tree(people).children(FATHER)
  const ranks = () => children().map(({ id, rankingText }) => `${id}${rankingText}`)
  const typed = (sex: Member['sex']) =>
    any([...[1, 2, 3, 4, 5, 6].map(place => standardRanking(place, sex)), sex === '男' ? '幼子' : '幼女'])
  let rule = any([1, 2])
  let lastId = FATHER

  /** Each tells what it has broken. */
  const deeds: Record<string, (siblings: Member[], child: Member) => boolean> = {
    add(siblings) {
      const child = person(++lastId, any(['男', '女']))
      child.birthData = any([null, dateOf(any([1950, 1952, 1954, 1956]), 1, 1)])
      const last = standardRanking(placeBehind(rankedTogether(siblings, child, rule)), child.sex)
      const rank = isTyped ? any([last, typed(child.sex)]) : last
      rankChild(child, { ...child, rankingText: rank }, siblings, rule)
      people.push(child)
      return child.rankingText !== rank
    },
    remove(siblings, child) {
      rankWithout(child, siblings, rule)
      people.splice(people.indexOf(child), 1)
      return false
    },
    move(siblings, child) {
      takePlace(child, any(rankedTogether(siblings, child, rule)), siblings, rule)
      return false
    },
    correctSex(siblings, child) {
      correctSex(child, child.sex === '男' ? '女' : '男', siblings, rule)
      return false
    },
    changeRule() {
      const before = ranks().join()
      rankAll(new Tree(people), 3 - rule, rule)
      rankAll(new Tree(people), rule, 3 - rule)
      const isOther = ranks().join() !== before
      rankAll(new Tree(people), 3 - rule, rule)
      rule = 3 - rule
      return isOther
    },
    // A rank that no brother or sister has changes nobody else's.
    ...(isTyped && {
      rankChild(siblings: Member[], child: Member) {
        const rankingText = typed(child.sex)
        const others = siblings.filter(other => other !== child)
        const before = others.map(other => other.rankingText)
        const isFree = !placeIn({ ...child, rankingText }) || !before.includes(rankingText)
        rankChild(child, { ...child, rankingText }, siblings, rule)
        const isChanged = others.some((other, i) => other.rankingText !== before[i])
        return child.rankingText !== rankingText || (isFree && isChanged)
      },
    }),
  }

  return {
    ranks,
    /** Does something, and says what if it went wrong. */
    step() {
      const siblings = children()
      const before = ranks().join(' ')
      const deed = siblings.length ? any(['add', ...Object.keys(deeds)]) : 'add'
      const isBroken = deeds[deed]!(siblings, any(siblings))
      const now = children()
      const counted = now.map((child, i) =>
        standardRanking(rankedTogether(now.slice(0, i), child, rule).length + 1, child.sex),
      )
      const isRight =
        !isBroken &&
        now.every(({ ranking }, i) => ranking === i + 1) &&
        (['男', '女'] as const).every(sex =>
          isAscending(
            now
              .filter(child => child.sex === sex)
              .map(placeIn)
              .filter(place => place),
          ),
        ) &&
        (isTyped || now.every(({ rankingText }, i) => rankingText === counted[i]))
      return isRight ? '' : `${deed}: ${before} → ${ranks().join(' ')}`
    },
  }
}

test.each([
  ['are counted as long as nobody types one', false],
  ['never stand twice or against the order, whatever is typed', true],
])('through thousands of histories ranks %s', (_, isTyped) => {
  for (let seed = 1; seed <= 3000; seed++) {
    const { step } = family(seed, isTyped)
    for (let i = 0; i < 12; i++) expect(step(), `history ${seed}`).toBe('')
  }
})

test('whoever moves behind the twentieth place gives it up', () => {
  const sons = Array.from({ length: 22 }, (_, i) => person(i + 2, '男'))
  rankByOrder(sons, 1)
  const [twentieth, next] = sons.slice(19) as [Member, Member]
  const ranks = () => [twentieth, next].map(({ ranking, rankingText }) => [ranking, rankingText])
  takePlace(twentieth, next, sons, 1)
  expect(ranks()).toEqual([
    [21, '之子'],
    [20, '二十子'],
  ])
})
