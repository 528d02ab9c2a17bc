import { api } from '@/api'
import { BuildConfig } from '@/config'
import type { PrintOrderForm } from '@/types/book'
import { some, type CallRow } from './row'

const host = BuildConfig.baseUrl

const rows: CallRow[] = [
  { module: 'project', call: () => api.project.auth(), request: 'POST /project/auth', body: {} },
  {
    module: 'project',
    call: () => api.project.auth(null, 8),
    request: 'POST /project/auth',
    body: { clanId: 8 },
  },
  {
    module: 'project',
    call: () => api.project.checkAdmin({ projectId: 5, permission: '', team: false }),
    request: 'GET /project/admin/check?projectId=5&permission=&team=false',
  },
  {
    module: 'project',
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
    call: () => api.projectAdmin.status(4, 0),
    request: 'GET /project-admin/set-status?id=4&status=0',
  },
  { module: 'projectAdmin', call: () => api.projectAdmin.delete(4), request: 'POST /project-admin/delete/4' },

  {
    module: 'projectBind',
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
    call: () => api.permission.batchSetRole([30, 31], 6),
    request: 'GET /permission/role/batch-set?memberIds=30&memberIds=31&roleId=6',
  },
  {
    module: 'permission',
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
    call: () => api.elite.batchSet([30], [1, 4]),
    request: 'POST /elite/batch-set',
    body: { memberIds: [30], types: [1, 4] },
  },

  {
    module: 'contribution',
    call: () =>
      api.contribution.add([{ newsId: 9, name: '李四', phone: '', remark: '', amount: '5', message: '' }]),
    request: 'POST /contribution/add',
    body: [{ newsId: 9, name: '李四', phone: '', remark: '', amount: '5', message: '' }],
  },
  {
    module: 'contribution',
    call: () => api.contribution.confirm(3, 50, null),
    request: 'GET /contribution/confirm?id=3&amount=50',
  },

  {
    module: 'clan',
    call: () => api.clan.exampleList(),
    request: 'GET /clan/list/example',
    custom: { auth: false },
  },
  {
    module: 'clan',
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
    call: () => api.clan.configSave(8, some({ deathWord: '卒于' })),
    request: 'POST /clan/config/save/8',
    body: { deathWord: '卒于' },
  },
  {
    module: 'clan',
    call: () => api.clan.getClanMemberFavorite('8/9?x'),
    request: 'GET /clan/8%2F9%3Fx/memberFavorite',
  },
  {
    module: 'clan',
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
    call: () => api.clanMember.save(some({ id: 3, fatherId: 12 }), 'wife'),
    request: 'POST /clan-member/save/wife?fatherId=12',
    body: { id: 3, fatherId: 12 },
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.save(some({ fatherId: 12 }), 'child'),
    request: 'POST /clan-member/save/child/v2?fatherId=12',
    body: { fatherId: 12 },
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.save(some({ fatherId: 12 }), 'mother'),
    request: 'POST /clan-member/add/mother',
    body: { fatherId: 12 },
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.save(some({ fatherId: 12 }), 'ancestor'),
    request: 'POST /clan-member/add/ancestor',
    body: { fatherId: 12 },
  },
  {
    module: 'clanMember',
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
    call: () => api.clanMember.family(3, 'top'),
    request: 'GET /clan-member/family/v2?id=3&location=top&women=true',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.familyV3(3, 'bottom', null, '1-3', true, 2),
    request: 'GET /clan-member/family/v3?id=3&location=bottom&women=true&dna=1-3&myteam=true&rankingType=2',
    custom: { loading: true },
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.tree(3, 4),
    request: 'GET /clan-member/tree?id=3&generation=4&women=true&expand=true',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.tree(3, 4, false, false, 8, '1-3'),
    request: 'GET /clan-member/tree?id=3&clanId=8&generation=4&women=false&expand=false&dna=1-3',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.search('李 & 张', 8, true),
    request: 'GET /clan-member/search?name=李%20%26%20张&clanId=8&showWomen=true',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.listByVillage(8, 1, 40, '', null, false, true, 'ASC'),
    request:
      'GET /clan-member/list/village?clanId=8&pageIndex=1&pageSize=40&key=&wife=false&bindOnly=true&orderby=ASC',
  },
  {
    module: 'clanMember',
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
    call: () => api.clanMember.bindPhoneInfo(8, '李四', 0),
    request: 'GET /clan-member/bind/phone/info?clanId=8&name=李四',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.correctionList(5, 0, 1, 10),
    request: 'GET /clan-member/admin/correction/list?projectId=5&pageIndex=1&pageSize=10',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.correctionCheck(some({ id: 3 })),
    request: 'POST /clan-member/admin/correction/check/',
    body: { id: 3 },
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.correctionAccept(7, ''),
    request: 'GET /clan-member/admin/correction/accept?id=7&feedback=',
  },
  {
    module: 'clanMember',
    call: () => api.clanMember.previewList2({ type: 0, index: 0, memberId: null, refresh: true }),
    request: 'POST /clan-member/v2/preview/list',
    body: { type: 0, index: 0, refresh: true },
    custom: { loading: true },
  },
  {
    module: 'clanMember',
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
    call: () => api.clanCollect.family.recover(6),
    request: 'GET /clan-collect/family/cancel-relation?id=6',
  },
  {
    module: 'clanCollect',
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
    call: () => api.clanPrint.createVideo(),
    request: `GET ${host}/config/app/print-create-video.json`,
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.order.home(7),
    request: 'GET /clan-print/order/home?sampleId=7&type=1',
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.order.list(1, 10, 1, 0),
    request: 'GET /clan-print/order/list?pageIndex=1&pageSize=10&status=1&expressStatus=0',
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.order.create(some<PrintOrderForm>({ sampleId: 7, totamAmount: 500 })),
    request: 'POST /clan-print/order/v3/create',
    body: { sampleId: 7, totamAmount: 500 },
  },
  {
    module: 'clanPrint',
    call: () => api.clanPrint.order.payment.confirm('no1', { code: 0 }),
    request: 'POST /clan-print/order/payment/confirm',
    body: { outTradeNo: 'no1', resultData: { code: 0 } },
  },
  {
    module: 'clanPrint',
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
    call: () => api.area.list(),
    request: 'GET /area/list?level=0&parentId=0',
    custom: { auth: false },
  },
  {
    module: 'area',
    call: () => api.area.list(3, 3301),
    request: 'GET /area/list?level=3&parentId=3301',
    custom: { auth: false },
  },
  {
    module: 'date',
    call: () => api.date.year({ start: 1850, end: 1899, dynasty: null, monarch: null }),
    request: 'GET /date/year?start=1850&end=1899',
  },
  { module: 'date', call: () => api.date.yearInfo(-221), request: 'GET /date/year/-221' },
  { module: 'data', call: () => api.data.firstNames('1'), request: 'GET /data/first-names?all=true' },
  { module: 'data', call: () => api.data.firstNames(), request: 'GET /data/first-names?all=false' },
  {
    module: 'data',
    call: () => api.data.notice(0, 1, 30),
    request: 'GET /data/notice?pageIndex=1&pageSize=30',
  },
  { module: 'data', call: () => api.data.makefont(5), request: 'GET /data/makefont?projectId=5' },
]

export default rows
