/*
 * Follows the window that is asked for next as cards are loaded, folded, expanded or deleted. Each
 * step takes the window before it and gives a load with the new one, so the tests chain steps by
 * passing `window` on.
 */
import { expect, test } from 'vitest'
import { laidOut, member, spouse } from './fixtures'
import {
  afterDelete,
  expand,
  firstWindow,
  fold,
  loadMore,
  showMember,
  withoutFoldsAbove,
} from './tree-window'

const last = member(4, { dna: '1-2-3-4', myTeam: true })
/**
 * Four generations in a line, where `member` sets each `fatherId` from the one above; so card 4
 * has father 3 and card 3 has father 2.
 */
const { card } = laidOut(
  member(1, { dna: '1', children: [member(2, { children: [member(3, { children: [last] })] })] }),
)

test('loading more stays with the direction it took last', () => {
  const below = loadMore(firstWindow, card(4))
  expect(below).toEqual({
    window: { familyId: 4, familyDna: '1-2-3-4', fatherId: 3, familyLocation: 'bottom', exclude: [] },
    centre: true,
    unfold: true,
    myteam: true,
  })
  expect(showMember(below.window, 9).window).toMatchObject({
    familyId: 9,
    familyDna: '',
    fatherId: 0,
    familyLocation: 'bottom',
  })
  expect(loadMore(below.window, card(1))).toMatchObject({ window: { familyLocation: 'top' }, centre: false })
})

test('a card is folded under one father only', () => {
  // The same member as it would stand under another father: the id is equal, only the parent tells
  // the folds apart.
  const elsewhere = { ...card(3), member: { ...card(3).member, fatherId: 8 } }
  const { window } = fold(fold(firstWindow, card(3)).window, elsewhere)
  expect(window.exclude).toEqual([
    { id: 3, parent: 2 },
    { id: 3, parent: 8 },
  ])
  expect(expand(window, card(3)).window.exclude).toEqual([{ id: 3, parent: 8 }])
})

test('whoever stands above a wanted member unfolds, and nobody else', () => {
  const wanted = member(4, { wife: [spouse(40)] })
  const root = member(1, { children: [member(2, { children: [wanted] }), member(3)] })
  // The parents repeat the tree's own fathers, 0 for the root, because a fold is known by both
  // ids.
  const exclude = [1, 2, 3, 4].map(id => ({ id, parent: id === 4 ? 2 : id === 1 ? 0 : 1 }))
  // 1 and 2 lie on the way down to 4, or to its spouse 40, and unfold. 3 is a side branch, and 4
  // keeps its own fold since that hides only what is below it.
  for (const id of [4, 40]) expect(withoutFoldsAbove(exclude, root, id).map(fold => fold.id)).toEqual([3, 4])
  expect(withoutFoldsAbove(exclude, root, 9)).toEqual(exclude)
})

test('the only child of a deleted first ancestor is shown next', () => {
  const root = member(7, { children: [member(8)] })
  const deleted = { id: 7, fatherId: 0, husbandId: 0 }
  expect(afterDelete({ ...firstWindow, familyId: 7 }, deleted, root).window.familyId).toBe(8)
})

test.each([
  ['the father', { fatherId: 5, husbandId: 0 }, 5],
  ['the husband', { fatherId: 0, husbandId: 6 }, 6],
  ['whoever was shown', {}, 7],
])('after a delete the tree shows %s', (_who, record, familyId) => {
  // The old `fatherId` of 3 must not carry over, even where the same member stays shown.
  const before = { ...firstWindow, familyId: 7, fatherId: 3 }
  expect(afterDelete(before, record)).toMatchObject({ window: { familyId, fatherId: 0 }, centre: true })
})
