import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { MemberRecord } from '@/types/member'
import { $prompt } from '@/utils/prompt'
import CorrectionFeedback from './correction-feedback.vue'

test('a member that could not be saved is saved again, also where the server accepts a correction once', async () => {
  vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const accept = vi
    .spyOn(api.clanMember, 'correctionAccept')
    .mockResolvedValue({ msg: 1, msbox: '', data: null })
  const save = vi.spyOn(api.clanMember, 'save').mockResolvedValue({ msg: 0, msbox: '请稍后再试' })
  const data = { id: 7, name: '建章' } as MemberRecord
  let accepted = false
  const open = () =>
    mount(CorrectionFeedback, {
      props: {
        visible: true,
        correctionId: 3,
        status: 1 as const,
        data,
        accepted,
        'onUpdate:accepted': value => (accepted = value),
      },
    })
  const confirm = async (popup: ReturnType<typeof open>) => {
    await popup.findAll('.h-button')[1]!.trigger('click')
    await flushPromises()
  }

  const first = open()
  await confirm(first)
  expect(first.emitted('done')).toBeUndefined()

  accept.mockResolvedValue({ msg: 0, msbox: '该纠正已审核过了' })
  save.mockResolvedValue({ msg: 1, msbox: '', data: null })
  const second = open()
  await confirm(second)
  expect(second.emitted('done')).toHaveLength(1)
  expect(accept).toHaveBeenCalledTimes(2)
  expect(save.mock.calls).toEqual([
    [data, 'child'],
    [data, 'child'],
  ])
})
