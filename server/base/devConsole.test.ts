// @vitest-environment node
import { expect, test } from 'vitest'
import { households } from '../areas/clan/collect/records'
import { createLocalServer } from '../index'

const { db, handle } = createLocalServer({ log: line => console.error(line) })
const server = 'http://localhost:5173'
const { id } = db(households).all[0]!

test.each<
  [who: string, isLetIn: boolean, sender: string, headers?: Record<string, string>, address?: string]
>([
  ['the developer', true, '127.0.0.1'],
  ['the developer by IPv6', true, '::1'],
  ['the developer at a server for both', true, '::ffff:127.0.0.1'],
  ['the dev page itself', true, '127.0.0.1', { origin: server }],
  ['a phone in the same network', false, '192.168.1.7'],
  ['a phone by IPv6', false, '::ffff:192.168.1.7'],
  ['somebody who has hung up', false, ''],
  ['another site’s page', false, '127.0.0.1', { origin: 'https://example.com' }],
  ['another project’s page', false, '127.0.0.1', { origin: 'http://localhost:3000' }],
  ['a page that hides where it is from', false, '127.0.0.1', { origin: 'null' }],
  ['somebody behind a proxy', false, '127.0.0.1', { 'x-forwarded-for': '192.168.1.7' }],
  ['somebody behind a tunnel', false, '127.0.0.1', {}, 'http://192.168.1.2:5173'],
])(
  'what stands in for the world outside is let in or not: %s',
  async (_, isLetIn, sender, headers, address = server) => {
    const refusal = { msg: 0, msbox: '开发页面只能在运行服务器的电脑上使用' }
    for (const [method, path] of [
      ['GET', '/dev-console/sms'],
      ['GET', '/app/api//dev-console/orders'],
      ['POST', '/dev-console/orders/none'],
      ['GET', `/dev-console/households/${id}`],
      ['POST', `/dev-console/households/${id}`],
    ] as const) {
      const response = await handle(new Request(address + path, { method, headers }), sender)
      if (isLetIn) expect(await response.json()).not.toEqual(refusal)
      else expect(await response.json()).toEqual(refusal)
    }
  },
)
