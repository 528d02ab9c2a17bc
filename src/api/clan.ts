import { BuildConfig } from '@/config'
import type { ClanForm, ClanSettings } from '@/types/clan'
import type { ApiReply, Id, PageReply, RequestOptions } from '@/types/common'
import type { MemberPickGroup, MemberPickQuery } from '@/types/member'
import { httpWrapper as http, path } from '@/utils/request'

const signedOut: RequestOptions = { auth: false }

/** Lineages, which the server calls clans. */
export default {
  save: (clan: ClanForm) => http.post<ApiReply>('/clan/save', clan),
  detail: (id: Id) => http.get<ApiReply<ClanForm>>(path`/clan/detail/${id}`),
  config: (id: Id) => http.get<ApiReply<ClanSettings>>(path`/clan/config/${id}`),
  configSave: (id: Id, settings: ClanSettings) =>
    http.post<ApiReply>(path`/clan/config/save/${id}`, settings),
  area: (id: Id) => http.get<ApiReply>(path`/clan/area/${id}`),
  list: () => http.get<ApiReply>('/clan/list'),
  checkTicket: (clanId: Id) => http.get<ApiReply>('/clan/ticket/check', { clanId }),
  guestTicket: (clanId: Id, days: number) => http.get<ApiReply>('/clan/ticket/guest', { clanId, days }),
  countForWeek: (firstName: string) => http.get<ApiReply>('/clan/count/week', { firstName }),
  perface: (clanId: Id) => http.get<ApiReply>('/clan/perface/chapters', { clanId }),
  myList: (query?: object) => http.get<ApiReply>('/clan/list/my', query),
  collectList: (query?: object) => http.get<ApiReply>('/clan/list/collect', query),
  exampleList: (query?: object) => http.get<ApiReply>('/clan/list/example', query, signedOut),
  recommendList: (query?: object) => http.get<ApiReply>('/clan/list/recommend', query),
  allList: (query?: object) => http.get<ApiReply>('/clan/list/all', query, signedOut),
  rewardList: (query?: object) => http.get<ApiReply>('/clan/list/reward', query),
  favotiteList: (query?: object) => http.get<ApiReply>('/clan/list/favotite', query),
  favotiteSave: (clanId: Id) => http.get<ApiReply>('/clan/favotite/save', { clanId }),
  historyList: (clanId: Id, pageIndex: number, pageSize: number) =>
    http.get<ApiReply>('/clan/history/list', { clanId, pageIndex, pageSize }),
  historySave: (clanId: Id) => http.get<ApiReply>('/clan/history/save', { clanId }),
  del: (id: Id) => http.post<ApiReply>(path`/clan/delete/${id}`),
  generationList: (clanId: Id, min?: number | null, max?: number | null) =>
    http.get<ApiReply>('/clan/generation/list', { clanId, min, max }),
  getInfo: () => http.get<ApiReply>('/clan/info'),
  getClanReplyList: (query?: object) => http.get<ApiReply>('/clan/reply/list', query),
  addClanReply: (reply: object) => http.post<ApiReply>('/clan/reply/add', reply),
  getClanMemberFavorite: (id: Id) => http.get<ApiReply>(path`/clan/${id}/memberFavorite`),
  /** A group may go on in the next page. */
  getClanMemberList: (query: MemberPickQuery) =>
    http.get<ApiReply<PageReply<MemberPickGroup>>>('/clanCircle/member-list', query),
  /** A settings file of the host, not an envelope. */
  getProcess: () => http.get<unknown>(`${BuildConfig.baseUrl}/config/app/clan-process.json`),
}
