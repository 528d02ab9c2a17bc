import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { editions } from '@server/book/editions'
import { api } from '@/api'
import { device } from '@/platform/device'
import { data, signInSample, useLocalServer } from '../../../../tests/local'
import { useFilePayment } from './file-payment'

vi.mock('@/platform/payment', () => ({
  appStore: { init: async () => {}, products: async () => [], restore: async () => [] },
}))

test('a book that was published without its file still has to pay for it, and only once', async () => {
  const server = useLocalServer()
  signInSample(server)
  device.isIos = true
  const edition = server.db(editions).all[0]!
  Object.assign(edition, { publishAt: 1, bought: {} })

  let taken!: ReturnType<typeof useFilePayment>
  mount({ setup: () => ((taken = useFilePayment()), () => null) })
  const quote = await data(api.clanPrint.confirm(edition.id, 2))
  const balance = async () => (await data(api.clanPrint.download(edition.id))).balance
  for (let tries = 0; tries < 2; tries++) {
    expect(await taken.payFile(quote, { publish: true })).toBe(true)
    expect(edition.bought[2]).toBeTruthy()
    expect(await balance()).toBe(quote.balance - quote.totalAmount)
  }
})
