import { api } from '@/api'
import { useSending } from '@/mixins/sending'
import type { MemorialTarget } from '@/types/sacrifice'
import { $auth, $prompt } from '@/utils'
import { isEmpty } from '@/utils/check'

/** Sends a condolence as it was typed. Says whether it was taken; otherwise the text shall stay. */
export function useCondolence(target: () => MemorialTarget) {
  const [send, sending] = useSending(async (content: string) => {
    if (isEmpty(content)) {
      $prompt.toast('请输入留言内容')
      return false
    }
    const reply = await api.sacrifice.message.add({ ...target(), content })
    if (reply.msg === 1) $prompt.success('留言成功！')
    else $prompt.toast(reply.msbox)
    return reply.msg === 1
  })
  const onSend = async (content: string) => {
    await $auth.check()
    return !!(await send(content))
  }
  return [onSend, sending] as const
}
