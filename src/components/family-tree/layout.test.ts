/*
 * Checks the tree's geometry with numbers worked out by hand, from placing cards to choosing which
 * of them are drawn. Small families go through `laidOut`, which finds cards by member id, and
 * their places, buttons and scroll positions are compared exactly. A large generated tree then
 * serves to compare the quick search for visible cards and lines with a plain overlap test over
 * the whole layout.
 */
import { describe, expect, test } from 'vitest'
import { laidOut, member, spouse } from './fixtures'
import {
  centredScroll,
  layoutTree,
  lowerButton,
  movedBy,
  sideMargin,
  touching,
  treeViewer,
  upperButton,
  type Rect,
  type TreeLayout,
} from './layout'

const ROOT = 1
const B = 2
const C = 3
const D = 4
const E = 5
const F = 6
const family = () =>
  member(ROOT, {
    children: [
      member(B, { wife: [spouse(20)] }),
      member(C, { children: [member(D), member(E)] }),
      member(F, { sex: '女' }),
    ],
  })

const places = ({ familyList }: TreeLayout) =>
  familyList.map(card => [card.member.id, card.level, card.left, card.top, card.width, card.lastX])

describe('layoutTree', () => {
  test('places a family', () => {
    const { layout, card } = laidOut(family(), { familyId: C })
    // A card takes 130 for each person plus a gap of 50, so B with a spouse takes 310. C's two
    // children need 360, from 310 to 670. F is childless and stands right beside C at 310 + 130 +
    // 50 = 490; its 180 end at 670 too, within C's room, so its own width is 0 and the root gets
    // 310 + 360.
    expect(places(layout)).toEqual([
      [ROOT, 1, 0, 0, 670, 490],
      [B, 2, 0, 308, 310, 0],
      [C, 2, 310, 308, 360, 490],
      [D, 3, 310, 616, 180, 310],
      [E, 3, 490, 616, 180, 490],
      [F, 2, 490, 308, 0, 490],
    ])
    expect(layout).toMatchObject({ maxWidth: 670, maxHeight: 1024, maxTop: 95, selectedLeft: 310 })
    expect(card(F)).toMatchObject({ brotherCount: 3, boyCount: 2, girlCount: 1, brotherIndex: 2 })
    expect(card(F).lastBrother).toBe(card(C))
  })

  test('leaves out what stands below a folded card', () => {
    const { layout, card } = laidOut(family(), { familyId: D, exclude: [{ id: C, parent: ROOT }] })
    // Folded, C needs only its own 180, so F no longer stands over C's room and takes 180 itself.
    // D isn't placed at all, hence two rows and nothing selected.
    expect(places(layout).map(([id, , left, , width]) => [id, left, width])).toEqual([
      [ROOT, 0, 670],
      [B, 0, 310],
      [C, 310, 180],
      [F, 490, 180],
    ])
    expect(layout).toMatchObject({ maxHeight: 716, selectedLeft: null })
    expect([card(C).folded, lowerButton(card(C)), lowerButton(card(ROOT))]).toEqual([true, 'expand', 'fold'])
  })

  test('keeps the two places of a member with two fathers apart', () => {
    const heir = () => member(5, { children: [member(6), member(7)] })
    const root = member(1, {
      children: [member(2, { children: [heir()] }), member(3, { children: [heir()] })],
    })
    const { layout, cards } = laidOut(root, { familyId: 5, fatherId: 2 })
    expect(cards(5).map(card => card.left)).toEqual([0, 360])
    expect(cards(7).map(card => card.left)).toEqual([180, 540])
    expect(layout.selectedLeft).toBe(0)

    // Without a `fatherId` both places match and the one placed last wins, which is 360. Being
    // folded hides only the children, so the card itself can still be selected.
    const folded = laidOut(root, { familyId: 5, exclude: [{ id: 5, parent: 3 }] })
    expect(folded.cards(5).map(card => card.folded)).toEqual([false, true])
    expect(folded.layout.selectedLeft).toBe(360)
  })

  test('centres between a member and the spouse it was loaded for', () => {
    const { layout } = laidOut(member(1, { wife: [spouse(20), spouse(21)] }), { familyId: 21 })
    // Half a card for each person up to the spouse: 65 * 2 = 130. With the 65 that `centredScroll`
    // adds this is 195, the middle of three cards.
    expect(layout.selectedLeft).toBe(130)
  })

  test('scrolls to the loaded member, and down only as far as its card needs', () => {
    const many = Array.from({ length: 9 }, (_, i) => member(i + 2))
    const root = member(1, { children: many })
    const scroll = (familyId: number, height: number) =>
      centredScroll(laidOut(root, { familyId }).layout, height)
    // The fifth child stands at 720, after a margin of 30.
    expect(scroll(6, 1300)).toEqual({ left: 720 + 30 + 65 - 375, top: 0 })
    // The card's lower edge and the 75 below it end at 686, so a view of 500 scrolls down by 186,
    // while one of 1300 needs no scrolling.
    expect(scroll(6, 500)?.top).toBe(95 + 308 + 208 + 75 - 500)
    expect(scroll(2, 1300)?.left).toBe(0)
    expect(scroll(99, 1300)).toBeNull()
  })

  test('tells how far a card has moved, also when the sheet has become narrow', () => {
    const [before, now] = [family(), member(ROOT, { children: [member(C)] })].map(
      root => laidOut(root).layout,
    )
    expect(sideMargin(now!)).toBe(310)
    // The first tree is 670 wide and gets a margin of 65, the second is 180 wide and gets 310. C
    // stood at 65 + 310 and now stands at 310 + 0, so it moved left by 65 although the margin
    // grew.
    expect(movedBy(C, before!, now!)).toBe(310 - (65 + 310))
    expect(movedBy(99, before!, now!)).toBe(0)
    expect(movedBy(D, before!, now!)).toBe(0)
  })

  test('ends the line to the children at the last one that has a line', () => {
    const child = (id: number, relation: string) => member(id, { relation })
    const line = (...relations: string[]) =>
      laidOut(member(1, { children: relations.map((relation, i) => child(i + 2, relation)) })).card(1).lastX
    // The children stand at 0, 180 and 360. The third has no line, so the line ends at the second;
    // with no such child at all it stays at the father's own `left`.
    expect(line('生', '抚', '无')).toBe(180)
    expect(line('无', '无')).toBe(0)
  })
})

test('buttons lead to the generations beyond the window', () => {
  // `hasChild` without children is how a window's last row looks: there are more generations, but
  // they have to be fetched.
  const last = member(4, { hasChild: true, children: undefined })
  const root = member(1, { children: [member(2, { children: [member(3, { children: [last] })] })] })
  const { card } = laidOut(root)
  expect([upperButton(card(1)), lowerButton(card(1)), upperButton(card(2)), lowerButton(card(4))]).toEqual([
    'loadMore',
    'fold',
    null,
    'loadMore',
  ])
  const first = laidOut(member(1, { isAncestor: 1 }))
  expect([upperButton(first.card(1)), lowerButton(first.card(1)), first.layout.maxTop]).toEqual([
    null,
    null,
    30,
  ])
})

describe('drawing a part of the canvas', () => {
  let id = 0
  /** Wide and narrow branches beside childless members, some with spouses. */
  const branch = (depth: number): ReturnType<typeof member> =>
    member(++id, {
      wife: id % 3 ? [] : [spouse(10_000 + id)],
      relation: id % 7 ? '生' : '无',
      children: depth < 4 && id % 4 ? Array.from({ length: 4 + (id % 9) }, () => branch(depth + 1)) : [],
    })
  const layout = layoutTree(branch(1), { familyId: 1 })
  const everything: Rect = { left: 0, top: 0, width: layout.maxWidth, height: layout.maxHeight }
  const { lines: allLines } = touching(layout, everything)

  const overlaps = (a: Rect, b: Rect) =>
    a.left <= b.left + b.width &&
    b.left <= a.left + a.width &&
    a.top <= b.top + b.height &&
    b.top <= a.top + a.height

  test('finds all that touches a view, and little else', () => {
    expect(layout.familyList.length).toBeGreaterThan(100)
    for (let left = 0; left < layout.maxWidth; left += 333)
      for (const top of [0, 400, 900]) {
        const view = { left, top, width: 750, height: 300 }
        // Cards and lines count their `top` from `maxTop`, the view counts from the canvas's edge.
        const rows = { ...view, top: top - layout.maxTop }
        const part = touching(layout, view)
        const touched = layout.familyList.filter(card =>
          overlaps(rows, {
            left: card.left,
            top: card.top,
            width: 130 * (1 + card.member.wife!.length),
            height: 208,
          }),
        )
        // More than these may come back, since a row also counts when only the reach of its lines
        // and buttons touches the view. The limit on the number of cards below keeps that small.
        expect(part.cards).toEqual(expect.arrayContaining(touched))
        expect(part.lines).toEqual(expect.arrayContaining(allLines.filter(line => overlaps(rows, line))))
        expect(part.cards.length).toBeLessThan(24)
      }
  })

  test('draws a line up from each card that hangs on its father, and one below each that has children', () => {
    const { lines } = touching(laidOut(family()).layout, everything)
    // Each line runs from the middle of the father's card to the middle of the last child with a
    // line: 490 - 310 + 1 = 181 for C.
    expect(lines.filter(({ key }) => key.endsWith('children'))).toEqual([
      { key: '1-children', left: 65, top: 263, width: 491, height: 1 },
      { key: '3-children', left: 375, top: 571, width: 181, height: 1 },
    ])
    expect(lines).toContainEqual({ key: '4-up', left: 375, top: 571, width: 1, height: 45 })
    const loose = member(1, { isAncestor: 1, children: [member(2, { relation: '无' })] })
    expect(touching(laidOut(loose).layout, everything).lines.map(({ key }) => key)).toEqual(['1-children'])
  })

  test('changes nothing while the view stays within what is drawn', () => {
    const show = treeViewer(layout)
    const view = { left: 1000, top: 0, width: 750, height: 600 }
    const first = show(view)
    // The first call drew from 625 to 2125 across and from -300 to 900 down. A view from 1300 to
    // 2050 lies within that, one from 1500 to 2250 doesn't.
    expect(show({ ...view, left: 1300, top: 200 })).toBe(first)
    expect(show({ ...view, left: 1500 })).not.toBe(first)
  })
})
