import { computed, onScopeDispose, ref } from 'vue'
import { api } from '@/api'
import { isEmpty, isMobile } from '@/utils/check'
import { $prompt } from '@/utils/prompt'
import { useSending } from './useSending'

const WAIT = 60

/** The checks of the pages on which the user types the number. */
export function typedPhone(phone: string): string | undefined {
  if (isEmpty(phone)) $prompt.toast('手机号不能为空！')
  else if (!isMobile(phone)) $prompt.toast('请填写正确的手机号！')
  else return phone
  return undefined
}

/**
 * The button that sends a code by SMS, and the wait until it may send another.
 * `numberToUse` gives the number, or tells the user why there is none.
 */
export function useSmsCode(numberToUse: () => string | undefined) {
  const left = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined

  function wait() {
    const end = Date.now() + WAIT * 1000
    left.value = WAIT
    timer = setInterval(() => {
      // The phone may have slept meanwhile.
      left.value = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (!left.value) clearInterval(timer)
    }, 1000)
  }
  onScopeDispose(() => clearInterval(timer))

  const [send, sending] = useSending(async (phone: string) => {
    const reply = await api.user.sendCode(phone)
    if (reply.msg !== 1) return $prompt.toast('发送失败')
    wait()
    $prompt.toast('发送成功')
  })

  async function sendCode() {
    if (left.value || sending.value) return
    const phone = numberToUse()
    if (phone) await send(phone)
  }

  return {
    /** The button's label: the seconds left, or what it does. */
    countdown: computed(() => (left.value ? String(left.value) : '获取验证码')),
    isCodeChange: computed(() => left.value > 0),
    sending,
    sendCode,
  }
}
