import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { pages, type Page } from '@/platform/pages'
import { readOpen } from './readOpen'
import { RequestError } from './request'
import { session } from './session'

const guest = { id: 1, token: 'guest' }

beforeEach(() => session.hold({ id: 7, token: 'ended' }))
afterEach(() => void (pages.length = 0))

/** Reads on a page while the server takes nobody but the guest. */
async function readOn(path: string) {
  pages.push({ path } as Page)
  const read = vi.fn(async () => {
    if (session.user === guest) return 'read'
    session.hold(null)
    setTimeout(() => session.hold(guest), 20)
    throw new RequestError('not signed in', 401)
  })
  const result = await readOpen(read).catch(() => 'failed')
  return [result, read.mock.calls.length]
}

test('a page that guests may see goes on as the guest when the session has ended', async () => {
  expect(await readOn('/clan/tree/index')).toEqual(['read', 2])
})

test('a page that needs a signed-in user does not', async () => {
  expect(await readOn('/mine/coupon')).toEqual(['failed', 1])
})
