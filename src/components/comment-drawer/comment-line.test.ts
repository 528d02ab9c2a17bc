/*
 * Mounts the comment field in a small page that owns the drafts, types and submits through the
 * DOM, and reads the outcome from the draft. A draft has to outlive each send that fails, keep the
 * page from being left meanwhile, and stay out of a guest's reach.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { defineComponent, h } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { wouldLoseText } from '@/platform/leaving'
import type { MediaComment } from '@/types/comment'
import { $prompt } from '@/utils/prompt'
import { refuse } from '@/utils/reply'
import { session } from '@/utils/session'
import { openTestPage } from '../../../tests/page'
import CommentLine from './comment-line.vue'
import { useDrafts, type CommentDraft } from './drafts'

enableAutoUnmount(afterEach)
beforeEach(() => {
  session.hold({ id: 2, token: 't' })
  // Vant puts the page back where it was before the keyboard came.
  vi.spyOn(window, 'scrollTo').mockImplementation(() => {})
})

const remark = { id: 7, nickName: '陈建国' } as MediaComment

function place(send: (draft: CommentDraft) => Promise<boolean> = async () => true) {
  // Setup fills this while the page mounts, so it is set before `place` returns. The render
  // function asks for id 1 again and gets the same object from the map.
  let draft!: CommentDraft
  const page = defineComponent(() => {
    const draftOf = useDrafts()
    draft = draftOf(1)
    return () => h(CommentLine, { draft: draftOf(1), send })
  })
  const line = openTestPage(page).findComponent(CommentLine)
  const field = line.get('textarea')
  return { line, field, draft }
}

test('a comment holds the page until it was taken', async () => {
  vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  // One answer is used up by each submit. The first two leave the draft as it was, which the next
  // round's first check proves.
  const answers = [async () => false, async () => refuse('您已被禁言'), async () => true]
  const { line, field, draft } = place(() => answers.shift()!())
  await line.vm.answer(remark)
  await field.setValue('说得好')
  for (const isTaken of [false, false, true]) {
    expect([draft.text, draft.answered?.id, wouldLoseText()]).toEqual(['说得好', 7, true])
    await line.get('form').trigger('submit')
    await flushPromises()
    expect(draft.text === '').toBe(isTaken)
  }
  expect([draft.answered, wouldLoseText()]).toEqual([undefined, false])
})

test('whom a comment answers is forgotten with an empty line only', async () => {
  const { line, field, draft } = place()
  // In the second round the blank trims to nothing, so leaving the field drops the remark that was
  // set just before.
  for (const text of ['谢谢', ' ']) {
    await line.vm.answer(remark)
    await field.setValue(text)
    await field.trigger('blur')
    expect(!!draft.answered).toBe(!!text.trim())
  }
})

test('a guest is asked to sign in before anything is typed or sent', async () => {
  session.hold(null)
  // The guest cancels and stays a guest, so the submit has to ask again after the click did.
  const ask = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: false, cancel: true, errMsg: '' })
  const send = vi.fn(async () => true)
  const { line, field } = place(send)
  await field.trigger('click')
  await line.get('form').trigger('submit')
  expect(ask).toHaveBeenCalledTimes(2)
  expect([field.attributes('readonly'), send.mock.calls]).toEqual(['', []])
})
