import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { CollectCampaign, CollectedMember, Household } from '@/types/collect'
import type { ApiReply } from '@/types/common'
import type { ContentItem } from '@/types/content'
import type { VillageRecord } from '@/types/village'
import { data } from '../tests/local'
import { registerHousehold } from './areas/clan/collect/fixture'
import { households, persons } from './areas/clan/collect/records'
import { essays } from './areas/clan/essay'
import { contents } from './areas/content/records'
import { musicName } from './areas/sacrifice/music'
import { Exactly, same } from './base/edits'
import { STRANGER, useSmallFamily } from './family/fixture'
import { corrections, councilRoles, lineages, members, places } from './family/records'
import { compiling, type Right } from './family/rights'
import { dateOf } from './sample/lineage'
import { villages } from './sample/villages'

/** Whatever a form asks, its answer is there when the form is opened again. */

/** The labels of the last form that was sent, and the places in the code that asked what was changed. */
const asked = vi.hoisted(() => ({ labels: {}, places: new Set<string>() }))
vi.mock('./base/edits', async load => {
  const edits = await load<typeof import('./base/edits')>()
  const rebased: typeof edits.rebased = (call, now, labels = {}, warning) => {
    asked.labels = labels
    asked.places.add(new Error().stack!.split('\n')[2]!)
    return edits.rebased(call, now, labels, warning)
  }
  return { ...edits, rebased }
})

const small = useSmallFamily()
const { db } = small
/** The family with sample records of all kinds. */
const sample = { projectId: 1, clanId: 1 }

const region = { province: '广东省', city: '广州市', district: '越秀区' }
const job = { name: '职位', value: 'job' }
const photo = '/images/sample/photo-altar-wide.png'
const dates = { birthData: dateOf(1901, 2, 3), deathData: dateOf(1970, 4, 5) }

/** A form that is opened, answered anew, saved and opened again. */
const form = <T extends object>(
  name: string,
  read: () => Promise<ApiReply<T>>,
  save: (record: T) => Promise<ApiReply<unknown>>,
) => ({
  /** `begin` adds what the form is about where the samples lack it, `missing` names what others ask with the same labels. */
  answered: (
    answer: (opened: T) => Partial<T>,
    { begin, missing = [] }: { begin?: () => unknown; missing?: string[] } = {},
  ) => ({
    name,
    async fill(start = () => {}) {
      await begin?.()
      start()
      const opened = (await data(read())) as T
      const answers = answer(opened)
      await data(save({ ...opened, ...answers }))
      const left = unanswered(asked.labels, opened, { ...opened, ...answers })
      return { answers, saved: await data(read()), left: left.filter(key => !missing.includes(key)) }
    },
  }),
})

/** The fields of a form that say the same as before, such as `cover.type`. */
function unanswered(labels: object, opened: unknown, sent: unknown, path = ''): string[] {
  return Object.entries(labels).flatMap(([key, label]) => {
    const [before, now] = [opened, sent].map(record => Object(record)[key])
    const isRecord = typeof label === 'object' && !(label instanceof Exactly)
    if (isRecord) return unanswered(label, before, now, `${path}${key}.`)
    return same(before, now) ? [path + key] : []
  })
}

const addRole = () =>
  db(councilRoles).add({ projectId: small.projectId, roleName: '理事', rights: [], memberIds: [] })

/** 甲 gets a wife, who may be the mother of 丁. */
const addWife = () => {
  const { id: _, ...woman } = small.member('丙')
  db(members).add({ ...woman, name: '氏', fatherId: 0, isWife: 1, husbandId: small.ids['甲']! })
}

/** A household of three: 陈有福, his wife and their son. */
async function addHousehold() {
  const familyId = await registerHousehold(small)
  const { id: headId } = await data(api.clanCollect.member.tree(familyId))
  const add = (fields: object) =>
    data(
      api.clanCollect.member.save({
        id: 0,
        familyId,
        firstName: '陈',
        relation: '生',
        ...fields,
      } as CollectedMember),
    )
  await add({ name: '氏', sex: '女', isWife: 1, husbandId: headId })
  await add({ name: '子', sex: '男', fatherId: headId })
}

/** Answers to everything that the forms about a person ask. */
const person = (motherId: number) => ({
  firstName: '林',
  name: '秀英',
  realName: '阿英',
  otherName: '字淑贞',
  sex: '女' as const,
  motherId,
  relation: '承嗣',
  rankingText: '嫡女',
  married: 1,
  ...dates,
  deathKey: '终于',
  lifeTime: 69,
  status: 1 as const,
  grave: '后山',
  photo,
  printPhoto: photo,
  introduction: '持家有方',
  school: '漳州一中',
  education: '中专',
  major: '古塘小学',
  job: '教师',
  hometown: '南安',
  birthPlace: '龙海',
  habitationDetail: '芗城',
  sideRemark: '迁芗城',
  preface: '老大房',
  titles: '模范教师',
  identity: '居士',
  remark: '事见墓志',
  remark2: '寿逾古稀',
  song: '淑德长昭',
  nameRemark: '族名',
  bei: '国',
})

const forms = [
  form(
    'a family',
    () => api.project.record(small),
    record => api.project.save(record, small),
  ).answered(() => ({
    ...region,
    name: '新谱',
    firstName: '林',
    ancestor: '始',
    hall: '思源堂',
    description: '聚族而居',
    circleLogo: photo,
    circleBanner: photo,
  })),
  form(
    'a family’s privacy',
    () => api.project.access(small),
    record => api.project.saveAccess(small, record),
  ).answered(({ appConfig }) => ({
    password: '654321',
    appConfig: {
      ...appConfig,
      isPassword: 1,
      isAutoJoinForPassword: 1,
      isVerifyByRelative: 1,
      isAutoJoinForRelative: 1,
      isVerifyByBirth: 1,
      isAutoJoinForBirth: 1,
      birthViewType: 3,
      deathViewType: 3,
      memberEditType: 2,
    },
  })),
  form(
    'a helper’s rights',
    () => api.clanTeam.get(db(places).all.at(-1)!.id),
    ({ projectId, ...record }) =>
      api.clanTeam.save({ projectId }, { ...record, scopeList: JSON.stringify(record.scopeList) }),
  ).answered(
    ({ scopeList }) => ({
      remarks: '三房',
      permissionList: ['projectEditBook'],
      scopeList: [
        { ...scopeList![0]!, members: [{ id: small.ids['乙']!, fullName: '陈乙', isSelect: true }] },
      ],
    }),
    {
      begin: () =>
        db(places).add({
          projectId: small.projectId,
          userId: STRANGER,
          role: 4,
          permissions: ['projectEditMember'],
          scopes: [{ clanId: small.clanId, memberIds: [] }],
        }),
    },
  ),
  form(
    'a council role',
    () => api.permission.getRole(db(councilRoles).all.at(-1)!.id),
    record => api.permission.saveRole(record),
  ).answered(() => ({ roleName: '会长' }), { begin: addRole }),
  form(
    'a council role’s rights',
    async () => {
      const list = await data(api.permission.setting(db(councilRoles).all.at(-1)!.id))
      return { msg: 1, data: { list, rights: list.filter(({ value }) => value).map(({ name }) => name) } }
    },
    ({ list, rights }) => {
      const toggles = list.map(toggle => ({ ...toggle, value: rights.includes(toggle.name) }))
      return api.permission.save({ roleId: db(councilRoles).all.at(-1)!.id, list: toggles })
    },
  ).answered(({ list }) => ({ rights: [list[0]!.name] }), { begin: addRole }),
  form(
    'a lineage',
    () => api.project.clan.record(small),
    record => api.project.clan.save(small, record),
  ).answered(() => ({ ...region, name: '广州支谱', firstName: '林', ancestor: '始', hall: '思源堂' })),
  form(
    'a lineage’s settings',
    () => api.clan.settings(small),
    record => api.clan.saveSettings(small, record),
  ).answered(({ rankingType }) => ({
    showFields: ['song'],
    showWifeFields: ['song'],
    dateFormat: '{年}',
    deathWord: '终于',
    defaultWifeRelation: '娶',
    defaultHusbandRelation: '嫁',
    realNameKey: '又名',
    rankingType: 3 - rankingType,
    languageConvert: 1,
    languageConvertTarget: 2,
  })),
  form('an address', () => api.address.get(1), api.address.save).answered(() => ({
    ...region,
    name: '林秀英',
    phone: '13800000009',
    detail: '新华西路 2 号',
  })),
  form('a profile', () => api.user2.getBaseInfo(), api.user.detailSave).answered(() => ({
    ...region,
    photo: '/uploads/1.png',
    nickName: '小岚',
    firstName: '林',
    realName: '林晓岚',
    sex: '男',
    birthDay: '1970-01-05',
    address: '新华西路 2 号',
  })),
  form(
    'a hall',
    () => api.hall.getIn(sample, 4),
    record => api.hall.saveIn(sample, record),
  ).answered(({ tablets }) => ({
    name: '陈家宗祠',
    image: photo,
    musicId: 2,
    musicName: musicName(2),
    tablets: tablets!.map(tablet => ({ ...tablet, ...dates, photo, sex: '女' })),
  })),
  form('a memorial', () => api.sacrifice.custom.get(21), api.sacrifice.custom.edit).answered(() => ({
    ...dates,
    memberId: small.ids['甲']!,
    name: '林老师',
    photo,
    sex: '女',
    lifeTime: '执教四十年',
    musicId: 3,
    style: 2,
  })),
  form(
    'an activity',
    () => api.activity.get(sample, 1),
    record => api.activity.save(sample, record),
  ).answered(() => ({ title: '祭祖', date: '2020-05-01', introduce: '清明祭祖' })),
  form(
    'a campaign',
    () => api.clanCollect.campaign(sample) as Promise<ApiReply<CollectCampaign>>,
    record => api.clanCollect.saveCampaign(sample, record),
  ).answered(() => ({
    title: '理事会',
    description: '请登记',
    endTime: '2099-01-01',
    startGeneration: 3,
    config: { fields: [job], spouses: [job] },
  })),
  form(
    'a collector',
    () => api.clanCollect.admin.get(1),
    record => api.clanCollect.admin.save(record),
  ).answered(() => ({ name: '林秀英', remarks: '二房', clanIds: [2] })),
  form(
    'a household',
    () => api.clanCollect.family.get(db(households).all.at(-1)!.id, true),
    async record => {
      await data(api.clanCollect.family.register(small, record))
      // Somebody else had it open as well, with another head, and saves without a change.
      const again = await data(api.clanCollect.family.get(record.id, true))
      return api.clanCollect.family.register(small, { ...again, headId: -1 } as Household)
    },
  ).answered(
    () => ({
      clanId: db(lineages).all.at(-1)!.id,
      name: '陈有寿',
      phone: '2',
      sex: '女',
      generation: 4,
      province: '广东省',
      city: '广州市',
      county: '越秀区',
      countyId: 2,
      town: '乡',
      townId: 2,
      village: '庄',
    }),
    {
      begin: () => {
        const { id: _, ...lineage } = db(lineages).get(small.clanId)!
        db(lineages).add(structuredClone(lineage))
        return registerHousehold(small)
      },
    },
  ),
  form(
    'somebody of a household',
    () => api.clanCollect.member.get(db(persons).all.at(-1)!.id),
    api.clanCollect.member.save,
  ).answered(
    () => ({
      ...person(
        db(persons)
          .where(({ name }) => name === '氏')
          .at(-1)!.id,
      ),
      fatherName: '林国华',
      isPublicBirth: 0,
      sacrificeStyle: 2,
      remarkText: '备注',
    }),
    { begin: addHousehold },
  ),
  form(
    'a member',
    () => api.clanMember.editData(small.ids['丁']!),
    record => api.clanMember.saveIn(small, record, 'child'),
  ).answered(() => ({ ...person(db(members).all.at(-1)!.id), isPublicBirth: 0, sacrificeStyle: 2 }), {
    begin: addWife,
    missing: ['fatherName', 'remarkText'],
  }),
  form(
    'a member through a correction',
    () => api.clanMember.editData(small.ids['丁']!),
    async record => {
      const { id: memberId, status: memberStatus } = record
      await data(
        api.clanMember.saveCorrection({ ...record, id: 0, memberId, memberStatus, status: 0, content: '' }),
      )
      const { id } = db(corrections).all.at(-1)!
      const { input } = await data(api.clanMember.correctionDetail(id))
      await data(api.clanMember.correctionAccept(id))
      return api.clanMember.save(input, 'child')
    },
  ).answered(() => person(db(members).all.at(-1)!.id), {
    begin: addWife,
    missing: ['fatherName', 'isPublicBirth', 'sacrificeStyle', 'remarkText'],
  }),
  form('an essay', () => api.pw.get(1), api.pw.save).answered(
    () => ({
      catalogName: '传记',
      title: '启明公传',
      type: 2,
      src: photo,
      content: '公讳启明。',
    }),
    { begin: () => (db(essays).get(1)!.clanId = 2) },
  ),
  form(
    'a campaign for donations',
    async () => ({ msg: 1, data: (await api.content.getEdit(db(contents).all.at(-1)!.id)) as ContentItem }),
    async record => ({ msg: 1, data: await api.content.add(record) }),
  ).answered(
    () => ({
      content: '修缮祠堂',
      body: [{ type: 0, style: null, content: '众志成城', media: null }],
      donation: {
        ...region,
        leader: '陈建国',
        leaderPhone: '1',
        bankName: '农业银行',
        cardNumber: '2',
        payee: '林秀英',
        contact: '3',
        address: '祠堂',
        totalAmount: 0,
        minAmount: '1',
        minRankingAmount: '100',
        beginTime: '2099-01-01',
        endTime: '2099-02-01',
        status: 1,
      },
    }),
    {
      begin: () =>
        api.content.add({
          contentType: 3,
          publishType: 1,
          projectId: 1,
          lastName: '',
          villageId: 0,
          content: '捐款',
          media: [],
          contentViewType: 0,
          contentSyncType: 0,
          status: 3,
        }),
    },
  ),
  form(
    'a village',
    () => api.village.detail(villages.gutang) as Promise<ApiReply<VillageRecord>>,
    api.village.save,
  ).answered(({ images }) => ({
    ...region,
    town: '洪桥街道',
    name: '新村',
    otherName: '新厝',
    areaSize: '1平方公里',
    location: '山前',
    celebrity: '陈启明',
    description: '临江而居',
    cover: photo,
    video: { url: '/uploads/1.mp4', poster: photo },
    images: images!.slice(1),
    vr: 'https://vr.example.com/a',
    vrCover: photo,
  })),
  form(
    'a book',
    () => api.clanPrint.plan(small),
    plan => api.clanPrint.make(small, plan),
  ).answered(({ cover, details, config }) => ({
    planName: '新谱',
    header: '陈氏',
    volume: '卷二',
    hall: '思源堂',
    editor: '林秀英',
    editDate: '丙午年',
    cover: {
      ...cover,
      type: 2,
      innerType: 2,
      showCover: cover.showCover ? 0 : 1,
      showInnerPage: cover.showInnerPage ? 0 : 1,
    },
    details: details!.map(chapter => ({ ...chapter, takeGeneration: '5' })),
    formatId: 3,
    config: { format: { ...config.format, formatId: 3 } },
  })),
]

test.each(forms)('$name keeps every answer', async ({ fill }) => {
  const { answers, saved, left } = await fill()
  expect(left).toEqual([])
  expect(saved).toMatchObject(answers)
})

/** What managers alone may change, or whose it is. */
const ofOthers = new Set([
  'a family',
  'a family’s privacy',
  'a helper’s rights',
  'a council role',
  'a council role’s rights',
  'an address',
  'a profile',
  'a memorial',
  'an activity',
  'a campaign',
  'a collector',
  'a member through a correction',
  'a campaign for donations',
  'a village',
])

/** Gives the small family an earlier lineage than the one that its members are in. */
function addEarlierLineage() {
  const { id, ...lineage } = db(lineages).get(small.clanId)!
  small.clanId = db(lineages).add(structuredClone(lineage)).id
  for (const member of db(members).where(({ clanId }) => clanId === id)) member.clanId = small.clanId
}

/** Signs somebody in who may work in all lineages but the first of each family. */
function signInHelper() {
  for (const { projectId } of [small, sample]) {
    const [, ...later] = db(lineages).where(row => row.projectId === projectId)
    const scopes = later.map(({ id }) => ({ clanId: id, memberIds: [] }))
    const permissions = Object.keys(compiling) as Right[]
    db(places).add({ projectId, userId: STRANGER, role: 4, permissions, scopes })
  }
  small.as(STRANGER)
}

test.each(forms.filter(({ name }) => !ofOthers.has(name)))(
  '$name keeps every answer of somebody who works in a later lineage alone',
  async ({ fill }) => {
    addEarlierLineage()
    const { answers, saved } = await fill(signInHelper)
    expect(saved).toMatchObject(answers)
  },
)

test('every operation that asks what was changed has its form above', () => {
  const sources = import.meta.glob<string>('./**/*.ts', { query: '?raw', import: 'default', eager: true })
  const inCode = Object.entries(sources)
    .filter(([file]) => !file.endsWith('.test.ts') && file !== './base/edits.ts')
    .flatMap(([file, code]) => Array.from(code.matchAll(/\brebased\(/g), () => file))
  const seen = Array.from(asked.places, place => `.${/\/server(\/.*\.ts)/.exec(place)![1]}`)
  expect(seen.sort()).toEqual(inCode.sort())
})
