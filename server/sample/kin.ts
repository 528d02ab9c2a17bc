import type { EliteType } from '@/types/member'
import { pick } from '../images/shapes'
import { neighbours, secondCharacters, womenOf } from './names'

/** The known facts about somebody. Everything else is made up. */
export interface Known {
  /** The given name; for a spouse, the whole name. */
  name: string
  /** The father's name, or the mother's where she stayed in the family; missing for the first ancestor. */
  of?: string
  woman?: boolean
  /** The year of birth. Without it nothing is known but the name. */
  born?: number
  day?: [month: number, day: number]
  died?: number
  relation?: string
  realName?: string
  otherName?: string
  /** A typed ranking label. */
  label?: string
  /** Where a daughter married. */
  married?: string
  spouses?: Known[]
  life?: string
  grave?: string
  elite?: EliteType[]
  photo?: string
  /** The account that is bound to the member. */
  user?: number
  /** The known children are all there were. */
  only?: boolean
}

export interface Person {
  surname: string
  name: string
  isMan: boolean
  /** 0 for unknown. */
  born: number
  died: number
  known?: Known
  mother?: Person
  spouses: Person[]
  /** In the order of their birth. */
  children: Person[]
}

/** The year that the sample tells of. */
export const NOW = 2026
export const ALIVE = 9999
/** People born since then are remembered: known children are all that they had, and they live unless their death is known. */
const REMEMBERED = 1880

/** Sons and daughters in the order of their birth, by the father's time. Older books leave the daughters out. */
const households: [until: number, children: string[]][] = [
  [1780, ['男', '男男', '男', '']],
  [1890, ['男', '女男', '男', '男女男', '女', '']],
  [1940, ['男女', '女男男', '男女', '女', '男', '女男']],
  [1958, ['男女', '男', '女男', '女女男', '女']],
  [1985, ['男', '女', '男女', '男', '女']],
  [ALIVE, ['男', '女', '女男', '']],
]

interface Plan {
  surname: string
  /** The character that the names of each generation begin with. */
  characters: string
  /** The first ancestor and everybody else who is known. */
  known: Known[]
}

/** Makes up a family around those who are known. Everybody is born, marries and dies when it was possible. */
export function makeFamily(
  { surname, characters, known: everybody }: Plan,
  roll: (sides: number) => number,
): Person {
  const usedNames = new Set(everybody.map(({ name }) => name))
  const inLaws = neighbours.filter(name => name !== surname)

  /** A name that nobody in the family has yet, as long as there is one. */
  function fresh(names: string[]) {
    const left = names.filter(name => !usedNames.has(name))
    const name = pick(left.length ? left : names, roll(97))
    usedNames.add(name)
    return name
  }

  function givenName(isMan: boolean, born: number, character: string) {
    const shared = isMan || born > 1960 ? secondCharacters(character, isMan) : []
    return fresh(shared.length ? shared.map(second => character + second) : womenOf(born))
  }

  function lifeEnd(born: number, known: Known | undefined, heirs: Known[] = []) {
    if (known?.died) return known.died
    if (known && born > REMEMBERED) return ALIVE
    const isOld = born < 1930
    const age = roll(isOld ? 9 : 25) ? (isOld ? 57 + roll(36) : 68 + roll(28)) : 26 + roll(24)
    const end = Math.max(born + age, ...heirs.map(heir => (heir.born ?? 0) + 1))
    return end < NOW ? end : ALIVE
  }

  function makeSpouse({ isMan, born }: Person, place: number, known?: Known): Person {
    const year = known?.born ?? born - 1 + roll(6) + place * 8
    const name = known?.name ?? pick(inLaws, roll(97)) + (year < 1912 ? '氏' : fresh(womenOf(year)))
    return {
      surname: name.slice(0, 1),
      name: name.slice(1),
      isMan: !isMan,
      born: year,
      died: lifeEnd(year, known),
      known,
      spouses: [],
      children: [],
    }
  }

  function marry(person: Person, known: Known[] | undefined) {
    person.spouses = known?.map((spouse, i) => makeSpouse(person, i, spouse)) ?? []
    const isAdult = Math.min(person.died, NOW) - person.born > 28
    if (!person.isMan || person.spouses.length || !isAdult) return
    person.spouses.push(makeSpouse(person, 0))
    const { died, born } = person.spouses[0]!
    // A widower marries a second time, and not a third.
    if (died < born + 45 && person.died > died + 6 && born < 1930) person.spouses.push(makeSpouse(person, 1))
  }

  /** The wife who could have borne a child in a year. */
  const motherIn = ({ spouses }: Person, year: number) =>
    spouses.findLast(({ born, died }) => year <= died && year - born > 16 && year - born < 46)

  function makeChildren(person: Person, heirs: Known[], generation: number) {
    const { known, isMan, born, died, spouses } = person
    const children = heirs.map(heir => makePerson(heir, generation + 1))
    const isOpen = isMan && spouses.length && !known?.only && !(heirs.length && born > REMEMBERED)
    if (isOpen && generation < characters.length) {
      let year = Math.max(born + 1, spouses[0]!.born) + (born < 1940 ? 18 : 23) + roll(5)
      for (const sex of pick(households.find(([until]) => born < until)![1], roll(60))) {
        const isFree = children.every(child => !child.born || Math.abs(child.born - year) > 1)
        if (isFree && year <= died && year < NOW && motherIn(person, year))
          children.push(makePerson(undefined, generation + 1, sex === '男', year))
        year += 2 + roll(3)
      }
    }
    for (const child of children) child.mother = isMan ? motherIn(person, child.born) : person
    person.children = children.sort((a, b) => a.born - b.born)
  }

  function makePerson(
    known: Known | undefined,
    generation: number,
    isMan = !known?.woman,
    year = known?.born ?? 0,
  ) {
    const diesYoung = !known && year < 1950 && !roll(14)
    const heirs = known ? everybody.filter(({ of }) => of === known.name) : []
    const person: Person = {
      surname,
      name: known?.name ?? givenName(isMan, year, characters[generation - 1]!),
      isMan,
      born: year,
      died: year && diesYoung ? year + 2 + roll(12) : lifeEnd(year, known, heirs),
      known,
      spouses: [],
      children: [],
    }
    if (year) {
      marry(person, known?.spouses)
      makeChildren(person, heirs, generation)
    }
    return person
  }

  return makePerson(everybody[0], 1)
}
