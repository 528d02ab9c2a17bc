import { beforeEach } from 'vitest'
import projectApi from '@/utils/projectApi'
import { signInAs, signInSample, useLocalServer } from '../../tests/local'
import { people } from '../sample/people'
import { families, lineages, members, places, type Member } from './records'

/** An account that has no place in any family. */
export const STRANGER = people.liSiyuan.id

/**
 * Gives every test of a file a small family of the sample user: 祖 with his sons 甲 and 乙 and daughter 丙, and below 甲
 * one child a row: 丁, 戊, 己, 庚.
 */
export function useSmallFamily() {
  const server = useLocalServer()
  const { db } = server
  const small = {
    db,
    projectId: 0,
    clanId: 0,
    ids: {} as Record<string, number>,
    /** Signs an account in; guests have the first one. */
    as: (id: number) => signInAs(server, id),
    family: () => db(families).get(small.projectId)!,
    member: (name: string) => db(members).find(row => row.clanId === small.clanId && row.name === name)!,
    client: (clanId?: number) => projectApi(small.projectId, clanId ?? small.clanId),
  }

  beforeEach(() => {
    signInSample(server)
    const { id: _, ...family } = db(families).get(1)!
    const { id: __, ...lineage } = db(lineages).get(1)!
    small.projectId = db(families).add(structuredClone(family)).id
    small.clanId = db(lineages).add(structuredClone({ ...lineage, projectId: small.projectId })).id
    small.ids = {}
    db(places).add({ projectId: small.projectId, userId: 2, role: 1 })
    const add = (name: string, father = '', fields: Partial<Member> = {}) => {
      const { clanId, ids } = small
      const fatherId = ids[father] ?? 0
      const born = { clanId, name, fatherId, firstName: '陈', sex: '男', status: 0, isWife: 0 } as const
      const place = { motherId: 0, husbandId: 0, ranking: 1, rankingText: '长子', relation: '生' }
      ids[name] = db(members).add({ ...born, ...place, ...fields }).id
    }
    add('祖')
    add('甲', '祖')
    add('丙', '祖', { sex: '女', ranking: 2, rankingText: '长女' })
    add('乙', '祖', { ranking: 3, rankingText: '次子' })
    add('丁', '甲')
    add('戊', '丁')
    add('己', '戊')
    add('庚', '己')
  })
  return small
}
