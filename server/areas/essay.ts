import type { Replies as Essays } from '@/api/pw/pw'
import type { Replies as Catalogs } from '@/api/pw/pwCatalog'
import type { Essay } from '@/types/book'
import { forUsers, ok, refuse, type Call, type Operation, type Operations } from '../base/operations'
import { table } from '../base/records'
import { webPage } from '../base/webPage'
import { needRight, openLineage } from '../family/access'
import page from '../pages/essay.html?raw'
import { sampleEssays } from '../sample/essays'

/** A chapter that a family writes for its book, beside the lists of members. */
export interface StoredEssay extends Essay {
  clanId: number
  /** Written in the app; the others come from the web site for computers, and can only be looked at. */
  isApp: boolean
  /** Place in the catalog, from 0. */
  sort: number
}

export const essays = table<StoredEssay>('essays', () => sampleEssays)

/** Every lineage has these. */
const systemCatalogs = ['谱序', '源流', '家训', '传记', '艺文']

const wanted = (call: Call) => call.db(essays).get(call.int('id')) ?? refuse('谱文不存在或已删除')

/** Essays are edited and shown on pages of the web site. */
const essayPage: Operation = () => webPage('谱文', page)

export default {
  'GET /m/': essayPage,
  'GET /clanarticle/preview2': essayPage,
  'GET /pw/:id': call => {
    const { sort: _, isApp: __, ...essay } = wanted(call)
    openLineage(call, essay.clanId)
    return ok(essay)
  },
  'POST /pw/save': forUsers(call => {
    const { db, int, text } = call
    const stored = int('id') ? wanted(call) : undefined
    const { lineage } = needRight(openLineage(call, stored?.clanId ?? int('clanId')), 'projectEditArticle')
    const fields = {
      catalogName: text('catalogName') || refuse('请选择类目'),
      title: text('title').trim() || refuse('请输入标题'),
      type: int('type') === 2 ? 2 : 1,
      src: text('src'),
      content: text('content').trim() || refuse('请输入内容'),
    } as const
    if (stored) return ok(Object.assign(stored, fields).id)
    const others = db(essays).where(
      ({ clanId, catalogName }) => clanId === lineage.id && catalogName === fields.catalogName,
    )
    const added = { ...fields, clanId: lineage.id, isApp: true, sort: others.length }
    return ok(db(essays).add(added).id)
  }),
  'GET /pwCatalog/catalogList': call => {
    openLineage(call, call.int('clanId') || call.clanId)
    return ok(systemCatalogs.map((name, i) => ({ id: i + 1, name, isSystem: true })))
  },
} satisfies Operations<Essays & Catalogs, 'GET /m/' | 'GET /clanarticle/preview2'>
