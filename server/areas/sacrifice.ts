import type { Replies } from '@/api/sacrifice/sacrifice'
import type { MemorialRow } from '@/types/sacrifice'
import { forUsers, paged, type Operations } from '../base/operations'

const memorials: MemorialRow[] = [
  {
    id: 1,
    memberId: null,
    name: '陈文远',
    photo: '/images/sample/portrait-m-1.png',
    time: 36,
    popularity: 320,
    lifeTime: '颍川陈氏迁漳始祖，勤耕重教，子孙世守其训。',
  },
]

export default {
  'GET /sacrifice/list/favorite': forUsers(call => paged(call, memorials)),
} satisfies Operations<Replies>
