/*
 * Takes course sign-ups from anybody, guests included, and lists them newest first, cut down to
 * the first character of the name and a masked phone number. The sample rows are made from
 * `applicants`; further ones come in through the edit route after its checks.
 */
import type { Replies } from '@/api/find'
import type { CourseSignUp } from '@/types/find'
import { isEmpty, isMobile } from '@/utils/check'
import { phoneHide } from '@/utils/filters'
import { forgetWithAccount } from '../../base/closing'
import { ok, paged, refuse, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { stamp } from '../../base/time'
import { applicants } from './samples'

interface SignUp extends Row, CourseSignUp {
  date: string
}

/**
 * The 24 applicants are seven hours apart: the first is dated 168 hours ago, the last 7.
 * Multiplying from 11 upwards gives at least nine digits, so every phone number has eleven.
 */
export const signUps = table<SignUp>('signUps', () =>
  applicants.map((name, i) => ({
    id: i + 1,
    name,
    phone: `1${3 + (i % 7)}${String((i + 11) * 73_939_133).slice(0, 9)}`,
    province: '福建省',
    city: '漳州市',
    district: '芗城区',
    date: stamp(new Date(Date.now() - (applicants.length - i) * 7 * 60 * 60 * 1000)).slice(0, 10),
  })),
)
// Guests sign up as well, so the number is all that tells whose it is.
forgetWithAccount(({ db, user }) => db(signUps).remove(({ phone }) => phone === user.phone))

export default {
  /** Anybody may read this, so nobody can be recognised in it. */
  'GET /find/order/list': call =>
    paged(
      call,
      [...call.db(signUps).all].reverse().map(({ name, phone, date }) => ({
        name: `${[...name.trim()][0]}**`,
        phone: phoneHide(phone),
        date,
      })),
    ),
  'POST /find/order/edit': ({ db, text }) => {
    const name = text('name')
    const phone = text('phone')
    const province = text('province')
    const city = text('city')
    const district = text('district')
    // `refuse` ends the call, so nothing is stored after a failed check.
    if (isEmpty(name)) refuse('请输入您的姓名')
    if (!isMobile(phone)) refuse('请输入正确的手机号')
    if (isEmpty(province + city + district)) refuse('请选择省市区')
    // No earlier row is looked for: signing up twice with one number leaves two rows.
    db(signUps).add({ name, phone, province, city, district, date: stamp().slice(0, 10) })
    return ok()
  },
} satisfies Operations<Replies>
