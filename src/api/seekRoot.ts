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
import { caller } from '@/utils/request'

export interface Replies {
  'POST /seek-root/add': ApiReply
  'POST /seek-root/reply': ApiReply
  'GET /seek-root/like': ApiReply
  'GET /seek-root/reply-like': ApiReply
  'POST /seek-root/share/:id': ApiReply
  'POST /seek-root/delete/:id': ApiReply
  'POST /seek-root/reply-delete/:id': ApiReply
  'GET /seek-root/get/:id': ApiReply<SeekRootPost>
  'GET /seek-root/list': ApiReply<PageReply<SeekRootRow>>
  'GET /seek-root/reply-list': ApiReply<PageReply<SeekRootReply>>
  'GET /seek-root/block': ApiReply
  'GET /seekRoot/userBaseInfo': ApiReply
  'GET /seekRoot/info': ApiReply<SeekRootHead>
  'POST /seekRoot/updateUserBaseInfo': ApiReply
  'GET /seekRoot/recommend': ApiReply
  'GET /seekRoot/list': ApiReply<PageReply<SeekRootRow>>
  'GET /seekRootBanner/list': ApiReply
  'GET /seekRoot/my': ApiReply<SeekRootRow[]>
  'POST /osgCollect/collectOrCancel?id=:id': ApiReply
  'GET /osgCollect/list': ApiReply
  'GET /osgBook/detail/:id': ApiReply<LibraryBookDetails>
  'GET /osgOrder/list': ApiReply
  'GET /osgBook/previewList/:id': ApiReply<LibraryPages>
  'GET /osgBook/health': ApiReply<boolean>
  'GET /osgBook/osgNotice': ApiReply<LibraryNotice>
  'GET /osgBook/getReadInfo': ApiReply<ReadInfo>
  'GET /osgOrder/detail/:id': ApiReply<VolumeOrder>
  'GET /osgBook/getHotFamilyName': ApiReply<PageReply<HotSurname>>
  'GET /osgBook/myList': ApiReply<PageReply<LibraryBook>>
  'GET /osgBook/readList': ApiReply<PageReply<ReadingEntry>>
}

const call = caller<Replies>()

const open = { auth: false }

/** The root-seeking square, and the reader's side of the library of scanned genealogies. */
export default {
  add: (post: SeekRootForm) => call('POST /seek-root/add', post),
  reply: (reply: SeekRootReplyForm) => call('POST /seek-root/reply', reply),
  like: (id: Id, value: boolean) => call('GET /seek-root/like', { id, value }),
  replyLike: (id: Id, value: boolean) => call('GET /seek-root/reply-like', { id, value }),
  share: (id: Id) => call('POST /seek-root/share/:id', { id }),
  del: (id: Id) => call('POST /seek-root/delete/:id', { id }),
  replyDelete: (id: Id) => call('POST /seek-root/reply-delete/:id', { id }),
  get: (id: Id) => call('GET /seek-root/get/:id', { id }, null, open),
  replyList: (
    seekRootId: Id,
    userId?: Id | null,
    parentId?: Id | null,
    sort?: number | null,
    pageIndex?: number,
    pageSize?: number,
  ) =>
    call(
      'GET /seek-root/reply-list',
      { seekRootId, userId: userId ?? '', parentId: parentId ?? '', sort: sort ?? 0, pageIndex, pageSize },
      open,
    ),
  block: (query: SeekRootBlock) => call('GET /seek-root/block', query),
  /** The figures at the head of the square. */
  getSeekRootInfo: () => call('GET /seekRoot/info'),
  getList: (query: SeekRootQuery) => call('GET /seekRoot/list', query, open),
  getMySeekRoot: () => call('GET /seekRoot/my'),

  /** Collects the volume, or takes it out of the collection. */
  osgCollect: (volumeId: Id) => call('POST /osgCollect/collectOrCancel?id=:id', { id: volumeId }),
  getOsgDetail: (id: Id) => call('GET /osgBook/detail/:id', { id }),
  getOsgBookPreviewList: (id: Id, query: PageQuery) => call('GET /osgBook/previewList/:id', { id }, query),
  getOsgBookHealth: () => call('GET /osgBook/health'),
  getOsgBookNotice: () => call('GET /osgBook/osgNotice'),
  getOsgOrderDetail: (id: Id) => call('GET /osgOrder/detail/:id', { id }),
  getHotFamilyName: (query: PageQuery) => call('GET /osgBook/getHotFamilyName', query, open),
  getOsgBookMyList: (query: PageQuery) => call('GET /osgBook/myList', query),
  getOsgBookReadList: (query: PageQuery) => call('GET /osgBook/readList', query),

  // No page calls these.
  list: (
    userId?: Id | null,
    firstName?: string | null,
    sort?: number | null,
    pageIndex?: number,
    pageSize?: number,
  ) =>
    call(
      'GET /seek-root/list',
      { userId: userId ?? '', firstName: firstName ?? '', sort: sort ?? 0, pageIndex, pageSize },
      open,
    ),
  getUserBaseInfo: () => call('GET /seekRoot/userBaseInfo'),
  updateUserBaseInfo: (record: object) => call('POST /seekRoot/updateUserBaseInfo', record),
  getRecommendList: (query: object) => call('GET /seekRoot/recommend', query, open),
  getBanner: () => call('GET /seekRootBanner/list', null, open),
  getOsgCollectList: (query: object) => call('GET /osgCollect/list', query),
  getOsgOrderList: (query: object) => call('GET /osgOrder/list', query),
  getReadInfo: (id: Id) => call('GET /osgBook/getReadInfo', { id }),
}
