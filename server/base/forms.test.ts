// @vitest-environment node
import { expect, test } from 'vitest'
import { partsOf } from './forms'

/** Reads a form that comes in pieces of some bytes. */
async function read(type: string, body: Buffer, size: number) {
  async function* pieces() {
    for (let at = 0; at < body.length; at += size) yield body.subarray(at, at + size)
  }
  const parts: unknown[] = []
  for await (const { name, text, file } of partsOf(type, pieces())) {
    const content: Uint8Array[] = []
    for await (const piece of file?.content ?? []) content.push(piece)
    parts.push(file ? [name, file.name, file.type, Buffer.concat(content).toString()] : [name, text])
  }
  return parts
}

test.each([1, 7, 64, 10_000])('a form is read that comes in pieces of %i bytes', async size => {
  const form = new FormData()
  form.append('fileType', '1')
  form.append('words "of" a\r\nhead', '第一行\r\n--第二行\r\n')
  form.append('file', new File(['\r\n--\r\n\r\n------'], '祖屋 "老".jpg', { type: 'image/jpeg' }))
  form.append('file', new File([], 'empty.mp4'))
  const request = new Request('http://localhost', { method: 'POST', body: form })
  const body = Buffer.from(await request.arrayBuffer())
  expect(await read(request.headers.get('content-type')!, body, size)).toEqual([
    ['fileType', '1'],
    ['words "of" a\r\nhead', '第一行\r\n--第二行\r\n'],
    ['file', '祖屋 "老".jpg', 'image/jpeg', '\r\n--\r\n\r\n------'],
    ['file', 'empty.mp4', 'application/octet-stream', ''],
  ])
})

const whole = '--x\r\nContent-Disposition: form-data; name=a\r\n\r\n1\r\n--x--'

test('a form is read whose writer needs no quotes and no last line', async () => {
  expect(await read('multipart/form-data; boundary="x"', Buffer.from(whole), 5)).toEqual([['a', '1']])
})

test.each<[what: string, type: string, body: string]>([
  ['without a boundary', 'multipart/form-data', whole],
  ['with another one', 'multipart/form-data; boundary=y', whole],
  ['that breaks off', 'multipart/form-data; boundary=x', whole.slice(0, -5)],
  ['that breaks off in a head', 'multipart/form-data; boundary=x', whole.slice(0, 20)],
  ['with a boundary longer than the standard’s', `multipart/form-data; boundary=${'x'.repeat(71)}`, whole],
])('a form %s is refused', async (_, type, body) => {
  await expect(read(type, Buffer.from(body), 10)).rejects.toThrow('参数不正确')
})

test('the texts of a form have a greatest length together, and its files none', async () => {
  const type = 'multipart/form-data; boundary=x'
  const part = (head: string) =>
    `--x\r\nContent-Disposition: form-data; ${head}\r\n\r\n${'a'.repeat(2 ** 20)}\r\n`
  const formOf = (head: string) => Buffer.from(`${part(head).repeat(6)}--x--`)
  expect(await read(type, formOf('name=a; filename=a.jpg'), 2 ** 16)).toHaveLength(6)
  await expect(read(type, formOf('name=a'), 2 ** 16)).rejects.toThrow('内容过大')
})
