/*
 * Checks how a flat list of quick-choice entries is folded into blocks with a title and tags,
 * where order matters as much as the member.
 */
import { expect, test } from 'vitest'
import { memberBlocks } from './member-groups'

test('entries of one member form a block until another member follows', () => {
  const entry = (memberId: number, type: string, branchName?: string) => ({
    memberId,
    memberName: `member ${memberId}`,
    generation: 3,
    isAncestor: memberId === 1,
    type,
    branchName,
  })
  // The first three entries share a block, and 我 marks it as the user's own without adding a tag.
  // Member 5 returns after member 1 and gets a second block, which is not marked.
  const blocks = memberBlocks([
    entry(5, '我'),
    entry(5, '房', '长房'),
    entry(5, '庄', '王庄'),
    entry(1, '房', '二房'),
    entry(5, '房', '三房'),
  ])
  expect(blocks).toEqual([
    {
      memberId: 5,
      title: '[3世]member 5',
      isSelf: true,
      tags: [
        { type: '房', name: '长房' },
        { type: '庄', name: '王庄' },
      ],
    },
    { memberId: 1, title: '[始祖]member 1', isSelf: false, tags: [{ type: '房', name: '二房' }] },
    { memberId: 5, title: '[3世]member 5', isSelf: false, tags: [{ type: '房', name: '三房' }] },
  ])
})
