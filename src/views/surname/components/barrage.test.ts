import { expect, test } from 'vitest'
import { drawFrom } from './barrage'

test('everything is drawn once in a round, and a new round begins from what there is then', () => {
  let all = ['王', '李', '张']
  let rounds = 0
  const draw = drawFrom(
    () => all,
    () => rounds++,
  )
  expect([draw(), draw()].length + rounds).toBe(2)
  all = ['陈']
  draw()
  expect([rounds, draw(), draw()]).toEqual([1, '陈', '陈'])

  const next = drawFrom(() => ['a', 'b', 'c', 'd'])
  for (let round = 0; round < 5; round++)
    expect([next(), next(), next(), next()].toSorted()).toEqual(['a', 'b', 'c', 'd'])
})
