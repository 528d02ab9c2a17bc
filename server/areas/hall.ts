/*
 * Gives signed-in users a paged list of favourite halls, which is the same two fixed sample rows
 * for everyone; nothing is stored.
 */
import type { Replies } from '@/api/hall'
import type { HallRow } from '@/types/hall'
import { forUsers, paged, type Operations } from '../base/operations'

const halls: HallRow[] = [
  {
    id: 1,
    name: '颍川陈氏宗祠',
    image: '/images/sample/scene-3.png',
    type: '宗祠',
    popularity: 1286,
    viewCount: 5320,
  },
  {
    id: 2,
    name: '漳州陈氏家庙',
    image: '/images/sample/scene-7.png',
    type: '家庙',
    popularity: 642,
    viewCount: 2104,
  },
]

export default {
  'GET /hall/favorite/list': forUsers(call => paged(call, halls)),
} satisfies Operations<Replies>
