import type { Replies as AgentReplies } from '@/api/agent'
import type { Replies as User2Replies } from '@/api/memberCenter/user2'
import type { Replies as UserReplies } from '@/api/user'
import { ContentStatus, ContentType } from '@/types/content'
import { GUEST_ID, type BaseInfo } from '@/types/user'
import { CouponStatus } from '@/types/wallet'
import { isPassword } from '@/utils/check'
import {
  accounts,
  addAccount,
  endSessions,
  hashPassword,
  passwordFits,
  signIn,
  userRecord,
  type Account,
} from '../../base/accounts'
import { closeAccount, needSettled } from '../../base/closing'
import { couponRecord, coupons } from '../../base/coupons'
import { rebased, refuseOnce, withOriginal, type Labels } from '../../base/edits'
import { guess } from '../../base/guesses'
import { notices } from '../../base/notify'
import { forUsers, needVoice, ok, refuse, type Call, type Operations } from '../../base/operations'
import { forPayers, settleAllOf } from '../../base/payment'
import { openCodes, sendCode, useCode } from '../../base/smsCodes'
import { surnameNamed } from '../../base/surnames'
import { sentFile } from '../../base/uploads'
import { adoptTickets, changePhone, roleIn } from '../../family/access'
import { decidedUnseen, goBy } from '../../family/corrections'
import { identityOf } from '../../family/identity'
import { adoptInquiries } from '../../naming/records'
import { hasNewLetters } from './chat'
import { collectors } from '../clan/collect/records'
import { contents, follows } from '../content/records'
import { hongbaoLeft } from './hongbao/records'
import { needNoVisitors } from '../sacrifice/removal'
import { frameOf } from './userAvatar'
import { levelOf } from './userGrowLevel'

const byPhone = ({ db }: Call, phone: string) =>
  db(accounts).find(row => row.id !== GUEST_ID && row.phone === phone)

/** An account's password, as somebody in one place tries it. */
const lockOf = ({ sender }: Call, phone: string) => `account ${phone} from ${sender}`

/** By account, the password before its last change. Whoever had no answer to that sends both again. */
const former = new WeakMap<Account, Pick<Account, 'password'>>()

function checkPassword(password: string) {
  if (!isPassword(password)) refuse('请输入6-12位字符的密码')
}

/** The user's profile as its form has it. */
const formOf = ({ profile, photo, nickName }: Account) => ({ ...profile, photo, nickName })

const labels: Labels<ReturnType<typeof formOf>> = {
  photo: '头像',
  nickName: '昵称',
  firstName: '姓氏',
  realName: '名字',
  birthDay: '出生日期',
  province: '所在地',
  city: '所在地',
  district: '所在地',
  address: '详细地址',
}

function baseInfo({ db, user }: Call): BaseInfo {
  const mine = db(coupons)
    .where(row => row.userId === user.id)
    .map(couponRecord)
    .filter(({ status }) => status.value === CouponStatus.usable)
  return {
    ...withOriginal(formOf(user)),
    id: user.id,
    phone: user.phone,
    avatarBox: frameOf(user),
    avatarId: user.dress.userAvatar.worn || null,
    postCount: db(contents).where(
      row =>
        row.userId === user.id &&
        row.contentType === ContentType.post &&
        row.status === ContentStatus.published,
    ).length,
    fansCount: db(follows).where(row => row.otherId === user.id).length,
    followCount: db(follows).where(row => row.userId === user.id).length,
    coin: user.balance / 100,
    hongbao: hongbaoLeft(db, user.id),
    point: user.point,
    coupon: {
      total: mine.length,
      new: mine.filter(({ isNew }) => isNew).length,
      soonExpired: mine.filter(({ isSoonExpired }) => isSoonExpired).length,
    },
    isNotice:
      hasNewLetters({ db, user }) ||
      !!db(notices).find(row => row.userId === user.id && !row.isRead) ||
      decidedUnseen(db, user) > 0,
    isBook: false,
    ...levelOf(user.growth),
  }
}

/** The computers that show a code to be read by a signed-in phone; the code names the waiting sign-in. */
const scanCode = /^[\w-]{6,64}$/

/** The app asks for this at its start. */
function currentUser(call: Call) {
  const { db, user, token } = call
  settleAllOf(call, user)
  return ok({ ...userRecord(user, token), ...identityOf(db, user) })
}
const current = forUsers(currentUser)
function enter(call: Call, account: Account) {
  const { db, token, signedIn } = call
  if (!signedIn) {
    adoptInquiries(db, token, account.id)
    adoptTickets(db, token, account.id)
  }
  settleAllOf(call, account)
  return { ...signIn(db, account), ...identityOf(db, account) }
}

/** Refuses once to close an account with coins in it: nobody can pay them out. */
function needNoCoins(call: Call) {
  const coins = call.user.balance / 100
  if (coins)
    refuseOnce(call, 'close account', `您还有${coins}谱币，注销后无法退回。如仍要注销，请再点一次“注销”。`)
}

const publicProfile = ({ id, nickName, photo }: Account) => ({ id, nickName, photo })

export default {
  'POST /user/platform': () => ok(),
  'GET /agent/join': forUsers(() => ok()),

  'GET /login/guest': ({ db }) => signIn(db, db(accounts).get(GUEST_ID)!),
  'POST /login/account': call => {
    // Wrong tries are remembered by it, and anybody can make them.
    const phone = call.limited('phone', 20)
    const account = guess(call, lockOf(call, phone), () => {
      const found = byPhone(call, phone)
      return found && passwordFits(found, call.text('password')) && found
    })
    return enter(call, account ?? refuse('手机号或密码错误'))
  },
  // A number that nobody has yet opens an account; a password beside the code becomes the account's own.
  'POST /login/phone': call => {
    const phone = call.text('phone')
    const password = call.text('password')
    if (password) checkPassword(password)
    if (password !== call.text('confirmPassword')) refuse('两次密码输入不一致')
    useCode(call, phone, call.text('code'))
    const account = byPhone(call, phone) ?? addAccount(call.db, phone)
    if (password) {
      account.password = hashPassword(password)
      endSessions(call.db, account.id)
    }
    return enter(call, account)
  },
  'GET /sms/:phone': call => {
    sendCode(call, call.text('phone'))
    return ok()
  },
  'GET /dev-console/sms': call => openCodes(call).map(({ phone, code }) => ({ phone, code })),
  'GET /login/scan': forUsers(call =>
    scanCode.test(call.text('code')) ? ok() : refuse('二维码已失效，请刷新后重试'),
  ),
  'GET /user/login/debug': () => refuse('调试码无效'),

  'GET /user/check/user': current,
  'POST /user/check/user': current,
  'GET /user/bind/v2/change': forUsers(call => {
    const projectId = call.int('projectId')
    if (!roleIn(call.db, call.user.id, projectId)) refuse('您不是该家族的成员')
    goBy(call.db, call.user, projectId)
    return currentUser(call)
  }),
  'POST /user/change/phone': forUsers(call => {
    const phone = call.text('phone')
    if (call.text('oldPhone') !== call.user.phone) refuse('原号码与绑定号码不一致！')
    if (byPhone(call, phone)) refuse('该手机号已被其他账号绑定')
    useCode(call, phone, call.text('code'))
    changePhone(call.db, call.user, phone)
    for (const collector of call.db(collectors).where(({ userId }) => userId === call.user.id))
      collector.phone = phone
    return ok()
  }),
  'POST /login/password/change': forUsers(call => {
    const { db, user, text, token } = call
    if (!user.password) refuse('您还没有设置过密码，请退出登录后用“忘记密码”设置')
    const oldPassword = text('oldPassword')
    const newPassword = text('newPassword')
    const before = former.get(user)
    const isRepeated = () =>
      !!before && passwordFits(before, oldPassword) && passwordFits(user, newPassword) && 'repeated'
    const proven = guess(
      call,
      lockOf(call, user.phone),
      () => passwordFits(user, oldPassword) || isRepeated(),
    )
    if (!proven) refuse('原密码错误')
    // Other phones may have signed in with the new one since, and stay so.
    if (proven === 'repeated') return ok()
    checkPassword(newPassword)
    former.set(user, { password: user.password })
    user.password = hashPassword(newPassword)
    endSessions(db, user.id, token)
    return ok()
  }),
  'POST /login/logout/:code': forUsers(call => {
    needSettled(call)
    needNoCoins(call)
    needNoVisitors(call)
    useCode(call, call.user.phone, call.text('code'))
    closeAccount(call)
    return ok()
  }),

  'GET /user/baseInfo': forPayers(call => ok(baseInfo(call))),
  'POST /user/detail/save': forUsers(call => {
    const { user } = call
    const { text, limited } = rebased(call, formOf(user), labels)
    const nickName = limited('nickName', 25) || refuse('请输入昵称')
    // The nickname stands beside everything that the user has written.
    if (nickName !== user.nickName) needVoice(call)
    const photo = sentFile(call, text('photo'), [user.photo])
    const isNew = !!photo && photo !== user.photo
    // Some of the app's own pictures are sold as avatars.
    if (isNew && !photo.startsWith('/uploads/')) refuse('图片地址无效，请重新上传')
    user.nickName = nickName
    if (isNew) {
      user.photo = user.ownPhoto = photo
      user.dress.userAvatar.worn = 0
    }
    user.profile = {
      firstName: limited('firstName', 5),
      realName: limited('realName', 25),
      sex: text('sex') === '女' ? '女' : '男',
      birthDay: text('birthDay'),
      province: text('province'),
      city: text('city'),
      district: text('district'),
      address: text('address'),
    }
    return ok()
  }),
  'POST /user/default-page/:value': forUsers(call => {
    call.user.defaultPage = call.int('value') === 0 ? 0 : 1
    return ok()
  }),
  'GET /user/first-name': forUsers(call => {
    call.user.profile.firstName = surnameNamed(call.text('firstName'))?.name ?? refuse('暂未收录该姓氏')
    return ok()
  }),
  'GET /user/first-name/count': ({ db }) => ok(128_600 + db(accounts).all.length),
  // The app asks about its own user. Nobody else is told.
  'GET /user/is-publish-lock/:id': ({ user }) => ok(!!user.isMuted),
  'GET /user/detail': forUsers(({ db, int }) =>
    ok(publicProfile(db(accounts).get(int('id')) ?? refuse('用户不存在'))),
  ),
} satisfies Operations<
  AgentReplies & User2Replies & UserReplies,
  'POST /user/platform' | 'GET /dev-console/sms'
>
