/*
 * Converts sounds to WAV bytes and back. Both directions rely on the same fixed 44-byte header and
 * the same scale of 32,767, so a decoded sample differs from the original only by rounding.
 */
import { Sound } from './Sound.ts';

const HEADER_BYTES = 44;

/** Encodes a sound as 16-bit PCM with one channel. */
export function encodeWav({ samples, rate }: Sound): Uint8Array {
  const dataBytes = samples.length * 2;
  const bytes = new Uint8Array(HEADER_BYTES + dataBytes);
  const view = new DataView(bytes.buffer);
  const text = (at: number, letters: string): void => bytes.set(new TextEncoder().encode(letters), at);
  text(0, 'RIFF');
  // The RIFF size leaves out the first 8 bytes, so 1,000 samples give 36 + 2,000 = 2,036.
  view.setUint32(4, HEADER_BYTES - 8 + dataBytes, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate * 2, true);
  view.setUint16(32, 2, true);
  view.setUint16(34, 16, true);
  text(36, 'data');
  view.setUint32(40, dataBytes, true);
  samples.forEach((sample, i) => {
    // `setInt16` wraps instead of clipping: 1.1 would become 36,044 and be stored as -29,492, a
    // loud click. NaN would silently turn into 0.
    if (!Number.isFinite(sample) || Math.abs(sample) > 1) {
      throw new Error(`Sample ${i} is ${sample}, beyond full scale: soften its peaks, or lower the sound's loudness.`);
    }
    view.setInt16(HEADER_BYTES + i * 2, Math.round(sample * 32_767), true);
  });
  return bytes;
}

/** Decodes files written by `encodeWav`, but no other WAV files. */
export function decodeWav(bytes: Uint8Array): Sound {
  // The offset matters when `bytes` is a view into a larger buffer.
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const samples = new Float32Array((bytes.length - HEADER_BYTES) / 2);
  for (let i = 0; i < samples.length; i++) samples[i] = view.getInt16(HEADER_BYTES + i * 2, true) / 32_767;
  return new Sound(samples, view.getUint32(24, true));
}
