import { computed, nextTick, reactive, ref } from 'vue'
import { api } from '@/api'
import { toBackHome } from '@/composables/actions'
import { pickFrom } from '@/composables/pickFrom'
import { useEvent } from '@/composables/useEvent'
import { useFamilyPage } from '@/composables/useFamilyPage'
import { Ended } from '@/composables/usePageLoad'
import { useShare } from '@/composables/useShare'
import { useShown } from '@/composables/useShown'
import type { ClanRecord } from '@/types/clan'
import type { MemberSearchResult, TreeContext } from '@/types/member'
import type { ProjectAccess } from '@/types/project'
import { $cache, $prompt } from '@/utils'
import { latestOnly } from '@/utils/latest'
import { dataOf, listOf } from '@/utils/reply'
import type { TreeQuery } from './tree-query'

type MemberPick = Pick<MemberSearchResult, 'id' | 'clanId'>

const GUEST_DAYS = 7

/**
 * A page that shows one lineage of a family, and the ways to another one: the switcher, the member search and the menu's
 * shortcuts. The lineage last chosen with the switcher is kept under `lastKey` for the family's next opening.
 */
export function useTreeContext(
  lastKey: 'clan-tree-last' | 'clan-preview-last',
  ids: (query: Record<string, string>) => TreeQuery | null,
) {
  const { share } = useShare()
  const shown = useShown()
  /** The member to show; 0 asks for nothing. */
  const memberId = ref(0)

  const page = useFamilyPage({
    ids,
    async load(family, opened) {
      // A shared link lets its readers in for some days.
      if (opened.isShare && (await api.project.admit(family, GUEST_DAYS)).msg !== 1)
        throw new Ended(refuseGuest)
      const wanted = await withLineage(family, opened)
      const first =
        (await getLast(family, wanted)) ??
        dataOf(await api.clanMember.context(wanted.clanId ? { ...family, clanId: wanted.clanId } : family))
      const context = opened.isWork ? await toWork(first) : first
      void saveBrowseHistory(family)
      memberId.value = firstMember(context, wanted.memberId)
      setShare(context)
      return context
    },
    // The user goes on to other lineages.
    once: true,
  })

  async function refuseGuest() {
    await $prompt.modal('您无权限查看该族谱', false)
    toBackHome()
  }

  const firstMember = (context: TreeContext, wanted = 0) =>
    wanted || context.firstTeamMemberId || context.mainMemberId

  function setShare({ project }: TreeContext) {
    share.title = `邀请你查看族谱-${project.name}`
    share.path = `/clan/tree/index?projectId=${project.id}&share=share`
  }

  /** A member without its lineage is sought: in another one, a child would be filed with the wrong relatives. */
  async function withLineage({ projectId }: ProjectAccess, opened: TreeQuery): Promise<TreeQuery> {
    const { clanId, memberId } = opened
    if (!memberId || clanId) return opened
    const reply = await api.user.userAndMemberDetails(projectId, null, memberId)
    const member = reply.msg === 1 ? reply.data.member : undefined
    return member ? { ...opened, clanId: member.clanId } : { ...opened, memberId: 0 }
  }

  /** The family's last lineage. One that is gone, or closed to the user, is forgotten. */
  async function getLast(family: ProjectAccess, { projectId, clanId, memberId }: TreeQuery) {
    const last = $cache.get<ProjectAccess>(lastKey)
    // A link to a lineage without its family, or to a member of a certain lineage, leads there.
    if (!last || Number(last.projectId) !== projectId || (clanId && memberId)) return undefined
    const reply = await api.clanMember.context({ ...family, clanId: last.clanId })
    if (reply.msg === 1) return reply.data
    $cache.remove(lastKey)
    return undefined
  }

  /** Members are entered where the user may do so. The server lists such a lineage first. */
  async function toWork(context: TreeContext): Promise<TreeContext> {
    const projectId = context.project.id
    if (context.permission.projectEditMember) return context
    const [first] = listOf(await api.project.lineages({ projectId }))
    if (!first || first.id === context.clan.id) return context
    return dataOf(await api.clanMember.context({ projectId, clanId: first.id }))
  }

  async function saveBrowseHistory(family: ProjectAccess) {
    const reply = await api.project.visit(family)
    if (reply.msg !== 1) $prompt.toast(reply.msbox)
  }

  /** Shows a member anew, also the one that is already shown. */
  async function toMember(id: number) {
    memberId.value = 0
    await nextTick()
    memberId.value = id
  }

  const changes = latestOnly()
  /** Resolves with whether the lineage is now shown; not when another one was asked for meanwhile. */
  async function toLineage(clanId: number, member = 0): Promise<boolean> {
    const isLatest = changes.begin()
    const reply = await api.clanMember.context({ projectId: page.data.project.id, clanId })
    if (!isLatest()) return false
    if (reply.msg !== 1) {
      await shown()
      await $prompt.error(reply.msbox)
      return false
    }
    const again = page.data.clan.id === reply.data.clan.id
    page.data = reactive(reply.data)
    const id = firstMember(reply.data, member)
    if (again) await toMember(id)
    else memberId.value = id
    return true
  }

  useEvent('clan-update-back', async () => {
    if (page.state !== 'ready') return
    const { project, clan } = page.data
    const reply = await api.clanMember.context({ projectId: project.id, clanId: clan.id })
    if (reply.msg === 1 && page.data.clan.id === clan.id) page.data = reactive(reply.data)
  })

  // The one that the family opens with takes its place.
  useEvent('clan-deleted', id => {
    if (page.state === 'ready' && page.data.clan.id === id) void toLineage(0)
  })

  async function onChangeClan(clan: Pick<ClanRecord, 'id'>) {
    const projectId = page.data.project.id
    if (await toLineage(clan.id)) $cache.set(lastKey, { projectId, clanId: clan.id })
  }

  const onSearchBack = ({ id, clanId }: MemberPick) =>
    clanId === page.data.clan.id ? toMember(id) : toLineage(clanId, id)

  /** Lets the user pick a member. Left without a pick, the search changes nothing. */
  async function bindSearch() {
    const { project, clan } = page.data
    const url = `/clan/member/select?projectId=${project.id}&clanId=${clan.id}`
    const member = await pickFrom(url, 'clan-member-selected')
    if (member) await onSearchBack(member)
  }

  /** Only users who belong to the family can share it. */
  const isShareBtn = computed(() => {
    if (page.state !== 'ready') return false
    const { bindId, permission, isTeamEditor } = page.data
    return !!bindId || !!permission.isCreator || isTeamEditor
  })

  return { page, share, memberId, isShareBtn, toMember, onChangeClan, onSearchBack, bindSearch }
}
