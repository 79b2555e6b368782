import { hashString32, hashToUnit } from '../src/game/core/Hashing.ts';
import { BACKEND_AVATAR_IDS } from '../src/game/services/backend/BackendValues.ts';

/** An invented opponent. The avatar is derived from the name, so it is the same on every machine. */
export interface Rival {
  playerId: string;
  profile: { username: string; avatarId: string; frameId: string };
  maxStage: number;
}

/** The number of levels in the game. */
const TOP_STAGE = 58;
const WEEK_LEVELS = { min: 2, max: 24 };

const NAMES = `
  Barleyqueen, Marisol, old_tom, Pip, Juniper, Kwame, BeetRoot99, Hanneke, Sunny Acre, Tadeo, Miss Turnip, Yuki,
  farmer.joe, Ines, Cloverleaf, Bram, Noor, Sunday Ray, Olga P, wheatley, Amara, Digger Dan, Lotte, Pumpkin King,
  Rafi, Greta, mole_patrol, Siobhan, Acorn, Mateus, Poppy, Ravi, Nettle, Jens, Thistledown, Chidi, carrot.top,
  Elif, Gus, Wilma, Sprout, Anouk, Haystack, Diego, Little Fern, Ewa, Moss, Tarek, Plum, Ida, Scarecrow Sam, Mei,
  Bogdan, Daisy, Kofi, Rye, Selma, Burdock, Leo, newbie_22
`
  .trim()
  .split(/,\s+/);

/** Sorted by `maxStage`, the highest first. */
export const RIVALS: readonly Rival[] = NAMES.map((username, index) => ({
  playerId: `rival-${index + 1}`,
  profile: { username, avatarId: pickAvatar(username), frameId: 'classic' },
  maxStage: Math.max(2, Math.round(TOP_STAGE * (1 - index / NAMES.length) ** 1.4)),
}));

/** Returns how many levels the rival has passed this week so far. Rivals differ in total and in pace over the week. */
export function rivalWeekLevels({ playerId }: Rival, weekKey: string, weekPart: number): number {
  const seed = hashString32(`${weekKey}:${playerId}`);
  const levels = WEEK_LEVELS.min + (WEEK_LEVELS.max - WEEK_LEVELS.min) * hashToUnit(seed, 0) ** 2;
  return Math.floor(levels * weekPart ** (0.3 + hashToUnit(seed, 1)));
}

function pickAvatar(username: string): string {
  const keys = Object.values(BACKEND_AVATAR_IDS);
  return keys[hashString32(username) % keys.length] ?? '';
}
