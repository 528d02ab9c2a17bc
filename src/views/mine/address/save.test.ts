import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { api } from '@/api'
import type { DeliveryAddress } from '@/types/address'
import { saveAddress } from './save'

const address = (id: number, fields: Partial<DeliveryAddress> = {}): DeliveryAddress => ({
  id,
  name: '林秀英',
  phone: '13800000009',
  province: '福建省',
  city: '漳州市',
  district: '龙海区',
  detail: '豆巷村 8 号',
  isDefault: 0,
  ...fields,
})
let save: MockInstance<typeof api.address.save>
let list: MockInstance<typeof api.address.list>
beforeEach(() => {
  save = vi.spyOn(api.address, 'save').mockResolvedValue({ msg: 1, data: null })
  list = vi.spyOn(api.address, 'list')
})

test('a new address has the id that the server answers, or that of the newest which says the same', async () => {
  list.mockResolvedValue({ msg: 1, data: [address(7), address(9), address(11, { detail: '别处' })] })
  expect(await saveAddress(address(0, { detail: '豆巷村 8 号 ' }))).toBe(9)
  expect(await saveAddress(address(5))).toBe(5)
  save.mockResolvedValue({ msg: 1, data: 12 })
  expect(await saveAddress(address(0))).toBe(12)
})

test('a saved address stays saved where nobody can tell its id', async () => {
  for (const answer of [{ msg: 1, data: null } as const, { msg: 0, msbox: '稍后' } as const]) {
    list.mockResolvedValueOnce(answer)
    expect(await saveAddress(address(0))).toBe(0)
  }
  list.mockRejectedValueOnce(new Error('no answer'))
  expect(await saveAddress(address(0))).toBe(0)
  save.mockResolvedValue({ msg: 0, msbox: '请填写完整的收货地址' })
  await expect(saveAddress(address(0))).rejects.toThrow('请填写完整的收货地址')
})
