import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { usePayment } from '@/composables/usePayment'
import type { CouponRecord } from '@/types/wallet'
import { $navigate, $prompt } from '@/utils'
import { events } from '@/utils/events'
import HPayment from './h-payment.vue'

const coupon = (discount: number) => ({ id: 1, discount }) as CouponRecord

function open(props: InstanceType<typeof HPayment>['$props']) {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const modal = vi
    .spyOn($prompt, 'modal')
    .mockResolvedValue({ confirm: true, cancel: false, errMsg: '' }) as unknown as ReturnType<typeof vi.fn>
  const sheet = mount(HPayment, { props: { visible: true, disabled: false, ...props } })
  const tap = async (text: string) => {
    const found = sheet.findAll('button, .van-cell').find(element => element.text().includes(text))
    await found!.trigger('click')
    await flushPromises()
  }
  return { sheet, tap, toast, modal }
}

test('takes coupon and red packet off exactly, and never asks for nothing', async () => {
  const { sheet, tap, toast } = open({ price: 0.3, coupon: coupon(0.1) })
  expect(sheet.get('footer strong').text()).toBe('￥0.2')
  await sheet.setProps({ price: 30, coupon: coupon(5), hongbao: 2 })
  expect(sheet.get('footer strong').text()).toBe('￥23')
  await tap('立即支付')
  expect(sheet.emitted('onPayment')).toEqual([[1]])
  await sheet.setProps({ coupon: coupon(40) })
  await tap('立即支付')
  expect(toast).toHaveBeenLastCalledWith('价格错误')
  expect(sheet.emitted('onPayment')).toHaveLength(1)
})

test('coins are asked about first, and must suffice', async () => {
  const { sheet, tap, toast, modal } = open({ price: 23, isShowBalance: true, balance: 10 })
  await tap('谱币支付')
  await tap('立即支付')
  expect(modal).toHaveBeenCalledWith('确定使用谱币支付？')
  expect(toast).toHaveBeenLastCalledWith('谱币余额不足')
  await sheet.setProps({ balance: 23 })
  await tap('立即支付')
  expect(sheet.emitted('onPayment')).toEqual([[0]])
})

test('closes only after a question, and not while it pays', async () => {
  const { sheet, toast, modal } = open({ price: 30, loading: true })
  const close = async () => {
    await sheet.get('[aria-label="关闭"]').trigger('click')
    await flushPromises()
  }
  await close()
  expect(toast).toHaveBeenLastCalledWith('正在支付，请稍候')
  await sheet.setProps({ loading: false })
  modal.mockResolvedValueOnce({ confirm: false })
  await close()
  expect(sheet.emitted('update:visible')).toBeUndefined()
  await close()
  expect(modal).toHaveBeenLastCalledWith('是否取消支付')
  expect(sheet.emitted('update:visible')).toEqual([[false]])
})

test('gives its payment the coupon that it asked for, and no other', async () => {
  const nav = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  let taken!: ReturnType<typeof usePayment>
  const page = mount({ setup: () => ((taken = usePayment(null)), () => h(HPayment, taken.sheet.value)) })
  const { payment } = taken
  Object.assign(payment, { isShowPayment: true, price: 30, coupon: coupon(5), couponMode: 1 })
  await flushPromises()
  events.emit('payment-coupon-select', coupon(9))
  expect(payment.coupon).toEqual(coupon(5))
  await page.get('.coupon').trigger('click')
  expect(nav).toHaveBeenCalledWith('/mine/coupon?from=payment&mode=1&price=30')
  events.emit('payment-coupon-select', coupon(8))
  expect(payment.coupon).toEqual(coupon(8))
})
