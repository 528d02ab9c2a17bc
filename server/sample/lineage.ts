import type { DatePickerValue } from '@/types/date'
import { eraOf, eraYearName } from '../base/eras'
import type { Member } from '../family/records'
import { standardRanking } from '../family/tree'
import { dice } from '../images/shapes'
import { daughters, hills, modernWives, sons, styles, towns, wives } from './names'

const DAYS = ['初', '十', '廿'].flatMap((tens, i) =>
  [...'一二三四五六七八九十'].map((n, j) => (j === 9 ? ['初十', '二十', '三十'][i]! : tens + n)),
)
const MONTHS = ['正', ...'二三四五六七八九十', '十一', '十二'].map(name => `${name}月`)

/** A date as the app's date picker gives it: by reign era before the republic, solar since 1950. */
export function dateOf(year: number, month: number, day: number): DatePickerValue {
  const flags = { showEra: false, showCycle: false, showNumber: false }
  if (year >= 1950)
    return {
      type: 1,
      value: `${year}年${month}月${day}日`,
      year,
      month,
      day,
      time: '',
      dynasty: '',
      monarch: '',
      ...flags,
      showYear: false,
    }
  const era = eraOf(year)!
  const name = eraYearName(era, year)
  const ruler = name.includes(era.dynasty) ? '' : era.dynasty
  return {
    type: 3,
    value: ruler + name + MONTHS[month - 1] + DAYS[day - 1],
    year,
    month,
    day,
    time: '',
    ...era,
    ...flags,
    showYear: true,
  }
}

export interface LineagePlan {
  clanId: number
  firstId: number
  surname: string
  /** The character that each generation's names begin with. */
  characters: string
  /** How many sons carry on each generation, from the second on. */
  sons: number[]
  /** When the first ancestor was born. */
  begin: number
  /** The name of the first ancestor. */
  ancestor: string
  seed: number
  /** A biography of the first ancestor. */
  origin: string
}

const NOW = 2026

/** Sentences of a life in its time. Two of them never stand side by side for brothers. */
const lives: [until: number, texts: string[]][] = [
  [
    1800,
    [
      '勤于稼穑，筑陂引水，乡人德之。',
      '幼习儒业，不乐仕进，设馆授徒四十年。',
      '性孝友，与诸弟同爨终身，人无间言。',
      '往来海澄月港，以布帛起家，岁饥则平粜济人。',
      '尝修族中祖茔，立石为记。',
    ],
  ],
  [
    1912,
    [
      '郡庠生，善楷书，族中旧谱多出其手。',
      '渡台经商，晚岁归里，捐资重修宗祠。',
      '以种植水仙为业，所培球茎远销南洋。',
      '精医术，贫者不取其值。',
      '业儒未就，改习木作，祠堂梁架即其所造。',
      '早岁往噶罗巴，寄银赡家，未尝一岁有缺。',
    ],
  ],
  [
    1950,
    [
      '少时从军，后归乡务农，为人正直，邻里有争多请其评理。',
      '在石码开设米行，抗战期间收留难民数十人。',
      '毕业于龙溪师范，任小学教员三十余年。',
      '随父下南洋，侨居槟城，晚年携子孙归乡祭祖。',
      '擅长剪瓷雕，乡间庙宇多有其作品。',
    ],
  ],
  [
    NOW,
    [
      '高级工程师，参与九龙江大桥设计。',
      '漳州市第一医院退休医师，热心族务，主持本次续谱。',
      '中学语文教师，著有乡土散文集。',
      '经营花卉园艺，带动乡亲共同致富。',
      '定居厦门，从事软件开发。',
      '留学归国，现于大学任教。',
      '喜爱木偶戏，是市级非遗传承人。',
    ],
  ],
]

const titleOf = (year: number) => lives.find(([until]) => year < until)![1]

/** Makes up a lineage that could have been: dates fit together, brothers are ranked, names keep their generation's character. */
export function sampleLineage(plan: LineagePlan): Member[] {
  const roll = dice(plan.seed)
  const members: Member[] = []
  const used = new Set<string>()
  let portraits = 0

  const newest = plan.sons.length
  const pickNew = (list: string[], character: string) => {
    for (let i = 0; ; i++) {
      const name = character + list[roll(list.length)]!
      if (!used.has(name) || i > 40) return used.add(name) && name
    }
  }

  function add(year: number, fields: Partial<Member> & Pick<Member, 'sex' | 'firstName' | 'name'>): Member {
    const longest = NOW - year
    const age = roll(14) === 0 ? 18 + roll(20) : 55 + roll(36)
    const deceased = longest > 96 || (longest > 40 && age < longest && roll(3) > 0)
    const deathYear = Math.min(year + age, NOW - 1)
    const member: Member = {
      id: plan.firstId + members.length,
      clanId: plan.clanId,
      isWife: 0,
      fatherId: 0,
      motherId: 0,
      husbandId: 0,
      ranking: 1,
      rankingText: '',
      relation: '生',
      status: deceased ? 1 : 0,
      birthData: dateOf(year, 1 + roll(12), 1 + roll(28)),
      isPublicBirth: 1,
      ...fields,
    }
    if (deceased) {
      member.deathData = dateOf(deathYear, 1 + roll(12), 1 + roll(28))
      member.lifeTime = deathYear - year + 1
      member.grave = `葬${hills[roll(hills.length)]}`
    }
    if (year > 1925)
      member.photo = `/images/sample/portrait-${fields.sex === '女' ? 'f' : 'm'}-${++portraits}.png`
    members.push(member)
    return member
  }

  const marry = (member: Member, year: number, place = 1) => {
    const modern = year > 1905
    return add(year + roll(5) - 1, {
      isWife: 1,
      sex: member.sex === '男' ? '女' : '男',
      firstName: wives[roll(wives.length)]!,
      name: modern ? modernWives[roll(modernWives.length)]! : '氏',
      husbandId: member.id,
      ranking: place,
      relation: place > 1 ? '继配' : '配',
    })
  }

  let line = [
    add(plan.begin, {
      sex: '男',
      firstName: plan.surname,
      name: plan.ancestor,
      rankingText: '始祖',
      introduction: plan.origin,
      otherName: `字${styles[roll(styles.length)]}`,
    }),
  ]
  let year = plan.begin

  plan.sons.forEach((count, i) => {
    const character = plan.characters[i + 1]!
    const born = year + 24
    const next: Member[] = []
    line.forEach((father, place) => {
      const fatherYear = father.birthData!.year
      const mother = marry(father, fatherYear)
      const second = roll(9) === 0 && father.status === 1 ? marry(father, fatherYear + 8, 2) : null
      const share =
        Math.floor(((place + 1) * count) / line.length) - Math.floor((place * count) / line.length)
      const girls = i < 3 ? 0 : roll(3)
      const children = Array.from(
        { length: share + girls },
        (_, n) => (n < share ? '男' : '女') as Member['sex'],
      )
      // Daughters come in between their brothers.
      for (let n = children.length - 1; n > 0; n--) {
        const other = roll(n + 1)
        ;[children[n], children[other]] = [children[other]!, children[n]!]
      }
      let [boys, daughtersSoFar] = [0, 0]
      children.forEach((sex, n) => {
        const childYear = Math.max(fatherYear + 20, born - 2 + n * 3)
        if (childYear >= NOW) return
        const ranking = sex === '男' ? ++boys : ++daughtersSoFar
        const own = sex === '男' ? sons : daughters
        const texts = titleOf(childYear)
        const child = add(childYear, {
          sex,
          firstName: plan.surname,
          name: pickNew(own, character),
          fatherId: father.id,
          motherId: second && n === children.length - 1 ? second.id : mother.id,
          ranking,
          rankingText: standardRanking(ranking, sex),
        })
        if (roll(3) === 0 && NOW - childYear > 26 && (sex === '男' || childYear > 1950))
          child.introduction = texts[(place + n) % texts.length]
        if (sex === '男' && childYear < 1900 && roll(3) === 0)
          child.otherName = `字${styles[roll(styles.length)]}`
        if (sex === '男') next.push(child)
        else if (NOW - childYear > 24 && childYear < 1990) {
          child.married = 1
          child.remark = `适${towns[roll(towns.length)]}${wives[roll(wives.length)]}氏`
        }
      })
    })
    // One of many brothers without a son of his own: a nephew carries on his house.
    if (next.length > 6 && i === 5) Object.assign(next.at(-1)!, { relation: '承嗣' })
    line = next
    year = born
    if (i === newest - 1)
      for (const last of line) if (NOW - last.birthData!.year > 26) marry(last, last.birthData!.year)
  })
  return members
}
