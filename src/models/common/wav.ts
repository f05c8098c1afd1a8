const HEADER = 44

/** A WAV file of one channel with 16 bits, from samples between -1 and 1. */
export function wavFile(samples: Float32Array, sampleRate: number): ArrayBuffer {
  const file = new DataView(new ArrayBuffer(HEADER + samples.length * 2))
  const write = (at: number, text: string) => [...text].forEach((char, n) => file.setUint8(at + n, char.charCodeAt(0)))
  write(0, 'RIFF')
  file.setUint32(4, file.byteLength - 8, true)
  write(8, 'WAVEfmt ')
  file.setUint32(16, 16, true) // the length of this chunk
  file.setUint16(20, 1, true) // not compressed
  file.setUint16(22, 1, true) // channels
  file.setUint32(24, sampleRate, true)
  file.setUint32(28, sampleRate * 2, true) // bytes a second
  file.setUint16(32, 2, true) // bytes a sample
  file.setUint16(34, 16, true) // bits a sample
  write(36, 'data')
  file.setUint32(40, samples.length * 2, true)
  samples.forEach((sample, n) => file.setInt16(HEADER + n * 2, Math.max(-1, Math.min(1, sample)) * 0x7FFF, true))
  return file.buffer
}
