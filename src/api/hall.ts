import type { ApiReply, FamilyScope, Id, PageQuery, PageReply } from '@/types/common'
import type {
  HallRecord,
  HallRow,
  HallScene,
  HallTypeChoice,
  TabletBinding,
  TabletMatch,
  TabletPage,
} from '@/types/hall'
import type { Keyed } from '@/utils/newForm'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /hall/v2/list': ApiReply<PageReply<HallRow>>
  'GET /hall/v3/list': ApiReply<PageReply<HallRow>>
  'POST /hall/favorite': ApiReply
  'GET /hall/favorite/list': ApiReply<PageReply<HallRow>>
  'GET /hall/typelist': ApiReply<HallTypeChoice[]>
  'GET /hall/get/:id': ApiReply<HallRecord>
  'GET /hall/info/:id': ApiReply<HallScene>
  'POST /hall/save': ApiReply
  'POST /hall/v2/save': ApiReply
  'POST /hall/delete/:id': ApiReply
  'GET /hall/tablet/list': ApiReply<TabletPage>
  'GET /hall/tablet/search': ApiReply<TabletMatch[]>
  'POST /hall/tablet/binding': ApiReply
  'GET /hall/tablet/unbundle': ApiReply
  'GET /hall/tablet/delpage': ApiReply
}

const call = caller<Replies>()

/** Ancestral halls and the tablets on their walls. An empty argument counts as not given. */
export default {
  /** The halls of a family. */
  listIn: (family: FamilyScope, query: PageQuery) =>
    call('GET /hall/v3/list', { name: '', isHot: false, ...query }, family),
  /** Adds the hall to the favourites, or takes it out. */
  favorite: (hallId: Id) => call('POST /hall/favorite', { hallId }),
  favoriteList: (key?: string | null, pageIndex?: number, pageSize?: number) =>
    call('GET /hall/favorite/list', {
      key: key || null,
      pageIndex: pageIndex || 1,
      pageSize: pageSize || 10,
    }),
  types: () => call('GET /hall/typelist'),
  /** `isView` is set by the page that shows the hall itself. */
  info: (id: Id, isView?: boolean) => call('GET /hall/info/:id', { id }, { isView: isView || false }),
  getIn: (family: FamilyScope, id: Id) => call('GET /hall/get/:id', { id }, null, family),
  saveIn: (family: FamilyScope, record: HallRecord) => call('POST /hall/v2/save', record, family),
  delhall: (id: Id) => call('POST /hall/delete/:id', { id }),

  tablet: {
    list: (hallId: Id, type?: number, pageIndex?: number) =>
      call('GET /hall/tablet/list', {
        hallId,
        type: type || 0,
        pageIndex: pageIndex || 1,
      }),
    search: (hallId: Id, name: string) => call('GET /hall/tablet/search', { hallId, name }),
    binding: (record: TabletBinding) => call('POST /hall/tablet/binding', record),
    unbundle: (id: Id) => call('GET /hall/tablet/unbundle', { id }),
    /** Removes a page of tablets. */
    delpage: (hallId: Id, type?: number, pageIndex?: number, shown?: Keyed) =>
      call('GET /hall/tablet/delpage', { hallId, type: type || 0, pageIndex: pageIndex || 0, ...shown }),
  },

  // No page calls these.
  list: (projectId?: Id | null, name?: string | null, pageIndex?: number, pageSize?: number) =>
    call('GET /hall/v2/list', {
      projectId: projectId || null,
      name: name || '',
      pageIndex: pageIndex || 1,
      pageSize: pageSize || 10,
    }),
  get: (id: Id) => call('GET /hall/get/:id', { id }),
  save: (record: HallRecord) => call('POST /hall/save', record),
}
