import { mount } from '@vue/test-utils'
import { describe, expect, test } from 'vitest'
import type { DatePickerValue } from '@/types/date'
import type {
  CorrectionRequest,
  MemberAnchor,
  MemberForm,
  MemberRecord,
  MemberRelation,
} from '@/types/member'
import {
  calcLifeTime,
  canDelete,
  changeSex,
  correctionOf,
  correctionToCheck,
  editedMember,
  editorPath,
  marriedText,
  memberFault,
  mothersOf,
  newMember,
  parentText,
  placesOf,
  readEditorQuery,
  savedMember,
  sentCorrection,
  type EditorQuery,
} from './member-form'
import MemberNames from './member-names.vue'

const family = { projectId: 7, clanId: 8 }
const anchor: MemberAnchor = { id: 5, name: '大山', generation: 3, wife: [{ id: 50, fullName: '李氏' }] }
const added = (query: Partial<EditorQuery> & { type: MemberRelation }) =>
  newMember({ id: 5, ...family, ...query }, anchor, null)

test('the query comes back as it was sent', () => {
  const query: EditorQuery = {
    id: 5,
    type: 'child',
    ...family,
    sex: '女',
    firstName: '50%&+#',
    ranking: 2,
  }
  const more = { ...query, visible: true, target: {} }
  expect(editorPath(more)).toBe(editorPath(query))
  const opened = Object.fromEntries(new URL(editorPath(query), 'http://app').searchParams)
  expect(readEditorQuery(opened)).toMatchObject(query)
  expect(readEditorQuery({ ...opened, type: 'uncle' })).toBeNull()
  expect(readEditorQuery({ ...opened, clanId: undefined })).toBeNull()
})

describe('a new member', () => {
  test.each<[MemberRelation, Partial<EditorQuery>, Partial<MemberRecord>]>([
    [
      'child',
      { ranking: 3, firstName: '王' },
      {
        id: 0,
        generation: 4,
        fatherId: 5,
        fatherName: '大山',
        relation: '生',
        rankingText: '三子',
        firstName: '王',
      },
    ],
    [
      'wife',
      { sex: '女' },
      {
        id: 0,
        isWife: 1,
        generation: 3,
        husbandId: 5,
        husbandName: '大山',
        relation: '配',
        rankingText: '之女',
      },
    ],
    [
      'mother',
      { sex: '女', fatherId: '4' },
      { id: 5, isWife: 1, generation: 0, fatherId: 4, relation: '配' },
    ],
    ['ancestor', {}, { id: 0, generation: 0, fatherId: 0, relation: '生' }],
  ])('as %s', (type, query, record) => {
    const form = added({ type, ...query })
    expect(form).toMatchObject(record)
    expect(savedMember(form, type).id).toBe(0)
    expect(canDelete(form, type, {})).toBe(false)
  })

  test('has its father alone or with one of his wives as parents', () => {
    const mothers = mothersOf(anchor)
    const form = added({ type: 'child' })
    expect(parentText(form, mothers)).toBe('大山')
    expect(parentText({ ...form, motherId: 50 }, mothers)).toBe('大山&李氏')
    expect(parentText(form)).toBe('无')
  })
})

test('the first thing missing is told', () => {
  const form = { ...added({ type: 'child' }), relation: '', rankingText: ' ' }
  expect(memberFault(form)).toBe('请输入姓氏')
  expect(memberFault({ ...form, firstName: '王' })).toBe('请选择或输入排行')
  expect(memberFault({ ...form, firstName: '王', rankingText: '幼' })).toBe('请选择或输入关系')
  expect(memberFault({ ...form, firstName: '王', rankingText: '幼', relation: '生' })).toBe('')
})

test('an edited member has the usual answers where its record has none', () => {
  const { isPublicBirth, sacrificeStyle, introduction, ...bare } = added({ type: 'child' })
  const usual = { isPublicBirth, sacrificeStyle, introduction }
  expect(editedMember(bare as MemberRecord)).toMatchObject(usual)
  const own = { isPublicBirth: 0, sacrificeStyle: 2, introduction: '…' } as const
  expect(editedMember({ ...bare, ...own })).toMatchObject(own)
})

test('a member can be deleted by its relatives, but not the top of the lineage', () => {
  const member = { ...added({ type: 'child' }), id: 9 }
  expect(canDelete(member, 'child', {})).toBe(false)
  expect(canDelete({ ...member, blood: true }, 'child', {})).toBe(true)
  expect(canDelete({ ...member, fatherId: 0 }, 'child', { projectEditMember: true })).toBe(false)
})

test('another sex changes the words, not the answers', () => {
  const form: MemberForm = { sex: '女', married: 3, introduction: '', rankingText: '次女' }
  expect(marriedText(form)).toBe('离婚')
  changeSex(form, '男')
  expect(form).toMatchObject({ sex: '男', married: 3, rankingText: '次子' })
  expect(marriedText(form)).toBe('离婚')
  // Only women's husbands marry into the family.
  expect([marriedText({ ...form, married: 2 }), marriedText({ ...form, married: 2, sex: '女' })]).toEqual([
    '未婚',
    '招赘',
  ])

  const query: EditorQuery = { id: 5, ...family, type: 'child', ranking: 3, otherRanking: 1 }
  const child = added(query)
  changeSex(child, '女', placesOf(query))
  expect(child).toMatchObject({ sex: '女', ranking: 1, rankingText: '长女' })
  child.rankingText = '幺女'
  changeSex(child, '男', placesOf(query))
  expect(child).toMatchObject({ ranking: 3, rankingText: '幺子' })

  const many: EditorQuery = { ...query, ranking: 21, otherRanking: 3 }
  const last = added(many)
  expect([last.rankingText, memberFault(last)]).toEqual(['之子', '请输入姓氏'])
  changeSex(last, '女', placesOf(many))
  expect(last.rankingText).toBe('三女')

  const wife = added({ type: 'wife', sex: '女' })
  changeSex(wife, '男')
  expect(wife.sex).toBe('女')
})

test('an age is reckoned for the dead only', () => {
  const date = (year: number) => ({ type: 1, value: `${year}年`, year }) as MemberForm['birthData']
  const form: MemberForm = { married: 0, introduction: '', birthData: date(1900), deathData: date(1980) }
  calcLifeTime(form, false)
  expect(form.lifeTime).toBeUndefined()
  calcLifeTime(form, true)
  expect(form.lifeTime).toBe(81)
  calcLifeTime(Object.assign(form, { deathData: null }), true)
  expect(form.lifeTime).toBe(81)
})

describe('a correction', () => {
  const member: MemberRecord = {
    ...added({ type: 'child', firstName: '王' }),
    id: 9,
    status: 1,
    otherName: '阿大',
    motherId: 50,
    relation: '养',
    deathKey: '卒于',
    lifeTime: 60,
    photo: 'portrait.png',
  }

  test('begins with the member as it is', () => {
    const form = correctionOf(member)
    expect(form).toMatchObject({
      id: 0,
      memberId: 9,
      status: 0,
      memberStatus: 1,
      motherId: 50,
      relation: '养',
    })
    expect(form).toMatchObject({ otherName: '阿大', deathKey: '卒于', lifeTime: 60, content: '' })
    for (const key of ['photo', 'generation', 'fatherId']) expect(form).not.toHaveProperty(key)
    expect(correctionToCheck({ ...form, id: 33 }, member)).toMatchObject({ id: 9, memberId: 9 })
    // The portrait editor was opened and closed without a picture.
    const sent = JSON.stringify(sentCorrection({ ...form, photo: '', printPhoto: 'long.png' }, member))
    expect(JSON.parse(sent)).toEqual({ ...form, printPhoto: 'long.png' })
  })

  test('says that a date was cleared, and nothing of one that its writer may not see', () => {
    const birthData = { type: 1, value: '1900年', year: 1900 } as DatePickerValue
    const seen = { ...member, birthData, deathData: null, lifeTime: 0 }
    const form: CorrectionRequest = { ...correctionOf(seen), birthData: null }
    const sent = JSON.parse(JSON.stringify(sentCorrection(form, seen)))
    expect(sent.birthData.value).toBe('')
    for (const key of ['deathData', 'lifeTime']) expect(sent).not.toHaveProperty(key)
    expect(correctionOf(seen, { ...sent, id: 33 }).birthData?.value).toBe('')
  })

  test('opens again as it was proposed', () => {
    const pending: CorrectionRequest = {
      ...correctionOf(member),
      id: 33,
      memberStatus: 0,
      otherName: '',
      motherId: 0,
      relation: '抚',
      rankingText: '幼子',
      deathKey: '逝于',
      lifeTime: 61,
      content: '…',
      photo: 'new.png',
    }
    expect(correctionOf({ ...member, relation: '生', lifeTime: 70, otherName: '阿二' }, pending)).toEqual(
      pending,
    )
  })
})

test('the form of a member says whose child it is, unless nobody knows', () => {
  const head = (relation: string) =>
    mount(MemberNames, {
      props: { modelValue: { ...added({ type: 'child' }), relation } },
      global: { stubs: { MemberPortrait: true } },
    }).text()
  expect(head('抚')).toContain('大山 之子')
  expect(head('无')).not.toContain('大山')
})
