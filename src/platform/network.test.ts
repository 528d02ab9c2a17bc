import { afterEach, expect, test, vi } from 'vitest'
import { exchange } from './network'

/** An upload that says what the test lets it say. */
class Upload {
  upload = { onprogress: () => {} }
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

test('an upload may take long as long as it moves, and is ended by silence', async () => {
  vi.useFakeTimers()
  const send = () =>
    exchange('/upload', { method: 'POST', headers: [], body: new FormData() }, reply => reply.json()).catch(
      () => 'ended',
    )
  const slow = send()
  for (let minute = 0; minute < 5; minute++) {
    await vi.advanceTimersByTimeAsync(59_000)
    upload.upload.onprogress()
  }
  upload.onload()
  upload.onloadend()
  expect(await slow).toEqual({ msg: 1 })

  const silent = send()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await silent).toBe('ended')
})
