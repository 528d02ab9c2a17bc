import { computed, nextTick, onScopeDispose, ref } from 'vue'
import { api as server } from '@/api'
import type { usePage } from '@/mixins'
import { onShow } from '@/platform/pages'
import type { ClanRecord } from '@/types/clan'
import type { ApiReply } from '@/types/common'
import type { MemberSearchResult, TreeContext } from '@/types/member'
import { $cache, $navigate, $prompt, events } from '@/utils'
import projectApi, { type ProjectApiClient } from '@/utils/projectApi'

/** What a page was opened with; 0 for what the address does not name. */
interface Opened {
  projectId: number
  clanId: number
  memberId: number
}

type MemberPick = Pick<MemberSearchResult, 'id' | 'clanId'>

/**
 * The lineage that a page shows of a family, and the ways to another one: the switcher, the member search and the
 * menu's shortcuts. The lineage last chosen with the switcher is kept under `lastKey` for the family's next opening.
 */
export function useTreeContext(
  { api, share, projectAuth, isGone }: ReturnType<typeof usePage>,
  lastKey: 'clan-tree-last' | 'clan-preview-last',
) {
  /** None until the first lineage is there. */
  const data = ref<TreeContext>()
  /** The member to show; 0 asks for nothing. */
  const memberId = ref(0)
  /** Off for a moment while another lineage takes the place of what is shown. */
  const ready = ref(false)
  /** The first lineage did not come. */
  const failed = ref(false)

  const isShareBtn = computed(() => {
    if (!data.value) return true
    const { bindId, permission, isTeamEditor } = data.value
    return !!bindId || !!permission.isCreator || isTeamEditor
  })

  /** Shows a member anew, also the one that is already shown. */
  async function toMember(id: number) {
    memberId.value = 0
    await nextTick()
    memberId.value = id
  }

  async function show(context: TreeContext, member = 0) {
    const { project, clan } = context
    const again = data.value?.clan.id === clan.id
    const id = member || context.firstTeamMemberId || context.mainMemberId
    data.value = context
    api.value = projectApi(project.id, clan.id)
    share.title = `邀请你查看族谱-${project.name}`
    share.path = `/clan/tree/index?projectId=${project.id}&share=share`
    if (again) await toMember(id)
    else memberId.value = id
  }

  let asked = 0
  /** Resolves with nothing for a lineage that the user may not see, after leaving the page, or when another was asked for meanwhile. */
  async function getData(client: ProjectApiClient): Promise<TreeContext | undefined> {
    const mine = ++asked
    const reply = await client.get<ApiReply<TreeContext>>('/clan-member/v3/home')
    if (isGone() || mine !== asked) return undefined
    if (reply.msg === 1) return reply.data
    await $prompt.modal(reply.msbox)
    await $navigate.back()
    return undefined
  }

  /** The family's last lineage. One that is gone, or closed to the user, is forgotten. */
  async function getLast({ projectId, clanId, memberId }: Opened) {
    const last = $cache.get<{ projectId: number; clanId: number }>(lastKey)
    // A link to a lineage without its family, or to a member of a certain lineage, leads there.
    if (!last || Number(last.projectId) !== projectId || (clanId && memberId)) return undefined
    const reply = await projectApi(projectId, last.clanId).get<ApiReply<TreeContext>>('/clan-member/v3/home')
    if (reply.msg === 1) return reply.data
    $cache.remove(lastKey)
    return undefined
  }

  /** A member without its lineage is sought: in another one, a child would be filed with the wrong relatives. */
  async function withLineage(opened: Opened): Promise<Opened> {
    const { projectId, clanId, memberId } = opened
    if (!projectId || !memberId || clanId) return opened
    const reply = await server.user.userAndMemberDetails(projectId, null, memberId)
    const member = reply.msg === 1 ? reply.data.member : undefined
    return member ? { ...opened, clanId: member.clanId } : { ...opened, memberId: 0 }
  }

  /** Enters the family and shows its first lineage; `admit` may still refuse. Resolves with whether the page is ready. */
  async function open(opened: Opened, admit?: () => Promise<boolean>): Promise<boolean> {
    failed.value = false
    try {
      const client = await projectAuth(opened.projectId, opened.clanId)
      if (admit && !(await admit())) return false
      const wanted = await withLineage(opened)
      const own = wanted === opened ? client : projectApi(wanted.projectId, wanted.clanId)
      const context = (await getLast(wanted)) ?? (await getData(own))
      if (!context) return false
      await show(context, wanted.memberId)
      ready.value = true
    } catch {
      failed.value = true
      return false
    }
    void saveBrowseHistory()
    return true
  }

  async function saveBrowseHistory() {
    const reply = await api.value!.post('/project/add-history')
    if (reply.msg !== 1) $prompt.toast(reply.msbox)
  }

  async function onChangeClan(clan: Pick<ClanRecord, 'id'>) {
    const projectId = data.value!.project.id
    const context = await getData(projectApi(projectId, clan.id))
    if (!context) return
    $cache.set(lastKey, { projectId, clanId: clan.id })
    await show(context)
  }

  async function onSearchBack({ id, clanId }: MemberPick) {
    if (clanId === data.value!.clan.id) return toMember(id)
    const context = await getData(projectApi(data.value!.project.id, clanId))
    if (!context) return
    // What follows the lineage only from its creation on is made anew.
    ready.value = false
    await show(context, id)
    await nextTick()
    ready.value = true
  }

  let stopSearch = () => {}
  /** Lets the user pick a member. Left without a pick, the search changes nothing. */
  function bindSearch() {
    stopSearch()
    stopSearch = events.on('clan-member-selected', onSearchBack)
    const { project, clan } = data.value!
    $navigate.nav(`/clan/member/select?projectId=${project.id}&clanId=${clan.id}`)
  }
  onShow(() => stopSearch())
  onScopeDispose(() => stopSearch())

  return {
    data,
    memberId,
    ready,
    failed,
    isShareBtn,
    open,
    toMember,
    onChangeClan,
    onSearchBack,
    bindSearch,
  }
}
