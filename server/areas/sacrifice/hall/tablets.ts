import type { Replies } from '@/api/hall'
import { HallSection, HallType, placesOn, type Tablet, type TabletMatch } from '@/types/hall'
import { forUsers, ok, refuse, type Call, type Operations } from '../../../base/operations'
import type { Database } from '../../../base/records'
import { holdsWords } from '../../../base/search'
import { generationOf, lineages, members } from '../../../family/records'
import { fullName } from '../../../family/views'
import { editHall, forKeepers, inscribed, masterOf, openHall, tablets, type Hall } from './halls'

const sections = ['中龛', '左龛', '右龛']
const sectionOf = ({ int }: Call): HallSection =>
  Object.values(HallSection).find(section => section === int('type')) ?? refuse('没有这个龛位')

const inSection = (db: Database, hall: Hall, type: HallSection) =>
  db(tablets).where(row => row.hallId === hall.id && row.type === type)
const pagesOf = (db: Database, hall: Hall, type: HallSection) =>
  inSection(db, hall, type).reduce((last, { pageNo }) => Math.max(last, pageNo), 1)

/** A page that exists, or the next one: it begins with its first tablet. */
function pageIn({ db, int }: Call, key: string, hall: Hall, type: HallSection) {
  const page = int(key)
  return page >= 1 && page <= pagesOf(db, hall, type) + 1 ? page : refuse('没有这一页')
}

export default {
  'GET /hall/tablet/list': call => {
    const { db, int } = call
    const { hall } = openHall(call, int('hallId'))
    const type = sectionOf(call)
    const all = inSection(db, hall, type)
    const page = Math.max(int('pageIndex'), 1)
    return ok({
      list: all
        .filter(({ pageNo }) => pageNo === page)
        .sort((a, b) => a.sort - b.sort)
        .map(tablet => inscribed(db, tablet)),
      master: inscribed(db, masterOf(db, hall.id)) ?? null,
      maxPageNo: pagesOf(db, hall, type),
      hallType: hall.type,
      name: hall.name,
      type: `${sections[type]} · 供奉 ${all.length} 位`,
    })
  },
  'GET /hall/tablet/search': call => {
    const { db, int, text } = call
    const { hall } = openHall(call, int('hallId'))
    const name = text('name').trim() || refuse('请输入名字')
    const found = db(tablets)
      .where(({ hallId }) => hallId === hall.id)
      .map(tablet => inscribed(db, tablet))
      .filter(tablet => holdsWords(name, [tablet.name]))
    const match = ({ name, type, pageNo, memberId }: Tablet): TabletMatch => {
      const member = db(members, 'read').get(memberId)
      return {
        name,
        type,
        pageNo,
        memberId,
        projectId: hall.projectId,
        generation: member ? generationOf(db, member) : 0,
        village: member?.hometown ?? '',
      }
    }
    return ok(found.slice(0, 50).map(match))
  },
  'POST /hall/tablet/binding': forKeepers('hallId', (call, hall) => {
    const { db, int } = call
    if (hall.type !== HallType.many) refuse('此宗祠不能添加灵位')
    const type = sectionOf(call)
    const pageNo = pageIn(call, 'pageNo', hall, type)
    const sort = int('sort')
    const { first, last } = placesOn(type, pageNo)
    if (sort < first || sort > last) refuse('没有这个灵位')
    if (inSection(db, hall, type).some(row => row.pageNo === pageNo && row.sort === sort))
      refuse('该位置已有灵位')
    const member = db(members).get(int('memberId'))
    if (!member || db(lineages).get(member.clanId)?.projectId !== hall.projectId) refuse('请选择本族族员')
    db(tablets).add({
      hallId: hall.id,
      memberId: member.id,
      name: fullName(member),
      isMaster: 0,
      type,
      pageNo,
      sort,
    })
    return ok()
  }),
  'GET /hall/tablet/unbundle': forUsers(call => {
    const { db, int } = call
    const tablet = db(tablets).get(int('id')) ?? refuse('灵位不存在或已移除')
    editHall(call, tablet.hallId)
    if (tablet.isMaster) refuse('主灵位不能移除')
    db(tablets).remove(row => row === tablet)
    return ok()
  }),
  // The pages behind it move up. One that has no tablet yet was never stored.
  'GET /hall/tablet/delpage': forUsers(call => {
    const { db, int } = call
    const hall = editHall(call, int('hallId'))
    const type = sectionOf(call)
    const page = pageIn(call, 'pageIndex', hall, type)
    if (!type && page === 1) refuse('当前页面不允许删除')
    const rows = new Set(inSection(db, hall, type))
    db(tablets).remove(row => rows.has(row) && row.pageNo === page)
    for (const row of rows) if (row.pageNo > page) row.pageNo--
    return ok()
  }),
} satisfies Operations<Replies>
