import type { Id } from '@/types/common'
import type { ChatMessage, ConversationRecord } from '@/types/message'
import type { ApiReply } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** One-to-one chats. The lists come bare. */
export default {
  getConversations: () => http.get<ConversationRecord[]>('/chat/conversations'),
  getConversation: (userId: Id) => http.get<ChatMessage[]>(path`/chat/conversation?id=${userId}`),
  readMessage: (messageId: Id) => http.get<ApiReply>(path`/chat/readMessage?id=${messageId}`),
  unReadCount: () => http.get<ApiReply<number>>('/chat/unReadCount'),
}
