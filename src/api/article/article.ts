import type { ApiReply } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /article/content': ApiReply<string>
}

const call = caller<Replies>()

/** Texts that the server keeps under a title. */
export default {
  getDownloadExplain: (title: string) => call('GET /article/content', { type: title }),
}
