/** The address of a quiet tone of so many seconds. */
export function createTone(seconds: number): string {
  const rate = 8000;
  // One byte per sample: two seconds give 16000 samples and, with the header, 16044 bytes.
  const samples = Math.round(rate * seconds);
  const file = new DataView(new ArrayBuffer(44 + samples));
  const write = (offset: number, text: string) =>
    new TextEncoder().encode(text).forEach((byte, index) => void file.setUint8(offset + index, byte));
  write(0, 'RIFF');
  // The size leaves out the eight bytes up to its own end, hence 36 instead of 44.
  file.setUint32(4, 36 + samples, true);
  write(8, 'WAVEfmt ');
  file.setUint32(16, 16, true);
  file.setUint16(20, 1, true);
  file.setUint16(22, 1, true);
  file.setUint32(24, rate, true);
  file.setUint32(28, rate, true);
  file.setUint16(32, 1, true);
  file.setUint16(34, 8, true);
  write(36, 'data');
  file.setUint32(40, samples, true);
  // Eight-bit samples are unsigned with silence at 128; these stay between 119 and 137.
  for (let index = 0; index < samples; index++) file.setUint8(44 + index, 128 + 9 * Math.sin(index / 3));
  return URL.createObjectURL(new Blob([file], { type: 'audio/wav' }));
}
