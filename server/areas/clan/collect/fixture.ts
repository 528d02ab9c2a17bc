import clanCollect from '@/api/clanCollect'
import type { Household } from '@/types/collect'
import type { FamilyScope } from '@/types/common'
import { data } from '../../../../tests/local'

/** Lets a family collect its relatives, and registers 陈有福 of the third generation, or another head. Gives the household's id. */
export async function registerHousehold(family: FamilyScope, head: Partial<Household> = {}) {
  const campaign = { title: '编委会', description: '请登记', endTime: '2099-01-01' }
  await data(clanCollect.saveCampaign(family, campaign))
  const { id: collectId } = (await data(clanCollect.campaign(family)))!
  const place = { province: '福建省', city: '泉州市', county: '安溪县', countyId: 1, town: '镇', townId: 1 }
  return data(
    clanCollect.family.register(family, {
      ...place,
      village: '村',
      id: 0,
      clanId: null,
      adminId: null,
      collectId,
      name: '陈有福',
      phone: '1',
      sex: '男',
      generation: 3,
      ...head,
    }),
  )
}
