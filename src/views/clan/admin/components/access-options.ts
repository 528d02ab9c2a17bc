import { PrivacyType, type AppConfig } from '@/types/project'

type Switch = { [K in keyof AppConfig]: AppConfig[K] extends 0 | 1 ? K : never }[keyof AppConfig]

/** A way into a private family. */
interface Way {
  key: Switch
  label: string
  /** An option of some ways: users who come in by them become members of the family. */
  joins?: { key: Switch; label: string }
}

export const ways: Way[] = [
  { key: 'isScan', label: '允许扫二维码访问家族' },
  {
    key: 'isPassword',
    label: '允许使用密码访问家族',
    joins: { key: 'isAutoJoinForPassword', label: '使用密码访问的用户自动成为家族成员' },
  },
  {
    key: 'isVerifyByRelative',
    label: '允许使用姓名关系验证访问家族',
    joins: { key: 'isAutoJoinForRelative', label: '通过姓名关系验证的用户将自动成为家族成员' },
  },
  {
    key: 'isVerifyByBirth',
    label: '允许使用姓名生日验证访问家族',
    joins: { key: 'isAutoJoinForBirth', label: '通过姓名生日验证的用户将自动成为家族成员' },
  },
]

export const privacies = [
  { value: PrivacyType.open, label: '公开（允许所有用户访问家族）' },
  { value: PrivacyType.closed, label: '隐私（仅允许获得授权用户访问家族）' },
] as const

export const audiences = [
  { value: 1, label: '全部公开' },
  { value: 2, label: '家族成员可查看' },
  { value: 3, label: '仅血亲可查看' },
  { value: 0, label: '全部隐藏' },
] as const

export const editTypes = [
  { value: 0, label: '不允许' },
  { value: 1, label: '允许编辑绑定族员信息' },
  { value: 2, label: '允许编辑绑定族员及血亲信息' },
] as const

/** Turns a switch. A way in that is closed takes its option along, which does not return by itself. */
export function turn(config: AppConfig, key: Switch, on: boolean) {
  config[key] = on ? 1 : 0
  const joins = ways.find(way => way.key === key)?.joins
  if (joins && !on) config[joins.key] = 0
}
