import { expect, test } from 'vitest'
import { api } from '@/api'
import { data } from '../../../tests/local'
import { useSmallFamily } from '../../family/fixture'
import { members } from '../../family/records'
import { villages } from '../../sample/villages'
import { entries } from './records'

const small = useSmallFamily()
const { db, member } = small

test('a member’s tag, the people of a village and the quick choice agree on who lives where', async () => {
  const { gutang, shanglin } = villages
  const home = { clanId: small.clanId, headId: 0 }
  Object.assign(
    db(entries).find(({ villageId }) => villageId === gutang)!,
    home,
  )
  Object.assign(
    db(entries).find(({ villageId }) => villageId === shanglin)!,
    { ...home, headId: small.ids['丁']! },
  )
  const { id: _, ...wife } = member('丙')
  db(members).add({ ...wife, name: '氏', fatherId: 0, isWife: 1, husbandId: small.ids['戊']! })
  const people = ['祖', '甲', '乙', '丁', '庚', '氏']
  for (const name of people) member(name).introduction = '生平'

  const taggedWith = async (village: string) => {
    const profiles = people.map(name =>
      data(api.user.userAndMemberDetails(small.projectId, null, member(name).id)),
    )
    const found = (await Promise.all(profiles)).filter(({ member }) => member!.clanVillageName === village)
    return found.map(({ member }) => member!.fullName.slice(1)).sort()
  }
  const livingIn = async (villageId: number) => {
    const { list } = await data(api.village.memberList({ villageId, pageIndex: 1, pageSize: 12 }))
    return list!.map(({ name }) => name).sort()
  }
  expect(await livingIn(gutang)).toEqual(['乙', '甲', '祖'])
  expect(await livingIn(shanglin)).toEqual(['丁', '庚', '氏'])
  expect(await taggedWith('古塘村')).toEqual(await livingIn(gutang))
  expect(await taggedWith('上林村')).toEqual(await livingIn(shanglin))

  const query = { pageIndex: 1, pageSize: 40, key: '', wife: true, bindOnly: false, orderby: 'ASC' } as const
  const groups = await data(api.clanMember.byVillage(small, query))
  const inShanglin = groups.find(({ groupName }) => groupName === '上林村')!.list!
  expect(inShanglin.map(({ name }) => name.slice(1)).sort()).toEqual(['丁', '己', '庚', '戊', '氏'].sort())

  const [group] = await data(api.clanMember.groups(small, 'branch'))
  const ofVillages = group!.list!.filter(({ type }) => type === '庄')
  expect(ofVillages.map(({ memberName, branchName }) => [memberName, branchName])).toEqual([
    ['陈祖', '古塘村'],
    ['陈丁', '上林村'],
  ])
})
