import { fetchFile } from '../core/FetchFile.ts';
import { isPlainObject } from '../core/FieldChecks.ts';
import { finiteOrNull, wholeCount } from '../core/Numbers.ts';
import { inTime } from '../core/TimeLimit.ts';
import type { PictureName } from '../engine/pictures/PictureNames.ts';
import type { BoosterId } from './Boosters.ts';
import { BOOSTERS } from './Boosters.ts';
import type { InfiniteBoosterKind } from './InfiniteBoosters.ts';
import { addInfiniteBoosterWindow, parseInfiniteBoosterType } from './InfiniteBoosters.ts';
import type { SaveData } from './SaveData.ts';

export interface InfiniteBoosterOffer {
  /** An infinite booster type such as "infinite_time_1h", which determines `kind` and `durationLabel`. */
  id: string;
  kind: InfiniteBoosterKind;
  durationLabel: string;
  displayName: string;
  description: string;
  /** In coins. */
  price: number;
}

const INFINITE_BOOSTER_OFFERS_PATH = '/config/infinite-boosters.json';

export const DEFAULT_INFINITE_BOOSTER_OFFERS: readonly InfiniteBoosterOffer[] = parseInfiniteBoosterOffers([
  {
    id: 'infinite_backpack_15m',
    displayName: 'Infinite Backpack 15m',
    description: 'Free backpack booster for 15 minutes.',
    price: 4500,
  },
  {
    id: 'infinite_backpack_1h',
    displayName: 'Infinite Backpack 1h',
    description: 'Free backpack booster for 1 hour.',
    price: 12_000,
  },
  {
    id: 'infinite_time_15m',
    displayName: 'Infinite Time 15m',
    description: 'Free time booster for 15 minutes.',
    price: 4500,
  },
  {
    id: 'infinite_time_1h',
    displayName: 'Infinite Time 1h',
    description: 'Free time booster for 1 hour.',
    price: 12_000,
  },
]);

let loadedOffers: readonly InfiniteBoosterOffer[] | null = null;

/** Skips entries without a valid type or price. */
export function parseInfiniteBoosterOffers(entries: unknown): InfiniteBoosterOffer[] {
  if (!Array.isArray(entries)) return [];
  return entries.flatMap((entry: unknown) => {
    if (!isPlainObject(entry) || typeof entry.id !== 'string') return [];
    const { id, displayName, description } = entry;
    const parsed = parseInfiniteBoosterType(id);
    const price = readPrice(entry.price);
    if (!parsed || price === null) return [];
    return {
      id,
      kind: parsed.kind,
      durationLabel: parsed.durationLabel,
      displayName: typeof displayName === 'string' && displayName.trim() ? displayName : id,
      description: typeof description === 'string' ? description : '',
      price: wholeCount(price),
    };
  });
}

/** Loads the served offers once. Never rejects: the built-in offers apply until a usable file has arrived. */
export function loadInfiniteBoosterOffers(fetchConfig = fetchFile): Promise<readonly InfiniteBoosterOffer[]> {
  return inTime(readInfiniteBoosterOffers(fetchConfig), DEFAULT_INFINITE_BOOSTER_OFFERS);
}

async function readInfiniteBoosterOffers(fetchConfig: typeof fetchFile): Promise<readonly InfiniteBoosterOffer[]> {
  if (loadedOffers) return loadedOffers;
  try {
    const response = await fetchConfig(INFINITE_BOOSTER_OFFERS_PATH);
    const offers = response.ok ? parseInfiniteBoosterOffers(await response.json()) : [];
    if (offers.length > 0) loadedOffers = offers;
  } catch {
    // The next call tries again.
  }
  return getInfiniteBoosterOffers();
}

export function getInfiniteBoosterOffers(): readonly InfiniteBoosterOffer[] {
  return loadedOffers ?? DEFAULT_INFINITE_BOOSTER_OFFERS;
}

/** Returns null if the player cannot buy this infinite booster. */
export function findInfiniteBoosterOffer(id: string): InfiniteBoosterOffer | null {
  return getInfiniteBoosterOffers().find((offer) => offer.id === id) ?? null;
}

/** Returns the save with the window opened or extended, or null if the player has too few coins. */
export function purchaseInfiniteBooster(
  save: SaveData,
  { id, price }: InfiniteBoosterOffer,
  now: number,
): SaveData | null {
  if (save.totalCurrency < price) return null;
  return addInfiniteBoosterWindow({ ...save, totalCurrency: save.totalCurrency - price }, id, now);
}

export function infiniteBoosterIconKey(type: string): PictureName {
  const parsed = parseInfiniteBoosterType(type);
  if (!parsed) throw new Error(`Invalid daily reward infinite booster type: ${type}`);
  return parsed.kind === 'energy' ? 'home_currency_energy_icon' : BOOSTERS[parsed.kind].icon;
}

/** Returns the booster whose picture can stand for an infinite booster of this kind. */
export function infiniteOfferIconBoosterId(kind: InfiniteBoosterKind): BoosterId {
  return kind === 'energy' ? 'time' : kind;
}

/** Accepts a number written as text. Empty text is no price: converted to 0, it would make the offer free. */
function readPrice(price: unknown): number | null {
  return finiteOrNull(typeof price === 'string' && price.trim() ? Number(price) : price);
}
