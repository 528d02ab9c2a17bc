import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type {
  HotSurname,
  LibraryBook,
  LibraryBookDetails,
  LibraryNotice,
  LibraryPages,
  ReadInfo,
  ReadingEntry,
  SeekRootBlock,
  SeekRootForm,
  SeekRootHead,
  SeekRootPost,
  SeekRootQuery,
  SeekRootReply,
  SeekRootReplyForm,
  SeekRootRow,
  VolumeOrder,
} from '@/types/seekRoot'
import { httpWrapper as http, path } from '@/utils/request'

const open = { auth: false }

/** The root-seeking square, and the reader's side of the library of scanned genealogies. */
export default {
  add: (post: SeekRootForm) => http.post<ApiReply>('/seek-root/add', post),
  reply: (reply: SeekRootReplyForm) => http.post<ApiReply>('/seek-root/reply', reply),
  like: (id: Id, value: boolean) => http.get<ApiReply>('/seek-root/like', { id, value }),
  replyLike: (id: Id, value: boolean) => http.get<ApiReply>('/seek-root/reply-like', { id, value }),
  share: (id: Id) => http.post<ApiReply>(path`/seek-root/share/${id}`),
  del: (id: Id) => http.post<ApiReply>(path`/seek-root/delete/${id}`),
  replyDelete: (id: Id) => http.post<ApiReply>(path`/seek-root/reply-delete/${id}`),
  get: (id: Id) => http.get<ApiReply<SeekRootPost>>(path`/seek-root/get/${id}`, null, open),
  list: (
    userId?: Id | null,
    firstName?: string | null,
    sort?: number | null,
    pageIndex?: number,
    pageSize?: number,
  ) =>
    http.get<ApiReply<PageReply<SeekRootRow>>>(
      '/seek-root/list',
      { userId: userId ?? '', firstName: firstName ?? '', sort: sort ?? 0, pageIndex, pageSize },
      open,
    ),
  replyList: (
    seekRootId: Id,
    userId?: Id | null,
    parentId?: Id | null,
    sort?: number | null,
    pageIndex?: number,
    pageSize?: number,
  ) =>
    http.get<ApiReply<PageReply<SeekRootReply>>>(
      '/seek-root/reply-list',
      { seekRootId, userId: userId ?? '', parentId: parentId ?? '', sort: sort ?? 0, pageIndex, pageSize },
      open,
    ),
  block: (query: SeekRootBlock) => http.get<ApiReply>('/seek-root/block', query),

  getUserBaseInfo: () => http.get<ApiReply>('seekRoot/userBaseInfo'),
  /** The figures at the head of the square. */
  getSeekRootInfo: () => http.get<ApiReply<SeekRootHead>>('seekRoot/info'),
  updateUserBaseInfo: (record: object) => http.post<ApiReply>('seekRoot/updateUserBaseInfo', record),
  getRecommendList: (query: object) => http.get<ApiReply>('seekRoot/recommend', query, open),
  getList: (query: SeekRootQuery) => http.get<ApiReply<PageReply<SeekRootRow>>>('seekRoot/list', query, open),
  getBanner: () => http.get<ApiReply>('seekRootBanner/list', null, open),
  getMySeekRoot: () => http.get<ApiReply<SeekRootRow[]>>('seekRoot/my'),

  /** Collects the volume, or takes it out of the collection. */
  osgCollect: (volumeId: Id) => http.post<ApiReply>(path`osgCollect/collectOrCancel?id=${volumeId}`),
  getOsgCollectList: (query: object) => http.get<ApiReply>('osgCollect/list', query),
  getOsgDetail: (id: Id) => http.get<ApiReply<LibraryBookDetails>>(path`osgBook/detail/${id}`),
  getOsgOrderList: (query: object) => http.get<ApiReply>('osgOrder/list', query),
  getOsgBookPreviewList: (id: Id, query: PageQuery) =>
    http.get<ApiReply<LibraryPages>>(path`osgBook/previewList/${id}`, query),
  getOsgBookHealth: () => http.get<ApiReply<boolean>>('osgBook/health'),
  getOsgBookNotice: () => http.get<ApiReply<LibraryNotice>>('osgBook/osgNotice'),
  getReadInfo: (id: Id) => http.get<ApiReply<ReadInfo>>(path`osgBook/getReadInfo?id=${id}`),
  getOsgOrderDetail: (id: Id) => http.get<ApiReply<VolumeOrder>>(path`osgOrder/detail/${id}`),
  getHotFamilyName: (query: PageQuery) =>
    http.get<ApiReply<PageReply<HotSurname>>>('/osgBook/getHotFamilyName', query, open),
  getOsgBookMyList: (query: PageQuery) =>
    http.get<ApiReply<PageReply<LibraryBook>>>('/osgBook/myList', query),
  getOsgBookReadList: (query: PageQuery) =>
    http.get<ApiReply<PageReply<ReadingEntry>>>('/osgBook/readList', query),
}
