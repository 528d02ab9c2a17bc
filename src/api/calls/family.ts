/*
 * Pairs calls on the API client with the exact request expected from each: verb, address, body and
 * options. Each call sits in an arrow function, so loading the list sends nothing; a request
 * starts when whoever reads the list invokes `call`. Rows that set their own options or show an
 * edge case are mostly written out as objects, while plainer ones go through `rows`, which turns
 * tuples into the same shape and can give a group one shared `custom`. Expected values are largely
 * typed by hand, so a changed argument needs its request or body changed with it.
 */
import { api } from '@/api'
import { BuildConfig } from '@/config'
import type { PrintOrderForm } from '@/types/book'
import { rows, some, type CallRow } from './row'

/**
 * Taken from the configuration, so the expected addresses of the JSON files and the `/admin/api`
 * calculator follow whichever base URL the build uses.
 */
const host = BuildConfig.baseUrl

/**
 * Spread into several arguments below, while the expected queries spell out
 * `pageIndex=2&pageSize=9` by hand; change a number here and those strings must follow. The two
 * values differ, so a swap of index and size would show.
 */
const page = { pageIndex: 2, pageSize: 9 }

/**
 * Serves twice in its groups: as the first argument of the call and as the expected `custom`. The
 * ids therefore travel as request options, and neither appears in the address or body:
 * `clanMember.find(family, '陈')` has just `name` and `showWomen` in its query.
 */
const family = { projectId: 5, clanId: 8 }

/**
 * `satisfies` checks every entry against `CallRow`, so a misspelt module name fails to compile.
 * Entries built by `rows` hold `body` and `custom` keys even when these are undefined, whereas the
 * literal objects leave them out; a reader of the list has to treat both forms alike.
 */
export default [
  { module: 'project', call: () => api.project.auth(), request: 'POST /project/auth', body: {} },
  {
    module: 'project',
    // A null first argument leaves no key in the body, so just `clanId` remains. With no
    // arguments, as in the row above, the body is an empty object rather than absent.
    call: () => api.project.auth(null, 8),
    request: 'POST /project/auth',
    body: { clanId: 8 },
  },
  {
    module: 'project',
    // Empty string and false count as given values: `permission=` and `team=false` both stay in
    // the query. Dropping is for null and undefined, so a truthiness test in the query builder
    // would break this row.
    call: () => api.project.checkAdmin({ projectId: 5, permission: '', team: false }),
    request: 'GET /project/admin/check?projectId=5&permission=&team=false',
  },
  {
    module: 'project',
    // An empty array is kept in a body too, so `familyIds: []` is sent and not left out.
    call: () => api.project.sort({ projectIds: [3, 1], familyIds: [] }),
    request: 'POST /project/sort',
    body: { projectIds: [3, 1], familyIds: [] },
  },
  {
    module: 'project',
    call: () => api.project.list.favotite({ pageIndex: 1, pageSize: 10 }),
    request: 'GET /project/list/v2/favotite?pageIndex=1&pageSize=10',
  },
  {
    module: 'project',
    // Three bare numbers become `projectId`, `min` and `max` in that order. They all differ, so
    // mixing up two parameters changes the query.
    call: () => api.project.list.generation(5, 2, 9),
    request: 'GET /project/list/generation?projectId=5&min=2&max=9',
  },
  { module: 'project', call: () => api.project.favotite(5), request: 'POST /project/favotite/5' },
  { module: 'project', call: () => api.project.clan.delete(8), request: 'POST /project/clan/delete/8' },
  {
    module: 'project',
    call: () => api.project.ticket.guestClan(8, 7),
    request: 'GET /project/ticket/guest/clan?clanId=8&days=7',
  },

  {
    module: 'projectAdmin',
    // Status 0 is falsy but must reach the server, hence `status=0` in the query.
    call: () => api.projectAdmin.status(4, 0),
    request: 'GET /project-admin/set-status?id=4&status=0',
  },
  { module: 'projectAdmin', call: () => api.projectAdmin.delete(4), request: 'POST /project-admin/delete/4' },

  {
    module: 'projectBind',
    // The object passes through as the body unchanged, negative status included.
    call: () => api.projectBind.examine({ ids: [1, 2], status: -1 }),
    request: 'POST /project/bind/examine',
    body: { ids: [1, 2], status: -1 },
  },

  {
    module: 'permission',
    call: () => api.permission.setRole(30, 6),
    request: 'GET /permission/role/set?memberId=30&roleId=6',
  },
  {
    module: 'permission',
    // An array in a query repeats its key once per element: [30, 31] gives
    // `memberIds=30&memberIds=31`, not a comma list or bracketed keys.
    call: () => api.permission.batchSetRole([30, 31], 6),
    request: 'GET /permission/role/batch-set?memberIds=30&memberIds=31&roleId=6',
  },
  {
    module: 'permission',
    // The role id is part of the path here, while `setting` below sends the same id as a query
    // value.
    call: () => api.permission.deleteRole(6),
    request: 'GET /permission/role/delete/6',
  },
  {
    module: 'permission',
    call: () => api.permission.setting(6),
    request: 'GET /permission/setting?roleId=6',
  },

  {
    module: 'elite',
    // Both arguments are arrays and go out as `memberIds` and `types`. The single form,
    // `elite.set(30, [2])`, names its key `memberId` instead.
    call: () => api.elite.batchSet([30], [1, 4]),
    request: 'POST /elite/batch-set',
    body: { memberIds: [30], types: [1, 4] },
  },

  {
    module: 'contribution',
    // The body is the array itself with no wrapping object. Empty strings inside its elements
    // survive, and `amount` stays the string '5' rather than becoming a number.
    call: () =>
      api.contribution.add([{ newsId: 9, name: '李四', phone: '', remark: '', amount: '5', message: '' }]),
    request: 'POST /contribution/add',
    body: [{ newsId: 9, name: '李四', phone: '', remark: '', amount: '5', message: '' }],
  },
  {
    module: 'contribution',
    // Null as the third argument adds nothing to the query; it must not turn into an empty value
    // or the text "null".
    call: () => api.contribution.confirm(3, 50, null),
    request: 'GET /contribution/confirm?id=3&amount=50',
  },

  {
    module: 'clan',
    // `auth: false` is part of what is expected, so the request has to carry that option as well
    // as the right address.
    call: () => api.clan.exampleList(),
    request: 'GET /clan/list/example',
    custom: { auth: false },
  },
  {
    module: 'clan',
    // Just the given field is sent: no `pageSize` is filled in when the caller leaves it out.
    call: () => api.clan.allList({ pageIndex: 1 }),
    request: 'GET /clan/list/all?pageIndex=1',
    custom: { auth: false },
  },
  {
    module: 'clan',
    call: () => api.clan.historyList(8, 2, 20),
    request: 'GET /clan/history/list?clanId=8&pageIndex=2&pageSize=20',
  },
  {
    module: 'clan',
    // The clan id goes into the path and the record alone forms the body, so 8 does not appear
    // among the body's fields.
    call: () => api.clan.configSave(8, some({ deathWord: '卒于' })),
    request: 'POST /clan/config/save/8',
    body: { deathWord: '卒于' },
  },
  {
    module: 'clan',
    // An id placed in a path is escaped to stay one segment: `/` becomes `%2F` and `?` becomes
    // `%3F`. Unescaped, '8/9?x' would split into two segments and start a query at `x`.
    call: () => api.clan.getClanMemberFavorite('8/9?x'),
    request: 'GET /clan/8%2F9%3Fx/memberFavorite',
  },
  {
    module: 'clan',
    // Dots need more than plain escaping. `encodeURIComponent` leaves them alone, and URL parsers
    // read `%2E%2E` as a step to the parent just like `..`, which would turn the path into
    // `/memberFavorite`. Escaping the percent sign as well, `.` to `%2E` to `%252E`, keeps the
    // segment in place.
    call: () => api.clan.getClanMemberFavorite('..'),
    request: 'GET /clan/%252E%252E/memberFavorite',
  },
  {
    module: 'clan',
    call: () => api.clan.getProcess(),
    request: `GET ${host}/config/app/clan-process.json`,
  },

  {
    module: 'clanMember',
    // The relation picks the address. For 'wife' the father's id is copied into the query and also
    // stays in the body, so the record is sent whole.
    call: () => api.clanMember.save(some({ id: 3, fatherId: 12 }), 'wife'),
    request: 'POST /clan-member/save/wife?fatherId=12',
    body: { id: 3, fatherId: 12 },
  },
  {
    module: 'clanMember',
    // 'child' is the relation whose path ends in `/v2`; like 'wife' it repeats `fatherId` in the
    // query.
    call: () => api.clanMember.save(some({ fatherId: 12 }), 'child'),
    request: 'POST /clan-member/save/child/v2?fatherId=12',
    body: { fatherId: 12 },
  },
  {
    module: 'clanMember',
    // 'mother' switches from `save` to `add` and has no query, even though the record holds a
    // `fatherId`; the id travels in the body alone.
    call: () => api.clanMember.save(some({ fatherId: 12 }), 'mother'),
    request: 'POST /clan-member/add/mother',
    body: { fatherId: 12 },
  },
  {
    module: 'clanMember',
    // 'ancestor' follows the same `add` form as 'mother'. In `saveIn`, further down, the version
    // comes before the relation instead: `add/v2/ancestor`.
    call: () => api.clanMember.save(some({ fatherId: 12 }), 'ancestor'),
    request: 'POST /clan-member/add/ancestor',
    body: { fatherId: 12 },
  },
  {
    module: 'clanMember',
    // The argument order is member, ranking, father, ranking type. Both ids and both small numbers
    // are plain numbers, so the compiler would not notice a swap; the distinct values 3, 2, 12 and
    // 1 make it visible.
    call: () => api.clanMember.setChildRanking(3, 2, 12, 1),
    request: 'GET /clan-member/child/ranking?memberId=3&ranking=2&fatherId=12&rankingType=1',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.setWifeRanking(4, 2, 3),
    request: 'GET /clan-member/wife/ranking?memberId=4&ranking=2&husbandId=3',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.editData(3),
    request: 'GET /clan-member/edit-data?id=3',
  },
  {
    module: 'clanMember',
    // `women=true` is added by the method, as the caller gives just an id and a location.
    call: () => api.clanMember.family(3, 'top'),
    request: 'GET /clan-member/family/v2?id=3&location=top&women=true',
  },
  {
    module: 'clanMember',
    // The null in third place leaves no empty key, and `women=true` is still sent. Unlike `family`
    // above, this call is expected to carry `loading: true`.
    call: () => api.clanMember.familyV3(3, 'bottom', null, '1-3', true, 2),
    request: 'GET /clan-member/family/v3?id=3&location=bottom&women=true&dna=1-3&myteam=true&rankingType=2',
    custom: { loading: true },
  },
  {
    module: 'clanMember',
    // With two arguments, `women` and `expand` are both sent as true, and neither `clanId` nor
    // `dna` appears.
    call: () => api.clanMember.tree(3, 4),
    request: 'GET /clan-member/tree?id=3&generation=4&women=true&expand=true',
  },
  {
    module: 'clanMember',
    // An explicit false has to win over those defaults. Writing them as `value || true` would turn
    // both flags back to true and break this row.
    call: () => api.clanMember.tree(3, 4, false, false, 8, '1-3'),
    request: 'GET /clan-member/tree?id=3&clanId=8&generation=4&women=false&expand=false&dna=1-3',
  },
  {
    module: 'clanMember',
    // The space and the ampersand must be escaped within the value. A bare `&` would end `name`
    // after '李 ' and make the rest a separate parameter.
    call: () => api.clanMember.search('李 & 张', 8, true),
    request: 'GET /clan-member/search?name=李%20%26%20张&clanId=8&showWomen=true',
  },
  {
    module: 'clanMember',
    // One call covers the kinds of optional value. The empty string stays as `key=`, the null
    // after it vanishes, false stays as `wife=false`, and the last two arguments become `bindOnly`
    // and `orderby`.
    call: () => api.clanMember.listByVillage(8, 1, 40, '', null, false, true, 'ASC'),
    request:
      'GET /clan-member/list/village?clanId=8&pageIndex=1&pageSize=40&key=&wife=false&bindOnly=true&orderby=ASC',
  },
  {
    module: 'clanMember',
    // Leaving out the second argument means true; the next row makes sure that an explicit false
    // is not replaced by that default.
    call: () => api.clanMember.favorite(3),
    request: 'GET /clan-member/favorite?id=3&value=true',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.favorite(3, false),
    request: 'GET /clan-member/favorite?id=3&value=false',
  },
  {
    module: 'clanMember',
    // The final 0 leaves no trace in the query. This is particular to the method, since zero is
    // kept elsewhere, as in `status=0` of `bindRequest`.
    call: () => api.clanMember.bindPhoneInfo(8, '李四', 0),
    request: 'GET /clan-member/bind/phone/info?clanId=8&name=李四',
  },
  {
    module: 'clanMember',
    // Here too the 0 in second place is left out, so the query goes straight from `projectId` to
    // the paging values.
    call: () => api.clanMember.correctionList(5, 0, 1, 10),
    request: 'GET /clan-member/admin/correction/list?projectId=5&pageIndex=1&pageSize=10',
  },
  {
    module: 'clanMember',
    // The trailing slash belongs to the expected address, and the request must carry `text: true`.
    call: () => api.clanMember.correctionCheck(some({ id: 3 })),
    request: 'POST /clan-member/admin/correction/check/',
    body: { id: 3 },
    custom: { text: true },
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.correctionAccept(7, ''),
    request: 'GET /clan-member/admin/correction/accept?id=7&feedback=',
  },
  {
    module: 'clanMember',
    // Index 0 is a real value and stays in the body, while the null `memberId` is dropped. With no
    // second argument, `loading` is true.
    call: () => api.clanMember.previewList2({ type: 0, index: 0, memberId: null, refresh: true }),
    request: 'POST /clan-member/v2/preview/list',
    body: { type: 0, index: 0, refresh: true },
    custom: { loading: true },
  },
  {
    module: 'clanMember',
    // The second argument sets the `loading` option and does not enter the body. This time the
    // null `index` is dropped and `memberId` stays.
    call: () => api.clanMember.previewList2({ type: 0, index: null, memberId: 3, refresh: false }, false),
    request: 'POST /clan-member/v2/preview/list',
    body: { type: 0, memberId: 3, refresh: false },
    custom: { loading: false },
  },

  {
    module: 'clanTeam',
    call: () => api.clanTeam.status(4, 1),
    request: 'GET /clan-team/set-status?id=4&status=1',
  },
  { module: 'clanTeam', call: () => api.clanTeam.delete(4), request: 'POST /clan-team/delete/4' },

  {
    module: 'family',
    call: () => api.family.getFamilyTree(3, 2),
    request: 'GET /family/tree?id=3&relation=2',
  },
  {
    module: 'family',
    // The value must remain one parameter: unescaped, '3&all=1' would send `id=3` plus an extra
    // `all=1`. In the `join` row below, '..' needs no such care, because dot segments are resolved
    // in paths and not in queries.
    call: () => api.family.getVerifyMembers('3&all=1'),
    request: 'GET /family/verify?id=3%26all%3D1',
  },
  { module: 'family', call: () => api.family.join('..'), request: 'GET /family/join?id=..' },
  { module: 'family', call: () => api.family.deleteMember('3,4'), request: 'GET /family/member/delete/3,4' },

  {
    module: 'clanCollect',
    call: () => api.clanCollect.family.get(6, false),
    request: 'GET /clan-collect/family/v3/get?id=6&assist=false',
  },
  {
    module: 'clanCollect',
    call: () => api.clanCollect.family.check(2, '李四', 20, '138'),
    request: 'GET /clan-collect/family/check?collectId=2&name=李四&generation=20&phone=138',
  },
  {
    module: 'clanCollect',
    // The method name and the address differ: `recover` calls `cancel-relation`, so searching for
    // the endpoint by the method's name finds nothing.
    call: () => api.clanCollect.family.recover(6),
    request: 'GET /clan-collect/family/cancel-relation?id=6',
  },
  {
    module: 'clanCollect',
    // Null in first place is dropped without shifting the rest: 12 still goes out as `fatherId`.
    call: () => api.clanCollect.member.mothers(null, 12),
    request: 'GET /clan-collect/member/mothers?fatherId=12',
  },
  {
    module: 'clanCollect',
    call: () => api.clanCollect.member.setmain(6, 3),
    request: 'GET /clan-collect/member/setmain?familyId=6&memberId=3',
  },
  {
    module: 'clanCollect',
    call: () => api.clanCollect.member.text({ id: 3 }),
    request: 'POST /clan-collect/member/text',
    body: { id: 3 },
    custom: { loading: false },
  },
  {
    module: 'clanCollect',
    // Id 0 has to stay in the body, whereas the null `remarks` and `clanIds` are removed. Six
    // fields go in and four come out.
    call: () =>
      api.clanCollect.admin.save({
        id: 0,
        collectId: 2,
        name: '李四',
        phone: '138',
        remarks: null,
        clanIds: null,
      }),
    request: 'POST /clan-collect/admin/v3/save',
    body: { id: 0, collectId: 2, name: '李四', phone: '138' },
  },
  {
    module: 'clanCollect',
    // Although grouped under `admin`, this address has no `admin` segment.
    call: () => api.clanCollect.admin.village(2),
    request: 'GET /clan-collect/village/list?collectId=2',
  },

  {
    module: 'clanPrint',
    call: () => api.clanPrint.getPlan(7),
    request: 'GET /clan-print/v5/plan/default/7',
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.confirm(7, 2),
    request: 'GET /clan-print/v4/sample/confirm?id=7&pdfType=2',
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.favorite(7),
    request: 'POST /clan-print/v2/sample/favorite/7',
  },
  {
    module: 'clanPrint',
    // A JSON file read straight from the host, so the expected address is a full one.
    call: () => api.clanPrint.createVideo(),
    request: `GET ${host}/config/app/print-create-video.json`,
  },
  {
    module: 'clanPrint',
    // `type=1` comes from the method; the caller passes just the sample id.
    call: () => api.clanPrint.order.home(7),
    request: 'GET /clan-print/order/home?sampleId=7&type=1',
  },
  {
    module: 'clanPrint',
    // The last two arguments are status and express status, and an express status of 0 is still
    // sent.
    call: () => api.clanPrint.order.list(1, 10, 1, 0),
    request: 'GET /clan-print/order/list?pageIndex=1&pageSize=10&status=1&expressStatus=0',
  },
  {
    module: 'clanPrint',
    // `some` cannot infer its type from the fields, because `NoInfer` blocks that. Elsewhere the
    // type comes from the parameter being filled; here it is named outright, so both fields are
    // checked against `PrintOrderForm`.
    call: () => api.clanPrint.order.create(some<PrintOrderForm>({ sampleId: 7, totamAmount: 500 })),
    request: 'POST /clan-print/order/v3/create',
    body: { sampleId: 7, totamAmount: 500 },
  },
  {
    module: 'clanPrint',
    // The two arguments are wrapped under `outTradeNo` and `resultData`, with the result nested as
    // it is. In the similar `payConfirm('T5', null)` below, the null result leaves `outTradeNo`
    // alone in the body.
    call: () => api.clanPrint.order.payment.confirm('no1', { code: 0 }),
    request: 'POST /clan-print/order/payment/confirm',
    body: { outTradeNo: 'no1', resultData: { code: 0 } },
  },
  {
    module: 'clanPrint',
    // The calculator lives under `/admin/api` on the host, not under the API base, and so does the
    // factory lookup that follows.
    call: () => api.clanPrint.calculate.config(),
    request: `GET ${host}/admin/api/calculate/config/list`,
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.calculate.factoryConfig(11),
    request: `GET ${host}/admin/api/calculate/factory/attributes/11`,
  },

  { module: 'pw', call: () => api.pw.get(9), request: 'GET /pw/9?preview=false' },
  { module: 'pw', call: () => api.pw.get(9, true), request: 'GET /pw/9?preview=true' },
  {
    module: 'pw',
    // The list is the body itself, and a `sort` of 0 is kept, so an item can hold the first place.
    call: () => api.pw.sort([{ id: 9, sort: 0 }]),
    request: 'POST /pw/sort',
    body: [{ id: 9, sort: 0 }],
  },
  {
    module: 'pwCatalog',
    call: () => api.pwCatalog.getCatalogList(8),
    request: 'GET /pwCatalog/catalogList?clanId=8',
  },
  { module: 'clanArticle', call: () => api.clanArticle.del(9), request: 'GET /clanArticle/delete/9' },

  {
    module: 'village',
    // An empty status is still sent as `status=`, unlike a null one, which would be dropped.
    call: () => api.village.correctionList(6, '', 1, 10),
    request: 'GET /village/correction/list?villageId=6&status=&pageIndex=1&pageSize=10',
  },
  {
    module: 'village',
    call: () => api.village.history('', 1, 3),
    request: 'GET /village/history?key=&pageIndex=1&pageSize=3',
  },
  {
    module: 'area',
    // Without arguments both values default to 0 and are sent explicitly. Two options are expected
    // here, `auth` and `loading`, both false.
    call: () => api.area.list(),
    request: 'GET /area/list?level=0&parentId=0',
    custom: { auth: false, loading: false },
  },
  {
    module: 'area',
    // Given arguments replace the defaults in the query but leave the options unchanged.
    call: () => api.area.list(3, 3301),
    request: 'GET /area/list?level=3&parentId=3301',
    custom: { auth: false, loading: false },
  },
  {
    module: 'date',
    // Null fields of an object argument are dropped just like null positional arguments, leaving
    // the two bounds.
    call: () => api.date.year({ start: 1850, end: 1899, dynasty: null, monarch: null }),
    request: 'GET /date/year?start=1850&end=1899',
    custom: { loading: false },
  },
  {
    module: 'date',
    // A negative year goes into the path with its minus sign intact.
    call: () => api.date.yearInfo(-221),
    request: 'GET /date/year/-221',
    custom: { loading: false },
  },
  { module: 'data', call: () => api.data.firstNames('1'), request: 'GET /data/first-names?all=true' },
  { module: 'data', call: () => api.data.firstNames(), request: 'GET /data/first-names?all=false' },
  {
    module: 'data',
    // The leading 0 is not sent, so the query holds paging alone. In the `firstNames` rows above,
    // the argument is turned into a boolean: '1' gives `all=true`, and none gives `all=false`
    // rather than a missing key.
    call: () => api.data.notice(0, 1, 30),
    request: 'GET /data/notice?pageIndex=1&pageSize=30',
  },
  { module: 'data', call: () => api.data.makefont(5), request: 'GET /data/makefont?projectId=5' },

  ...rows('project', [
    [() => api.project.get(5), 'GET /project/get/5'],
    [() => api.project.area(5, 8), 'GET /project/area?id=5&clanId=8'],
    [
      () => api.project.historyList({ projectId: 5, ...page }),
      'GET /project/history-list?projectId=5&pageIndex=2&pageSize=9',
    ],
    [() => api.project.addHistory(5), 'POST /project/add-history/5'],
    [() => api.project.delete(5), 'POST /project/delete/5'],
    [() => api.project.ticket.guest(5, 7), 'GET /project/ticket/guest?projectId=5&days=7'],
  ]),
  ...rows('permission', [
    [() => api.permission.getRole(6), 'GET /permission/role/get?id=6'],
    [() => api.permission.roleList(5), 'GET /permission/role/v2/list?projectId=5'],
    [() => api.permission.list(5), 'GET /permission/v2/list?projectId=5'],
    [() => api.permission.save({ roleId: 6, list: [] }), 'POST /permission/save', { roleId: 6, list: [] }],
  ]),
  ...rows('elite', [[() => api.elite.set(30, [2]), 'POST /elite/set', { memberId: 30, types: [2] }]]),
  ...rows('contribution', [
    [() => api.contribution.append(3, 50, '补'), 'GET /contribution/append?id=3&amount=50&message=补'],
    [() => api.contribution.del(3), 'GET /contribution/delete/3'],
    [() => api.contribution.details(9, 'a'), 'GET /contribution/details?id=9&orderby=a'],
    [() => api.contribution.my(9, 'a'), 'GET /contribution/details/my?id=9&orderby=a'],
  ]),
  ...rows('clan', [
    [() => api.clan.guestTicket(8, 7), 'GET /clan/ticket/guest?clanId=8&days=7'],
    [() => api.clan.generationList(8, 2, 9), 'GET /clan/generation/list?clanId=8&min=2&max=9'],
    [() => api.clan.favotiteSave(8), 'GET /clan/favotite/save?clanId=8'],
    [() => api.clan.del(8), 'POST /clan/delete/8'],
    [
      () => api.clan.getClanMemberList(some({ clanId: 8, query: '' })),
      'GET /clanCircle/member-list?clanId=8&query=',
    ],
  ]),
  ...rows('clanMember', [
    [() => api.clanMember.remove(3, 12), 'GET /clan-member/delete?id=3&fatherId=12'],
    [() => api.clanMember.home(5, 8), 'GET /clan-member/v2/home?projectId=5&clanId=8'],
    [() => api.clanMember.detail(3), 'GET /clan-member/detail/3'],
    [
      () => api.clanMember.listByGeneration(8, 2, 9),
      'GET /clan-member/list/generation?clanId=8&pageIndex=2&pageSize=9',
    ],
    [
      () => api.clanMember.updatePhoto(3, 'a', 'b'),
      'POST /clan-member/photo/update',
      { id: 3, photo: 'a', printPhoto: 'b' },
    ],
    [
      () => api.clanMember.bindRequest(5, 0, 2, 9),
      'GET /clan-member/admin/bind/request?projectId=5&status=0&pageIndex=2&pageSize=9',
    ],
    [() => api.clanMember.bindAccept(7), 'POST /clan-member/admin/bind/accept/7'],
    [() => api.clanMember.bindReject(7), 'POST /clan-member/admin/bind/reject/7'],
    [
      () => api.clanMember.saveCorrection(some({ id: 0, memberId: 3 })),
      'POST /clan-member/correction/save',
      { id: 0, memberId: 3 },
    ],
    [() => api.clanMember.getCorrection(3), 'GET /clan-member/correction/3'],
    [
      () => api.clanMember.correctionMessage(2, 3, 9),
      'GET /clan-member/admin/correction/message?userId=2&pageIndex=3&pageSize=9',
    ],
    [() => api.clanMember.correctionDetail(7), 'GET /clan-member/admin/correction/detail/7'],
    [
      () => api.clanMember.correctionReject(7, '否'),
      'GET /clan-member/admin/correction/reject?id=7&feedback=否',
    ],
    [() => api.clanMember.correctionDelay(7), 'GET /clan-member/admin/correction/delay/7'],
  ]),
  ...rows('clanTeam', [
    [() => api.clanTeam.get(4), 'GET /clan-team/v2/get/4'],
    [() => api.clanTeam.remarks(4, '勤'), 'GET /clan-team/set-remarks?id=4&remarks=勤'],
  ]),

  ...rows(
    'clanCollect',
    [
      [() => api.clanCollect.area(family), 'GET /project/v2/area'],
      [() => api.clanCollect.config(family), 'GET /project/v2/config'],
    ],
    family,
  ),
  ...rows('clanCollect', [
    [() => api.clanCollect.get({ projectId: 5 }), 'GET /clan-collect/v3/get?projectId=5'],
    [
      () => api.clanCollect.family.list({ query: '', ...page }),
      'POST /clan-collect/family/v2/list',
      { query: '', ...page },
    ],
    [() => api.clanCollect.family.finish(6), 'GET /clan-collect/family/finish?id=6'],
    [() => api.clanCollect.family.delete(6), 'GET /clan-collect/family/delete?id=6'],
    [() => api.clanCollect.family.disable(6), 'GET /clan-collect/family/disable?id=6'],
    [() => api.clanCollect.member.get(3), 'GET /clan-collect/member/get/v2?id=3'],
    [() => api.clanCollect.member.tree(6, 1), 'GET /clan-collect/member/tree?familyId=6&rankingType=1'],
    [() => api.clanCollect.member.delete(3), 'GET /clan-collect/member/delete?id=3'],
    [
      () => api.clanCollect.member.childRanking(3, 2, 1),
      'GET /clan-collect/member/ranking/child?memberId=3&ranking=2&rankingType=1',
    ],
    [
      () => api.clanCollect.member.wifeRanking(4, 2),
      'GET /clan-collect/member/ranking/wife?memberId=4&ranking=2',
    ],
    [() => api.clanCollect.admin.clanList(2), 'GET /clan-collect/admin/clan/list/v2/2'],
    [() => api.clanCollect.admin.bind(4, '138'), 'GET /clan-collect/admin/bind?id=4&phone=138'],
    [() => api.clanCollect.admin.list(2), 'GET /clan-collect/admin/v2/list?collectId=2'],
    [() => api.clanCollect.admin.get(4), 'GET /clan-collect/admin/v3/get/4'],
    [() => api.clanCollect.admin.delete(4), 'GET /clan-collect/admin/delete?id=4'],
  ]),

  ...rows('clanPrint', [
    [() => api.clanPrint.list(5), 'GET /clan-print/v5/sample/list?projectId=5'],
    [() => api.clanPrint.publish(7), 'GET /clan-print/v4/sample/publish/7'],
    [() => api.clanPrint.detail(7), 'GET /clan-print/v4/sample/preview?id=7'],
    [() => api.clanPrint.download(7), 'GET /clan-print/v4/sample/download?id=7'],
    [
      () => api.clanPrint.payment({ id: 7, payType: 3, returnUrl: '/a', publish: false }),
      'GET /clan-print/v4/sample/payment?id=7&payType=3&returnUrl=/a&publish=false',
    ],
    [
      () => api.clanPrint.payConfirm('T5', null),
      'POST /clan-print/v3/sample/payment/confirm',
      { outTradeNo: 'T5' },
    ],
    [() => api.clanPrint.remove(7), 'GET /clan-print/v4/sample/delete/7'],
    [() => api.clanPrint.favoriteList(), 'GET /clan-print/v3/sample/favorite/list'],
    [() => api.clanPrint.order.cancel(9), 'POST /clan-print/order/cancel/9'],
    [() => api.clanPrint.order.complete(9), 'POST /clan-print/order/complete/9'],
    [
      () => api.clanPrint.order.payment.create(some({ orderId: 9 })),
      'POST /clan-print/order/v2/payment/create',
      { orderId: 9 },
    ],
  ]),
  ...rows('pw', [
    [() => api.pw.getList(9), 'GET /pw/v2/list/9'],
    [() => api.pw.del(9), 'POST /pw/del/9'],
  ]),
  ...rows('pwCatalog', [
    [() => api.pwCatalog.add({ clanId: 8, title: '序' }), 'POST /pwCatalog/add', { clanId: 8, title: '序' }],
    [() => api.pwCatalog.del(9), 'POST /pwCatalog/del/9'],
  ]),

  ...rows('village', [
    [() => api.village.clanList(8), 'GET /village/clanList/8'],
    [
      () => api.village.memberList({ villageId: 6, ...page }),
      'GET /village/memberList?villageId=6&pageIndex=2&pageSize=9',
    ],
    [() => api.village.saveCorrection({ images: [] }), 'POST /village/correction/save', { images: [] }],
    [() => api.village.myCorrection(6), 'GET /village/correction/my/6'],
    [() => api.village.acceptCorrection(7), 'GET /village/correction/accept/7'],
    [() => api.village.rejectCorrection(7), 'GET /village/correction/reject/7'],
  ]),
  ...rows(
    'date',
    [
      [() => api.date.month({ type: 2, year: 1900 }), 'GET /date/month?type=2&year=1900'],
      [
        () => api.date.current({ type: 1, year: 1900, month: 2, day: 3 }),
        'GET /date/current?type=1&year=1900&month=2&day=3',
      ],
    ],
    { loading: false },
  ),
  ...rows('data', [
    [() => api.data.address(24.8, 118.6), 'GET /data/address?latitude=24.8&longitude=118.6'],
    [
      () => api.data.versionList({ platform: null, ...page }),
      'GET /data/version/list?pageIndex=2&pageSize=9',
    ],
  ]),

  ...rows(
    'clanMember',
    [
      [
        () => api.clanMember.saveIn(family, some({ id: 3 }), 'wife'),
        'POST /clan-member/save/v2/wife',
        { id: 3 },
      ],
      [
        () => api.clanMember.saveIn(family, some({ id: 3 }), 'ancestor'),
        'POST /clan-member/add/v2/ancestor',
        { id: 3 },
      ],
      [() => api.clanMember.find(family, '陈'), 'GET /clan-member/v2/search?name=陈&showWomen=true'],
    ],
    family,
  ),
] satisfies CallRow[]
