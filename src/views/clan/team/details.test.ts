/*
 * Opens a collaborator's details on the local server, removes the branch in charge and tries to
 * save. The page must ask for a branch instead of saving an empty scope.
 */
import { places } from '@server/family/records'
import { people } from '@server/sample/people'
import { expect, test, vi } from 'vitest'
import { signInSample, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import { $prompt } from '@/utils'
import Details from './details.vue'

const server = useLocalServer()

test('without the last branch a collaborator is asked for a scope, and not given the lineage', async () => {
  signInSample(server)
  // Every question of the page is answered with yes, so no dialog holds up the steps.
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const toast = vi.spyOn($prompt, 'toast').mockReturnValue()
  const { id } = server.db(places).find(({ userId }) => userId === people.chenZhiming.id)!
  const view = openTestPage(Details, { id: String(id) })
  // The label must match exactly. A missing button makes the step throw instead of passing
  // unnoticed.
  const press = (text: string) =>
    view
      .findAll('button')
      .find(button => button.text() === text)!
      .trigger('click')
  await vi.waitFor(() => expect(view.text()).toContain('派下全部族员'))
  await press('移除')
  await vi.waitFor(() => expect(view.text()).not.toContain('派下全部族员'))
  await press('保存修改')
  expect(toast).toHaveBeenCalledExactlyOnceWith('请选择指定的管辖支派')
})
