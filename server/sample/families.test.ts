/*
 * Builds the sample families once, when the module loads, and splits their members into one Tree
 * for each lineage, which the first two tests share. The first collects impossible facts as
 * sentences and expects none, the second looks for repeated life texts, and the last compares
 * dateOf with the date picker's own formatter.
 */
import { expect, test } from 'vitest'
import { dateText, formatOf } from '@/components/h-datetime-picker/words'
import { CalendarType } from '@/types/date'
import { eraYearName } from '../base/eras'
import type { Member } from '../family/records'
import { isElder } from '../family/ranks'
import { Tree } from '../family/tree'
import { sampleFamilies } from './families'
import { dateOf } from './lineage'

const { lineages, members } = sampleFamilies()
const trees = lineages.map(({ id }) => new Tree(members.filter(({ clanId }) => clanId === id)))

/** The impossible facts in a tree, in the words of a relative. */
function faults(tree: Tree): string[] {
  const found: string[] = []
  const say = (wrong: boolean | undefined, member: Member, text: string) =>
    wrong && found.push(`${member.id} ${member.firstName}${member.name}: ${text}`)
  const born = (member?: Member) => member?.birthData?.year
  // The living get 9999, so nothing counts as later than their death. The age check leaves that
  // value out.
  const died = (member?: Member) => member?.deathData?.year ?? 9999
  // An unknown year makes the age NaN, which passes here, so people without dates or parents raise
  // no fault.
  const between = (age: number, from: number, to: number) => Number.isNaN(age) || (age >= from && age <= to)

  for (const member of tree.members) {
    const year = born(member) ?? NaN
    const father = tree.father(member)
    const mother = tree.get(member.motherId)
    say(!between(died(member) - year, 2, 104) && died(member) < 9999, member, 'impossible age')
    say(year < 1928 && !member.status, member, 'older than anybody')
    say(father && !between(year - (born(father) ?? NaN), 17, 70), member, 'no age for the father')
    say(father && year > died(father), member, 'born after the father died')
    say(mother && !between(year - (born(mother) ?? NaN), 16, 47), member, 'no age for the mother')
    say(mother && year > died(mother), member, 'born after the mother died')
    say(mother && mother.husbandId !== father?.id, member, 'a mother from elsewhere')
    say(!member.rankingText, member, 'no rank')

    const children = tree.children(member.id)
    const names = children.map(({ name }) => name)
    say(new Set(names).size < names.length, member, 'two children of one name')
    // Ranks run 1, 2, 3 through sons and daughters together, without gaps.
    say(
      children.some(({ ranking }, i) => ranking !== i + 1),
      member,
      'children out of rank',
    )
    say(
      children.some((child, i) => i > 0 && isElder(child, children[i - 1]!)),
      member,
      'a younger child before an elder',
    )
  }
  return found
}

test('everybody could have lived', () => {
  expect(trees.flatMap(faults)).toEqual([])
  expect(trees[0]!.members.length).toBeGreaterThan(300)
  // The first lineage has 14 generation characters, and its tree must reach the last of them.
  expect(Math.max(...trees[0]!.members.map(member => trees[0]!.generation(member)))).toBe(14)
})

test('no two people of a lineage have the same life', () => {
  for (const { members } of trees) {
    // Many people may lack a life, and those who died as children share one fixed text, so neither
    // counts as a repetition.
    const lives = members.map(({ introduction }) => introduction).filter(life => life && life !== '早殇。')
    expect(new Set(lives).size).toBe(lives.length)
  }
})

test.each([
  [1706, 3, 8],
  [1921, 12, 20],
  [1968, 5, 12],
])('a date of %i reads as the date picker would write it', (year, month, day) => {
  const date = dateOf(year, month, day)
  const isSolar = date.type === CalendarType.solar
  // Covers just the months and days in the table above; a new lunar row needs its names added here
  // and in the next line.
  const monthName = isSolar ? `${month}月` : ['三月', '十二月'][month === 3 ? 0 : 1]!
  const dayName = isSolar ? `${day}日` : day === 8 ? '初八' : '二十'
  const { dynasty, monarch } = date
  const name = date.type === CalendarType.reign ? eraYearName({ dynasty, monarch }, year) : ''
  expect(date.value).toBe(
    dateText(
      {
        type: date.type,
        year: { year, name, cycleName: '', dynasty, monarch },
        month: { value: month, name: monthName },
        day: { value: day, name: dayName },
        time: '-',
      },
      formatOf(date),
    ),
  )
})
