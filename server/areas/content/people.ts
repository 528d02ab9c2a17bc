/*
 * Lets a user follow, block or report another. Each handler is wrapped in forUsers and writes rows
 * that hold userId, the one who acts, and a second id, the one who is meant. Following switches on
 * and off, blocking only adds, and a report is stored together with its media.
 */
import type { Replies as ContentReplies } from '@/api/content'
import type { Replies as ReportReplies } from '@/api/report'
import { forgetRowsWithAccount } from '../../base/closing'
import { forUsers, ok, refuse, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { sentPictures } from '../../base/uploads'
import { blocked, follow, follows } from './records'

/** Readers follow, block and report the authors of content. */

const reports = table<Row & { userId: number; toUserId: number; content: string; media: unknown }>('reports')
forgetRowsWithAccount(reports)

export default {
  'GET /content/follow/:userId': forUsers(({ db, user, int }) => {
    const otherId = int('userId')
    if (otherId === user.id) refuse('不能关注自己')
    // A second call takes the follow back. Only the first goes through follow, which also notifies
    // the other user.
    const own = db(follows).find(row => row.userId === user.id && row.otherId === otherId)
    if (own) db(follows).remove(row => row === own)
    else follow(db, user.id, otherId)
    return ok()
  }),
  'GET /content/blacklist/add/:userId': forUsers(({ db, user, int }) => {
    const otherId = int('userId')
    if (otherId === user.id) refuse('不能屏蔽自己')
    // Asking twice keeps one row; it doesn't undo the block, as a second follow would.
    if (!db(blocked).find(row => row.userId === user.id && row.otherId === otherId))
      db(blocked).add({ userId: user.id, otherId })
    return ok()
  }),
  'POST /report/add': forUsers(call => {
    const { db, user, int, text, input } = call
    const content = text('content').trim() || refuse('请输入举报说明')
    const media = sentPictures(call, input.media)
    db(reports).add({ userId: user.id, toUserId: int('toUserId'), content, media })
    return ok()
  }),
} satisfies Operations<ContentReplies & ReportReplies>
