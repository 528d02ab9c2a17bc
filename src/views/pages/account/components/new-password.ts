import { isEmpty, isPassword } from '@/utils/check'

export interface NewPasswordForm {
  phone: string
  code: string
  password: string
  confirmPassword: string
}

/** Why a new password cannot be sent. The phone number is looked at by each page itself. */
export function newPasswordFault({ code, password, confirmPassword }: NewPasswordForm): string | undefined {
  if (isEmpty(code)) return '手机验证码不能为空'
  if (isEmpty(password)) return '密码不能为空'
  if (!isPassword(password)) return '请输入6-12位字符的密码'
  if (isEmpty(confirmPassword)) return '确认密码不能为空'
  return password === confirmPassword ? undefined : '两次密码输入不一致'
}
