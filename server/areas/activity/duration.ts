/** How long a video or recording runs, in seconds, as its header says; 0 when that cannot be read. */
export function secondsOf(file: Buffer): number {
  return mp4(file) || webm(file) || wav(file) || 0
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

function wav(file: Buffer) {
  if (file.length < 44 || file.toString('latin1', 0, 4) !== 'RIFF') return 0
  const bytesPerSecond = file.readUInt32LE(28)
  return bytesPerSecond ? (file.length - 44) / bytesPerSecond : 0
}
