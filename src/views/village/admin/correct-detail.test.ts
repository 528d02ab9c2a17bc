import { expect, test, vi } from 'vitest'
import { people } from '@server/sample/people'
import { villages } from '@server/sample/villages'
import { api } from '@/api'
import { signInAs, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import CorrectDetail from './correct-detail.vue'

const server = useLocalServer()

test('a correction of words alone shows the pictures that the village keeps', async () => {
  signInAs(server, people.chenXiaolan.id)
  const waiting = await api.village.correctionList(villages.gutang, '0', 1, 1)
  const view = openTestPage(CorrectDetail, { id: String(waiting.data!.list![0]!.id) })
  const pictures = () => view.findAll('.still').map(picture => picture.attributes('src'))
  await vi.waitFor(() => expect(pictures()).toHaveLength(2))
  const [now, then] = pictures()
  expect(then).toBe(now)
})
