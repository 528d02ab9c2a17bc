import type { Replies } from '@/api/address'
import type { DeliveryAddress } from '@/types/address'
import { forgetRowsWithAccount } from '../../base/closing'
import { rebased, withOriginal, type Labels } from '../../base/edits'
import { editable, forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { table } from '../../base/records'
import { people } from '../../sample/people'

interface StoredAddress extends DeliveryAddress {
  userId: number
}

const addresses = table<StoredAddress>('addresses', () => [
  {
    id: 1,
    userId: people.chenXiaolan.id,
    name: '陈晓岚',
    phone: people.chenXiaolan.phone,
    province: '福建省',
    city: '漳州市',
    district: '芗城区',
    detail: '新华东路 18 号 3 栋 502',
    isDefault: 1,
  },
  {
    id: 2,
    userId: people.chenXiaolan.id,
    name: '陈文渊',
    phone: people.chenWenyuan.phone,
    province: '福建省',
    city: '漳州市',
    district: '龙海区',
    detail: '石码镇锦江道颍川祖厝',
    isDefault: 0,
  },
])
forgetRowsWithAccount(addresses)

const mine = ({ db, user }: Call) => db(addresses).where(row => row.userId === user.id)

export const defaultAddress = (call: Call) => mine(call).find(row => row.isDefault)

/** Where an order goes unless its user chooses another address: to the default one, or else to the latest. */
export const usualAddress = (call: Call) => defaultAddress(call) ?? mine(call).at(-1)

const show = ({ userId: _, ...address }: StoredAddress): DeliveryAddress => address

/** One of the calling user's own addresses. */
export const openAddress = (call: Call, id = call.int('id')) =>
  mine(call).find(row => row.id === id) ?? refuse('地址不存在或已删除')

/** A user has one default address at most. */
function makeDefault(call: Call, address: StoredAddress) {
  for (const row of mine(call)) row.isDefault = row === address ? 1 : 0
}

const labels: Labels<DeliveryAddress> = {
  name: '收货人',
  phone: '联系方式',
  province: '省市区',
  city: '省市区',
  district: '省市区',
  detail: '详细地址',
}

export default {
  'GET /address/list': forUsers(call => ok(mine(call).map(show))),
  'GET /address/get/default': forUsers(call => {
    const address = usualAddress(call)
    return ok(address ? show(address) : null)
  }),
  'GET /address/get/:id': forUsers(call => ok(withOriginal(show(openAddress(call))))),
  'GET /address/default/:id': forUsers(call => {
    makeDefault(call, openAddress(call))
    return ok()
  }),
  'GET /address/delete/:id': forUsers(call => {
    const { id } = openAddress(call)
    call.db(addresses).remove(row => row.id === id)
    return ok()
  }),
  'POST /address/save': editable(call => {
    const known = call.int('id') ? openAddress(call) : undefined
    const { limited, flag } = rebased(call, known && show(known), labels)
    const fields = {
      name: limited('name', 10),
      phone: limited('phone', 20),
      province: limited('province', 20),
      city: limited('city', 20),
      district: limited('district', 20),
      detail: limited('detail', 100),
    }
    if (Object.values(fields).some(value => !value)) refuse('请填写完整的收货地址')
    const address = known
      ? Object.assign(known, fields)
      : call.db(addresses).add({ ...fields, userId: call.user.id, isDefault: 0 })
    if (flag('isDefault')) makeDefault(call, address)
    return ok(address.id)
  }),
} satisfies Operations<Replies>
