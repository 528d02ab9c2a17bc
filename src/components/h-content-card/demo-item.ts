import { ContentType, type ContentReply, type FeedItem, type MediaItem } from '@/types/content'
import { Role } from '@/types/project'

/** Rows of a feed for the demos and tests of the controls that draw them. */

export const demoItem = (fields: Partial<FeedItem> = {}): FeedItem => ({
  id: 1,
  contentType: ContentType.post,
  postType: 0,
  content: '',
  media: [],
  location: '',
  isFeatured: false,
  userId: 3,
  nickName: '陈文渊',
  avatar: '/images/app2/people/man-1.png',
  avatarBox: '',
  createTime: '4月5日 18:20',
  projectId: 1,
  projectName: '颍川陈氏族谱',
  firstName: '陈',
  identity: { value: Role.coManager, label: '协管员' },
  isMine: false,
  isManager: false,
  isTop: false,
  isLike: false,
  likeList: [],
  replyList: [],
  shareCount: 0,
  ...fields,
})

const scenes = ['climb', 'group', 'altar', 'feast', 'tea', 'read', 'sweep', 'kite', 'wrap']

export const demoPictures = (count: number, width = 1200, height = 900): MediaItem[] =>
  Array.from({ length: count }, (_, i) => ({
    path: `/images/sample/photo-${scenes[i % scenes.length]}-square.png`,
    cover: '',
    width,
    height,
  }))

export const demoReply = (fields: Partial<ContentReply>): ContentReply => ({
  id: 1,
  userId: 4,
  nickname: '陈建国',
  avatar: '',
  content: '',
  time: '',
  level: 1,
  pParentId: 0,
  toUserId: 0,
  toNickname: '',
  replyCount: 0,
  likeCount: 0,
  isLike: false,
  isMine: false,
  ...fields,
})
