import type { ApiRefusal, ApiReply, Id } from '@/types/common'
import type { ChatMessage, ConversationRecord } from '@/types/message'
import { httpWrapper as http, path } from '@/utils/request'

/** One-to-one chats. The lists come bare: test them with `accepted`. */
export default {
  getConversations: () => http.get<ConversationRecord[] | ApiRefusal>('/chat/conversations'),
  getConversation: (userId: Id) =>
    http.get<ChatMessage[] | ApiRefusal>(path`/chat/conversation?id=${userId}`),
  readMessage: (messageId: Id) => http.get<ApiReply>(path`/chat/readMessage?id=${messageId}`),
  unReadCount: () => http.get<ApiReply<number>>('/chat/unReadCount'),
}
