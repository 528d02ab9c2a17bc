import { expect, test } from 'vitest'
import { signInSample, useLocalServer } from '../../../tests/local'

const server = useLocalServer()
const { token } = signInSample(server)

const ask = async (verb: string, path: string, body?: object) => {
  const reply = await fetch(`http://localhost/app/api${path}`, {
    method: verb,
    headers: { Authorization: `Bearer ${token}` },
    body: body && JSON.stringify(body),
  })
  return reply.json()
}

test('incense counts once it is paid for, and once only', async () => {
  const { data: before } = await ask('GET', '/vr/offerings/1')
  const { data: order } = await ask('POST', '/vr/order', { id: 1 })
  const confirm = () => ask('GET', `/vr/sacrifices/payconfirm?orderCode=${order.outTradeNo}`)
  expect(await confirm()).toMatchObject({ msg: 0, msbox: '订单未支付' })
  await fetch(`http://localhost${order.orderInfo.page}`, {
    method: 'POST',
    body: JSON.stringify({ outcome: 'paid' }),
  })
  expect([await confirm(), await confirm()]).toMatchObject([{ msg: 1 }, { msg: 1 }])
  expect((await ask('GET', '/vr/offerings/1')).data).toBe(before + 1)
})
