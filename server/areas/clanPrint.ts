import type { Replies } from '@/api/clanPrint'
import type { FavoriteBook } from '@/types/book'
import { forUsers, ok, type Operations } from '../base/operations'

const favourites: FavoriteBook[] = [
  {
    id: 1,
    projectId: 1,
    header: '颍川陈氏族谱',
    volume: '卷一',
    hall: '颍川堂',
    editor: '陈文渊',
    pageCount: 268,
    format: '欧式',
  },
]

export default {
  'GET /clan-print/v3/sample/favorite/list': forUsers(() => ok(favourites)),
} satisfies Operations<Replies>
