import type { ApiReply } from '@/types/common'
import type { FeedbackForm, FeedbackType, QuestionRecord, QuestionVote } from '@/types/user'
import { httpWrapper as http, path } from '@/utils/request'

const open = { auth: false }

/** The help desk. */
export default {
  getList: (refresh = false) =>
    http.get<ApiReply<QuestionRecord[]>>(path`question/list?refresh=${refresh}`, null, open),
  questionSearch: (keyword: string) =>
    http.get<ApiReply<QuestionRecord | null>>(path`question/search?kw=${keyword}`, null, open),
  feedbackTypeList: () => http.get<ApiReply<FeedbackType[]>>('feedbackType/list'),
  questionFeedbackAdd: (form: FeedbackForm) => http.post<ApiReply>('feedback/add', form),
  setQuestionGoodOrSad: (vote: QuestionVote) =>
    http.post<ApiReply>('question/setQuestionGoodOrSad', vote, open),
}
