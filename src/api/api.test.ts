import type { InternalAxiosRequestConfig } from 'axios'
import { beforeEach, expect, test } from 'vitest'
import { BuildConfig } from '@/config'
import { client } from '@/utils/request'
import { session } from '@/utils/session'
import { api } from '.'
import type { CallRow } from './calls/row'

const modules = import.meta.glob(['./**/*.ts', '!./index.ts', '!./*.test.ts', '!./calls/*'], {
  eager: true,
  import: 'default',
})
const rows = Object.values(
  import.meta.glob<CallRow[]>(['./calls/*.ts', '!./calls/row.ts'], { eager: true, import: 'default' }),
).flat()

const sent: InternalAxiosRequestConfig[] = []

beforeEach(() => {
  sent.length = 0
  session.hold({ id: 2, token: 't' })
  client.defaults.adapter = async config => {
    sent.push(config)
    return { config, status: 200, statusText: '', headers: {}, data: { msg: 0, msbox: '' } }
  }
})

test('holds every module of the folder under its file name', () => {
  const files = Object.entries(modules).map(([file, module]) => [file.replace(/.*\/|\.ts$/g, ''), module])
  expect(files.sort()).toEqual(Object.entries(api).sort())
})

test('has calls for every module', () => {
  expect(Object.keys(api).filter(key => !rows.some(({ module }) => module === key))).toEqual([])
})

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
  expect(sent).toHaveLength(1)
  const [{ method, data, ...config }] = sent as [(typeof sent)[number]]
  expect({
    request: normal(`${method?.toUpperCase()} ${client.getUri(config)}`),
    body: typeof data === 'string' ? JSON.parse(data) : data,
    custom: given(config.custom),
  }).toEqual({ request: normal(request), body, custom: given(custom) })
})
