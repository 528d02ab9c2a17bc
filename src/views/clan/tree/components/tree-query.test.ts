/*
 * Checks how the texts of an address become ids and flags, with each row naming only what differs
 * from `nothing`.
 */
import { expect, test } from 'vitest'
import { readTreeQuery } from './tree-query'

const nothing = { projectId: 0, clanId: 0, memberId: 0, isShare: false, isWork: false }

// `preview` wins over `clanId`, giving 25 and not 3. The cut-off escape in `preview%E0%A4%A`
// cannot be decoded, so no lineage is read, yet the link counts as shared.
test.each([
  [
    { projectId: '7', clanId: '3', memberId: '41' },
    { projectId: 7, clanId: 3, memberId: 41 },
  ],
  [
    { projectId: '7', share: 'share' },
    { projectId: 7, isShare: true },
  ],
  [
    { projectId: '7', preview: '25', clanId: '3' },
    { projectId: 7, clanId: 25, isShare: true },
  ],
  [
    { projectId: '7', mode: 'edit' },
    { projectId: 7, isWork: true },
  ],
  [{ scene: 'preview%3D25' }, { clanId: 25, isShare: true }],
  [{ scene: 'preview=25' }, { clanId: 25, isShare: true }],
  [{ projectId: '7', scene: 's%3D1a2b' }, { projectId: 7 }],
  [
    { projectId: '7', scene: 'preview%E0%A4%A' },
    { projectId: 7, isShare: true },
  ],
  [{ projectId: '7', clanId: '-3', memberId: '1.5' }, { projectId: 7 }],
])('%o', (query, read) => expect(readTreeQuery(query)).toEqual({ ...nothing, ...read }))

// `7 or 1` is not cut down to 7 but read as 0, and a member alone opens nothing.
test('nothing can be opened without a family or a lineage', () =>
  expect(readTreeQuery({ projectId: '7 or 1', memberId: '5' })).toBeNull())
