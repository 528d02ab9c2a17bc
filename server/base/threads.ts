import { limitedText, needVoice, refuse, type Call } from './operations'
import { stamp } from './time'

/** A comment, or an answer below one. */
interface Said {
  id: number
  parentId: number | null
}

/** The comments with their answers below them, the newest at the top. */
export const threadsOf = <T extends Said>(all: T[]): (T & { children?: T[] | null })[] =>
  all
    .filter(({ parentId }) => !parentId)
    .reverse()
    .map(comment => {
      const children = all.filter(({ parentId }) => parentId === comment.id)
      return children.length ? { ...comment, children } : comment
    })

/** A comment as it was sent. `open` gives the one that it answers, or refuses; an answer to an answer stands beside that. */
export function sentComment(call: Call, open: (id: number) => Said) {
  needVoice(call)
  const content = limitedText(call.text('content'), 1000) || refuse('请输入评论内容')
  const parent = call.int('parentId') ? open(call.int('parentId')) : null
  return {
    userId: call.user.id,
    parentId: parent && (parent.parentId ?? parent.id),
    content,
    createTime: stamp(),
  }
}
