import { fetchFile } from '../core/FetchFile.ts';
import { finiteOrNull } from '../core/Numbers.ts';
import { inTime } from '../core/TimeLimit.ts';
import type { PictureName } from '../engine/PictureNames.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';
import { BOOSTERS } from './Boosters.ts';
import type { InfiniteBoosterKind } from './InfiniteBoosters.ts';
import { addInfiniteBoosterWindow, parseInfiniteBoosterType } from './InfiniteBoosters.ts';
import type { SaveData } from './SaveData.ts';

export interface InfiniteBoosterOffer {
  /** An infinite booster type, from which kind and duration come. */
  id: string;
  kind: InfiniteBoosterKind;
  durationLabel: string;
  displayName: string;
  description: string;
  /** Coins. */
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

/** Leaves out every entry that has no valid type or no price. */
export function parseInfiniteBoosterOffers(entries: unknown): InfiniteBoosterOffer[] {
  if (!Array.isArray(entries)) return [];
  return entries.flatMap((entry: unknown) => {
    if (!isPlainObject(entry)) return [];
    const { id, displayName, description } = entry;
    const parsed = typeof id === 'string' ? parseInfiniteBoosterType(id) : null;
    const price = readPrice(entry.price);
    if (typeof id !== 'string' || !parsed || price === null) return [];
    return {
      id,
      kind: parsed.kind,
      durationLabel: parsed.durationLabel,
      displayName: typeof displayName === 'string' && displayName.trim() ? displayName : id,
      description: typeof description === 'string' ? description : '',
      price: Math.max(0, Math.floor(price)),
    };
  });
}

/** Reads the served offers once. Never rejects: until there is a usable file the built-in offers hold. */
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

/** Opens or lengthens the window; null when the coins do not reach. */
export function purchaseInfiniteBooster(
  save: SaveData,
  { id, price }: InfiniteBoosterOffer,
  now: number,
): SaveData | null {
  if (save.totalCurrency < price) return null;
  return addInfiniteBoosterWindow({ ...save, totalCurrency: save.totalCurrency - price }, id, now);
}

export function infiniteBoosterIcon(kind: InfiniteBoosterKind): PictureName {
  return kind === 'energy' ? 'home_currency_energy_icon' : BOOSTERS[kind].icon;
}

/** A number, also one written as text. An empty field must not become an offer for nothing. */
function readPrice(price: unknown): number | null {
  return finiteOrNull(typeof price === 'string' && price.trim() ? Number(price) : price);
}
