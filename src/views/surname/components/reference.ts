import { api } from '@/api'
import { usePageLoad } from '@/composables/usePageLoad'
import type { ApiReply, Id } from '@/types/common'
import { $prompt } from '@/utils'
import { NO_ANSWER, refusalOf } from '@/utils/request'

type List<T> = (surnameId: Id) => Promise<ApiReply<T[]>>

async function readList<T>(read: List<T>, surnameId: number) {
  const reply = await read(surnameId).catch(refusalOf)
  if (reply?.msg === 1) return reply.data ?? []
  $prompt.toast(reply?.msbox || NO_ANSWER)
  return []
}

/** A page of what a surname has, and what is recommended beside it. Either list shows without the other. */
const useReference = <T>(own: List<T>, recommended: List<T>) =>
  usePageLoad({
    ids: ['surnameId'],
    load: async ({ surnameId }) => ({
      list: await readList(own, surnameId),
      others: await readList(recommended, surnameId),
    }),
  })

export const useCelebrities = () => useReference(api.surname.celebrity.list, api.surname.celebrity.recommend)
export const useTemples = () => useReference(api.surname.hall.list, api.surname.hall.recommend)
