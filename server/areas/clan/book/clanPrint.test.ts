import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { tempPath } from '@/platform/files'
import type { BookChapter, BookPlan } from '@/types/book'
import type { ApiReply } from '@/types/common'
import { codeFor } from '../../../../tests/local'
import { accounts, addAccount } from '../../../base/accounts'
import { orders } from '../../../base/payment'
import { atOnce } from '../../../base/turns'
import { contentsOf } from '../../../book/contents'
import { editions, plans, storedContents } from '../../../book/editions'
import { STRANGER, useSmallFamily } from '../../../family/fixture'
import { foundLineage } from '../../../family/founding'
import { endPlace } from '../../../family/access'
import { families, lineages, members, places } from '../../../family/records'
import { sampleMember } from '../../../sample/members'
import { people } from '../../../sample/people'
import { essays } from '../essay'

// Files that nobody asks for are drawn after that time, and would take long on a busy machine.
vi.hoisted(() => (process.env.QARVEL_BOOK_SECONDS = '600'))

const small = useSmallFamily()
const family = () => ({ projectId: small.projectId })
const dataOf = <T>(reply: { msg: number; msbox?: string; data?: T }) => {
  expect(reply).toMatchObject({ msg: 1 })
  return reply.data!
}
const plan = async () => dataOf(await api.clanPrint.plan(family()))

/** Makes an edition that is ready at once. */
async function make(change: (plan: BookPlan) => void = () => {}) {
  const record = await plan()
  change(record)
  const planId = dataOf(await api.clanPrint.make(family(), record))
  const edition = small.db(editions).all.at(-1)!
  edition.readyAt = 0
  return { edition, id: edition.id, planId, chapters: storedContents(small.db, edition)!.chapters }
}

const pageText = async (address: string) => (await (await fetch(address)).text()).replace(/<[^>]+>/g, '')

beforeEach(() => {
  small.member('甲').birthData = { value: '清乾隆十年三月初五' } as never
  small.family().appConfig.birthViewType = 2
})

test('a first book holds all essays and lineages, and has the family’s name until it gets another', async () => {
  const { db, clanId, projectId } = small
  const form = { name: '二房', firstName: '陈', hall: '', province: '', city: '', district: '' }
  const second = foundLineage(db, projectId, { ...form, ancestor: '启贤' })
  const essay = { type: 1, src: '', content: '文', isApp: true, sort: 0 } as const
  db(essays).add({ ...essay, clanId, catalogName: '家训', title: '十则' })
  const preface = db(essays).add({ ...essay, clanId: second.id, catalogName: '谱序', title: '序' })
  const titles = ({ details }: BookPlan) => details!.map(({ title }) => title)
  expect(titles(await plan())).toEqual(['序', '十则', '陈祖派下', '陈启贤派下'])
  await make(record => (record.header = '陈氏'))

  const record = dataOf(await api.project.record(family()))
  await api.project.save({ ...record, name: '新谱' }, family())
  preface.title = '重修谱序'
  const later = await plan()
  expect(later).toMatchObject({ planName: '新谱', header: '陈氏', cover: { title: '新谱' } })
  expect(titles(later)[0]).toBe('重修谱序')
})

test('a new family makes its first book from a plan that was never stored', async () => {
  small.family().hall = ''
  small.db(lineages).get(small.clanId)!.hall = '德星堂'
  const first = await plan()
  expect(first).toMatchObject({
    id: 0,
    planName: small.family().name,
    hall: '德星堂',
    details: [{ type: 2, title: '陈祖派下' }],
  })

  const { id, planId } = await make(record => {
    record.volume = '卷九'
    // An essay is written while the plan is open, and chosen for the book.
    const { clanId } = small
    const essay = { clanId, catalogName: '谱序', title: '序', type: 1, src: '', content: '文' } as const
    const { id: articleId } = small.db(essays).add({ ...essay, isApp: true, sort: 0 })
    record.details!.push({ type: 1, groupId: 1, uniqueId: -2, title: '序', takeGeneration: '0', articleId })
  })
  const details = [{ title: '陈祖派下' }, { title: '序' }]
  expect(await plan()).toMatchObject({ id: planId, volume: '卷九', details })
  const [row] = dataOf(await api.clanPrint.samples(family(), planId))
  expect(row).toMatchObject({ id, status: 1, memberCount: 8, pdfStatus: 0 })

  const book = dataOf(await api.clanPrint.detail(id))
  expect(book.images).toHaveLength(book.pageCount)
  const [entry] = book.index!
  expect(await pageText(book.images![entry!.pageIndex + book.indexPageCount - 1]!)).toContain('丙')
})

test('a section follows the name of its first person, unless its title says something else', async () => {
  await make(({ details }) => {
    const [whole] = details as [BookChapter]
    const given = { ...whole, firstMemberId: small.ids.甲, title: '甲派下' }
    details!.splice(0, details!.length, whole, given, { ...whole, title: '长房世系' })
  })
  small.member('祖').name = '宗'
  small.member('甲').name = '申'
  const titles = ['陈宗派下', '申派下', '长房世系']
  expect((await plan()).details!.map(({ title }) => title)).toEqual(titles)
  const { id } = await make()
  const { index } = dataOf(await api.clanPrint.detail(id))
  expect(index!.map(({ title }) => title)).toEqual(titles)
})

test('the covers keep the script of their book once its first lineage is deleted', async () => {
  const { db, clanId, projectId } = small
  const form = { name: '二房', firstName: '陈', hall: '', province: '', city: '', district: '' }
  const second = foundLineage(db, projectId, { ...form, ancestor: '启贤' })
  Object.assign(second.settings, { languageConvert: 1, languageConvertTarget: 1 })
  await make(({ details }) => details!.splice(0, 1))
  db(lineages).remove(({ id }) => id === clanId)
  const { edition } = await make(record => (record.cover.title = '陈氏族谱'))
  expect(storedContents(db, edition)!.texts!.cover.title).toBe('陳氏族譜')
})

test('a plan keeps what its form says, and tells no names of another family', async () => {
  const essay = { type: 1, src: '', content: '文', isApp: true, sort: 0, catalogName: '家训' } as const
  const { id: articleId } = small.db(essays).add({ ...essay, clanId: small.clanId, title: '十则' })
  const chapter = { type: 1, groupId: 1, uniqueId: -1, articleId } as const
  await make(plan => {
    plan.details!.splice(0, 1, { ...chapter, title: '某某派下', firstMemberId: 1 })
    Object.assign(plan.cover, { note: '注' })
  })
  const { details, cover } = await plan()
  const form = { ...chapter, title: '十则', takeGeneration: '', extData: { layout: null } }
  expect([details![0], cover]).toEqual([form, expect.not.objectContaining({ note: '注' })])
})

test('the sample family can make its book also when the first person was renamed before', async () => {
  const { db } = small
  db(members).get(sampleMember(db, '陈世福'))!.name = '世富'
  const record = dataOf(await api.clanPrint.plan({ projectId: 1 }))
  expect(record.details!.at(-1)).toMatchObject({ title: '陈世富派下' })
  dataOf(await api.clanPrint.make({ projectId: 1 }, record))
})

test('a short plan cannot ask for a book without end', async () => {
  const essay = { type: 1, src: '', isApp: true, sort: 0, catalogName: '家训', title: '长文' } as const
  const { id } = small.db(essays).add({ ...essay, clanId: small.clanId, content: '文'.repeat(50_000) })
  const { id: fatherId } = small.member('甲')
  for (let i = 0; i < 30; i++) small.db(members).add({ ...small.member('乙'), fatherId })
  const record = await plan()
  const [whole] = record.details!.filter(({ type }) => type === 2) as [BookChapter]
  const long = { ...whole, type: 1, articleId: id } as const
  const madeOf = (count: number, chapter: BookChapter) =>
    api.clanPrint.make(family(), { ...record, details: Array(count).fill(chapter) })
  const refusal = { msg: 0, msbox: '谱书内容过多，请分册制作' }
  expect(await madeOf(1600, whole)).toMatchObject(refusal)
  expect(await madeOf(101, long)).toMatchObject(refusal)
  expect(await madeOf(2001, { ...whole, takeGeneration: '1' })).toMatchObject(refusal)
})

test('plans that cannot become a book say what they lack', async () => {
  const cases: [(plan: BookPlan) => void, string][] = [
    [record => (record.planName = ' '), '请输入谱书名称'],
    [record => (record.header = ''), '请输入页眉名称'],
    [record => Reflect.deleteProperty(record, 'cover'), '请选择封面'],
    [record => (record.details![0]!.takeGeneration = ''), '请输入「陈祖派下」的结束世数'],
    [
      record => (record.details![0]!.firstMemberId = 1),
      '「陈祖派下」的起始人物不存在或已删除，请在「谱书内容」中删除该项',
    ],
    [
      record => (record.details = [{ type: 1, groupId: 1, uniqueId: -1, title: '序', articleId: 1 }]),
      '谱文「序」不存在或已删除，请在「谱书内容」中删除该项',
    ],
  ]
  for (const [spoil, msbox] of cases) {
    const record = await plan()
    spoil(record)
    expect(await api.clanPrint.make(family(), record)).toMatchObject({ msg: 0, msbox })
  }
  expect((await plan()).id).toBe(0)
})

test('long portraits open the chapter of their lineage, whatever its layout', async () => {
  const filePath = tempPath(new File(['x'], '像.jpg', { type: 'image/jpeg' }))
  const printPhoto = dataOf(
    await small.client().upload<ApiReply<string>>('/clan-member/v2/changePhoto', { filePath, formData: {} }),
  )
  for (const name of ['己', '甲']) small.member(name).printPhoto = printPhoto
  for (const formatId of [1, 3, 5, 8, 9]) {
    const { id } = await make(record => (record.config.format.formatId = formatId))
    const { images, index, indexPageCount } = dataOf(await api.clanPrint.detail(id))
    const picture = await (await fetch(images![indexPageCount + index![0]!.pageIndex - 1]!)).text()
    expect(picture.match(/data:image\/jpeg;base64,eA==/g)).toHaveLength(2)
    expect(picture.replace(/<[^>]+>/g, '')).toContain('甲第二世己第五世')
  }
})

test('essays are printed as they were written; only those of the site for computers bring markup', async () => {
  const content = '<p>见&lt;漳州府志&gt;</p>'
  const essay = { clanId: small.clanId, catalogName: '谱序', type: 1, src: '', sort: 0, content } as const
  for (const isApp of [true, false]) small.db(essays).add({ ...essay, title: '序', isApp })
  const { chapters } = await make()
  expect(chapters).toMatchObject([{ text: content }, { text: '见<漳州府志>\n' }, { kind: 'lineage' }])
})

test('a section ends with the generation that was chosen', async () => {
  const { edition, chapters } = await make(record => (record.details![0]!.takeGeneration = '3'))
  expect(edition.memberCount).toBe(5)
  expect(chapters).toMatchObject([{ first: 1, last: 3 }])
})

test('a plan goes on with a father above the first ancestor, and is as it was once he is taken out again', async () => {
  // From whom on and how far, before and after: 5 and 10 are numbers of generations where others name the last one.
  const sections = [
    { before: ['祖', '0'], after: ['太', '0'], printed: [1, 7] },
    { before: ['祖', '5'], after: ['太', '6'], printed: [1, 6] },
    { before: ['祖', '4'], after: ['太', '5'], printed: [1, 5] },
    { before: ['甲', '0'], after: ['甲', '0'], printed: [3, 7] },
    { before: ['甲', '5'], after: ['甲', '5'], printed: [3, 7] },
    { before: ['甲', '4'], after: ['甲', '05'], printed: [3, 5] },
    { before: ['甲', '9'], after: ['甲', '010'], printed: [3, 7] },
  ] as const
  const [before, after, printed] = (['before', 'after', 'printed'] as const).map(key =>
    sections.map(section => section[key]),
  )
  await make(record => {
    const [whole] = record.details as [BookChapter]
    record.details = before!.map(([name, takeGeneration]) => ({
      ...whole,
      firstMemberId: small.ids[name!],
      takeGeneration: `${takeGeneration}`,
    }))
  })
  const planned = async () =>
    (await plan()).details!.map(({ firstMemberId, takeGeneration }) => [
      small.db(members).get(firstMemberId)!.name,
      takeGeneration,
    ])

  const father = { firstName: '陈', name: '太', sex: '男', rankingText: '长子' }
  dataOf(await small.client().post<ApiReply>('/clan-member/add/v2/ancestor', father))
  expect(await planned()).toEqual(after)
  const { chapters } = await make()
  expect(chapters.map(chapter => 'first' in chapter && [chapter.first, chapter.last])).toEqual(printed)

  dataOf({ ...(await api.clanMember.remove(small.member('太').id)), data: true })
  expect(await planned()).toEqual(before)
})

test('a book tells of one moment, whatever changes while it is written', async () => {
  await make()
  const stored = small.db(plans).find(({ projectId }) => projectId === small.projectId)!
  const expected = atOnce(contentsOf(small.db, stored))
  const book = contentsOf(small.db, stored)
  book.next()
  small.member('戊').name = '新'
  small.db(lineages).get(small.clanId)!.settings.realNameKey = '谱名'
  small.db(members).remove(({ id }) => id === small.ids.庚)
  expect(atOnce(book)).toEqual(expected)
})

test('two managers who make the first book at once share its plan, with what each of them changed', async () => {
  const [one, other] = [await plan(), await plan()]
  const made = [
    api.clanPrint.make(family(), { ...one, volume: '卷九' }),
    api.clanPrint.make(family(), { ...other, hall: '思源堂' }),
  ]
  const [first, second] = (await Promise.all(made)).map(dataOf)
  expect(first).toBe(second)
  expect(await plan()).toMatchObject({ id: first, volume: '卷九', hall: '思源堂' })
})

test('readers get the dates that are for them, and private ones are in no book', async () => {
  const death = { deathData: { value: '嘉庆元年' } as never, lifeTime: 52, status: 1 } as const
  Object.assign(small.member('甲'), death)
  Object.assign(small.member('乙'), death, { birthData: { value: '乾隆甲子' }, isPublicBirth: 0 })
  const { id, edition } = await make()
  const textOf = async () => {
    const { images } = dataOf(await api.clanPrint.detail(id))
    return (await Promise.all(images!.map(pageText))).join('')
  }
  const own = await textOf()
  expect(own).toContain('清乾隆十年三月初五')
  expect(own).not.toContain('甲子')
  expect(own.match(/享年五十二/g)).toHaveLength(1)
  small.as(STRANGER)
  const text = await textOf()
  // The year of death and the age would tell the year of birth.
  expect(text.match(/嘉庆元年/g)).toHaveLength(2)
  expect(text).not.toMatch(/乾隆|五十二/)
  for (const reply of [
    await api.clanPrint.plan(family()),
    await api.clanPrint.withdraw(family(), id),
    await api.clanPrint.deleteSample(family(), edition.deleteId),
    await api.clanPrint.download(id),
    await api.clanPrint.order.home(id),
  ])
    expect(reply.msg).toBe(405)
  expect(small.db(editions).get(id)).toBe(edition)
})

test('who edits one lineage reads no hidden dates of another, nor who edits a branch', async () => {
  const { db, clanId, projectId } = small
  small.family().appConfig.birthViewType = 0
  const form = { name: '二房', firstName: '陈', hall: '', province: '', city: '', district: '' }
  const second = foundLineage(db, projectId, { ...form, ancestor: '启贤' })
  const { id } = await make()
  const permissions = ['projectEditMember'] as const
  const place = db(places).add({ projectId, userId: STRANGER, role: 4, permissions: [...permissions] })
  small.as(STRANGER)
  const scope = (clanId: number, ...memberIds: number[]) => ({ clanId, memberIds })
  for (const [scopes, isAll] of [
    [[scope(second.id)], false],
    [[scope(clanId, small.ids.乙!), scope(second.id)], false],
    [[scope(clanId), scope(second.id)], true],
    [null, true],
  ] as const) {
    place.scopes = scopes && [...scopes]
    const { images } = dataOf(await api.clanPrint.detail(id))
    const text = (await Promise.all(images!.map(pageText))).join('')
    expect(text.includes('清乾隆十年三月初五')).toBe(isAll)
  }
})

test('the file is bought once with coins, and then lets the book be published', async () => {
  const { id, edition } = await make()
  expect(await api.clanPrint.publish(id)).toMatchObject({ msbox: '请先购买高清谱书' })
  const { totalAmount, pageCount, price } = dataOf(await api.clanPrint.confirm(id, 2))
  expect(totalAmount).toBe(pageCount * price)

  const user = small.db(accounts).get(people.chenXiaolan.id)!
  const pay = () => api.clanPrint.payment({ id, payType: 3, returnUrl: '/', publish: false })
  user.balance = totalAmount - 1
  expect(await pay()).toMatchObject({ msbox: '谱币余额不足' })
  user.balance = totalAmount + 7
  dataOf({ ...(await pay()), data: true })
  expect(await pay()).toMatchObject({ msbox: '文件已经解锁，无需再次购买' })
  expect(user.balance).toBe(7)

  small.db(editions).get(id)!.bought[2] = 1
  const { url, sampleUrl } = dataOf(await api.clanPrint.download(id))
  expect(sampleUrl).toBeNull()
  const file = await (await fetch(url!)).text()
  expect(file.slice(0, 8)).toBe('%PDF-1.6')
  // A file that an earlier version drew, or of which a power cut left a part, is drawn anew by whoever opens it.
  for (const other of [{ press: 1, size: 9e9 }, { size: 9e9 }]) {
    Object.assign(edition.files[2]!, other)
    await fetch(url!)
    expect(edition.files[2]!.size).toBeLessThan(9e9)
  }
  const next = dataOf(await api.clanPrint.download(id))
  expect([next.url, next.fileSize < 9000]).toEqual([url, true])
  dataOf({ ...(await api.clanPrint.publish(id)), data: true })
  expect(dataOf(await api.clanPrint.detail(id)).status).toBe(2)

  // While the disk is full, its buyer gets the earlier one.
  const told = vi.spyOn(console, 'error').mockReturnValue()
  edition.files[2]!.press = 1
  Object.freeze(edition)
  expect(dataOf(await api.clanPrint.download(id)).url).toBe(url)
  expect(told).toHaveBeenCalledWith(expect.stringContaining('files of a book'))
  // Six PDFs are drawn, which takes long on a busy machine.
}, 60_000)

test('printed books cost what the server computes, are paid once, and then sent', async () => {
  const { id } = await make()
  // The page with the form asks for the number of pages first.
  expect(dataOf(await api.clanPrint.order.home(id)).pageCount).toBeGreaterThan(0)
  const order = {
    sampleId: id,
    binding: '仿古籍线装+六眼线装',
    paperType: '米黄仿古宣纸',
    quantity: 20,
    papers: [
      { name: '黑白筒数', value: 60 },
      { name: '彩色筒数', value: 0 },
    ],
  }
  expect(await api.clanPrint.order.create({ ...order, price: 1, totamAmount: 20 })).toMatchObject({ msg: 0 })
  const orderId = dataOf(await api.clanPrint.order.create({ ...order, price: 5501, totamAmount: 110_029 }))
  const payment = { orderId, quantity: 20, payType: 1, returnUrl: '/clan/book/order-confirm' } as const
  expect(await api.clanPrint.order.payment.create({ ...payment, addressId: 0 })).toMatchObject({
    msbox: '请选择收货地址',
  })
  // The coupon for printed books takes 50 yuan off.
  const { outTradeNo } = dataOf(
    await api.clanPrint.order.payment.create({ ...payment, addressId: 1, couponId: 3 }),
  )
  small.db(orders).find(row => row.outTradeNo === outTradeNo)!.outcome = 'paid'
  for (const _ of [1, 2])
    expect(await api.clanPrint.order.payment.confirm(outTradeNo, null)).toMatchObject({ msg: 1 })
  expect(dataOf(await api.clanPrint.order.get(orderId))).toMatchObject({
    status: 1,
    orderAmount: 110_029,
    totalAmount: 105_029,
    city: '漳州市',
  })
  expect(await api.clanPrint.order.payment.create({ ...payment, addressId: 1 })).toMatchObject({
    msbox: '订单已支付或已取消',
  })
  const [listed] = dataOf(await api.orderCenter.getList({ pageIndex: 1, pageSize: 5 })).list!
  expect(listed).toMatchObject({ orderStatus: { label: '待发货' }, orderDetail: { id: orderId } })
  expect(await api.clanPrint.order.complete(orderId)).toMatchObject({ msbox: '订单还没有发货' })
  await fetch(`http://localhost/dev-console/orders/print-${orderId}`, { method: 'POST' })
  expect(await api.clanPrint.order.complete(orderId)).toMatchObject({ msg: 1 })
})

test('no order has more than 10,000 copies, however it is made, or a price that has lost its cents', async () => {
  const { id: sampleId } = await make()
  // Its pages are counted once somebody asks.
  dataOf(await api.clanPrint.order.home(sampleId))
  const paperTypes = [{ id: 1, name: '', pageCount: 20, price: 0 }]
  const byCopies = { sampleId, sampleType: 2, binding: 1, paperTypes } as const
  const proof = { sampleId, orderType: 2, binding: '校对稿', addressId: 1 } as const
  const bySheets = {
    sampleId,
    binding: '仿古籍线装+六眼线装',
    paperType: '米黄仿古宣纸',
    papers: [],
    price: 1,
    totamAmount: 1,
  }
  for (const order of [byCopies, proof, bySheets])
    expect(await api.clanPrint.order.create({ ...order, quantity: 10_001 })).toMatchObject({
      msg: 0,
      msbox: expect.stringContaining('每笔订单最多印10000份'),
    })
  const endless = [{ ...paperTypes[0]!, pageCount: Number.MAX_SAFE_INTEGER }]
  expect(await api.clanPrint.order.create({ ...byCopies, quantity: 1, paperTypes: endless })).toMatchObject({
    msbox: '页数过多，请检查后重新下单',
  })

  const orderId = dataOf(await api.clanPrint.order.create({ ...byCopies, quantity: 10_000 }))
  const order = dataOf(await api.clanPrint.order.get(orderId))
  expect(order.totalAmount).toBe(order.baseAmount * 10_000)
})

test('an edition that was deleted is not paid for, printed or as a file', async () => {
  const { edition, id: sampleId } = await make()
  const paperTypes = [{ id: 1, name: '', pageCount: 20, price: 0 }]
  const copies = { sampleId, sampleType: 2, binding: 1, quantity: 1, paperTypes } as const
  const orderId = dataOf(await api.clanPrint.order.create(copies))
  const print = () =>
    api.clanPrint.order.payment.create({ orderId, quantity: 1, payType: 1, returnUrl: '/mine', addressId: 1 })
  const file = await api.clanPrint.payment({ id: sampleId, payType: 1, returnUrl: '/', publish: false })
  const begun = [await print(), file].map(reply => dataOf(reply)!.outTradeNo)
  dataOf({ ...(await api.clanPrint.deleteSample(family(), edition.deleteId)), data: true })
  const ends = small.db(orders).where(({ outTradeNo }) => begun.includes(outTradeNo))
  expect(ends.map(({ outcome }) => outcome)).toEqual(['cancelled', 'cancelled'])
  expect(await print()).toMatchObject({ msbox: '谱书已被删除，无法印刷，请取消订单' })
  dataOf({ ...(await api.clanPrint.order.cancel(orderId)), data: true })
})

test('an edition with files that were paid for is deleted only by who was told of them', async () => {
  const { edition, id } = await make(record =>
    Object.assign(record, { planName: '陈氏族谱', volume: '卷二' }),
  )
  const file = dataOf(await api.clanPrint.payment({ id, payType: 1, returnUrl: '/', publish: false }))!
  // Nobody has asked yet what became of the payment.
  small.db(orders).find(({ outTradeNo }) => outTradeNo === file.outTradeNo)!.outcome = 'paid'
  const remove = () => api.clanPrint.deleteSample(family(), edition.deleteId)
  expect(await remove()).toMatchObject({
    msg: 0,
    msbox: '《陈氏族谱 卷二》的高清文件已付费购买，再次删除将一并删除',
  })
  expect(await remove()).toMatchObject({ msg: 1 })
})

test('an edition stays until the copies that were paid for are sent, as do its family and its founder', async () => {
  const { db, projectId } = small
  const family = Object.assign(small.family(), { name: '陈氏族谱', userId: addAccount(db, '13700000003').id })
  const founder = { projectId, userId: family.userId, role: 1 } as const
  db(places).remove(row => row.projectId === projectId)
  db(places).add(founder)
  small.as(founder.userId)
  const { edition, id: sampleId } = await make(record => (record.volume = '卷二'))

  const helper = db(places).add({ projectId, userId: STRANGER, role: 3 })
  small.as(STRANGER)
  const paperTypes = [{ id: 1, name: '', pageCount: 20, price: 0 }]
  const copies = { sampleId, sampleType: 2, binding: 1, quantity: 1, paperTypes } as const
  const orderId = dataOf(await api.clanPrint.order.create(copies))
  const region = { province: '福建省', city: '漳州市', district: '芗城区' }
  const receiver = { name: '李思远', phone: people.liSiyuan.phone, ...region, detail: '新华东路 18 号' }
  await api.address.save({ id: 0, ...receiver, isDefault: 0 })
  const { id: addressId } = dataOf(await api.address.getDefault())!
  const payment = { orderId, quantity: 1, payType: 1, returnUrl: '/mine', addressId } as const
  const { outTradeNo } = dataOf(await api.clanPrint.order.payment.create(payment))
  // Nobody has asked yet what became of the payment.
  db(orders).find(row => row.outTradeNo === outTradeNo)!.outcome = 'paid'
  endPlace(db, helper)

  small.as(founder.userId)
  const removeEdition = () => api.clanPrint.deleteSample({ projectId }, edition.deleteId)
  const removeFamily = () => api.project.remove({ projectId })
  const reason = '有1笔已付款的印谱订单还没有发货，'
  for (let i = 0; i < 2; i++) {
    expect(await removeEdition()).toMatchObject({ msbox: `《陈氏族谱 卷二》${reason}发货后才能删除` })
    expect(await removeFamily()).toMatchObject({ msbox: `「陈氏族谱」${reason}发货后才能删除` })
  }
  const code = codeFor(db, '13700000003')
  const close = () => api.user.logout(code)
  expect(await close()).toMatchObject({ msbox: `「陈氏族谱」${reason}请等待发货，然后再注销账号。` })

  await fetch(`http://localhost/dev-console/orders/print-${orderId}`, { method: 'POST' })
  edition.bought[2] = 1
  expect(await removeFamily()).toMatchObject({
    msbox: '「陈氏族谱」有1份付费谱书文件，再次删除将一并删除',
  })
  expect(await close()).toMatchObject({
    msbox: '「陈氏族谱」有1份付费谱书文件，注销后将一并删除。如仍要注销，请再点一次“注销”。',
  })
  expect(await removeEdition()).toMatchObject({ msg: 0 })
  expect(await removeEdition()).toMatchObject({ msg: 1 })
  expect(await close()).toMatchObject({ msg: 1 })
  expect(db(families).get(projectId)).toBeUndefined()
})

test('who no longer makes the family’s books pays for none, and may cancel the order', async () => {
  const { id: sampleId } = await make()
  const place = small.db(places).add({ projectId: small.projectId, userId: STRANGER, role: 3 })
  small.as(STRANGER)
  const paperTypes = [{ id: 1, name: '', pageCount: 20, price: 0 }]
  const copies = { sampleId, sampleType: 2, binding: 1, quantity: 1, paperTypes } as const
  const orderId = dataOf(await api.clanPrint.order.create(copies))
  endPlace(small.db, place)
  const payment = { orderId, quantity: 1, payType: 1, returnUrl: '/mine', addressId: 1 } as const
  expect(await api.clanPrint.order.payment.create(payment)).toMatchObject({ msbox: '您没有访问权限' })
  expect(await api.clanPrint.order.cancel(orderId)).toMatchObject({ msg: 1 })
})

test('an order of printed books is paid or cancelled, whichever came first', async () => {
  const { id: sampleId } = await make()
  small.db(editions).get(sampleId)!.bought[2] = 1
  const box = dataOf(await api.clanPrint.order.home(sampleId)).binding!.find(({ pdfType }) => pdfType === 2)!
  const paperTypes = [{ id: 1, name: '', pageCount: 20, price: 0 }]
  const copies = { sampleId, sampleType: 2, binding: box.id, quantity: 1, paperTypes } as const
  const begin = async () => {
    const orderId = dataOf(await api.clanPrint.order.create(copies))
    const payment = { orderId, quantity: 1, payType: 1, returnUrl: '/mine', addressId: 1 } as const
    const { outTradeNo } = dataOf(await api.clanPrint.order.payment.create(payment))
    return { orderId, paid: small.db(orders).find(row => row.outTradeNo === outTradeNo)! }
  }
  const first = await begin()
  expect(await api.clanPrint.order.cancel(first.orderId)).toMatchObject({ msg: 1 })
  expect(first.paid.outcome).toBe('cancelled')

  const second = await begin()
  expect(second.paid.amount).toBe(dataOf(await api.clanPrint.order.get(second.orderId)).totalAmount)
  second.paid.outcome = 'paid'
  expect(await api.clanPrint.order.cancel(second.orderId)).toMatchObject({ msg: 0 })
  expect(dataOf(await api.clanPrint.order.get(second.orderId)).status).toBe(1)
})

test('the sample books open without an essay that was deleted before', async () => {
  small.db(essays).remove(({ id }) => id === 1)
  const { length } = small.db(editions).where(({ planId }) => planId === 1)
  expect(dataOf(await api.clanPrint.samples({ projectId: 1 }, 1))).toHaveLength(length)
  const { index } = dataOf(await api.clanPrint.detail(1))
  expect(index!.map(({ title }) => title)).toEqual(['颍川衍派述略', '家训十则', '陈文远派下'])
})
