import type { ApiRefusal, ApiReply, Id, PageReply, SentList } from '@/types/common'
import type {
  ContentDetails,
  ContentItem,
  ContentReply,
  ContentTag,
  DonationCampaign,
  DonationPledge,
  DonationQuery,
  FeedItem,
  FeedQuery,
  ReplyForm,
  ReplyQuery,
} from '@/types/content'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /content/add': number | ApiRefusal
  'GET /content/v2/list': ApiReply<PageReply<FeedItem>>
  'GET /content/mylist': ApiReply
  'GET /content/:id': ContentDetails | ApiRefusal
  'GET /content/get/:id': ContentItem | ApiRefusal
  'GET /content/draft': ContentItem | ApiRefusal
  'GET /content/del/:id': ApiReply
  'GET /content/like/:id': { nickname: string } | ApiRefusal
  'POST /content/reply': ContentReply | ApiRefusal
  'GET /content/reply/del/:id': ApiReply
  'GET /content/follow/:userId': ApiReply
  'GET /content/blacklist/add/:userId': ApiReply
  'GET /content/reply/list': { list: SentList<ContentReply> } | ApiRefusal
  'GET /content/reply/like/:id': number | ApiRefusal
  'GET /content/donation/list': { list: SentList<DonationPledge>; hasNextPage: boolean } | ApiRefusal
  'GET /content/donation/:id': DonationCampaign | ApiRefusal
  'GET /content/share/:id': ApiReply
  'GET /content/tag/list': ApiReply<PageReply<ContentTag>>
  'POST /content/top/:id': ApiReply
}

const call = caller<Replies>()

/** Posts, articles, notices and donation campaigns. Many answers come bare. */
export default {
  /** Answers the saved item's id. */
  add: (item: ContentItem) => call('POST /content/add', item),
  list: (query: FeedQuery) => call('GET /content/v2/list', query),
  get: (id: Id) => call('GET /content/:id', { id }),
  /** An `id` above 0 means that there is such an item. */
  getEdit: (id: Id) => call('GET /content/get/:id', { id }),
  /** The draft to go on with in a family, or elsewhere without one. */
  draft: (contentType: number, projectId?: Id | null) =>
    call('GET /content/draft', { contentType }, { projectId }),
  del: (id: Id) => call('GET /content/del/:id', { id }),
  /** Likes, or takes the like back. */
  like: (id: Id) => call('GET /content/like/:id', { id }),
  reply: (reply: ReplyForm) => call('POST /content/reply', reply),
  delReply: (id: Id) => call('GET /content/reply/del/:id', { id }),
  /** Follows the user, or stops following. */
  follow: (userId: Id) => call('GET /content/follow/:userId', { userId }),
  getReplyList: (query: ReplyQuery) => call('GET /content/reply/list', query),
  /** Answers how many like the reply now. */
  replyLike: (id: Id) => call('GET /content/reply/like/:id', { id }),
  donationList: (query: DonationQuery) => call('GET /content/donation/list', query),
  getDonation: (id: Id) => call('GET /content/donation/:id', { id }),
  share: (id: Id) => call('GET /content/share/:id', { id }),
  /** Pins the item, or takes the pin off. */
  top: (id: Id) => call('POST /content/top/:id', { id }),

  // No page calls these.
  mylist: (query: object) => call('GET /content/mylist', query),
  addBlackList: (userId: Id) => call('GET /content/blacklist/add/:userId', { userId }),
  tagList: () =>
    call('GET /content/tag/list', {
      pageIndex: 1,
      pageSize: 9999,
      orderBy: 'Sort',
      order: 'ascending',
    }),
}
