import { HouseholdStatus } from '@/types/collect'
import { twoDigits } from '@/utils/time'
import { regionsBelow } from '../../../base/regions'
import { stamp } from '../../../base/time'
import { standardRanking } from '../../../family/ranks'
import { ageOf } from '../../../images/people'
import { sampleFamilies } from '../../../sample/families'
import { NOW } from '../../../sample/kin'
import { dateOf } from '../../../sample/lineage'
import { people } from '../../../sample/people'
import type { HouseholdRecord, Person } from './types'

/** The households that relatives of the sample family have registered so far. */

const { chenXiaofeng, chenXiaolan, chenJianguo, linXiuying, chenZixuan } = people
/** The lineages, each in its own district. */
const ZHANGZHOU = { clanId: 1, province: '福建省', city: '漳州市', county: '芗城区', countyId: 350602 }
const LONGYAN = { clanId: 2, province: '福建省', city: '龙岩市', county: '新罗区', countyId: 350802 }

interface Registered extends Pick<HouseholdRecord, 'town' | 'village' | 'status'> {
  area: typeof ZHANGZHOU
  /** The collector's id. */
  adminId?: number
  /** The user who typed it in. */
  by: { id: number }
  daysAgo: number
  /**
   * Somebody a line, their children indented below them; years of birth and death; "=" before a spouse, "♀" after a
   * daughter, "*" before the head.
   */
  members: string
}

const first: Omit<Registered, 'daysAgo' | 'members'> = {
  area: ZHANGZHOU,
  town: '石桥镇',
  village: '上林村',
  status: HouseholdStatus.submitted,
  adminId: 1,
  by: chenXiaofeng,
}

const registered: Registered[] = [
  {
    ...first,
    status: HouseholdStatus.open,
    adminId: undefined,
    by: chenJianguo,
    daysAgo: 3,
    members: `
*国强 1958 = 洪丽卿 1960
  晓芳♀ 1983
  晓峰 1986 = 周婷 1988`,
  },
  {
    ...first,
    village: '古塘村',
    adminId: undefined,
    by: linXiuying,
    daysAgo: 5,
    members: `
*水生 1938 = 苏秀兰 1941
  国勇 1964`,
  },
  {
    ...first,
    status: HouseholdStatus.linked,
    daysAgo: 26,
    members: `
建业 1921-1994 = 黄秀珍 1924-2010
  *国源 1942 = 林美玉 1945
    晓辉 1966 = 王丽珍 1968
      子涵♀ 1999
    晓燕♀ 1971`,
  },
  {
    ...first,
    status: HouseholdStatus.linked,
    daysAgo: 26,
    members: `
建业 1921-1994
  *国栋 1951 = 许惠卿 1953
    晓明 1984 = 黄海燕 1984
      子雯♀ 2009`,
  },
  {
    ...first,
    status: HouseholdStatus.linked,
    village: '下林村',
    daysAgo: 25,
    members: `
建平 1922-1999 = 吴金凤 1926-2014
  *国梁 1949 = 林秀英 1951
    晓东 1972 = 吴丽华 1974
      子豪 1996 = 许雅婷 1996
        一鸣 2020
      子晴♀ 2003
    晓玲♀ 1976`,
  },
  {
    ...first,
    village: '下林村',
    daysAgo: 22,
    members: `
建民 1931-2011
  *国安 1955 = 郭秀珍 1957
    晓刚 1981 = 蔡海燕 1983
      子恒 2010
      子悦♀ 2014`,
  },
  {
    ...first,
    village: '下林村',
    daysAgo: 22,
    members: `
*国平 1962 = 谢美珠 1964
  晓云♀ 1988
  晓波 1991`,
  },
  {
    ...first,
    village: '前洋村',
    daysAgo: 21,
    members: `
建和 1935-2018 = 庄月娥 1938
  *国兴 1960 = 杨素珍 1962
    晓明 1985 = 曾艺红 1987
      子昂 2013
      子谦 2017`,
  },
  {
    ...first,
    village: '前洋村',
    daysAgo: 20,
    members: `
*国庆 1964 = 许雪梅 1966
  晓丹♀ 1990
  晓琴♀ 1993`,
  },
  {
    ...first,
    village: '前洋村',
    status: HouseholdStatus.open,
    daysAgo: 20,
    members: `
*晓阳 1978 = 黄丽萍 1980`,
  },
  {
    ...first,
    town: '东溪镇',
    village: '溪头村',
    daysAgo: 18,
    members: `
建林 1929-2007
  *国辉 1953 = 邱惠英 1956
    晓军 1977 = 赖燕玲 1979
      子航 2004
    晓斌 1980 = 张志红 1982
      子睿 2011
      子欣♀ 2015`,
  },
  {
    ...first,
    town: '东溪镇',
    village: '溪头村',
    daysAgo: 18,
    members: `
*国忠 1957 = 方玉燕 1959
  晓霞♀ 1982
  晓毅 1984 = 刘毅芳 1986`,
  },
  {
    ...first,
    town: '东溪镇',
    village: '溪头村',
    status: HouseholdStatus.open,
    daysAgo: 17,
    members: `
*国荣 1966`,
  },
  {
    // The same household had been registered before by a neighbour.
    ...first,
    town: '东溪镇',
    village: '石门村',
    status: HouseholdStatus.void,
    daysAgo: 16,
    members: `
*国辉 1953`,
  },
  {
    ...first,
    town: '东溪镇',
    village: '石门村',
    daysAgo: 15,
    members: `
建德 1933-2015 = 沈锦绣 1936-2020
  *国清 1959 = 卢爱华 1961
    晓松 1986 = 何雅琴 1988
      子宁 2016`,
  },
  {
    ...first,
    town: '新圩镇',
    village: '桥东村',
    status: HouseholdStatus.open,
    adminId: undefined,
    by: chenXiaolan,
    daysAgo: 12,
    members: `
*国华 1961 = 王亚芬 1963
  晓红♀ 1987
  晓鸣 1990 = 林文婷 1991`,
  },
  {
    ...first,
    town: '新圩镇',
    village: '桥东村',
    daysAgo: 11,
    members: `
*国民 1956 = 黄碧霞 1958
  晓宇 1983 = 李惠娟 1985
    子杰 2012`,
  },
  {
    ...first,
    town: '新圩镇',
    village: '桥西村',
    status: HouseholdStatus.open,
    daysAgo: 10,
    members: `
*晓光 1975 = 曾雪芳 1977
  子琪♀ 2003`,
  },
  {
    ...first,
    area: LONGYAN,
    town: '龙山镇',
    village: '大井村',
    adminId: 2,
    by: chenZixuan,
    daysAgo: 9,
    members: `
建文 1930-2009
  *国泰 1954 = 赖春梅 1957
    晓晨 1980 = 廖海燕 1982
      子瑞 2008`,
  },
  {
    ...first,
    area: LONGYAN,
    town: '龙山镇',
    village: '大井村',
    adminId: 2,
    by: chenZixuan,
    daysAgo: 9,
    members: `
*国贤 1958 = 邱素珍 1960
  晓莉♀ 1984
  晓宏 1987`,
  },
  {
    ...first,
    area: LONGYAN,
    town: '龙山镇',
    village: '后厝村',
    adminId: 2,
    by: chenZixuan,
    daysAgo: 8,
    status: HouseholdStatus.open,
    members: `
*晓毅 1979 = 张艺芬 1981
  子珊♀ 2007
  子哲 2011`,
  },
  {
    ...first,
    area: LONGYAN,
    town: '白云乡',
    village: '溪头村',
    adminId: 2,
    by: chenZixuan,
    daysAgo: 6,
    members: `
建东 1937 = 罗玉治 1940
  *国基 1963 = 钟月华 1965
    晓敏♀ 1989`,
  },
  {
    ...first,
    area: LONGYAN,
    town: '白云乡',
    village: '溪头村',
    adminId: 2,
    by: chenZixuan,
    daysAgo: 4,
    status: HouseholdStatus.open,
    members: `
*国伟 1967 = 江红英 1969`,
  },
  {
    ...first,
    village: '古塘村',
    status: HouseholdStatus.open,
    daysAgo: 1,
    members: `
建元 1940
  *国良 1965 = 吴秋菊 1967
    晓玲♀ 1992`,
  },
]

/** The generation that a name belongs to, by the character it begins with. */
const GENERATIONS: Record<string, number> = { 水: 10, 建: 10, 国: 11, 晓: 12, 子: 13, 一: 14 }
/** The first ancestor of 龙岩 belongs to the eighth of them. */
const generationIn = (clanId: number, name: string) => GENERATIONS[name[0]!]! - (clanId === 2 ? 7 : 0)

const blank = {
  clanId: 0,
  status: 0,
  fatherId: 0,
  motherId: 0,
  husbandId: 0,
  isWife: 0,
  isMain: 0,
  introduction: '',
  remarkText: '',
} as const

/** Reads "晓芳♀ 1983" or "建业 1921-1994". */
function readPerson(text: string) {
  const [name = '', years = ''] = text.split(' ')
  const [born = 0, died] = years.split('-').map(Number)
  // Any day will do, if it stays the same.
  const day = (year: number) => dateOf(year, (year % 12) + 1, (year % 28) + 1)
  const end = died ? ({ status: 1, deathData: day(died), lifeTime: died - born + 1 } as const) : {}
  return { name: name.replace('♀', ''), isWoman: name.endsWith('♀'), life: { birthData: day(born), ...end } }
}

/** The living were photographed for the occasion. */
function photoOf({ id, sex, status, birthData }: Person) {
  const age = ageOf(NOW - Number(birthData?.year))
  return status ? '' : `/images/sample/${age}-${sex === '女' ? 'f' : 'm'}-${id}.png`
}

/** The people of one household, with ids that follow `last`. */
function readMembers(familyId: number, last: number, clanId: number, text: string): Person[] {
  const persons: Person[] = []
  /** The latest couple on each level, with how many sons and daughters they have. */
  const couples: { fatherId: number; motherId: number; sons: number; daughters: number }[] = []
  for (const line of text.trim().split('\n')) {
    const [, indent = '', head, own = '', spouse] = /^( *)(\*?)(.+?)(?: = (.+))?$/.exec(line)!
    const depth = indent.length / 2
    const { name, isWoman, life } = readPerson(own)
    const { fatherId, motherId, ...family } = couples[depth - 1] ?? {
      fatherId: 0,
      motherId: 0,
      sons: 0,
      daughters: 0,
    }
    const place = isWoman ? ++family.daughters : ++family.sons
    if (depth) couples[depth - 1] = { fatherId, motherId, ...family }
    const generation = generationIn(clanId, name)
    const sex = isWoman ? '女' : '男'
    const person: Person = {
      ...blank,
      ...life,
      id: last + persons.length + 1,
      familyId,
      firstName: '陈',
      name,
      sex,
      generation,
      fatherId,
      motherId,
      isMain: head ? 1 : 0,
      married: spouse ? 1 : 0,
      relation: '生',
      ranking: family.sons + family.daughters,
      rankingText: standardRanking(place, sex),
    }
    persons.push(person)
    couples[depth] = { fatherId: person.id, motherId: spouse ? person.id + 1 : 0, sons: 0, daughters: 0 }
    if (!spouse) continue
    const wife = readPerson(spouse)
    persons.push({
      ...blank,
      ...wife.life,
      id: person.id + 1,
      familyId,
      firstName: wife.name[0]!,
      name: wife.name.slice(1),
      sex: '女',
      generation,
      isWife: 1,
      husbandId: person.id,
      married: 1,
      relation: '配',
      ranking: 1,
      rankingText: '之女',
    })
  }
  return persons.map(person => ({ ...person, photo: photoOf(person) }))
}

/** The member of the tree who is the head of a linked household. */
const memberOf = (clanId: number, { name, birthData }: Person) =>
  sampleFamilies().members.find(
    member => member.clanId === clanId && member.name === name && member.birthData?.year === birthData?.year,
  )!.id

export function sampleHouseholds() {
  const persons: Person[] = []
  const households = registered.map(
    ({ area, members, by, daysAgo, adminId = null, ...fields }, i): HouseholdRecord => {
      const id = i + 1
      const own = readMembers(id, persons.length, area.clanId, members)
      persons.push(...own)
      const head = own.find(({ isMain }) => isMain)!
      const town = regionsBelow(3, area.countyId).find(({ label }) => label === fields.town)!
      return {
        ...fields,
        ...area,
        id,
        projectId: 1,
        collectId: 1,
        adminId,
        townId: town.value,
        sex: head.sex,
        name: head.firstName + head.name,
        phone: `139000020${twoDigits(id)}`,
        generation: head.generation,
        ...(fields.status === HouseholdStatus.linked && { memberId: memberOf(area.clanId, head) }),
        formerStatus: fields.status === HouseholdStatus.void ? HouseholdStatus.open : fields.status,
        createUserId: by.id,
        assistIds: [],
        createTime: stamp(new Date(Date.now() - (daysAgo * 24 + (id % 7)) * 60 * 60 * 1000)),
      }
    },
  )
  return { households, persons }
}
