import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import type { MemorialTarget } from '@/types/sacrifice'
import { $prompt } from '@/utils'
import { isEmpty } from '@/utils/check'
import { newForm } from '@/utils/newForm'
import { dataOf } from '@/utils/reply'

/** Sends a condolence as it was typed. Says whether it was taken; otherwise the text shall stay. */
export function useCondolence(target: () => MemorialTarget) {
  let line = newForm({})
  return useSending(
    async (content: string) => {
      if (isEmpty(content)) {
        $prompt.toast('请输入留言内容')
        return false
      }
      dataOf(await api.sacrifice.message.add({ ...target(), ...line, content }))
      line = newForm({})
      $prompt.success('留言成功！')
      return true
    },
    { signedIn: true },
  )
}
