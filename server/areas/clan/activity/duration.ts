/** How long a video or recording runs, in seconds, as its header says; 0 when that cannot be read. */
export const secondsOf = (head: Buffer, size = head.length): number =>
  mp4(head) || webm(head) || wav(head, size) || 0

/** In bytes: where a header begins, what tells the length is not far. */
const HEAD = 4096
/** The parts of a film before its header are few. */
const MOST_PARTS = 100

/** The same for a stored file, of which only the header is read. Phones write it at a film's end. */
export async function durationOf(file: Blob): Promise<number> {
  for (let at = 0, count = 0; at < file.size && count < MOST_PARTS; count++) {
    const head = Buffer.from(await file.slice(at, at + HEAD).arrayBuffer())
    const seconds = secondsOf(head, file.size)
    if (seconds || head.length < 16) return seconds
    const length = head.readUInt32BE()
    at += length === 1 ? Number(head.readBigUInt64BE(8)) : Math.max(length, 8)
  }
  return 0
}

function mp4(file: Buffer) {
  const at = file.indexOf('mvhd')
  if (at < 0 || file.length < at + 36) return 0
  // The second version has longer times.
  const [scale, length] =
    file[at + 4] === 1
      ? [file.readUInt32BE(at + 24), Number(file.readBigUInt64BE(at + 28))]
      : [file.readUInt32BE(at + 16), file.readUInt32BE(at + 20)]
  return scale ? length / scale : 0
}

const DURATION = Buffer.from([0x44, 0x89])

function webm(file: Buffer) {
  if (file.length < 4 || file.readUInt32BE(0) !== 0x1a45dfa3) return 0
  const at = file.subarray(0, 4096).indexOf(DURATION)
  if (at < 0 || file.length < at + 11) return 0
  // Its usual unit is the millisecond.
  return (file[at + 2] === 0x88 ? file.readDoubleBE(at + 3) : file.readFloatBE(at + 3)) / 1000
}

function wav(file: Buffer, size: number) {
  if (file.length < 44 || file.toString('latin1', 0, 4) !== 'RIFF') return 0
  const bytesPerSecond = file.readUInt32LE(28)
  return bytesPerSecond ? (size - 44) / bytesPerSecond : 0
}
