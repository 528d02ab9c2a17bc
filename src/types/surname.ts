import type { Id, PageQuery, PageReply, SentList } from './common'

/** A surname as the lists show it. */
export interface SurnameRecord {
  id: number
  name: string
  /** The surname has the newer explorer. */
  isNew: boolean
  /** Its rank by population. */
  orderNum?: number
  peopleNum?: number
  clickNum?: number
  introduction?: string
}

export interface SurnameQuery extends PageQuery {
  name?: string
}

/** The surnames under one initial letter. */
export interface SurnameGroup {
  letter: string
  list: SentList<SurnameRecord>
}

/** A surname as its older hall shows it. */
export interface SurnameHome extends SurnameRecord {
  /** Set when the surname has an explorer, which then takes the hall's place. */
  projectId?: number | null
  ancestor?: { img: string; name: string; summary: string } | null
  celebrities: SentList<Celebrity>
}

/** A surname as its explorer shows it. */
export interface SurnameExplorer extends Pick<SurnameRecord, 'id' | 'name'> {
  /** The sample family; only surnames with an explorer have one. */
  projectId: number | null
  totem: SurnameIntro | null
  ancestor: SurnameIntro | null
  members: SentList<{ planDetailId: number; fullName: string; photo: string }>
}

/** Head of a surname's plaza. */
export interface SurnameOverview {
  name: string
  /** Address of a picture. */
  totem: string
}

/** The paper edition offered beside a surname's articles. */
export interface SurnameProduct {
  id: number
  img: string
  surname: string
}

/** The surname hall that fits a user. */
export interface HallChoice {
  id: number
  isNew: boolean
  /** The server's own proposal, since it knows no surname of the user: the hall opens its guide. */
  isDefault: boolean
}

export interface SurnameGuide {
  default: SurnameRecord
  hotList: SentList<SurnameRecord>
}

export interface Celebrity {
  id: number
  photo: string
  name: string
  /** A short line under the name. */
  tag: string
}

export interface SurnameHall {
  id: number
  img: string
  name: string
  summary: string
}

/** Founder of a surname, as the list of founders shows him. */
export interface FoundingAncestor {
  surnameId: number
  avatar: string
  name: string
  surname: string
}

/** An article in chapters: about a surname, a famous person or an ancestral hall. */
export interface SurnameDetail {
  name: string
  chapters: SentList<DetailChapter>
}

export interface DetailChapter {
  name: string
  /** 1 a chapter of blocks, 2 one of related people. */
  type: number
  details?: SentList<DetailBlock>
  relationList?: SentList<Celebrity>
}

export interface DetailBlock {
  /** Below 3 a text, otherwise a group of pictures. */
  type: number
  content?: string
  align?: string
  fontSize?: string
  fontWeight?: string
  url?: SentList<{ path: string }>
}

export interface NewsTag {
  name: string
  value: number
}

export interface NewsQuery extends PageQuery {
  tabId?: number | null
  typeId?: number | null
}

export interface NewsRow {
  id: number
  title: string
  author: string
  createTime: string
  img: string
}

export interface NewsArticle {
  title: string
  author: string
  createTime: string
  /** Markup from the server. */
  newsContent: string
}

export interface SurnameContentQuery extends PageQuery {
  surnameId: Id
  /** 3 origins, 4 branches, 5 commanderies, 6 inscriptions, 7 clan rules, 8 to 11 famous people. */
  type: number
  query?: string
}

/** An article of a surname as a list shows it. */
export interface SurnameContentRow {
  id: number
  title: string
  description: string
  cover: string
  /** Reading resumes here. */
  isRead?: boolean
}

export interface SurnameContentGroup {
  name: string
  children: SentList<SurnameContentRow>
}

/** `text` is markup from the server. */
export interface ContentSection {
  id: number
  title: string
  text: string
}

/** A totem or founder with the text of its popup. */
export interface SurnameIntro extends SurnameContentRow {
  children: SentList<ContentSection>
}

/** An article as the reader shows it. */
export interface SurnameContent {
  id: number
  title: string
  cover: string
  children: SentList<ContentSection>
  /** The article to read next; null at the end. */
  nextId: number | null
  commentCount: number
  likeCount: number
  shareCount: number
  isLike: boolean
}

/** The one article of a kind: kind 1 has a `totem`, the others a `title`. */
export interface SurnameSingle {
  totem?: string
  title?: string
  text: string
}

export interface CommentQuery extends PageQuery {
  contentId: Id
}

/** The user's own like or dislike of a comment, and how many there are of each. */
export interface CommentReactions {
  isLike: boolean | 0 | 1
  isDislike: boolean | 0 | 1
  likeCount: number
  dislikeCount: number
}

export interface ContentComment extends CommentReactions {
  id: number
  userId: number
  photo: string
  nickName: string
  /** The region of the author's address. */
  address: string | null
  details: string
  createTime: string
  children: SentList<ContentComment>
}

export interface CommentPage extends PageReply<ContentComment> {
  stats: { total: number }
}

export interface NewComment {
  contentId: Id
  details: string
  /** The comment answered; null for one on the article. */
  parentId?: Id | null
}

/** A typical branch with some of its members. */
export interface PedigreePlan {
  title: string
  description: string
  showText: string
  members: SentList<{ id: number; photo: string; fullName: string }>
}

/** The texts in the introduction popup of a pedigree or a member. */
export interface PedigreeIntro {
  title?: string
  fullName?: string
  generation?: number
  showText: string
  description: string
  children: SentList<Pick<ContentSection, 'text'>>
}

/** A typical pedigree and the members at whom its branches start. */
export interface PedigreeSection extends PedigreeIntro {
  title: string
  branch: SentList<{ title: string; memberId: number }>
}

/** The sample family behind a surname's pedigree tree. */
export interface PedigreeHome {
  /** The member that the tree starts from. */
  ancestorId: number
  rankingType: number
  projectId: number
  projectName: string
  clanId: number
}

export interface PedigreeQuery {
  memberId: Id
  /** Where that member stands in the window asked for. */
  location: 'top' | 'bottom'
  rankingType: number
}

export interface PedigreeNode {
  id: number
  name: string
  generation: number
  fatherId: number
  /** True also where the reply leaves the children out. */
  hasChild: boolean
  /** 1 for the lineage's first ancestor. */
  isAncestor: 0 | 1
  /** To the father; "无" for none. */
  relation: string
  /** Given where it is known; the portrait depends on it. */
  sex?: '男' | '女'
  photo?: string
  wife: SentList<{ id: number; fullName: string; sex?: '男' | '女' }>
  children?: SentList<PedigreeNode>
}
