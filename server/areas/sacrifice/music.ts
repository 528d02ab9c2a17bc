import type { Replies } from '@/api/sacrifice/sacrifice'
import { ok, refuse, type Operations } from '../../base/operations'
import { giveContent } from '../../base/uploads'

/** Pieces for a plucked string: notes of the five-tone scale, each as its step and how many beats it lasts. */
const pieces = [
  {
    name: '松风',
    description: '古琴 · 静',
    notes: '0:3 4:1 3:2 2:2 0:3 -1:1 0:4 2:2 3:2 4:3 5:1 4:4 3:2 2:2 0:4 -2:2 0:6',
  },
  {
    name: '月下江声',
    description: '古琴 · 远',
    notes: '4:2 5:2 7:4 5:2 4:2 2:4 3:2 4:2 2:2 0:2 -1:4 0:2 2:2 4:4 2:2 0:6',
  },
  {
    name: '慈竹',
    description: '古筝 · 暖',
    notes: '2:1 3:1 4:2 3:1 2:1 0:2 2:3 0:1 -1:4 0:1 2:1 3:2 5:2 4:2 3:2 2:2 0:2 2:6',
  },
  {
    name: '归雁',
    description: '古筝 · 思',
    notes: '7:2 5:1 4:1 5:4 4:2 2:2 3:4 2:1 3:1 4:2 2:2 0:2 -1:2 0:2 -2:4 0:6',
  },
  {
    name: '清明雨',
    description: '琵琶 · 轻',
    notes: '0:1 0:1 2:2 3:1 2:1 4:4 3:1 3:1 2:2 0:4 2:1 2:1 3:2 4:1 5:1 4:4 2:2 0:6',
  },
  {
    name: '灯前',
    description: '古琴 · 缓',
    notes: '-2:4 0:4 2:3 3:1 2:4 0:2 -1:2 -2:4 0:2 2:2 3:4 2:2 0:2 -2:8',
  },
]

const RATE = 16_000
const BEAT = 0.55
const SCALE = [0, 2, 4, 7, 9]
const pitch = (step: number) =>
  146.83 * 2 ** ((SCALE[((step % 5) + 5) % 5]! + 12 * Math.floor(step / 5)) / 12)

/** Plays a piece as a string sounds: a burst of noise that runs round a loop and loses its edge. */
function play(piece: string): Int16Array {
  const notes = piece.split(' ').map(note => note.split(':').map(Number) as [number, number])
  const beats = notes.reduce((sum, [, length]) => sum + length, 0)
  const total = Math.ceil(beats * BEAT * RATE)
  const sound = new Float32Array(total)
  let seed = 7
  const noise = () => ((seed = (seed * 1_664_525 + 1_013_904_223) >>> 0) / 2 ** 31 - 1) * 0.5
  let start = 0
  for (const [step, length] of notes) {
    const loop = Float32Array.from({ length: Math.round(RATE / pitch(step)) }, noise)
    // Notes that still sound at the end go on at the beginning, so that the piece can repeat.
    for (let i = 0; i < RATE * 5; i++) {
      const at = i % loop.length
      const value = loop[at]!
      loop[at] = (value + loop[(at + 1) % loop.length]!) * 0.4985
      sound[(start + i) % total]! += value * Math.min(1, i / 60)
    }
    start += Math.round(length * BEAT * RATE)
  }
  return Int16Array.from(sound, value => Math.max(-1, Math.min(1, value * 0.6)) * 32_000)
}

/** A sound file without compression. */
function wave(samples: Int16Array) {
  const size = samples.byteLength
  const head = Buffer.alloc(44)
  head.write('RIFF')
  head.writeUInt32LE(36 + size, 4)
  head.write('WAVEfmt ', 8)
  head.writeUInt32LE(16, 16)
  head.writeUInt16LE(1, 20)
  head.writeUInt16LE(1, 22)
  head.writeUInt32LE(RATE, 24)
  head.writeUInt32LE(RATE * 2, 28)
  head.writeUInt16LE(2, 32)
  head.writeUInt16LE(16, 34)
  head.write('data', 36)
  head.writeUInt32LE(size, 40)
  return Buffer.concat([head, Buffer.from(samples.buffer)])
}

const files = new Map<number, Buffer>()

/** A piece as a sound file. */
export function musicFile(id: number): Buffer {
  const { notes } = pieces[id - 1] ?? refuse('音乐不存在')
  const file = files.get(id) ?? wave(play(notes))
  files.set(id, file)
  return file
}

export const musicName = (id: number) => pieces[id - 1]?.name ?? ''
export const musicUrl = (origin: string, id: number) =>
  pieces[id - 1] ? `${origin}/app/api/sacrifice/music/file/${id}` : ''

export default {
  'GET /sacrifice/music/list': ({ origin, text }) =>
    ok(
      pieces
        .map(({ name, description }, i) => ({ id: i + 1, name, description, url: musicUrl(origin, i + 1) }))
        .filter(({ name, description }) => (name + description).includes(text('key').trim())),
    ),
  'GET /sacrifice/music/file/:id': call => giveContent(call, musicFile(call.int('id')), 'wav'),
} satisfies Operations<Replies, 'GET /sacrifice/music/file/:id'>
