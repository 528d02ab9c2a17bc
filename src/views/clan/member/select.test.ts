/*
 * Runs the member search page against stubbed server answers, checking its search history, its
 * choice of lineage and the handover of a tapped member. The stub notes each searched name with
 * the clanId header of its request, so the tests can tell which lineage was asked. Pages, cache,
 * session and these notes are shared state and are set anew before each test. The helper returned
 * by open types a text, submits the form and waits until the request has been noted and answered.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import ClanSelect from '@/components/clan-select/clan-select.vue'
import { pages } from '@/platform/pages'
import { $cache, $navigate, events } from '@/utils'
import { session } from '@/utils/session'
import { openTestPage } from '../../../../tests/page'
import Select from './select.vue'
import { answerCalls } from '../../../../tests/answers'

vi.mock('@/platform/fonts')

const lineages = [
  { id: 3, name: '长房' },
  { id: 4, name: '二房' },
]
const member = { id: 9, clanId: 4, fullName: '陈志诚', name: '志诚', generation: 9, status: 1 }

/** The searched names, each with its lineage. */
let searched: string[] = []
let listed = true

beforeEach(() => {
  setActivePinia(createPinia())
  searched = []
  listed = true
  pages.splice(0)
  $cache.clear()
  session.hold({ id: 2, token: 't' })
  // Operations without a branch of their own get family 7 and lineage 3, which is why a page
  // opened without a clanId searches in 3. A search is noted before its answer is built, so a
  // refused one counts too.
  answerCalls(({ operation, query: { name }, headers }) => {
    const answer = (data: unknown, msg = 1) => ({ msg, data, msbox: '繁忙' })
    if (operation === 'GET /project/list/v2/clan') return answer(lineages, listed ? 1 : 0)
    if (operation !== 'GET /clan-member/v2/search') return answer({ projectId: 7, clanId: 3 })
    searched.push(`${name} in ${headers.get('clanId')}`)
    const list = name === '无人' ? [] : [member]
    return answer({ list, total: name === '陈' ? 300 : list.length }, name === '拒绝' ? 0 : 1)
  })
})

async function open(query: Record<string, string> = {}) {
  const view = openTestPage(Select, { projectId: '7', ...query })
  // Without a list no lineage name can appear, so the switcher's own label is awaited instead.
  await vi.waitFor(() => expect(view.text()).toContain(listed ? '房' : '切换谱系'))
  await flushPromises()
  return {
    view,
    chips: () => view.findAll('.history li').map(chip => chip.text()),
    async search(text: string) {
      const before = searched.length
      await view.get('input').setValue(text)
      await view.get('form').trigger('submit')
      // Waits for one more request than before. A submit that sends nothing fails here by timeout.
      await vi.waitFor(() => expect(searched.length).toBe(before + 1))
      await flushPromises()
    },
  }
}

test('keeps the last six texts that were answered, also those that found nobody', async () => {
  const { view, chips, search } = await open()
  // 甲 is searched twice but kept once, moved to the front. 拒绝 is answered with msg 0 and leaves no
  // trace.
  for (const text of ['甲', '乙', '甲', '拒绝', '无人']) await search(text)
  expect(chips()).toEqual(['无人', '甲', '乙'])
  expect(view.text()).toContain('搜索结果（0条）')
  for (const text of ['丙', '丁', '戊', '己']) await search(text)
  // Seven different texts have been answered by now, so 乙, the oldest, has dropped out.
  expect(chips()).toEqual(['己', '戊', '丁', '丙', '无人', '甲'])
  // The key ends in the id of the signed-in user, here 2.
  expect($cache.get('clan-search-history-2')).toEqual(chips())

  await search('陈')
  expect(view.text()).toContain('搜索结果（300条，显示前1条）')
  // Results go as soon as another name is typed.
  expect(view.get('form button').text()).toBe('取消')
  await view.get('input').setValue('陈志')
  expect(view.text()).not.toContain('搜索结果')
  expect(view.get('form button').text()).toBe('搜索')
  await search('陈')
  await view.get('form button').trigger('click')
  expect(view.text()).not.toContain('搜索结果')
  expect(chips()).toHaveLength(6)
})

test('searches the lineage that the switcher names, and a new one at once', async () => {
  const { view, search } = await open({ clanId: '4' })
  const change = async (lineage: object) => {
    view.getComponent(ClanSelect).vm.$emit('onChange', lineage as never)
    await flushPromises()
  }
  await change(lineages[0]!)
  // Nothing has been typed yet, so the change of lineage alone sends no request.
  expect(searched).toEqual([])
  await search('志诚')
  await change(lineages[1]!)
  await vi.waitFor(() => expect(searched).toEqual(['志诚 in 3', '志诚 in 4']))
})

test('searches also when the lineages cannot be listed', async () => {
  listed = false
  const { search } = await open()
  await search('志诚')
  expect(searched).toEqual(['志诚 in 3'])
})

test('hands over the tapped member once, then leaves', async () => {
  const steps: unknown[] = []
  const stop = events.on('clan-member-selected', picked => void steps.push(picked))
  vi.spyOn($navigate, 'back').mockImplementation(async () => void steps.push('back'))
  const { view, search } = await open()
  await search('志诚')
  const row = view.get('.member')
  expect(row.classes()).toContain('deceased')
  // The member has neither spouse nor father in its data, so their labels must be missing as well.
  expect(row.text()).not.toMatch(/配|父亲/)
  // Both taps start before either is awaited. The steps must still hold one member and one way
  // back, in that order.
  await Promise.all([row.trigger('click'), row.trigger('click')])
  stop()
  expect(steps).toEqual([member, 'back'])
})
