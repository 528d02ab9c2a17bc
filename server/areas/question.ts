import type { Replies as QuestionReplies } from '@/api/contactCenter/question'
import type { Replies as FeedbackReplies } from '@/api/feedback'
import type { FeedbackForm, FeedbackType } from '@/types/user'
import { forUsers, ok, refuse, type Operations } from '../base/operations'
import { table, type Row } from '../base/records'

const types: FeedbackType[] = ['功能建议', '使用问题', '资料纠错', '账号与支付', '其他'].map((name, i) => ({
  id: i + 1,
  name,
}))

const feedback = table<FeedbackForm & Row & { userId: number }>('feedback')

export default {
  'GET /feedbackType/list': () => ok(types),
  'POST /feedback/add': forUsers(({ db, user, input, int, text }) => {
    if (!types.some(({ id }) => id === int('type'))) refuse('请选择问题类型')
    if (!text('content').trim()) refuse('请输入您的问题或建议')
    db(feedback).add({
      userId: user.id,
      type: int('type'),
      content: text('content').slice(0, 2000),
      name: text('name'),
      phone: text('phone'),
      imgs: Array.isArray(input.imgs) ? input.imgs.slice(0, 9) : [],
    })
    return ok()
  }),
} satisfies Operations<QuestionReplies & FeedbackReplies>
