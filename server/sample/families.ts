/*
 * Turns a table of twelve described families into the records that fill the family tables. build
 * walks samples in order and numbers what it makes by position, passing each lineage to
 * sampleLineage, which returns the members and the accounts bound to them. Those members then
 * serve to find the collaborator's branch and, in recent, the people whom pending requests are
 * about. sampleFamilies keeps the result, so ids and relative dates stay the same while the
 * process runs.
 */
import { RankingType, type ClanSettings } from '@/types/clan'
import { ReviewStatus } from '@/types/common'
import { Role, type AppConfig } from '@/types/project'
import { daysAgo } from '../base/time'
import type {
  Application,
  Binding,
  Correction,
  Family,
  FamilyFavourite,
  Lineage,
  Member,
  MemberFavourite,
  Place,
  Visit,
} from '../family/types'
import { longyanLine, zhangzhouLine } from './chen'
import type { Known } from './kin'
import { sampleLineage } from './lineage'
import { inland, longyan, nanjing, zhangzhou, type Country } from './names'
import { people } from './people'

/** The access to a sample family that has no settings of its own. */
const openToAll: AppConfig = {
  privacyType: 1,
  isScan: 1,
  isPassword: 0,
  isAutoJoinForPassword: 0,
  isVerifyByRelative: 0,
  isAutoJoinForRelative: 0,
  isVerifyByBirth: 0,
  isAutoJoinForBirth: 0,
  isJoinRequest: 1,
  isBindRequest: 1,
  isBindRequestByMember: 1,
  birthViewType: 2,
  deathViewType: 1,
  memberEditType: 0,
}

/**
 * Lineage records point at this one object, not at copies of it, so a change made in place would
 * show in each of them.
 */
const usualSettings: ClanSettings = {
  showFields: ['education', 'hometown', 'remark'],
  showWifeFields: ['birthPlace'],
  dateFormat: '',
  showChineseJanuary: true,
  showChineseNovember: false,
  showChineseDecember: false,
  showChineseTwenty: true,
  deathWord: '卒于',
  defaultWifeRelation: '配',
  defaultHusbandRelation: '适',
  realNameKey: '俗名',
  rankingType: RankingType.apart,
  languageConvert: 0,
  languageConvertTarget: 1,
}

interface SampleLineage {
  name: string
  /**
   * One character for each generation, the founder's first. The length is also a limit: with
   * 瑞光友茂国家 no children are made up after the sixth generation.
   */
  characters: string
  /** The first ancestor first. */
  known: Known[]
  /**
   * Starts the dice for whatever known leaves open. The tests judge the people that come out, so a
   * new number has to pass them again.
   */
  seed: number
  country: Country
}

interface SampleFamily {
  name: string
  /**
   * Goes before the founder's given name to make the ancestor, as 林 and 瑞章 make 林瑞章.
   */
  surname: string
  hall: string
  region: [province: string, city: string, district: string]
  /**
   * A plain day such as 2024-03-18. It is also the first editDate, and places add a fixed hour to
   * it.
   */
  createTime: string
  description: string
  /** Roles by account; the first is the administrator. */
  roles: [account: number, role: Place['role']][]
  /** For a collaborator: the head of the branch that they look after. */
  head?: string
  isExample?: number
  /**
   * Laid over openToAll, so an entry names just what differs from it.
   */
  config?: Partial<AppConfig>
  password?: string
  /**
   * Needs at least one lineage with one known person, since build takes the ancestor from there.
   */
  lineages: SampleLineage[]
}

/**
 * The order is part of the data. The first entry is the family that recent and the seeded edit log
 * refer to, and the favourites in build point at projects 4 and 7. A new family belongs at the
 * end: put in earlier, it would shift the ids of the families, lineages and members after it, and
 * with them the picture paths that contain a member id.
 */
const samples: SampleFamily[] = [
  {
    name: '颍川陈氏族谱',
    surname: '陈',
    hall: '颍川堂',
    region: ['福建省', '漳州市', '芗城区'],
    createTime: '2024-03-18',
    description:
      '颍川陈氏，始祖文远公于清康熙四十五年自泉州南安迁居漳州芗城，至今三百多年，传十四世。字辈：文启世承宗德昌永志建国晓子一。',
    roles: [
      [people.chenXiaolan.id, 1],
      [people.chenWenyuan.id, 3],
      [people.chenZhiming.id, 4],
      [people.chenXiaofeng.id, 7],
      [people.chenJianguo.id, 8],
      [people.linXiuying.id, 8],
      [people.chenZixuan.id, 8],
      [people.wuLihua.id, 8],
    ],
    head: '启贤',
    lineages: [
      {
        name: '漳州支谱',
        characters: '文启世承宗德昌永志建国晓子一',
        known: zhangzhouLine,
        seed: 28,
        country: zhangzhou,
      },
      { name: '龙岩支谱', characters: '永志建国晓子一', known: longyanLine, seed: 111, country: longyan },
    ],
  },
  {
    name: '西河林氏族谱',
    surname: '林',
    hall: '西河堂',
    region: ['福建省', '漳州市', '龙海区'],
    createTime: '2024-06-02',
    description:
      '西河林氏龙海支，始祖瑞章公于清道光年间自莆田迁来，世代晒盐行船，门楼上“西河衍派”四字为乡人所熟知。',
    roles: [
      [people.linGuohua.id, 1],
      [people.chenXiaolan.id, 3],
      [people.chenWenyuan.id, 3],
    ],
    lineages: [
      {
        name: '龙海支谱',
        characters: '瑞光友茂国家',
        country: zhangzhou,
        seed: 5,
        known: [
          {
            name: '瑞章',
            born: 1830,
            died: 1902,
            label: '始祖',
            life: '自莆田迁龙海，业盐。与人交易，秤尾必高。',
          },
          { of: '瑞章', name: '光裕', born: 1856, died: 1921 },
          { of: '光裕', name: '友仁', born: 1885, died: 1950 },
          {
            of: '友仁',
            name: '茂森',
            born: 1917,
            died: 1989,
            spouses: [{ name: '郑玉叶', born: 1921, died: 2009 }],
          },
          { of: '茂森', name: '美玉', woman: true, born: 1945, married: '芗城陈氏' },
          {
            of: '茂森',
            name: '国华',
            born: 1958,
            user: people.linGuohua.id,
            photo: '/images/sample/portrait-m-5.png',
            spouses: [{ name: '曾丽云', born: 1960 }],
            life: '退休船长。修复老厝门楼，收集盐埕旧照三百余张。',
          },
        ],
      },
    ],
  },
  {
    name: '江夏黄氏宗谱',
    surname: '黄',
    hall: '江夏堂',
    region: ['福建省', '漳州市', '南靖县'],
    createTime: '2023-11-20',
    description: '江夏黄氏南靖支，始祖守仁公建土楼聚族而居，楼中至今仍住着十一户人家。',
    roles: [
      [people.huangChaoyang.id, 1],
      [people.chenXiaolan.id, 8],
      [people.huangMeiling.id, 8],
    ],
    lineages: [
      {
        name: '南靖支谱',
        characters: '守克绍先朝德',
        country: nanjing,
        seed: 5,
        known: [
          {
            name: '守仁',
            born: 1836,
            died: 1911,
            label: '始祖',
            life: '建土楼于溪畔，三年而成。楼门联曰：“和气一团春常在，同心百代福自来。”',
          },
          { of: '守仁', name: '克俭', born: 1862, died: 1930 },
          { of: '克俭', name: '绍基', born: 1890, died: 1958 },
          {
            of: '绍基',
            name: '先德',
            born: 1922,
            died: 1995,
            spouses: [{ name: '简秀凤', born: 1926, died: 2013 }],
          },
          {
            of: '先德',
            name: '朝阳',
            born: 1959,
            user: people.huangChaoyang.id,
            photo: '/images/sample/portrait-m-12.png',
            spouses: [{ name: '庄秀珍', born: 1961 }],
          },
          {
            of: '先德',
            name: '朝平',
            born: 1966,
            day: [3, 8],
            life: '林业工程师，看护漳州城内外的古榕。',
            photo: '/images/sample/greying-m-528.png',
            spouses: [
              {
                name: '陈晓岚',
                born: 1968,
                day: [5, 12],
                user: people.chenXiaolan.id,
                photo: '/images/app2/people/woman-1.png',
                life: '漳州市图书馆退休馆员。',
              },
            ],
          },
          {
            of: '朝阳',
            name: '美玲',
            woman: true,
            born: 1988,
            user: people.huangMeiling.id,
            photo: '/images/sample/portrait-f-7.png',
          },
        ],
      },
    ],
  },
  {
    name: '陇西李氏范例谱',
    surname: '李',
    hall: '陇西堂',
    region: ['河南省', '洛阳市', '老城区'],
    createTime: '2022-01-01',
    description: '本谱为范例，供您了解树谱、行传与谱书的样式。',
    roles: [[people.chenWenyuan.id, 1]],
    isExample: 1,
    config: { birthViewType: 1 },
    lineages: [
      {
        name: '洛阳支谱',
        characters: '思仲文明景运',
        country: inland,
        seed: 11,
        known: [
          {
            name: '思齐',
            born: 1848,
            died: 1919,
            label: '始祖',
            life: '由陕州迁居洛阳，以制宫灯为业，所制红纱灯久用不褪色。',
          },
        ],
      },
    ],
  },
  ...(
    [
      [
        '清河张氏家谱',
        '张',
        68,
        '清河堂',
        ['河北省', '邢台市', '清河县'],
        '怀远',
        '2025-08-01',
        '以弹棉为业，人称“张弓家”。',
      ],
      [
        '太原王氏家乘',
        '王',
        67,
        '三槐堂',
        ['山西省', '太原市', '晋源区'],
        '敬之',
        '2025-05-16',
        '手植三槐于庭，今存其一。',
      ],
      [
        '延陵吴氏宗谱',
        '吴',
        2,
        '延陵堂',
        ['江苏省', '常州市', '武进区'],
        '季让',
        '2024-12-09',
        '善制梳篦，运河上往来客商争购。',
      ],
      [
        '济阳蔡氏族谱',
        '蔡',
        4,
        '济阳堂',
        ['福建省', '泉州市', '晋江市'],
        '振声',
        '2024-10-23',
        '营造石屋，今存者尚有五座。',
      ],
      [
        '彭城刘氏家谱',
        '刘',
        11,
        '彭城堂',
        ['江苏省', '徐州市', '铜山区'],
        '大猷',
        '2024-09-11',
        '黄河改道后返乡，率族人重开荒地。',
      ],
      [
        '弘农杨氏宗谱',
        '杨',
        81,
        '四知堂',
        ['陕西省', '渭南市', '华阴市'],
        '清白',
        '2024-08-08',
        '教书为生，以“天知地知你知我知”训子孙。',
      ],
      [
        '汝南周氏族谱',
        '周',
        102,
        '爱莲堂',
        ['湖南省', '永州市', '道县'],
        '濂生',
        '2024-04-30',
        '凿塘种莲，岁以莲子济贫。',
      ],
      [
        '东海徐氏宗谱',
        '徐',
        167,
        '东海堂',
        ['浙江省', '衢州市', '龙游县'],
        '怀古',
        '2023-09-19',
        '造纸为业，所出之纸坚韧耐藏。',
      ],
    ] as const
  ).map(([name, surname, seed, hall, region, ancestor, createTime, life], i): SampleFamily => {
    // Founders are born three years apart, and each lives a year less than the one before: 怀远 (i =
    // 0) from 1868 to 1939, 怀古 (i = 7) from 1889 to 1953.
    const born = 1868 + i * 3
    // For 怀远 of 邢台市 the last character of the city is cut off, giving 邢台支谱, and his own first
    // character opens the generation names, 怀传忠厚继世. The region is copied because the rows are
    // read-only tuples.
    return {
      name,
      surname,
      hall,
      region: [...region],
      createTime,
      description: `${hall}${surname}氏，始祖${ancestor}公${life}`,
      roles: [[people.chenWenyuan.id, 1]],
      lineages: [
        {
          name: `${region[1].slice(0, -1)}支谱`,
          characters: `${ancestor[0]}传忠厚继世`,
          seed,
          country: inland,
          known: [{ name: ancestor, born, died: born + 71 - i, label: '始祖', life }],
        },
      ],
      // A closed one, with every way in but the scanned code.
      ...(surname === '王' && {
        config: { privacyType: 0, isScan: 0, isPassword: 1, isVerifyByRelative: 1, isVerifyByBirth: 1 },
        password: 'sanhuai',
      }),
    }
  }),
]

interface SampleRecords {
  families: Family[]
  lineages: Lineage[]
  /**
   * The members of all lineages in one run. An id is the position in this list plus one, and
   * clanId tells the lineages apart.
   */
  members: Member[]
  places: Place[]
  /**
   * Which member an account is in the tree. It comes from user in the known facts, while places
   * come from roles, so neither implies the other.
   */
  bindings: Binding[]
  familyFavourites: FamilyFavourite[]
  memberFavourites: MemberFavourite[]
  applications: Application[]
  corrections: Correction[]
  visits: Visit[]
}

/** Recent events in the first family. Some wait for its administrator. */
function recent(members: Member[]) {
  // Takes the first member of that name, and the first family is written first, so its people win
  // over later namesakes. The name must exist, or reading id from undefined throws and no records
  // are made.
  const idOf = (name: string) => members.find(member => member.name === name)!.id
  const asked = { projectId: 1, status: 0 } as const
  // Dates are counted back from the moment of the call, so the requests are recent whenever the
  // records are made. The visits fall one, two, three and four days back.
  return {
    memberFavourites: ['志远', '文远'].map((name, i) => ({
      id: i + 1,
      userId: people.chenXiaolan.id,
      memberId: idOf(name),
    })),
    applications: [
      {
        ...asked,
        id: 1,
        type: 2,
        userId: people.chenZixuan.id,
        memberId: idOf('子轩'),
        name: '陈子轩',
        phone: '13900001005',
        village: '芗城',
        message: '我是晓辉的儿子',
        createTime: daysAgo(2),
      },
      {
        ...asked,
        id: 2,
        type: 1,
        userId: people.huangMeiling.id,
        fatherName: '黄朝阳',
        name: '黄美玲',
        phone: '13900001009',
        village: '南靖书洋',
        createTime: daysAgo(1),
      },
    ] satisfies Application[],
    corrections: [
      {
        id: 1,
        userId: people.chenJianguo.id,
        memberId: idOf('建章'),
        status: ReviewStatus.pending,
        introduction: '年轻时在石码码头记账，人称“陈先生”，写得一手漂亮的小楷。晚年整理旧谱，积稿盈箱。',
        content: '大伯的外号还有几位老人记得，请补上。',
        createTime: daysAgo(3),
      },
    ] satisfies Correction[],
    visits: [people.chenXiaofeng.id, people.chenJianguo.id, people.chenZhiming.id, people.wuLihua.id].map(
      (userId, i) => ({
        id: i + 1,
        projectId: 1,
        userId,
        lastTime: daysAgo(i + 1),
      }),
    ),
  }
}

/**
 * The order of steps matters: members must exist before accounts are bound to them, before the
 * head of a branch is looked up, and before recent searches for people.
 */
function build(): SampleRecords {
  // The next id is the length of a list plus one, which holds as long as records are just
  // appended. The favourites are written by hand: project 4 is 陇西李氏范例谱, project 7 is 延陵吴氏宗谱.
  const all = {
    families: [] as Family[],
    lineages: [] as Lineage[],
    members: [] as Member[],
    places: [] as Place[],
    bindings: [] as Binding[],
    familyFavourites: [
      { id: 1, userId: people.chenXiaolan.id, projectId: 4 },
      { id: 2, userId: people.chenXiaolan.id, projectId: 7 },
    ],
  }
  samples.forEach((sample, i) => {
    const projectId = i + 1
    const { name, surname, hall, createTime, description, roles, isExample = 0, config } = sample
    const [province, city, district] = sample.region
    const region = { province, city, district }
    // The account of the first role becomes the owner, so roles must not be empty.
    all.families.push({
      id: projectId,
      name,
      firstName: surname,
      ancestor: surname + sample.lineages[0]!.known[0]!.name,
      hall,
      description,
      circleLogo: null,
      circleBanner: null,
      ...region,
      userId: roles[0]![0],
      createTime,
      editDate: createTime,
      isExample,
      appConfig: { ...openToAll, ...config },
      password: sample.password ?? '',
    })
    for (const { name, ...plan } of sample.lineages) {
      // Counts on across families: 陈 has lineages 1 and 2, so 林 gets 3 and 黄 gets 4.
      const clanId = all.lineages.length + 1
      // Read before the new members are added. After 320 members, say, the next lineage counts up
      // from 321, so ids do not collide.
      const firstId = all.members.length + 1
      all.lineages.push({
        id: clanId,
        projectId,
        name,
        firstName: surname,
        hall,
        ...region,
        settings: usualSettings,
      })
      const { members, accounts } = sampleLineage({ ...plan, clanId, firstId, surname })
      all.members.push(...members)
      // An account can be bound in more than one family, so the project and lineage are kept too.
      // In 黄, people.chenXiaolan is bound to 陈晓岚, the wife of 朝平.
      for (const [userId, memberId] of accounts)
        all.bindings.push({ id: all.bindings.length + 1, userId, projectId, clanId, memberId })
    }
    // Without a head in the sample no name matches, and this stays undefined.
    const head = all.members.find(member => member.name === sample.head)
    // A collaborator gets leave to edit members and a scope naming the head, or neither when there
    // is no head. A collector gets an explicit null scope; other roles have no scopes field.
    for (const [userId, role] of roles)
      all.places.push({
        id: all.places.length + 1,
        projectId,
        userId,
        role,
        createTime: `${createTime} 09:20:00`,
        ...(head &&
          role === Role.collaborator && {
            permissions: ['projectEditMember'],
            scopes: [{ clanId: head.clanId, memberIds: [head.id] }],
          }),
        ...(role === Role.collector && { scopes: null }),
      })
  })
  return { ...all, ...recent(all.members) }
}

/**
 * Filled by the first call. Building again would move the dates that daysAgo gives.
 */
let made: SampleRecords | undefined

/** The families of a new installation. They are made only once, so tables store a copy. */
export const sampleFamilies = (): Readonly<SampleRecords> => (made ??= build())
