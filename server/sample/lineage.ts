/*
 * Turns a made-up family into member records with ids, dates, ranks, graves and life texts.
 * makeFamily first settles who was born, married and died; writeBranch then walks that tree and
 * write appends one record at a time. The same dice serve both stages, so an added or moved roll
 * changes what follows it.
 */
import type { DatePickerValue } from '@/types/date'
import { LifeStatus } from '@/types/member'
import { eraOf, eraYearName } from '../base/eras'
import { dice } from '../base/random'
import { standardRanking } from '../family/ranks'
import type { Member } from '../family/types'
import { ageOf } from '../images/people'
import { pick } from '../images/shapes'
import { ALIVE, makeFamily, NOW, type Known, type Person } from './kin'
import { livesOf } from './lives'
import { directions, neighbours, styles, type Country } from './names'

/**
 * Indexed by day - 1: 8 gives 初八, 20 gives 二十, 21 gives 廿一. The tens are listed apart because
 * joining would give 十十 and 廿十.
 */
const DAYS = ['初', '十', '廿'].flatMap((tens, i) =>
  [...'一二三四五六七八九十'].map((ones, j) => (j === 9 ? ['初十', '二十', '三十'][i]! : tens + ones)),
)
const MONTHS = ['正', ...'二三四五六七八九十', '十一', '十二'].map(name => `${name}月`)

/** A date as the date picker gives it: by reign era and lunar month before 1950, then by the solar calendar. */
export function dateOf(year: number, month: number, day: number): DatePickerValue {
  const date = { year, month, day, time: '', showEra: false, showCycle: false, showNumber: false }
  if (year >= 1950) {
    const value = `${year}年${month}月${day}日`
    return { ...date, type: 1, value, dynasty: '', monarch: '', showYear: false }
  }
  const era = eraOf(year)!
  const name = eraYearName(era, year)
  // Where dynasty and monarch are the same word, it is left out of the text.
  const ruler = era.monarch === era.dynasty ? '' : era.dynasty
  const value = ruler + name + MONTHS[month - 1] + DAYS[day - 1]
  return { ...date, ...era, type: 3, value, showYear: true }
}

export interface LineagePlan {
  clanId: number
  /** Ids are counted from here. */
  firstId: number
  surname: string
  characters: string
  country: Country
  seed: number
  known: Known[]
}

/** Writes a family down as the members of a lineage: branch by branch, each with the spouses. */
export function sampleLineage({ clanId, firstId, country, seed, ...plan }: LineagePlan) {
  const roll = dice(seed)
  const any = <T>(list: readonly T[]) => pick(list, roll(97))
  const members: Member[] = []
  const accounts = new Map<number, number>()
  // Keeps a life text from being given to two people of the lineage, which the tests check.
  const usedLives = new Set<string>()

  function lifeOf({ isMan, born, died }: Person) {
    const isAlive = died === ALIVE
    const age = Math.min(died, NOW) - born
    if (!born) return ''
    if (age < 16) return isAlive ? '' : '早殇。'
    // Lives go to the living from 28 and the dead from 50, and then to three men in five and three
    // women in nine.
    if (age < (isAlive ? 28 : 50) || roll(isMan ? 5 : 9) > 2) return ''
    const life = any(livesOf(isMan, born, country.coast).filter(text => !usedLives.has(text))) ?? ''
    usedLives.add(life)
    return life
  }

  /** The dates and the picture of somebody, and for the dead also the age and the grave. */
  function facts({ isMan, born, died, known }: Person, id: number): Partial<Member> {
    if (!born) return { status: LifeStatus.deceased }
    const age = Math.min(died, NOW) - born
    // Made-up days stop at 28, so they exist in any month.
    const birthData = dateOf(born, ...(known?.day ?? ([1 + roll(12), 1 + roll(28)] as const)))
    const photo =
      known?.photo ??
      (born > 1924 ? `/images/sample/${ageOf(age)}-${isMan ? 'm' : 'f'}-${id}.png` : undefined)
    if (died === ALIVE) return { birthData, photo }
    // The birth year counts as one: 1917 to 1989 gives 73.
    return {
      birthData,
      photo,
      status: LifeStatus.deceased,
      deathData: dateOf(died, 1 + roll(12), 1 + roll(28)),
      lifeTime: age + 1,
      grave: known?.grave ?? any(country.hills) + (died < 1950 ? `，${any(directions)}` : ''),
    }
  }

  function write(person: Person, fields: Partial<Member>): Member {
    const { surname, name, isMan, known } = person
    const sex = isMan ? '男' : '女'
    // Later spreads win: facts replace the defaults, fields from the family replace facts, and a
    // typed label or relation replaces both. The id is the next free one, so nothing may be pushed
    // before this object is complete.
    const member: Member = {
      id: firstId + members.length,
      clanId,
      isWife: 0,
      firstName: surname,
      name,
      sex,
      fatherId: 0,
      motherId: 0,
      husbandId: 0,
      ranking: 1,
      rankingText: standardRanking(1, sex),
      relation: '生',
      status: LifeStatus.living,
      married: person.spouses.length ? 1 : 0,
      isPublicBirth: 1,
      introduction: known?.life ?? lifeOf(person),
      ...facts(person, firstId + members.length),
      ...(known?.realName && { realName: known.realName }),
      ...(known?.otherName && { otherName: known.otherName }),
      ...(known?.elite && { elite: known.elite }),
      ...fields,
      ...(known?.label && { rankingText: known.label }),
      ...(known?.relation && { relation: known.relation }),
    }
    members.push(member)
    if (known?.user) accounts.set(known.user, member.id)
    return member
  }

  // Writes the person, then the spouses, then each child with the whole branch below, so ids
  // follow the tree depth first.
  function writeBranch(person: Person, fields: Partial<Member>) {
    const { isMan, born, died, known, spouses, children } = person
    const member = write(person, fields)
    const isGrown = Math.min(died, NOW) - born > 24
    if (isMan && born && born < 1900 && isGrown && roll(2)) member.otherName ??= `字${any(styles)}`
    // A known daughter counts as married out just when her facts say where, a made-up one when
    // grown and born before 1990.
    if (!isMan && isGrown && !spouses.length && (known?.married || (!known && born < 1990))) {
      member.married = 1
      // She lies with her husband's family.
      delete member.grave
      member.remark = `适${known?.married ?? `${any(country.towns)}${any(neighbours)}氏`}`
    }
    // Keyed by the person, not the name, since two wives may share a name such as 陈氏.
    const ids = new Map<Person, number>()
    spouses.forEach((spouse, i) => {
      // ranking is the order of marriage, while rankingText is a rolled place among her own
      // siblings. The dead share the member's grave, if there is one.
      const { id } = write(spouse, {
        isWife: 1,
        husbandId: member.id,
        ranking: i + 1,
        rankingText: standardRanking(1 + roll(3), spouse.isMan ? '男' : '女'),
        relation: i ? '继配' : '配',
        married: 1,
        ...(member.grave && spouse.died !== ALIVE && { grave: member.grave }),
      })
      ids.set(spouse, id)
    })
    children.forEach((child, i) => {
      // Counted within one sex: for 女男男 the ranking is 1, 2, 3 but the places are 1, 1, 2.
      const place = children.filter(({ isMan }) => isMan === child.isMan).indexOf(child) + 1
      writeBranch(child, {
        fatherId: member.id,
        motherId: (child.mother && ids.get(child.mother)) ?? 0,
        ranking: i + 1,
        rankingText: standardRanking(place, child.isMan ? '男' : '女'),
      })
    })
  }

  writeBranch(makeFamily(plan, roll), {})
  return { members, accounts }
}
