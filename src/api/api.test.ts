/*
 * Runs every row of the call tables against a mocked `httpWrapper` and compares the one request
 * made, its body and its options with what the row expects. Both sides pass through the same
 * normalisation, so query order and null fields don't count. A separate test keeps the `api` index
 * in step with the module files.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { BuildConfig } from '@/config'
import { addressOf, httpWrapper } from '@/utils/request'
import { api } from '.'
import type { CallRow } from './calls/row'

const modules = import.meta.glob(['./**/*.ts', '!./{index,modules}.ts', '!./*.test.ts', '!./calls/*'], {
  eager: true,
  import: 'default',
})
const rows = Object.values(
  import.meta.glob<CallRow[]>(['./calls/*.ts', '!./calls/row.ts'], { eager: true, import: 'default' }),
).flat()

const refused = { msg: 0, msbox: '' }

beforeEach(() => {
  vi.spyOn(httpWrapper, 'get').mockResolvedValue(refused)
  vi.spyOn(httpWrapper, 'post').mockResolvedValue(refused)
})

test('holds every module of the folder under its file name', () => {
  // Folders don't count: './article/article.ts' becomes 'article'.
  const files = Object.entries(modules).map(([file, module]) => [file.replace(/.*\/|\.ts$/g, ''), module])
  expect(files.sort()).toEqual(Object.entries(api).sort())
})

/**
 * Drops null and undefined but keeps 0, false and ''.
 */
const given = (options: object = {}) =>
  Object.fromEntries(Object.entries(options).filter(([, value]) => value != null))

/** The same text for the same address, however its query is ordered or encoded. */
function normal(request: string) {
  const [verb, address = ''] = request.split(/ (.*)/s)
  const url = new URL(address.startsWith('/') ? `${BuildConfig.baseUrl}/app/api${address}` : address)
  url.searchParams.sort()
  return `${verb} ${url.href}`
}

test.each(rows.map(row => [`${row.module}: ${row.request}`, row] as const))('%s', async (_, row) => {
  const { call, request, body, custom } = row
  await call()
  const { get, post } = vi.mocked(httpWrapper)
  // GET calls come first, and a second request lands in `more`, which must stay empty.
  const [[url, data, options] = [], ...more] = [...get.mock.calls, ...post.mock.calls]
  expect(more).toEqual([])
  const isGet = get.mock.calls.length === 1
  expect({
    request: normal(`${isGet ? 'GET' : 'POST'} ${addressOf(url!, isGet ? (data as object) : null).href}`),
    body: isGet || !data ? undefined : Array.isArray(data) ? data : given(data),
    custom: given(options),
  }).toEqual({ request: normal(request), body, custom: given(custom) })
})
