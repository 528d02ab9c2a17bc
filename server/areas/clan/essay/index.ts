import type { Replies as Chapters } from '@/api/clanArticle'
import type { Replies as Essays } from '@/api/pw/pw'
import type { Replies as Catalogs } from '@/api/pw/pwCatalog'
import { EssayType, type ChapterCatalog, type Essay, type EssayCatalog } from '@/types/book'
import { rebased, withOriginal } from '../../../base/edits'
import { readList } from '../../../base/lists'
import {
  editable,
  forUsers,
  ok,
  refuse,
  type Call,
  type Operation,
  type Operations,
} from '../../../base/operations'
import { noteOn, table, type Row } from '../../../base/records'
import { sentFile } from '../../../base/uploads'
import { webPage } from '../../../base/webPage'
import { lineagesOf, lineagesWith, needRight, openFamily, openLineage } from '../../../family/access'
import { forgetWithFamily } from '../../../family/removal'
import page from '../../../pages/essay.html?raw'
import { sampleEssays } from './samples'

/** A chapter that a family writes for its book, beside the lists of members. */
export interface StoredEssay extends Essay {
  clanId: number
  /** Written in the app; the others come from the web site for computers, and can only be looked at. */
  isApp: boolean
  /** Place in the catalog, from 0. */
  sort: number
}

export const essays = table<StoredEssay>('essays', () =>
  sampleEssays.map(({ catalogName, title, lines, isApp = true }, i) => ({
    id: i + 1,
    clanId: 1,
    catalogName,
    title,
    type: EssayType.text,
    src: '',
    content: lines.join('\n'),
    isApp,
    sort: 0,
  })),
)

forgetWithFamily(({ db }, { clanIds }) => {
  db(essays).remove(({ clanId }) => clanIds.has(clanId))
  db(ownCatalogs).remove(({ clanId }) => clanIds.has(clanId))
})

const signs: Record<string, string> = { nbsp: ' ', lt: '<', gt: '>', quot: '"', amp: '&' }

/** An essay's text, line by line. Those from the web site for computers are written in markup. */
export const plainText = ({ isApp, content }: StoredEssay) =>
  isApp
    ? content
    : content
        .replace(/<\/(p|div|h\d|li)>|<br\s*\/?>/gi, '\n')
        .replace(/<[^<>]*>/g, '')
        .replace(/&(nbsp|lt|gt|quot|amp);/g, (_, name: string) => signs[name]!)

/** Every lineage has these. */
const systemCatalogs = ['谱序', '源流', '家训', '传记', '艺文']

interface OwnCatalog extends Row {
  clanId: number
  name: string
}
/** Those that families add; their ids follow those of the system. */
export const ownCatalogs = table<OwnCatalog>('essayCatalogs')

/** What was written for a lineage that is deleted stays with the family, in another one. */
export function moveEssays(call: Call, from: number, to: number) {
  const { db } = call
  const known = catalogsOf(call, to).map(({ name }) => name)
  db(ownCatalogs).remove(({ clanId, name }) => clanId === from && known.includes(name))
  for (const row of [...db(essays).all, ...db(ownCatalogs).all]) if (row.clanId === from) row.clanId = to
}

const catalogsOf = ({ db }: Call, clanId: number): EssayCatalog[] => [
  ...systemCatalogs.map((name, i) => ({ id: i + 1, name, isSystem: true })),
  ...db(ownCatalogs)
    .where(row => row.clanId === clanId)
    .map(({ id, name }) => ({ id, name, isSystem: false })),
]

const idsOfLineages = (call: Call, projectId: number) => lineagesOf(call, projectId).map(({ id }) => id)

/** A family's essays of a catalog in their order, whichever lineage they are for, numbered from 0 without gaps. */
function inOrder(call: Call, projectId: number, catalog: string) {
  const clans = idsOfLineages(call, projectId)
  const found = call
    .db(essays)
    .where(row => row.catalogName === catalog && clans.includes(row.clanId))
    .sort((a, b) => a.sort - b.sort || a.id - b.id)
  found.forEach((row, sort) => noteOn(row, { sort }))
  return found
}

/** A family's catalogs with their essays, of all its lineages. */
function groups(call: Call) {
  const { family } = openFamily(call)
  const clans = call.clanId ? [openLineage(call).lineage.id] : idsOfLineages(call, family.id)
  const names = new Set(clans.flatMap(id => catalogsOf(call, id).map(({ name }) => name)))
  return [...names].map(name => ({
    name,
    rows: inOrder(call, family.id, name).filter(({ clanId }) => clans.includes(clanId)),
  }))
}

/**
 * The catalogs for an essay, each with its lineage: those of the lineage that the call names. An essay that is begun from the
 * family's list names none, and may be for any whose essays the caller may write.
 */
function catalogsFor(call: Call) {
  const clanId = call.int('clanId') || call.clanId
  const clans = clanId ? [openLineage(call, clanId).lineage] : lineagesWith(call, 'projectEditArticle')
  const all = clans.flatMap(({ id }) => catalogsOf(call, id).map(catalog => ({ ...catalog, clanId: id })))
  return all.filter(({ name }, i) => all.findIndex(other => other.name === name) === i)
}

/** All essays of a family, in the order of its catalogs. */
export const allEssays = (call: Call) => groups({ ...call, clanId: 0 }).flatMap(({ rows }) => rows)

/** An essay as it is read and edited. */
function formOf(stored: StoredEssay): Essay {
  const { sort: _, isApp: __, ...essay } = stored
  return { ...essay, content: plainText(stored) }
}

/** An essay of a lineage whose essays the caller may write. */
function writable(call: Call, id: unknown) {
  const essay = call.db(essays).get(id) ?? refuse('谱文不存在或已删除')
  needRight(openLineage(call, essay.clanId), 'projectEditArticle')
  return essay
}

const openEssay = (call: Call) => call.db(essays).get(call.int('id')) ?? refuse('谱文不存在或已删除')

/** Essays are edited and shown on pages of the web site. */
const essayPage: Operation = () => webPage('谱文', page)

export default {
  'GET /m/': essayPage,
  'GET /clanarticle/preview2': essayPage,
  'GET /pw/:id': call => {
    const stored = openEssay(call)
    openLineage(call, stored.clanId)
    return ok(withOriginal(formOf(stored)))
  },
  'POST /pw/save': editable(sent => {
    const stored = sent.int('id') ? openEssay(sent) : undefined
    const clanId = stored?.clanId ?? sent.int('clanId')
    const { lineage } = needRight(openLineage(sent, clanId), 'projectEditArticle')
    const call = rebased(sent, stored && formOf(stored), {
      catalogName: '谱文类目',
      title: '标题',
      type: '照片',
      src: '照片',
      content: '内容',
    })
    const { db, int, text, limited } = call
    const fields = {
      catalogName: text('catalogName') || refuse('请选择类目'),
      title: limited('title', 100) || refuse('请输入标题'),
      type: int('type') === 2 ? 2 : 1,
      src: sentFile(call, text('src'), [stored?.src]),
      content: text('content').trim() || refuse('请输入内容'),
    } as const
    if (!catalogsOf(call, lineage.id).some(({ name }) => name === fields.catalogName)) refuse('请选择类目')
    const last = db(essays).all.length
    // An essay that moves to another catalog comes last there.
    if (stored && stored.catalogName !== fields.catalogName) stored.sort = last
    const saved = stored
      ? Object.assign(stored, fields)
      : db(essays).add({ ...fields, clanId: lineage.id, isApp: true, sort: last })
    inOrder(call, lineage.projectId, fields.catalogName)
    return ok(saved.id)
  }),
  'GET /pw/v3/list': call => {
    const found = groups(call)
    const own = lineagesWith(call, 'projectEditArticle').map(({ id }) => id)
    const catalogs = new Set(own.flatMap(id => catalogsOf(call, id).map(({ name }) => name)))
    return ok(
      found.map(({ name, rows }) => ({
        name,
        isFixed: !catalogs.has(name),
        children: rows.map(({ id, title, isApp, sort, clanId }) => ({
          id,
          name: title,
          isApp,
          sort,
          isFixed: !own.includes(clanId),
        })),
      })),
    )
  },
  'GET /clanArticle/v2/chapters': call =>
    ok(
      groups(call).map(({ name, rows }): ChapterCatalog => ({
        name,
        perfaces: rows.map(({ id, title, isApp, type }) => ({
          id,
          title,
          isApp,
          appLayout: type === EssayType.picture ? '图文' : '文字',
        })),
      })),
    ),
  'POST /pw/sort': forUsers(call => {
    const places: ({ id?: unknown; sort?: unknown } | null)[] = Array.isArray(call.body) ? call.body : []
    const sorts = new Map(places.map(place => [Number(place?.id), Number(place?.sort)]))
    const found = readList(() => [...sorts].map(([id, sort]) => ({ essay: writable(call, id), sort })))
    for (const { essay, sort } of found) if (Number.isSafeInteger(sort)) essay.sort = sort
    return ok()
  }),
  'POST /pw/del/:id': forUsers(call => {
    const essay = writable(call, call.int('id'))
    call.db(essays).remove(row => row === essay)
    return ok()
  }),
  'GET /pwCatalog/catalogList': call => ok(catalogsFor(call)),
  'POST /pwCatalog/add': forUsers(call => {
    const { lineage } = needRight(openLineage(call, call.int('clanId')), 'projectEditArticle')
    const name = call.limited('title', 20) || refuse('请输入类目')
    if (catalogsOf(call, lineage.id).some(other => other.name === name)) refuse('该类目已存在')
    call.db(ownCatalogs).add({ clanId: lineage.id, name })
    return ok()
  }),
  'POST /pwCatalog/del/:id': forUsers(call => {
    if (call.int('id') <= systemCatalogs.length) refuse('系统类目不能删除')
    const catalog = call.db(ownCatalogs).get(call.int('id')) ?? refuse('类目不存在或已删除')
    needRight(openLineage(call, catalog.clanId), 'projectEditArticle')
    const isUsed = ({ clanId, catalogName }: StoredEssay) =>
      clanId === catalog.clanId && catalogName === catalog.name
    if (call.db(essays).find(isUsed)) refuse('该类目下还有谱文，不能删除')
    call.db(ownCatalogs).remove(row => row === catalog)
    return ok()
  }),
} satisfies Operations<Essays & Catalogs & Chapters, 'GET /m/' | 'GET /clanarticle/preview2'>
