import type { ApiReply } from '@/types/common'
import type { FeedbackForm, FeedbackType, QuestionRecord, QuestionVote } from '@/types/user'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /question/list': ApiReply<QuestionRecord[]>
  'GET /question/search': ApiReply<QuestionRecord | null>
  'GET /feedbackType/list': ApiReply<FeedbackType[]>
  'POST /feedback/add': ApiReply
  'POST /question/setQuestionGoodOrSad': ApiReply
}

const call = caller<Replies>()

const open = { auth: false }

/** The help desk. */
export default {
  getList: (refresh = false) => call('GET /question/list', { refresh }, open),
  questionSearch: (keyword: string) => call('GET /question/search', { kw: keyword }, open),
  feedbackTypeList: () => call('GET /feedbackType/list'),
  questionFeedbackAdd: (form: FeedbackForm) => call('POST /feedback/add', form),
  setQuestionGoodOrSad: (vote: QuestionVote) => call('POST /question/setQuestionGoodOrSad', vote, open),
}
