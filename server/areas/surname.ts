import type { Replies } from '@/api/surname'
import type { SurnameGroup } from '@/types/surname'
import { ok, type Operations } from '../base/operations'
import { surnames } from '../base/surnames'

export default {
  'GET /surname/v2/group-list': call => {
    const groups: SurnameGroup[] = []
    for (const { id, name, letter } of surnames) {
      if (!name.includes(call.text('name'))) continue
      if (groups.at(-1)?.letter !== letter) groups.push({ letter, list: [] })
      groups.at(-1)!.list.push({ id, name, isNew: false })
    }
    return ok(groups)
  },
  // The server has no surname halls yet; without one the app shows its other pages.
  'GET /surname/v3/check': () => ok(null),
} satisfies Operations<Replies>
