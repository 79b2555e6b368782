const SFX_FOLDER = '/assets/sfx';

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

/** Frequent sounds have several takes, in files numbered from 1. */
const SFX_TAKE_COUNTS: Partial<Record<SfxId, number>> = {
  bag: 6,
  'crop-enter-bag': 6,
  death: 4,
  fly: 5,
  grunt: 5,
  'tree-cut': 3,
};

const HEARD_FIRST: readonly SfxId[] = ['button-click', 'pop', 'tree-cut', 'fly', 'crop-enter-bag', 'bag'];

export const SFX_FILES: readonly string[] = Object.keys(SFX_VOLUMES).filter(isSfxId).flatMap(listTakes);

/** Loaded first. One take of each sound is enough to begin with. */
export const FIRST_SFX_FILES: ReadonlySet<string> = new Set(HEARD_FIRST.flatMap((id) => listTakes(id).slice(0, 1)));

/** Whether the file is one of several takes of its sound. */
export function isVariantSfxFile(url: string): boolean {
  return /-\d+\.[a-z\d]+$/i.test(url);
}

export function sfxIdFromUrl(url: string): SfxId {
  const id = url.replace(/^.*\//, '').replace(/(-\d+)?\.[^.]*$/, '');
  if (!isSfxId(id)) throw new Error(`Unknown SFX id for url: ${url}`);
  return id;
}

function isSfxId(id: string): id is SfxId {
  return Object.hasOwn(SFX_VOLUMES, id);
}

function listTakes(id: SfxId): string[] {
  const count = SFX_TAKE_COUNTS[id];
  if (!count) return [`${SFX_FOLDER}/${id}.wav`];
  return Array.from({ length: count }, (_, index) => `${SFX_FOLDER}/${id}-${index + 1}.wav`);
}
