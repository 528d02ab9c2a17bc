import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { api } from '@/api'
import { feedback } from '@/platform/feedback'
import type { ApiReply } from '@/types/common'
import type { FamilyGroup } from '@/types/project'
import { events } from '@/utils/events'
import { $navigate } from '@/utils/navigate'
import { session } from '@/utils/session'
import { useProjectStore } from './project'

const entry = (id: number, name: string, role = 8, familyId?: number) => ({
  id,
  name,
  familyId,
  identity: { value: role, label: '' },
})
const all = [
  { id: 0, isExample: 0, name: '我的', projects: [entry(1, '张氏族谱', 1), entry(2, '李氏族谱', 4)] },
  { id: 1, isExample: 0, name: '家庭', projects: [entry(3, '张家', 8, 30)] },
  { id: 2, isExample: 1, name: '示例', projects: [entry(4, '王氏族谱', 1)] },
] as unknown as FamilyGroup[]

let groups: MockInstance<typeof api.project.groups>
const answers = (data: FamilyGroup[]) => groups.mockResolvedValue({ msg: 1, data })

beforeEach(() => {
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't' })
  feedback.toast = null
  groups = vi.spyOn(api.project, 'groups')
  groups.mockClear()
  answers(all)
})

test('families are loaded once, found by name and counted by role', async () => {
  const store = useProjectStore()
  expect(store.groups).toEqual([])
  await store.getProjects()
  await store.getProjects()
  expect(groups).toHaveBeenCalledOnce()
  expect(store.groups).toEqual(all)
  expect(store.stat).toEqual({ admin: 1, manage: 0, team: 1, bind: 1 })
  store.keyword = '张'
  expect(store.groups.map(group => group.projects.map(({ id }) => id))).toEqual([[1], [3]])
})

test('the guide is for users without a family of their own; a refusal changes nothing', async () => {
  const store = useProjectStore()
  answers([{ ...all[0]!, projects: [] }, all[2]!])
  await store.getProjects()
  expect(store.showGuide).toBe(true)
  groups.mockResolvedValue({ msg: 0, msbox: '稍后再试' })
  await store.getProjects(true)
  expect(feedback.toast?.title).toBe('稍后再试')
  expect(store.projects).toHaveLength(2)
})

test('a first refusal is left to the page that asked, which shows it once', async () => {
  feedback.toast = null
  groups.mockResolvedValue({ msg: 0, msbox: '稍后再试' })
  await expect(useProjectStore().getProjects()).rejects.toThrow('稍后再试')
  expect(feedback.toast).toBeNull()
})

test('saving the order tells the lists and goes back, unless it was refused', async () => {
  const back = vi.spyOn($navigate, 'back').mockResolvedValue()
  const sort = vi.spyOn(api.project, 'sort').mockResolvedValueOnce({ msg: 0, msbox: '保存失败' })
  const heard = vi.fn()
  const stop = events.on('clan-swiper-update', heard)
  const store = useProjectStore()
  await store.getProjects()
  store.projects![0]!.projects.reverse()
  await store.sort()
  expect(sort).toHaveBeenCalledWith({ projectIds: [2, 1], familyIds: [30] })
  expect([heard.mock.calls.length, back.mock.calls.length]).toEqual([0, 0])
  sort.mockResolvedValueOnce({ msg: 1, msbox: '保存成功', data: null })
  await store.sort()
  stop()
  expect(feedback.toast?.title).toBe('保存成功')
  expect([heard.mock.calls.length, back.mock.calls.length]).toEqual([1, 1])
})

test('what belongs to one account never shows up under the next, even when it arrives late', async () => {
  let answer!: (reply: ApiReply<FamilyGroup[]>) => void
  const store = useProjectStore()
  await store.getProjects()
  groups.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const late = store.getProjects(true)
  session.hold({ id: 3, token: 'u' })
  expect(store.projects).toBeNull()
  answer({ msg: 1, data: all })
  await late
  expect(store.projects).toBeNull()
})

test('the held family is not asked for again, and another one that is refused gives nothing', async () => {
  const get = vi.spyOn(api.project, 'get').mockResolvedValue({ msg: 0, msbox: '没有权限' })
  const store = useProjectStore()
  const info = { id: 7 } as never
  Object.assign(store, { id: 7, info })
  expect(await store.getProject('7')).toEqual(info)
  expect(get).not.toHaveBeenCalled()
  expect(await store.getProject(8)).toBeNull()
  expect(feedback.toast?.title).toBe('没有权限')
})
