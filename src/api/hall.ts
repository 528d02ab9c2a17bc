import type { ApiReply, Id, PageReply } from '@/types/common'
import type {
  HallRecord,
  HallRow,
  HallScene,
  HallTypeChoice,
  TabletBinding,
  TabletMatch,
  TabletPage,
} from '@/types/hall'
import { httpWrapper as http, path } from '@/utils/request'

/** Ancestral halls and the tablets on their walls. An empty argument counts as not given. */
export default {
  list: (projectId?: Id | null, name?: string | null, pageIndex?: number, pageSize?: number) =>
    http.get<ApiReply<PageReply<HallRow>>>('/hall/v2/list', {
      projectId: projectId || null,
      name: name || '',
      pageIndex: pageIndex || 1,
      pageSize: pageSize || 10,
    }),
  favoriteList: (key?: string | null, pageIndex?: number, pageSize?: number) =>
    http.get<ApiReply<PageReply<HallRow>>>('/hall/favorite/list', {
      key: key || null,
      pageIndex: pageIndex || 1,
      pageSize: pageSize || 10,
    }),
  types: () => http.get<ApiReply<HallTypeChoice[]>>('/hall/typelist'),
  get: (id: Id) => http.get<ApiReply<HallRecord>>(path`/hall/get/${id}`),
  /** `isView` is set by the page that shows the hall itself. */
  info: (id: Id, isView?: boolean) =>
    http.get<ApiReply<HallScene>>(path`/hall/info/${id}`, { isView: isView || false }),
  save: (record: HallRecord) => http.post<ApiReply>('/hall/save', record),
  delhall: (id: Id) => http.post<ApiReply>(path`/hall/delete/${id}`),

  tablet: {
    list: (hallId: Id, type?: number, pageIndex?: number) =>
      http.get<ApiReply<TabletPage>>('/hall/tablet/list', {
        hallId,
        type: type || 0,
        pageIndex: pageIndex || 1,
      }),
    search: (hallId: Id, name: string) =>
      http.get<ApiReply<TabletMatch[]>>('/hall/tablet/search', { hallId, name }),
    binding: (record: TabletBinding) => http.post<ApiReply>('/hall/tablet/binding', record),
    unbundle: (id: Id) => http.get<ApiReply>('/hall/tablet/unbundle', { id }),
    /** Removes a page of tablets. */
    delpage: (hallId: Id, type?: number, pageIndex?: number) =>
      http.get<ApiReply>('/hall/tablet/delpage', { hallId, type: type || 0, pageIndex: pageIndex || 0 }),
  },
}
