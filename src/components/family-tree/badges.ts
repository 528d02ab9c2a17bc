import type { WindowMember } from '@/types/member'

/** The mark at a card's corner: how the member came to this house, or left it. */
export function cornerBadge(member: WindowMember): string {
  const { relation, chengTiao, chengSi, chuTiao, chuSi } = member
  if (chengTiao) return '兼祧'
  if (chengSi) return '承嗣'
  if (relation === '抚' || relation === '奉祀') return relation
  if (chuTiao) return '出祧'
  return chuSi ? '出嗣' : ''
}

/** The rank among the siblings; an heir is called one instead. */
export const rankingBadge = ({
  relation,
  rankingText,
  sex,
}: Partial<Pick<WindowMember, 'sex'>> & Pick<WindowMember, 'relation' | 'rankingText'>) =>
  relation === '祧' || relation === '嗣'
    ? relation + ((sex ?? rankingText.at(-1)) === '女' ? '女' : '子')
    : rankingText

/** The classes by which a card writes long names smaller, and on several lines. */
export function nameSize(name: string) {
  const { length } = [...name]
  return { long: length > 3, longest: length > 8 }
}

/** The server gives people without a portrait a picture that stands for one. */
export const isPhoto = (photo?: string | null) => !!photo && !/default\/photo[\w-]*\.png$/.test(photo)
