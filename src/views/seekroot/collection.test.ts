/*
 * Checks that `setCollected` sets the wanted state rather than flipping it.
 */
import { expect, test } from 'vitest'
import { api } from '@/api'
import { data, signInSample, useLocalServer } from '../../../tests/local'
import { setCollected } from './collection'

const server = useLocalServer()

test('two phones that collect the same volume do not undo each other', async () => {
  signInSample(server)
  // Each wish is sent twice; a toggle would undo it the second time.
  for (const wanted of [true, true, false, false]) {
    expect(await setCollected(301, wanted)).toMatchObject({ msg: 1 })
    expect(await data(api.seekRoot.getOsgDetail(301))).toMatchObject({ isCollect: wanted })
  }
})
