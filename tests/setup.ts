import { format } from 'node:util'
import { afterAll, afterEach, expect, vi } from 'vitest'
import './uploads'

/** A warning or an error that a test does not expect fails it. One that it expects is caught with `vi.spyOn(console, …)`. */
const said: string[] = []
for (const level of ['warn', 'error'] as const) {
  console[level] = (...texts: unknown[]) => void said.push(format(...texts))
}
afterEach(() => expect(said.splice(0)).toEqual([]))

// Vant measures a fixed bar until 300 ms after it has appeared, and needs the simulated browser for it.
afterAll(() => new Promise(resolve => setTimeout(resolve, 310)))

// Parts of a page load when they are first needed, which on a busy machine takes longer than the second that is usual.
const { waitFor } = vi
vi.waitFor = (check, options) =>
  waitFor(check, typeof options === 'number' ? options : { timeout: 10_000, ...options })

// The simulated browser reads files the old way alone.
if (globalThis.FileReader)
  Blob.prototype.arrayBuffer ??= function (this: Blob) {
    return new Promise(resolve => {
      const reader = new FileReader()
      reader.onload = () => resolve(reader.result as ArrayBuffer)
      reader.readAsArrayBuffer(this)
    })
  }
