import type { SentList } from '@/types/common'
import type { MemberShortcut } from '@/types/member'

/** One member of the quick choice with the branches and villages that it heads. */
export interface MemberBlock {
  memberId: number
  title: string
  /** The user's own member. */
  isSelf: boolean
  tags: { type: string; name: string }[]
}

export const shortcutTitle = ({ isAncestor, generation, memberName }: MemberShortcut) =>
  `[${isAncestor ? '始祖' : `${generation}世`}]${memberName}`

/** Entries of one member that follow each other form one block. */
export function memberBlocks(list: SentList<MemberShortcut>): MemberBlock[] {
  const blocks: MemberBlock[] = []
  for (const entry of list ?? []) {
    const { memberId, type, branchName = '' } = entry
    let block = blocks.at(-1)
    if (block?.memberId !== memberId) {
      block = { memberId, title: shortcutTitle(entry), isSelf: type === '我', tags: [] }
      blocks.push(block)
    }
    if (type === '房' || type === '庄') block.tags.push({ type, name: branchName })
  }
  return blocks
}
