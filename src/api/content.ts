import type { ApiRefusal, ApiReply, Id, PageReply } from '@/types/common'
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
import { httpWrapper as http, path } from '@/utils/request'

/** Posts, articles, notices and donation campaigns. Many answers come bare: test them with `accepted`. */
export default {
  /** Answers the saved item's id. */
  add: (item: ContentItem) => http.post<number | ApiRefusal>('/content/add', item),
  list: (query: FeedQuery) => http.get<ApiReply<PageReply<FeedItem>>>('/content/v2/list', query),
  mylist: (query: object) => http.get<ApiReply>('/content/mylist', query),
  get: (id: Id) => http.get<ContentDetails | ApiRefusal>(path`/content/${id}`),
  /** An `id` above 0 means that there is such an item. */
  getEdit: (id: Id) => http.get<ContentItem | ApiRefusal>(path`/content/get/${id}`),
  draft: (contentType: number) => http.get<ContentItem | ApiRefusal>('/content/draft', { contentType }),
  del: (id: Id) => http.get<ApiReply>(path`/content/del/${id}`),
  /** Likes, or takes the like back. */
  like: (id: Id) => http.get<{ nickname: string } | ApiRefusal>(path`/content/like/${id}`),
  reply: (reply: ReplyForm) => http.post<ContentReply | ApiRefusal>('/content/reply', reply),
  delReply: (id: Id) => http.get<ApiReply>(path`/content/reply/del/${id}`),
  /** Follows the user, or stops following. */
  follow: (userId: Id) => http.get<ApiReply>(path`/content/follow/${userId}`),
  addBlackList: (userId: Id) => http.get<ApiReply>(path`/content/blacklist/add/${userId}`),
  getReplyList: (query: ReplyQuery) =>
    http.get<{ list: ContentReply[] } | ApiRefusal>('/content/reply/list', query),
  /** Answers how many like the reply now. */
  replyLike: (id: Id) => http.get<number | ApiRefusal>(path`/content/reply/like/${id}`),
  donationList: (query: DonationQuery) =>
    http.get<{ list: DonationPledge[]; hasNextPage: boolean } | ApiRefusal>('/content/donation/list', query),
  getDonation: (id: Id) => http.get<DonationCampaign | ApiRefusal>(path`/content/donation/${id}`),
  share: (id: Id) => http.get<ApiReply>(path`/content/share/${id}`),
  tagList: () =>
    http.get<ApiReply<PageReply<ContentTag>>>('/content/tag/list', {
      pageIndex: 1,
      pageSize: 9999,
      orderBy: 'Sort',
      order: 'ascending',
    }),
  /** Pins the item, or takes the pin off. */
  top: (id: Id) => http.post<ApiReply>(path`/content/top/${id}`),
}
