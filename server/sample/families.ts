import type { ClanSettings } from '@/types/clan'
import type { AppConfig } from '@/types/project'
import { COMPANION, SAMPLE_USER } from '../base/accounts'
import type { Binding, Family, Lineage, Member, Place } from '../family/records'
import { dateOf, sampleLineage, type LineagePlan } from './lineage'

const open: AppConfig = {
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

const settings: ClanSettings = {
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
  rankingType: 2,
  languageConvert: 0,
  languageConvertTarget: 1,
}

interface Sample extends Omit<LineagePlan, 'clanId' | 'firstId' | 'seed'> {
  name: string
  hall: string
  place: [province: string, city: string, district: string]
  createTime: string
  /** The sample user's role. */
  role?: Place['role']
  isExample?: number
  config?: Partial<AppConfig>
  password?: string
  /** A further lineage of the same family. */
  branch?: Omit<LineagePlan, 'clanId' | 'firstId' | 'seed' | 'surname'> & { name: string }
}

const samples: Sample[] = [
  {
    name: '颍川陈氏族谱',
    surname: '陈',
    hall: '颍川堂',
    place: ['福建省', '漳州市', '芗城区'],
    createTime: '2024-03-18',
    role: 1,
    ancestor: '文远',
    characters: '文启世承宗德昌永志建国晓子一',
    sons: [2, 4, 5, 7, 9, 11, 13, 15, 16, 17, 15, 12, 6],
    begin: 1704,
    origin:
      '号开基公。自泉州南安迁漳州芗城，垦荒筑室，耕读传家。手植古榕二株于祠前，至今犹茂。训子孙曰：勤以立业，俭以养德。',
    branch: {
      name: '厦门支谱',
      ancestor: '德厚',
      characters: '德昌永志建',
      sons: [2, 4, 6, 5],
      begin: 1870,
      origin: '光绪年间由漳州迁厦门，以造船为业，是为厦门支始祖。',
    },
  },
  {
    name: '西河林氏族谱',
    surname: '林',
    hall: '西河堂',
    place: ['福建省', '漳州市', '龙海区'],
    createTime: '2024-06-02',
    role: 3,
    ancestor: '瑞章',
    characters: '瑞光友茂国家',
    sons: [2, 3, 5, 6, 5],
    begin: 1850,
    origin: '由莆田迁龙海，业盐，乐善好施。',
  },
  {
    name: '江夏黄氏宗谱',
    surname: '黄',
    hall: '江夏堂',
    place: ['福建省', '漳州市', '南靖县'],
    createTime: '2023-11-20',
    role: 8,
    ancestor: '守仁',
    characters: '守朝克绍先德',
    sons: [3, 4, 6, 7, 4],
    begin: 1846,
    origin: '筑土楼于南靖，聚族而居。',
  },
  {
    name: '陇西李氏范例谱',
    surname: '李',
    hall: '陇西堂',
    place: ['河南省', '洛阳市', '老城区'],
    createTime: '2022-01-01',
    isExample: 1,
    ancestor: '思齐',
    characters: '思仲文明景运',
    sons: [2, 3, 4, 4, 3],
    begin: 1852,
    origin: '本谱为范例，供您了解树谱、行传与谱书的样式。',
  },
  ...(
    [
      ['清河张氏家谱', '张', '清河堂', ['河北省', '邢台市', '清河县'], '怀远', '2025-08-01'],
      ['太原王氏家乘', '王', '三槐堂', ['山西省', '太原市', '晋源区'], '敬之', '2025-05-16'],
      ['延陵吴氏宗谱', '吴', '延陵堂', ['江苏省', '常州市', '武进区'], '季让', '2024-12-09'],
      ['济阳蔡氏族谱', '蔡', '济阳堂', ['福建省', '泉州市', '晋江市'], '振声', '2024-10-23'],
      ['彭城刘氏家谱', '刘', '彭城堂', ['江苏省', '徐州市', '铜山区'], '大猷', '2024-09-11'],
      ['弘农杨氏宗谱', '杨', '四知堂', ['陕西省', '渭南市', '华阴市'], '清白', '2024-08-08'],
      ['汝南周氏族谱', '周', '爱莲堂', ['湖南省', '永州市', '道县'], '濂生', '2024-04-30'],
      ['东海徐氏宗谱', '徐', '东海堂', ['浙江省', '衢州市', '龙游县'], '怀古', '2023-09-19'],
    ] as const
  ).map(([name, surname, hall, place, ancestor, createTime], i): Sample => ({
    name,
    surname,
    hall,
    place: [...place],
    ancestor,
    createTime,
    characters: '祖传忠厚继世',
    sons: [2, 3, 4, 4],
    begin: 1880 + i * 3,
    origin: `${surname}氏迁居始祖，勤俭起家。`,
    ...(i === 1 && { config: { privacyType: 0, isPassword: 1, isScan: 0 }, password: 'sanhuai' }),
  })),
]

interface SampleRecords {
  families: Family[]
  lineages: Lineage[]
  members: Member[]
  places: Place[]
  bindings: Binding[]
  favourites: { id: number; userId: number; projectId: number }[]
}

function build(): SampleRecords {
  const all: SampleRecords = {
    families: [],
    lineages: [],
    members: [],
    places: [],
    bindings: [],
    favourites: [],
  }

  samples.forEach((sample, i) => {
    const id = i + 1
    const {
      name,
      surname,
      hall,
      place,
      createTime,
      role,
      isExample = 0,
      config,
      password = '',
      branch,
    } = sample
    const [province, city, district] = place
    all.families.push({
      id,
      name,
      firstName: surname,
      ancestor: surname + sample.ancestor,
      hall,
      description: `${hall}${surname}氏，${sample.origin}`,
      circleLogo: null,
      circleBanner: null,
      province,
      city,
      district,
      userId: role === 1 ? SAMPLE_USER.id : COMPANION,
      createTime,
      isExample,
      appConfig: { ...open, ...config },
      password,
    })
    for (const [lineageName, plan] of [
      [name.replace(/族谱|宗谱|家谱|家乘|范例谱/, '主谱'), sample],
      ...(branch ? [[branch.name, { ...branch, surname }] as const] : []),
    ] as const) {
      const clanId = all.lineages.length + 1
      all.lineages.push({
        id: clanId,
        projectId: id,
        name: i === 0 && plan === sample ? '漳州支谱' : lineageName,
        firstName: surname,
        hall,
        province,
        city,
        district,
        settings,
      })
      all.members.push(
        ...sampleLineage({ ...plan, clanId, firstId: all.members.length + 1, seed: clanId * 17 + 4 }),
      )
    }
    if (role) all.places.push({ id: all.places.length + 1, projectId: id, userId: SAMPLE_USER.id, role })
    all.places.push({
      id: all.places.length + 1,
      projectId: id,
      userId: COMPANION,
      role: role === 1 ? 3 : 1,
    })
  })

  // The sample user herself: a daughter of the twelfth generation.
  const herself = all.members.find(
    ({ clanId, sex, name, isWife, status }) =>
      clanId === 1 && sex === '女' && !isWife && !status && name.startsWith('晓'),
  )
  if (herself) {
    Object.assign(herself, {
      name: '晓岚',
      photo: '/images/app2/people/woman-1.png',
      birthData: dateOf(1968, 5, 12),
    })
    all.bindings.push({ id: 1, userId: SAMPLE_USER.id, projectId: 1, clanId: 1, memberId: herself.id })
  }
  all.favourites.push(
    { id: 1, userId: SAMPLE_USER.id, projectId: 4 },
    { id: 2, userId: SAMPLE_USER.id, projectId: 7 },
  )
  return all
}

let made: SampleRecords | undefined

/** The families of a new installation. Every caller gets records of its own. */
export const sampleFamilies = (): SampleRecords => structuredClone((made ??= build()))
