import type { Replies } from '@/api/user'
import { MessageType } from '@/types/message'
import type { FriendRecord } from '@/types/user'
import { accounts } from '../../base/accounts'
import { notify } from '../../base/notify'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { seedOnce } from '../../base/records'
import { day } from '../../base/time'
import { people } from '../../sample/people'
import { follow, follows } from '../content/records'

seedOnce('notices: new followers', db => {
  for (const { id } of [people.wuLihua, people.huangMeiling])
    notify(db, people.chenXiaolan.id, {
      type: MessageType.follower,
      operateId: id,
      createTime: `${day(-1)} 21:0${id % 10}:00`,
    })
})

const isFollowing = ({ db }: Call, userId: number, otherId: number) =>
  !!db(follows).find(row => row.userId === userId && row.otherId === otherId)

/** The users whom the caller follows, or who follow the caller. Closed accounts are left out. */
const list = (from: 'userId' | 'otherId', to: 'userId' | 'otherId') =>
  forUsers(call =>
    ok(
      call
        .db(follows)
        .where(row => row[from] === call.user.id)
        .map(row => call.db(accounts).get(row[to]))
        .filter(account => account !== undefined)
        .map(({ id, photo, nickName }): FriendRecord => ({
          id,
          photo,
          nickName,
          friend: isFollowing(call, call.user.id, id),
        })),
    ),
  )

export default {
  'GET /user/friend/list': list('userId', 'otherId'),
  'GET /user/friend/fans': list('otherId', 'userId'),
  'GET /user/friend/attention/:userId': forUsers(call => {
    const { db, user, int } = call
    const otherId = int('userId')
    if (otherId === user.id || !db(accounts).get(otherId)) refuse('用户不存在')
    if (!isFollowing(call, user.id, otherId)) follow(db, user.id, otherId)
    return ok()
  }),
  'GET /user/friend/delete/:userId': forUsers(({ db, user, int }) => {
    db(follows).remove(row => row.userId === user.id && row.otherId === int('userId'))
    return ok()
  }),
  'GET /user/friend/fans-delete/:userId': forUsers(({ db, user, int }) => {
    db(follows).remove(row => row.userId === int('userId') && row.otherId === user.id)
    return ok()
  }),
} satisfies Operations<Replies>
