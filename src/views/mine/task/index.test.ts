import { foundLineage } from '@server/family/founding'
import { lineages } from '@server/family/records'
import { enableAutoUnmount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { $navigate } from '@/utils'
import { session } from '@/utils/session'
import { signInSample, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import Tasks from './index.vue'

enableAutoUnmount(afterEach)
const server = useLocalServer()

test('work on the tree begins in a lineage that is still there', async () => {
  setActivePinia(createPinia())
  const { db } = server
  const user = signInSample(server)
  const nav = vi.spyOn($navigate, 'nav').mockReturnValue()
  const [own] = db(lineages).where(({ projectId }) => projectId === 1)
  const gone = foundLineage(db, 1, { ...own!, name: '新谱', ancestor: '始' }).id
  db(lineages).remove(({ id }) => id === gone)
  session.hold({ ...user, clanId: gone })

  const page = openTestPage(Tasks)
  await vi.waitFor(() => expect(page.find('.work').exists()).toBe(true))
  await page.get('.work').trigger('click')
  await vi.waitFor(() => expect(nav).toHaveBeenCalledWith(`/clan/tree/index?clanId=${own!.id}&mode=edit`))
})
