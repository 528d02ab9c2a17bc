import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { session } from '@/utils/session'
import ClanSelect from './clan-select.vue'
import { answerCalls } from '../../../tests/answers'

enableAutoUnmount(afterEach)

const first = { id: 3, name: '长房' }
const second = { id: 12, name: '二房' }

beforeEach(() => {
  session.hold({ id: 2, token: 't' })
  answerCalls(() => ({ msg: 1, data: [first, second] }))
})

async function place(clanId?: string) {
  const bar = mount(ClanSelect, { props: { projectId: 7, clanId } })
  await vi.waitFor(() => expect(bar.emitted('onClan')).toBeDefined())
  await bar.get('.switch').trigger('click')
  return {
    bar,
    name: () => bar.get('strong').text(),
    mark: (name: string) =>
      bar
        .findAll('[role=radio]')
        .find(row => row.text() === name)!
        .trigger('click'),
    confirm: () => bar.get('.h-button').trigger('click'),
  }
}

test('begins with the lineage of the page, else with the first, and tells it once', async () => {
  expect((await place('12')).bar.emitted('onClan')).toEqual([[second]])
  const { bar, name, mark, confirm } = await place()
  expect(name()).toBe('长房')
  await mark('二房')
  expect([name(), bar.emitted('onChange')]).toEqual(['长房', undefined])
  await confirm()
  await confirm()
  expect([name(), bar.emitted('onChange')]).toEqual(['二房', [[second], [second]]])
  expect(bar.emitted('onClan')).toEqual([[first]])
})

test('names the lineage that the page still shows when it could not change', async () => {
  const { bar, name, mark, confirm } = await place('12')
  await mark('长房')
  await confirm()
  expect(name()).toBe('二房')
  await bar.setProps({ clanId: 3 })
  expect(name()).toBe('长房')
})

test('a popup opened before the lineages are there does not ask for them again', async () => {
  const bar = mount(ClanSelect, { props: { projectId: 7 } })
  await bar.get('.switch').trigger('click')
  await vi.waitFor(() => expect(bar.findAll('[role=radio]')).toHaveLength(2))
  await flushPromises()
  expect(bar.emitted('onClan')).toEqual([[first]])
})
