import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { MemberRecord } from '@/types/member'
import { $prompt } from '@/utils/prompt'
import CorrectionFeedback from './correction-feedback.vue'

test('a member that could not be saved is saved again without accepting the correction twice', async () => {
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

  save.mockResolvedValue({ msg: 1, msbox: '', data: null })
  const second = open()
  await confirm(second)
  expect(second.emitted('done')).toHaveLength(1)
  expect(accept.mock.calls).toEqual([[3, '审核通过~']])
  expect(save.mock.calls).toEqual([
    [data, 'child'],
    [data, 'child'],
  ])
})
