import type { Replies } from '@/api/mingli/named'
import { Solar } from 'lunar-typescript'
import type { BirthMoment, NameRecord, NamingNotice, NamingResult } from '@/types/named'
import { isChinese } from '@/utils/check'
import { forUsers, limitedText, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { closePaymentsFor, createOrder, onSettled } from '../../base/payment'
import { noteOn } from '../../base/records'
import { placeName, regionOf, regionsBelow } from '../../base/regions'
import { stamp } from '../../base/time'
import { destinyOf, solarOf } from '../../naming/birth'
import { surnameOf, talentsAround } from '../../naming/characters'
import { proposal, propose } from '../../naming/proposals'
import { inquiries, ownerOf, type Inquiry } from '../../naming/records'
import { reportOf } from '../../naming/report'

const PRICE = 18
/** The names that everybody may see. */
const OPEN = 3

const notices: NamingNotice[] = [
  ['林**', '刚刚', '为宝宝起了12个名字'],
  ['陈**', '3分钟前', '测了名字，综合得分96'],
  ['黄**', '8分钟前', '查看了全部名字'],
  ['吴**', '15分钟前', '测了名字，综合得分91'],
  ['郑**', '26分钟前', '为孙女起了12个名字'],
].map(([nickname = '', createTime = '', content = '']) => ({ nickname, createTime, content }))

const between = (value: number, least: number, most: number) => value >= least && value <= most

/** The answers that both forms ask for; the birth is kept by the solar calendar. */
function read(call: Call): Omit<Inquiry, 'id'> {
  const { input, int, text, flag } = call
  const familyName = text('familyName')
  const name = text('name')
  const designatedName = flag('isDesignated') ? text('designatedName') : ''
  if (!isChinese(familyName + name + designatedName)) refuse('姓名请输入汉字')
  if (!between(familyName.length, 1, 2) || name.length > 3 || designatedName.length > 1) refuse('姓名过长')
  const moment = Object.fromEntries(
    ['calendarType', 'year', 'month', 'day', 'hour', 'minute', 'second'].map(key => [key, int(key)]),
  ) as unknown as BirthMoment
  if (!between(moment.year, 1900, 2100)) refuse('请选择1900年至2100年的日期')
  const birth = solarOf(moment)
  if (!regionOf(int('city')).province) refuse('请选择出生地点')
  return {
    owner: ownerOf(call),
    familyName,
    name,
    designatedName,
    sex: int('sex') ? 1 : 0,
    city: int('city'),
    calendarType: moment.calendarType ? 1 : 0,
    year: birth.getYear(),
    month: birth.getMonth(),
    day: birth.getDay(),
    hour: birth.getHour(),
    minute: birth.getMinute(),
    second: birth.getSecond(),
    isSingleCharacter: flag('isSingleCharacter'),
    ignore: Array.isArray(input.ignore) ? input.ignore.slice(0, 100).map(sign => limitedText(sign, 3)) : [],
    isUnlocked: false,
    createTime: stamp(),
  }
}

const birthOf = ({ year, month, day, hour, minute, second }: Omit<Inquiry, 'id'>) =>
  Solar.fromYmdHms(year, month, day, hour, minute, second)
const sexes = ['男性', '女性']

const destinyFor = (inquiry: Omit<Inquiry, 'id'>) => destinyOf(birthOf(inquiry), inquiry.city)

/** Locked names stay here until they are paid. */
function result(inquiry: Inquiry): NamingResult {
  const { id, familyName, sex, city, designatedName, calendarType, isUnlocked, isSingleCharacter } = inquiry
  const destiny = destinyFor(inquiry)
  // Namings of earlier versions get theirs when they are next looked at. The names stay, with the scores of today's report.
  const proposed = inquiry.names ?? propose(inquiry, destiny)
  noteOn(inquiry, { names: proposed })
  const names = proposed.map(({ name }) => proposal(familyName, name, destiny))
  const { year, month, day, hour, minute, second } = inquiry
  return {
    recordId: id,
    amount: PRICE,
    status: isUnlocked ? 1 : 0,
    familyName,
    designatedName,
    calendarType,
    familyNamePinyin: surnameOf(familyName).map(({ pinyin }) => pinyin),
    sex: sexes[sex]!,
    isSingle: isSingleCharacter,
    isDesignated: !!designatedName,
    baziDetails: {
      beijingSolarDate: [year, month, day, hour, minute, second],
      city: { id: city, name: regionOf(city).district },
      cityFullName: placeName(city),
    },
    name: names.map((one, i) =>
      isUnlocked || i < OPEN
        ? one
        : {
            ...one,
            status: 0,
            name: '好'.repeat([...one.name].length),
            namePinyin: one.namePinyin.map(() => 'hǎo'),
          },
    ),
  }
}

const openInquiry = (call: Call) =>
  call.db(inquiries).find(row => row.id === call.int('id') && row.owner === ownerOf(call)) ??
  refuse('记录不存在')

const record = (inquiry: Inquiry): NameRecord => ({
  id: inquiry.id,
  familyName: inquiry.familyName,
  ...(inquiry.name
    ? { name: inquiry.name }
    : { isSingle: inquiry.isSingleCharacter, designatedName: inquiry.designatedName }),
  sex: sexes[inquiry.sex]!,
  birthday: birthOf(inquiry).toYmdHms(),
  calendarType: { value: inquiry.calendarType, label: inquiry.calendarType ? '阴历' : '阳历' },
  city: placeName(inquiry.city),
  cityId: inquiry.city,
  recordTime: inquiry.createTime,
})

function records(call: Call, isTest: boolean) {
  const found = call.db(inquiries).where(row => row.owner === ownerOf(call) && !!row.name === isTest)
  return paged(call, found.reverse(), record)
}

onSettled<number>('naming', (db, order) => {
  const inquiry = db(inquiries).get(order.data)
  if (inquiry) inquiry.isUnlocked = true
})

export default {
  'GET /named/message': () => ok(notices),
  'GET /city/city-list': ({ int }) => {
    const parent = int('pid')
    const found = regionsBelow(int('rank') - 1, parent).map(({ value, label }) => ({
      id: value,
      name: label,
    }))
    // Some cities have no districts, and are a place of birth themselves.
    return ok(found.length ? found : [{ id: parent, name: regionOf(parent).city || '市辖区' }])
  },
  'POST /named/score': call => {
    const inquiry = read(call)
    if (!inquiry.name) refuse('请输入姓名')
    const destiny = destinyFor(inquiry)
    const { lacks, ...baziDetails } = destiny
    const { characters, details } = reportOf(inquiry.familyName, inquiry.name, destiny)
    if (!call.flag('isFromRecord')) call.db(inquiries).add(inquiry)
    return ok({
      fullName: characters.map(({ text }) => text),
      fullNamePinyin: characters.map(({ pinyin }) => pinyin),
      fullNameStrokes: characters.map(({ strokes }) => strokes),
      familyName: inquiry.familyName,
      sancaiRecommend: lacks.length ? `“${lacks.map(talentsAround).join('、')}` : '',
      details,
      baziDetails,
    })
  },
  'POST /named': call => {
    const inquiry = { ...read(call), name: '' }
    const names = propose(inquiry, destinyFor(inquiry))
    if (!names.length) refuse('没有合适的名字，请更换指定条件')
    return ok(result(call.db(inquiries).add({ ...inquiry, names })))
  },
  'GET /named/named-record-details': call => {
    const inquiry = openInquiry(call)
    return inquiry.name ? refuse('记录不存在') : ok(result(inquiry))
  },
  'GET /named/score-record': call => records(call, true),
  'GET /named/named-record': call => records(call, false),
  'POST /named/delete/:id': call => {
    const { id } = openInquiry(call)
    closePaymentsFor(call.db, `naming-${id}`)
    call.db(inquiries).remove(row => row.id === id)
    return ok()
  },
  'POST /named/createOrder': forUsers(call => {
    const { id, name, isUnlocked } = openInquiry(call)
    if (name) refuse('记录不存在')
    if (isUnlocked) refuse('已经解锁，无需再次付款')
    return ok(
      createOrder(call, {
        kind: 'naming',
        amount: PRICE * 100,
        title: '查看全部起名',
        data: id,
        once: id,
        thing: `naming-${id}`,
        payType: call.int('payType'),
      })!,
    )
  }),
} satisfies Operations<Replies>
