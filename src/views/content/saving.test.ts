import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test } from 'vitest'
import { reactive } from 'vue'
import type { ContentItem } from '@/types/content'
import type { UserRecord } from '@/types/user'
import { session } from '@/utils/session'
import { answerCalls } from '../../../tests/answers'
import { isChanged, markSaved, useSaving } from './saving'

let answers: ((id: unknown) => void)[]
let form: ContentItem

beforeEach(() => {
  answers = []
  answerCalls(() => new Promise(resolve => answers.push(resolve)))
  session.hold({ id: 2, token: 'token' } as UserRecord)
  form = reactive<ContentItem>({
    id: 0,
    contentType: 1,
    publishType: 1,
    projectId: 1,
    lastName: '',
    villageId: 0,
    content: '家书',
    media: [],
    body: [{ type: 0, style: '', content: '见字如面', media: null }],
    donation: null,
    contentViewType: 0,
    contentSyncType: 0,
    status: 3,
  })
  markSaved(form)
})

test('what is typed while a draft is being kept still has to be kept', async () => {
  const { save } = useSaving(() => form)
  form.content = '家书一'
  const kept = save('keep')
  await flushPromises()
  form.content = '家书一封'
  answers[0]!(7)
  expect(await kept).toBe(true)
  expect(form).toMatchObject({ id: 7, status: 0, content: '家书一封' })
  expect(isChanged(form)).toBe(true)
})

test('a draft goes on from a copy of what was kept last, and of no copies before it', async () => {
  const { save } = useSaving(() => form)
  for (const content of ['家书一', '家书二']) {
    form.content = content
    const kept = save('keep')
    await flushPromises()
    answers.pop()!(7)
    await kept
    const copy = JSON.parse((form as ContentItem & { original: string }).original)
    expect(copy).toMatchObject({ content, body: form.body })
    expect(copy).not.toHaveProperty('original')
  }
})

test('the editor and its preview make one item of a form, and a refusal changes nothing', async () => {
  const editor = useSaving(() => form)
  const preview = useSaving(() => form)
  const published = preview.save('publish')
  await flushPromises()
  expect(editor.saving.value).toBe(true)
  expect(await editor.save('publish')).toBe(false)
  expect(answers).toHaveLength(1)
  answers[0]!({ msg: 0, msbox: '内容违规' })
  expect(await published).toBe(false)
  expect(form).toMatchObject({ id: 0, status: 3 })
  expect(editor.saving.value).toBe(false)
})
