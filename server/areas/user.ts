import { accounts, GUEST_ID, passwordFits, signIn, userRecord } from '../base/accounts'
import { forUsers, ok, refuse, type Operations } from '../base/operations'

const MESSAGE_TYPES = 10

export default {
  'POST /user/platform': () => ok(),
  'GET /agent/join': forUsers(() => ok()),
  'GET /login/guest': ({ db }) => signIn(db, db(accounts).get(GUEST_ID)!),
  'POST /login/account': call => {
    const account = call.db(accounts).find(row => row.phone === call.text('phone') && row.id !== GUEST_ID)
    if (!account || !passwordFits(account, call.text('password'))) refuse('手机号或密码错误')
    return signIn(call.db, account)
  },
  'GET /user/check/user': forUsers(call => ok(userRecord(call.user, call.token))),
  'POST /user/check/user': forUsers(call => ok(userRecord(call.user, call.token))),
  'POST /user/default-page/:value': forUsers(call => {
    call.user.defaultPage = call.int('value') === 0 ? 0 : 1
    return ok()
  }),
  'GET /user/message/count': () =>
    ok(Array.from({ length: MESSAGE_TYPES }, (_, i) => ({ type: i + 1, unread: 0 }))),
} satisfies Operations
