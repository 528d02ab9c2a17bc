import encodeQR from 'qr'
import type { Replies } from '@/api/clanCollect'
import { HouseholdStatus } from '@/types/collect'
import { Role } from '@/types/project'
import { accounts } from '../../../base/accounts'
import { Exactly, rebased, withOriginal } from '../../../base/edits'
import { readList } from '../../../base/lists'
import { forUsers, ok, refuse, type Call, type Operations } from '../../../base/operations'
import { stamp } from '../../../base/time'
import { familyOf, lineagesOf, roleIn } from '../../../family/access'
import { places } from '../../../family/records'
import { tellRemoved } from '../../../family/requests'
import {
  campaigns,
  collecting,
  collectors,
  covers,
  dismissReader,
  handOver,
  households,
  personsByHousehold,
  runsCampaign,
  type CollectorRecord,
} from './records'

/** The campaign, if the caller may appoint its collectors; they themselves may not. */
function openCampaign(call: Call, collectId: number) {
  const campaign = call.db(campaigns).get(collectId) ?? refuse('此次采丁已结束')
  return runsCampaign(call, campaign.projectId) ? campaign : refuse('您没有访问权限', 405)
}

const openCollector = (call: Call) =>
  call.db(collectors).get(call.int('id')) ?? refuse('采丁员不存在或已删除')

const lineageNames = (call: Call, collector: CollectorRecord) =>
  lineagesOf(call, collector.projectId).flatMap(({ id, name }) => (covers(collector, id) ? [name] : []))

const scopesOf = ({ clanIds }: CollectorRecord) =>
  clanIds && clanIds.map(clanId => ({ clanId, memberIds: [] }))

const placeOf = ({ db }: Call, { projectId, userId }: CollectorRecord) =>
  userId
    ? db(places).find(
        row => row.projectId === projectId && row.userId === userId && row.role === Role.collector,
      )
    : undefined

function counts({ db }: Call, { id: adminId }: CollectorRecord) {
  const own = db(households).where(row => row.adminId === adminId && row.status !== HouseholdStatus.void)
  const people = personsByHousehold(db)
  return {
    familyCount: own.length,
    unFinishedCount: own.filter(({ status }) => !status).length,
    memberCount: own.flatMap(({ id }) => people.get(id) ?? []).length,
  }
}

export default {
  'GET /clan-collect/admin/v2/list': forUsers(call => {
    const { id: campaignId } = openCampaign(call, call.int('collectId'))
    const found = call.db(collectors).where(({ collectId }) => collectId === campaignId)
    return readList(() =>
      found.map(collector => ({
        ...collector,
        ...counts(call, collector),
        photo: call.db(accounts).get(collector.userId)?.photo,
        clanList: lineageNames(call, collector),
      })),
    )
  }),
  'GET /clan-collect/admin/clan/list/v2/:collectId': forUsers(call => {
    const { projectId } = openCampaign(call, call.int('collectId'))
    return ok(lineagesOf(call, projectId).map(({ id, name }) => ({ id, name })))
  }),
  'GET /clan-collect/admin/v3/get/:id': forUsers(call => {
    const collector = openCollector(call)
    const isManager = runsCampaign(call, collector.projectId)
    const creator = call.db(accounts).get(collector.createUserId)
    return ok({
      // Accepting asks for this number, so the link must not show it.
      ...(isManager ? withOriginal(collector) : { ...collector, phone: '', remarks: null }),
      projectName: familyOf(call, collector.projectId).name,
      clanList: lineageNames(call, collector),
      createUserName: creator?.nickName ?? '',
      createUserPhoto: creator?.photo ?? '',
    })
  }),
  'POST /clan-collect/admin/v3/save': forUsers(call => {
    const { db, int, user } = call
    const found = int('id') ? openCollector(call) : undefined
    const campaign = openCampaign(call, found?.collectId ?? int('collectId'))
    const { input, limited } = rebased(call, found, {
      name: '姓名',
      remarks: '备注',
      clanIds: new Exactly('编辑范围'),
    })
    const name = limited('name', 20)
    const phone = limited('phone', 20)
    if (!name || !phone) refuse('请填写姓名和手机号码')
    const clanIds = Array.isArray(input.clanIds) ? [...new Set(input.clanIds.map(Number))] : null
    const form = { name, clanIds, remarks: limited('remarks', 500) || null }
    if (found) {
      Object.assign(found, form)
      const place = placeOf(call, found)
      if (place) place.scopes = scopesOf(found)
      return ok()
    }
    if (db(collectors).find(row => row.collectId === campaign.id && row.phone === phone))
      refuse('该手机号码已经是采丁员')
    const { id: collectId, projectId } = campaign
    db(collectors).add({ ...form, phone, collectId, projectId, userId: 0, createUserId: user.id })
    return ok()
  }),
  'GET /clan-collect/admin/bind': forUsers(call => {
    const collector = openCollector(call)
    const { db, user, text } = call
    // The account that had accepted may be closed by now.
    if (collector.userId !== user.id && db(accounts).get(collector.userId)) refuse('该采丁员已绑定其他账号')
    if (text('phone').trim() !== collector.phone || (user.phone && user.phone !== collector.phone))
      refuse('手机号码与邀请的不一致')
    collector.userId = user.id
    if (!placeOf(call, collector)) {
      const { projectId } = collector
      const scopes = scopesOf(collector)
      db(places).add({ projectId, userId: user.id, role: Role.collector, scopes, createTime: stamp() })
    }
    return ok()
  }),
  'GET /clan-collect/admin/delete': forUsers(call => {
    const { db } = call
    const collector = openCollector(call)
    openCampaign(call, collector.collectId)
    const place = placeOf(call, collector)
    handOver(db, collector.userId, ({ adminId }) => adminId === collector.id)
    db(places).remove(row => row === place)
    if (!roleIn(db, collector.userId, collector.projectId))
      dismissReader(db, collector.userId, collector.projectId)
    db(collectors).remove(row => row === collector)
    tellRemoved(call, collector.projectId, collector.userId, '采丁员')
    return ok()
  }),
  'GET /clan-collect/village/list': forUsers(call => {
    const campaign = call.db(campaigns).get(call.int('collectId')) ?? refuse('此次采丁已结束')
    const mayCollect = collecting(call, campaign.projectId)
    if (!mayCollect(null)) refuse('您没有访问权限', 405)
    const own = call
      .db(households)
      .where(({ collectId, clanId }) => collectId === campaign.id && mayCollect(clanId))
    return ok([...new Set(own.map(({ village }) => village))].map(village => ({ village })))
  }),
  'GET /qrcode/weixin/clan/collect/stream/:scene': ({ origin, text }) => {
    const link = `${origin}/#/subpages/caiding/family?scene=${encodeURIComponent(text('scene'))}`
    const headers = { 'Content-Type': 'image/svg+xml', 'Access-Control-Allow-Origin': '*' }
    return new Response(encodeQR(link, 'svg'), { headers })
  },
} satisfies Operations<Replies, 'GET /qrcode/weixin/clan/collect/stream/:scene'>
