/*
 * Runs the page for a new team against the local server and checks that a reload replaces the
 * lineage's data but keeps the user's tick.
 */
import { lineages } from '@server/family/records'
import { expect, test, vi } from 'vitest'
import { signInSample, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import { events } from '@/utils'
import Create from './create.vue'

const server = useLocalServer()

test('a chosen lineage stays ticked when the lineages are read anew', async () => {
  signInSample(server)
  const view = openTestPage(Create, { projectId: '1' })
  const lineage = () => view.get('[role=checkbox]')
  await vi.waitFor(lineage)
  await lineage().trigger('click')

  // The new name shows that the reloaded list has arrived. Without it the tick could be checked on
  // the old one.
  server.db(lineages).find(({ projectId }) => projectId === 1)!.name = '改了名的谱系'
  events.emit('day-changed')
  await vi.waitFor(() => expect(lineage().text()).toBe('改了名的谱系'))
  expect(lineage().attributes('aria-checked')).toBe('true')
})
