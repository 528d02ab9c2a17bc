/*
 * Reads one-to-one chats and their unread count through `call`, where the route string that a
 * method passes also picks its reply type from `Replies`.
 */
import type { ApiRefusal, ApiReply, Id } from '@/types/common'
import type { ChatMessage, ConversationRecord } from '@/types/message'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /chat/conversations': ConversationRecord[] | ApiRefusal
  'GET /chat/conversation': ChatMessage[] | ApiRefusal
  'GET /chat/readMessage': ApiReply
  'GET /chat/unReadCount': ApiReply<number>
}

const call = caller<Replies>()

/** One-to-one chats. The lists come bare: test them with `accepted`. */
export default {
  getConversations: () => call('GET /chat/conversations'),
  getConversation: (userId: Id) => call('GET /chat/conversation', { id: userId }),
  // The `id` here is a message's, whereas `getConversation` sends the other user's under the same
  // name.
  readMessage: (messageId: Id) => call('GET /chat/readMessage', { id: messageId }),
  unReadCount: () => call('GET /chat/unReadCount'),
}
