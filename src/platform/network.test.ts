import { afterEach, expect, test, vi } from 'vitest'
import { exchange, type Exchange } from './network'

/** An upload that says what the test lets it say. */
class Upload {
  upload = { onprogress: (_: Partial<ProgressEvent>) => {} }
  status = 200
  responseText = '{"msg":1}'
  onload = () => {}
  onloadend = () => {}
  getResponseHeader = () => 'application/json'
  open = () => {}
  send = () => {}
  abort = () => this.onloadend()
}

let upload: Upload
vi.stubGlobal('XMLHttpRequest', function () {
  return (upload = new Upload())
})

afterEach(() => void vi.useRealTimers())

const send = (more?: Partial<Exchange>) =>
  exchange('/upload', { method: 'POST', headers: [], body: new FormData(), ...more }, reply =>
    reply.json(),
  ).catch(() => 'ended')

test('an upload may take long as long as it moves, and is ended by silence', async () => {
  vi.useFakeTimers()
  const shares: number[] = []
  const slow = send({ onProgress: share => shares.push(share) })
  for (let minute = 1; minute < 5; minute++) {
    await vi.advanceTimersByTimeAsync(59_000)
    upload.upload.onprogress({ loaded: minute, total: 4 })
  }
  upload.onload()
  upload.onloadend()
  expect(await slow).toEqual({ msg: 1 })
  expect(shares).toEqual([0.25, 0.5, 0.75, 1])

  const silent = send()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await silent).toBe('ended')
})

test('an upload goes on after its phone has slept', async () => {
  vi.useFakeTimers()
  const long = send()
  vi.setSystemTime(Date.now() + 600_000)
  await vi.advanceTimersByTimeAsync(60_000)
  upload.upload.onprogress({ loaded: 1, total: 1 })
  upload.onload()
  expect(await long).toEqual({ msg: 1 })
})

test('an upload ends when it is no longer wanted, also before it began', async () => {
  const page = new AbortController()
  const sent = send({ signal: page.signal })
  page.abort()
  expect(await sent).toBe('ended')
  expect(await send({ signal: page.signal })).toBe('ended')
})
