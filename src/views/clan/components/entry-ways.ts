import type { FamilyDetails } from '@/types/project'

export type Way = 'edit' | 'enter' | 'password' | 'join' | 'verify'

export interface WayButton {
  way: Way
  label: string
  isOutlined: boolean
  /** In rpx. */
  width: number
}

const WHOLE = 690
const HALF = 335
const SMALL = 180

/** The buttons of a family's page: the way in, or else those ways that the family has opened. */
export function waysInto({ isCanView, permissions, appConfig }: FamilyDetails): WayButton[] {
  if (isCanView) {
    const isEditor = !!permissions.projectTranEdit
    const enter: WayButton = {
      way: 'enter',
      label: '进入家族',
      isOutlined: false,
      width: isEditor ? HALF : WHOLE,
    }
    return isEditor ? [{ way: 'edit', label: '编辑信息', isOutlined: true, width: HALF }, enter] : [enter]
  }
  const { isPassword, isJoinRequest, isVerifyByBirth, isVerifyByRelative } = appConfig
  const open = [
    isPassword === 1 && { way: 'password' as const, label: '密码访问' },
    isJoinRequest === 1 && { way: 'join' as const, label: '申请加入' },
    (isVerifyByBirth === 1 || isVerifyByRelative === 1) && { way: 'verify' as const, label: '族员验证' },
  ].filter(way => !!way)
  // The last one is the easiest for relatives, and gets the room that the others leave.
  const rest = [WHOLE, 490, 270][open.length - 1] ?? WHOLE
  return open.map((way, i) => {
    const isLast = i === open.length - 1
    return { ...way, isOutlined: !isLast, width: isLast ? rest : SMALL }
  })
}
