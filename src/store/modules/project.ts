import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { api } from '@/api'
import { topPage } from '@/platform/pages'
import type { Id, Whole } from '@/types/common'
import { Role, type FamilyGroup, type ProjectRecord } from '@/types/project'
import { events } from '@/utils/events'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { listOf, withLists } from '@/utils/reply'
import { session } from '@/utils/session'

const roleNames: Record<number, 'admin' | 'manage' | 'team' | 'bind'> = {
  [Role.administrator]: 'admin',
  [Role.coManager]: 'manage',
  [Role.collaborator]: 'team',
  [Role.member]: 'bind',
}

/** The user's families, and the one family record that pages read last. */
export const useProjectStore = defineStore('project', () => {
  const keyword = ref('')
  const projects = ref<Whole<FamilyGroup>[] | null>(null)
  const showGuide = ref(false)
  const id = ref<Id | null>(null)
  const info = ref<ProjectRecord | null>(null)

  const groups = computed(() => {
    const all = projects.value ?? []
    if (!keyword.value) return all
    return all
      .map(group => ({
        ...group,
        projects: group.projects.filter(({ name }) =>
          name.toLowerCase().includes(keyword.value.toLowerCase()),
        ),
      }))
      .filter(group => group.projects.length)
  })

  const stat = computed(() => {
    const counts = { admin: 0, manage: 0, team: 0, bind: 0 }
    for (const group of projects.value ?? [])
      if (!group.isExample)
        for (const { identity } of group.projects) {
          const role = roleNames[identity.value]
          if (role) counts[role]++
        }
    return counts
  })

  async function getProjects(force = false) {
    if (projects.value && !force) return
    const owner = session.user?.id
    const reply = await api.project.groups()
    // Another account has signed in meanwhile.
    if (session.user?.id !== owner) return
    // Without any to go on with, the page that asked says so.
    if (reply.msg !== 1 && projects.value) return $prompt.toast(reply.msbox)
    projects.value = listOf(reply).map(group => withLists(group, 'projects'))
    showGuide.value = !projects.value.some(group => !group.isExample && group.projects.length)
  }

  /** Saves the order in which the groups' entries now stand, and closes the page unless the user has left it. */
  async function sort() {
    const page = topPage()
    const entries = (group: number) => projects.value?.find(({ id }) => id === group)?.projects ?? []
    const reply = await api.project.sort({
      projectIds: entries(0).map(({ id }) => id),
      familyIds: entries(1).map(({ familyId }) => familyId ?? 0),
    })
    $prompt.toast(reply.msbox ?? '')
    if (reply.msg !== 1) return
    events.emit('clan-swiper-update')
    if (topPage() === page) await $navigate.back()
  }

  async function get(projectId: Id) {
    const owner = session.user?.id
    const reply = await api.project.get(projectId)
    if (session.user?.id !== owner) return
    if (reply.msg !== 1) return $prompt.toast(reply.msbox)
    id.value = projectId
    info.value = reply.data
  }

  /** The record of a family; the held one is not asked for again. */
  async function getProject(projectId: Id) {
    const isHeld = () => !!info.value && String(id.value) === String(projectId)
    if (!isHeld()) await get(projectId)
    return isHeld() ? info.value : null
  }

  events.on('user-changed', () => {
    projects.value = null
    showGuide.value = false
    id.value = null
    info.value = null
  })

  return { keyword, projects, showGuide, id, info, groups, stat, getProjects, sort, get, getProject }
})
