import { expect, test } from 'vitest'
import clan from '@/api/clan'
import clanCollect from '@/api/clanCollect'
import clanMember from '@/api/clanMember'
import type { CollectedMember } from '@/types/collect'
import type { MemberForm } from '@/types/member'
import { data } from '../../../../tests/local'
import { useSmallFamily } from '../../../family/fixture'
import { members, type Member } from '../../../family/records'
import { Tree } from '../../../family/tree'
import { registerHousehold } from './fixture'

/** Children are ranked in a lineage's tree as in a household. */

const small = useSmallFamily()

type Child = Pick<Member, 'id' | 'name' | 'sex' | 'rankingText'>
type Fields = Partial<MemberForm>

interface Siblings {
  list: () => Promise<Child[]>
  add: (fields: Fields) => Promise<unknown>
  edit: (id: number, fields: Fields) => Promise<unknown>
  remove: (id: number) => Promise<unknown>
  /** Puts a child into the place of another. */
  move: (child: Child, other: Child) => Promise<unknown>
}

function inTree(): Siblings {
  const fatherId = small.ids['庚']!
  const { editData, saveIn, remove, setChildRanking } = clanMember
  const list = async () =>
    new Tree(small.db(members).where(row => row.clanId === small.clanId)).children(fatherId)
  return {
    list,
    add: async fields => {
      const father = await data(editData(fatherId))
      return data(saveIn(small, { ...father, id: 0, fatherId, ranking: 0, ...fields }, 'child'))
    },
    edit: async (id, fields) => data(saveIn(small, { ...(await data(editData(id))), ...fields }, 'child')),
    remove: id => data(remove(id)),
    move: async (child, other) => {
      const { rankingType } = await data(clan.settings(small))
      const peers = (await list()).filter(({ sex }) => rankingType === 1 || sex === child.sex)
      const place = peers.findIndex(({ id }) => id === other.id) + 1
      return data(setChildRanking(child.id, place, fatherId, rankingType))
    },
  }
}

async function inHousehold(): Promise<Siblings> {
  const { member } = clanCollect
  const familyId = await registerHousehold(small)
  const { id: fatherId } = await data(member.tree(familyId))
  const list = async () => {
    const { children } = await data(member.tree(familyId))
    return children!.map(({ fullName, ...child }) => ({ ...child, name: fullName.slice(1) }))
  }
  return {
    list,
    add: fields =>
      data(
        member.save({
          id: 0,
          familyId,
          fatherId,
          firstName: '陈',
          relation: '生',
          ...fields,
        } as CollectedMember),
      ),
    edit: async (id, fields) => data(member.save({ ...(await data(member.get(id))), ...fields })),
    remove: id => data(member.delete(id)),
    move: async (child, other) => {
      const place = (await list()).findIndex(({ id }) => id === other.id) + 1
      return data(member.childRanking(child.id, place))
    },
  }
}

/**
 * A step of a story: `甲长子` adds, `-甲` deletes, `甲>乙` moves to another's place, `甲=三子` writes a rank and `甲*` something
 * else. 合 ranks sons and daughters together, 分 apart, as in the beginning.
 */
async function take({ list, add, edit, remove, move }: Siblings, step: string) {
  const children = await list()
  const find = (name = '') => children.find(child => child.name === name)!
  const [name = '', sign = ''] = step
  if (step === '合' || step === '分') {
    const settings = await data(clan.settings(small))
    await data(clan.saveSettings(small, { ...settings, rankingType: step === '合' ? 1 : 2 }))
  } else if (name === '-') await remove(find(sign).id)
  else if (sign === '>') await move(find(name), find(step[2]))
  else if (sign === '=') await edit(find(name).id, { rankingText: step.slice(2) })
  else if (sign === '*') await edit(find(name).id, { job: '塾师' })
  else await add({ name, rankingText: step.slice(1), sex: step.endsWith('女') ? '女' : '男' })
}

const stories: [what: string, steps: string, ranks: string][] = [
  ['follow who comes and goes', '甲长子 乙次子 丙三子 丁长子 -乙', '丁长子 甲次子 丙三子'],
  ['keep a gap that was filled by mistake', '甲长子 丙三子 丁四子 乙次子 -乙', '甲长子 丙三子 丁四子'],
  ['leave a gap to whom nobody knows', '甲长子 丙三子 丁', '甲长子 丙三子 丁四子'],
  ['keep it, whatever else is written', '甲长子 丙三子 丁四子 乙次子 丙* -乙', '甲长子 丙三子 丁四子'],
  ['are counted once a gap was a mistake itself', '甲长子 乙三子 乙=次子 丙长子', '丙长子 甲次子 乙三子'],
  ['keep what names no place', '甲长子 乙幼子 丙长子 -丙', '甲长子 乙幼子'],
  ['change with a move', '甲长子 乙次子 丙三子 丙>甲', '丙长子 甲次子 乙三子'],
  ['keep a gap where it was after a move', '甲长子 丙三子 丁四子 丁>丙', '甲长子 丁三子 丙四子'],
  ['keep what names no place after a move', '甲长子 乙次子 丙幼子 丙>乙', '甲长子 丙幼子 乙三子'],
  ['are apart for daughters', '甲长子 芳长女 乙次子 兰次女 -甲 -芳', '乙长子 兰长女'],
  ['go by the rule of the lineage', '甲长子 芳长女 乙次子 合', '甲长子 乙三子 芳次女'],
  ['change with a rank that a brother has', '甲长子 乙次子 丙三子 丙=长子', '丙长子 甲次子 乙三子'],
  ['stay when a free one is written', '合 甲长子 乙次子 芳长女', '甲长子 乙次子 芳长女'],
  ['are the same again when the rule is', '甲长子 芳长女 丙三子 合 分', '甲长子 丙三子 芳长女'],
]

test.each(
  Object.entries({ tree: inTree, household: inHousehold }).flatMap(([place, open]) =>
    stories.map(([what, steps, ranks]) => ({ place, open, what, steps, ranks })),
  ),
)('ranks in a $place $what', async ({ open, steps, ranks }) => {
  const siblings = await open()
  for (const step of steps.split(' ')) await take(siblings, step)
  const list = await siblings.list()
  const sonsFirst = [...list].sort((a, b) => Number(a.sex === '女') - Number(b.sex === '女'))
  expect(sonsFirst.map(({ name, rankingText }) => name + rankingText).join(' ')).toBe(ranks)
})
