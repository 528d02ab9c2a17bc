import type { Replies } from '@/api/sacrifice/sacrifice'
import type { MemorialMessage } from '@/types/sacrifice'
import { DAY } from '@/utils/time'
import { forgetRowsWithAccount } from '../../base/closing'
import { forUsers, needVoice, ok, paged, refuse, type Operations } from '../../base/operations'
import { table, type Database, type Row } from '../../base/records'
import { friendlyTime, stamp } from '../../base/time'
import { visitor } from './offerings'
import { familyAt, openPlace, type Place } from './places'

interface Message extends Row {
  place: Place
  userId: number
  content: string
  createTime: string
}

const LONGEST = 500

const written: [place: Place, userId: number, content: string][] = [
  ['memorial-11', 4, '阿公，老厝的屋顶补好了，下雨天不再漏水。您种的那棵龙眼树，今年结得特别甜。'],
  ['memorial-11', 6, '爸，孩子考上师范了。您常说教书是积德的事，他记住了。'],
  ['memorial-11', 2, '伯父教我写的第一个字是“陈”。这个字我写了五十年，还是没有您写得稳。'],
  ['memorial-11', 9, '清明回不来，托人带了您爱吃的润饼。愿您在那边一切安好。'],
  ['memorial-11', 5, '族谱续到第十四世了，您当年抄的那本手稿，一个字都没有丢。'],
  ['memorial-11', 8, '没有见过您，可是爸爸讲起您的时候，总是笑着的。'],
  ['memorial-11', 4, '今天修好了您的收音机，还能听到芗剧。'],
  ['memorial-11', 3, '整理旧信，见您一九六二年写给乡亲的借粮条，每一笔都还清了。敬佩。'],
  ['memorial-11', 2, '中秋的月亮很圆，家里给您留了位子。'],
  ['memorial-11', 6, '您留下的竹椅，还放在廊下，谁坐都舍不得换。'],
  ['memorial-11', 12, '外公外婆常说起您帮他们家盖屋的事，晚辈代他们谢谢您。'],
  ['memorial-11', 4, '阿公，曾孙会叫人了，第一声叫的是“太公”。'],
  ['memorial-12', 2, '伯母，您腌的咸菜，我们照着做，总差一点味道。'],
  ['memorial-12', 4, '阿嬷，冬至的汤圆搓好了，红的白的都有。'],
  ['memorial-13', 5, '先祖手植的榕树，如今三个人才抱得过来。'],
  ['tomb-11', 4, '今日扫墓，草已除净，碑也擦过了。'],
  ['memorial-21', 2, '林老师，我一直记得写信。'],
  ['hall-1', 3, '冬祭已毕，各房子孙到了一百二十六人。'],
  ['hall-1', 4, '从槟城回来，第一件事就是来祠堂上香。'],
  ['hall-1', 2, '正厅的梁木重新上了漆，先人在上，福泽绵长。'],
]

/** Some days ago, when people are awake. */
function daytime(days: number, i: number) {
  const day = new Date(Date.now() - days * 2 * DAY)
  day.setHours(7 + ((i * 5) % 14), (i * 17) % 60)
  return stamp(day)
}

export const messages = table<Message>('memorialMessages', () =>
  written.map(([place, userId, content], i) => ({
    id: i + 1,
    place,
    userId,
    content,
    createTime: daytime(written.length - i, i),
  })),
)
forgetRowsWithAccount(messages)

/** Deletes what was said at places that are deleted themselves. */
export const dropMessages = (db: Database, ...places: Place[]) =>
  db(messages).remove(({ place }) => places.includes(place))

export default {
  'GET /sacrifice/message/list': call => {
    const { db, user, signedIn } = call
    const place = openPlace(call)
    return paged(
      call,
      db(messages)
        .where(row => row.place === place)
        .toReversed()
        .map(({ id, userId, content, createTime }): MemorialMessage => {
          const { photo, memberName, nickName } = visitor(db, userId, familyAt(db, place))
          const isMine = signedIn && userId === user.id
          return { id, photo, memberName, nickName, content, createTime: friendlyTime(createTime), isMine }
        }),
    )
  },
  'POST /sacrifice/message/add': forUsers(call => {
    const { db, user, text } = call
    const place = openPlace(call)
    const content = text('content')
    needVoice(call)
    if (!content.trim()) refuse('请输入留言内容')
    if ([...content].length > LONGEST) refuse(`留言不能超过${LONGEST}字`)
    db(messages).add({ place, userId: user.id, content, createTime: stamp() })
    return ok()
  }),
  'POST /sacrifice/message/delete/:id': forUsers(({ db, user, int }) => {
    const found = db(messages).get(int('id')) ?? refuse('留言不存在或已删除')
    if (found.userId !== user.id) refuse('只能删除自己的留言', 405)
    db(messages).remove(row => row === found)
    return ok()
  }),
} satisfies Operations<Replies>
