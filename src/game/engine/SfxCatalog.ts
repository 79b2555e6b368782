const SFX_FOLDER = '/assets/sfx';

/** Base volume of each sound. */
export const SFX_VOLUMES = {
  bag: 0.6,
  'booster-compass': 0.72,
  'booster-freeze': 0.72,
  'booster-scarecrow': 0.72,
  'booster-speedup': 0.72,
  'button-click': 0.56,
  collect: 0.66,
  'crop-enter-bag': 0.7,
  death: 0.74,
  'door-close': 0.72,
  'door-open': 0.72,
  'enter-cave': 0.76,
  fly: 0.62,
  grunt: 0.72,
  'music-menu': 0.3,
  music: 0.3,
  pop: 0.72,
  rain: 1,
  'ready-chime': 0.74,
  'tree-cut': 0.74,
} as const;

export type SfxId = keyof typeof SFX_VOLUMES;

/** Sounds heard often come in several takes, in files numbered from 1. */
const SFX_VARIANT_COUNTS: Partial<Record<string, number>> = {
  bag: 6,
  'crop-enter-bag': 6,
  death: 4,
  fly: 5,
  grunt: 5,
  'tree-cut': 3,
};

export const SFX_FILES: readonly string[] = Object.keys(SFX_VOLUMES).flatMap((id) => {
  const count = SFX_VARIANT_COUNTS[id];
  if (!count) return [`${SFX_FOLDER}/${id}.wav`];
  return Array.from({ length: count }, (_, index) => `${SFX_FOLDER}/${id}-${index + 1}.wav`);
});

export function sfxIdFromUrl(url: string): SfxId {
  const id = url.replace(/^.*\//, '').replace(/(-\d+)?\.[^.]*$/, '');
  if (!isSfxId(id)) throw new Error(`Unknown SFX id for url: ${url}`);
  return id;
}

export function isVariantSfxFile(url: string): boolean {
  return /-\d+\.[a-z0-9]+$/i.test(url);
}

function isSfxId(id: string): id is SfxId {
  return Object.hasOwn(SFX_VOLUMES, id);
}
