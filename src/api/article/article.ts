import type { ApiReply } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** Texts that the server keeps under a title. */
export default {
  getDownloadExplain: (title: string) => http.get<ApiReply<string>>(path`article/content?type=${title}`),
}
