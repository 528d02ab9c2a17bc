import type { Replies } from '@/api/clan'
import type { MemberPickGroup } from '@/types/member'
import { groupBy } from '../../base/groups'
import { ok, paged, type Operations } from '../../base/operations'
import { holdsWords } from '../../base/search'
import { openLineage } from '../../family/access'
import { datesFor, fullName, lifeText } from '../../family/views'

export default {
  // A generation may go on in the next page.
  'GET /clanCircle/member-list': call => {
    const { int, text } = call
    const access = openLineage(call, int('clanId'))
    const { tree } = access
    const down = text('order') === 'descending' ? -1 : 1
    const found = tree.members
      .filter(({ status }) => !text('status') || status === int('status'))
      .filter(member => holdsWords(text('query'), [fullName(member)]))
      .sort((a, b) => down * (tree.generation(a) - tree.generation(b)))
    const { data } = paged(call, found)
    const groups = groupBy(data.list, member => tree.generation(member))
    return ok({
      ...data,
      list: groups.map(([generation, list]): MemberPickGroup => ({
        groupId: generation,
        groupName: `第${generation}世`,
        list: list.map(member => ({
          id: member.id,
          name: fullName(member),
          avatar: member.photo ?? '',
          sex: member.sex,
          ...datesFor(access, member),
          lifeTime: lifeText(access, member),
        })),
      })),
    })
  },
} satisfies Operations<Replies>
