// The only source of layout randomness: the same texts give the same field on every device, in every run and in the
// level editor. All steps use unsigned 32-bit numbers.

const FNV_START = 0x811c9dc5;
const FNV_PRIME = 0x01000193;

/** FNV-1a over UTF-16 code units. Hash a seed text once, then draw as many numbers from it as needed. */
export function hashString32(text: string): number {
  let hash = FNV_START;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), FNV_PRIME);
  return hash >>> 0;
}

/** Returns random number `index` of the seed, at least 0 and always below 1. */
export function hashToUnit(seed: number, index: number): number {
  let t = (seed + Math.imul(index + 1, 0x9e3779b9)) >>> 0;
  t = Math.imul(t ^ (t >>> 16), 0x7feb352d);
  t = Math.imul(t ^ (t >>> 15), 0x846ca68b);
  return ((t ^ (t >>> 16)) >>> 0) / 2 ** 32;
}

export function waterWaveCellSeed(column: number, row: number, waveIndex: number): number {
  let hash = Math.imul(FNV_START ^ (column + 0x9e3779b9), FNV_PRIME);
  hash = Math.imul(hash ^ (row + 0x85ebca6b), FNV_PRIME);
  hash = Math.imul(hash ^ (waveIndex + 0x27d4eb2f), FNV_PRIME);
  return (hash ^ 0x6d2b79f5) >>> 0;
}

/** Breaks ties between water cells that suit the frog equally well. */
export function waterFrogCellSeed(column: number, row: number): number {
  let hash = Math.imul(FNV_START ^ (column + 0x8da6b343), FNV_PRIME);
  hash = Math.imul(hash ^ (row + 0xd8163841), FNV_PRIME);
  return (hash ^ 0x46a5a96b) >>> 0;
}

/** The short hash (times 31) that picks avatars and their colours from small tables. */
export function stringHash31(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) >>> 0;
  return hash;
}
