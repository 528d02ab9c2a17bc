import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { ContentItem } from '@/types/content'
import { signInSample, useLocalServer } from '../../../tests/local'
import { openTestPage } from '../../../tests/page'
import ArticlePublish from './article-publish.vue'

const server = useLocalServer()

test('what is written within a family does not go into a public draft, though an older server offers that', async () => {
  setActivePinia(createPinia())
  signInSample(server)
  const draft = { id: 7, contentType: 1, publishType: 2, projectId: null, content: '陈氏源流' } as ContentItem
  vi.spyOn(api.content, 'draft').mockResolvedValue(draft)
  const titleIn = async (place: Record<string, string>) => {
    const page = openTestPage(ArticlePublish, place)
    await vi.waitFor(() => expect(page.find('.title').exists()).toBe(true))
    return page.find<HTMLTextAreaElement>('.title textarea').element.value
  }
  expect(await titleIn({ publishType: '2', firstName: '陈' })).toBe('陈氏源流')
  expect(await titleIn({ publishType: '1', projectId: '1' })).toBe('')
})
