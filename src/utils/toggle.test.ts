import { expect, test } from 'vitest'
import { api } from '@/api'
import { data, signInSample, useLocalServer } from '../../tests/local'
import { toggle } from './toggle'

const server = useLocalServer()

test('two phones that like the same work do not undo each other', async () => {
  signInSample(server)
  const read = () => data(api.find.get(1))
  const phones = [await read(), await read()]
  const { like } = phones[0]!
  for (const isLike of [true, false])
    for (const shown of phones) {
      const turn = { read: () => api.find.get(1), send: () => api.find.like(1), count: 'like' } as const
      expect(await toggle(shown, 'isLike', turn)).toBe(isLike)
      expect(shown).toMatchObject({ isLike, like: like + Number(isLike) })
      expect(await read()).toMatchObject({ isLike, like: like + Number(isLike) })
    }
})
