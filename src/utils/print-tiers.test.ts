/*
 * Checks how the price of a copy falls with the quantity, and how binding and paper are added to
 * it.
 */
import { expect, test } from 'vitest'
import { copyPrice, tierAmount } from './print-tiers'

const tier = (minQuantity: number, maxQuantity: number | null, price: number) => ({
  type: '线装',
  minQuantity,
  maxQuantity,
  price,
})
/**
 * Largest quantities come first: the entry before a tier is the price it falls towards.
 */
const tiers = [tier(100, null, 1500), tier(50, 99, 2000), tier(1, 49, 3000)]
const paper = (pageCount: number) => ({ id: 1, name: '宣纸', price: 10, pageCount })

test('the price of a copy falls from tier to tier', () => {
  // For 75 copies, 25 / 49 of the way is cut to 5102 ten-thousandths; of 500 that is 255, leaving
  // 1745.
  expect([1, 25, 49, 50, 75, 99, 100, 900].map(n => tierAmount(n, tiers))).toEqual([
    3000, 2500, 2000, 2000, 1745, 1500, 1500, 1500,
  ])
  expect(tierAmount(5, [])).toBe(0)
})

test('a copy costs its binding, its paper and its tier', () => {
  const binding = { name: '线装', price: 800 }
  expect(copyPrice(binding, [paper(100), paper(20)], 1, tiers)).toBe(800 + 1200 + 3000)
  // Ten pages are less work than a hundred.
  expect(copyPrice(binding, [paper(10)], 1, tiers)).toBe(800 + 100 + 2700)
  // The second case adds up to a valid 120 pages, so each paper must be checked by itself.
  for (const papers of [[], [paper(220), paper(-100)], [paper(1.5)]])
    expect(copyPrice(binding, papers, 1, tiers)).toBeNull()
  expect(copyPrice(binding, [paper(10)], 0, tiers)).toBeNull()
})
