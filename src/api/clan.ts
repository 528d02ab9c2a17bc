/*
 * Sends requests about lineages, their settings and the lists they appear in through one `call`,
 * typed by `Replies`. Each method is a thin wrapper: it names a route, lays out the arguments and
 * returns the reply untouched, so checking for a refusal is left to whoever calls. A lineage is
 * named in one of two ways: `settings` and `saveSettings` hand a `FamilyScope` over as request
 * options, while other methods put an id in the query or the path. No state is kept between calls.
 */
import type { ClanForm, ClanSettings } from '@/types/clan'
import type { ApiReply, FamilyScope, Id, PageReply, RequestOptions } from '@/types/common'
import type { MemberPickGroup, MemberPickQuery } from '@/types/member'
import { caller } from '@/utils/request'

/**
 * A bare `ApiReply` leaves the data at that type's default, so a method whose data is going to be
 * read needs a type argument here first.
 */
export interface Replies {
  'POST /clan/save': ApiReply
  'GET /clan/detail/:id': ApiReply<ClanForm>
  'GET /clan/v2/config': ApiReply<ClanSettings>
  'POST /clan/v2/config/save': ApiReply
  'GET /clan/config/:id': ApiReply<ClanSettings>
  'POST /clan/config/save/:id': ApiReply
  'GET /clan/area/:id': ApiReply
  'GET /clan/list': ApiReply
  'GET /clan/ticket/check': ApiReply
  'GET /clan/ticket/guest': ApiReply
  'GET /clan/count/week': ApiReply
  'GET /clan/perface/chapters': ApiReply
  'GET /clan/list/my': ApiReply
  'GET /clan/list/collect': ApiReply
  'GET /clan/list/example': ApiReply
  'GET /clan/list/recommend': ApiReply
  'GET /clan/list/all': ApiReply
  'GET /clan/list/reward': ApiReply
  'GET /clan/list/favotite': ApiReply
  'GET /clan/favotite/save': ApiReply
  'GET /clan/history/list': ApiReply
  'GET /clan/history/save': ApiReply
  'POST /clan/delete/:id': ApiReply
  'GET /clan/generation/list': ApiReply
  'GET /clan/info': ApiReply
  'GET /clan/reply/list': ApiReply
  'POST /clan/reply/add': ApiReply
  'GET /clan/:id/memberFavorite': ApiReply
  'GET /clanCircle/member-list': ApiReply<PageReply<MemberPickGroup>>
  'GET /config/app/clan-process.json': unknown
}

const call = caller<Replies>()

/**
 * Shared by `exampleList` and `allList`, which pass `auth: false`; the other lists go out with the
 * default options.
 */
const signedOut: RequestOptions = { auth: false }

/** Lineages, which the server calls clans. */
export default {
  /** How the lineage writes its members. */
  settings: (family: FamilyScope) => call('GET /clan/v2/config', null, family),
  // The body comes second in `call` and the family third, the reverse of this method's own
  // parameters. `settings` passes null for the query so that its family still lands in third
  // place.
  saveSettings: (family: FamilyScope, settings: ClanSettings) =>
    call('POST /clan/v2/config/save', settings, family),
  /** A group may go on in the next page. */
  getClanMemberList: (query: MemberPickQuery) => call('GET /clanCircle/member-list', query),

  // No page calls these.
  save: (clan: ClanForm) => call('POST /clan/save', clan),
  detail: (id: Id) => call('GET /clan/detail/:id', { id }),
  config: (id: Id) => call('GET /clan/config/:id', { id }),
  // A route with a placeholder takes the path values first and the body after them: id 7 posts
  // `settings` to `/clan/config/save/7`.
  configSave: (id: Id, settings: ClanSettings) => call('POST /clan/config/save/:id', { id }, settings),
  area: (id: Id) => call('GET /clan/area/:id', { id }),
  list: () => call('GET /clan/list'),
  checkTicket: (clanId: Id) => call('GET /clan/ticket/check', { clanId }),
  guestTicket: (clanId: Id, days: number) => call('GET /clan/ticket/guest', { clanId, days }),
  countForWeek: (firstName: string) => call('GET /clan/count/week', { firstName }),
  perface: (clanId: Id) => call('GET /clan/perface/chapters', { clanId }),
  // `query` is a plain object here and in the six lists that follow, so the compiler does not
  // catch a misspelt filter.
  myList: (query?: object) => call('GET /clan/list/my', query),
  collectList: (query?: object) => call('GET /clan/list/collect', query),
  exampleList: (query?: object) => call('GET /clan/list/example', query, signedOut),
  recommendList: (query?: object) => call('GET /clan/list/recommend', query),
  allList: (query?: object) => call('GET /clan/list/all', query, signedOut),
  rewardList: (query?: object) => call('GET /clan/list/reward', query),
  favotiteList: (query?: object) => call('GET /clan/list/favotite', query),
  favotiteSave: (clanId: Id) => call('GET /clan/favotite/save', { clanId }),
  historyList: (clanId: Id, pageIndex: number, pageSize: number) =>
    call('GET /clan/history/list', { clanId, pageIndex, pageSize }),
  historySave: (clanId: Id) => call('GET /clan/history/save', { clanId }),
  del: (id: Id) => call('POST /clan/delete/:id', { id }),
  // Either bound may be left out or null. It is handed on as it is, with no default filled in
  // here.
  generationList: (clanId: Id, min?: number | null, max?: number | null) =>
    call('GET /clan/generation/list', { clanId, min, max }),
  getInfo: () => call('GET /clan/info'),
  getClanReplyList: (query?: object) => call('GET /clan/reply/list', query),
  addClanReply: (reply: object) => call('POST /clan/reply/add', reply),
  getClanMemberFavorite: (id: Id) => call('GET /clan/:id/memberFavorite', { id }),
  /** A settings file of the host, not an envelope. */
  getProcess: () => call('GET /config/app/clan-process.json'),
}
