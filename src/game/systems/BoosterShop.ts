/*
 * Provides the price and pack size of each booster and carries out purchases with them. Loading
 * checks the served file entry by entry and keeps the usable ones in `loadedEntries`, which
 * lookups consult before the built-in table. Purchases return a new save and leave storing it to
 * the caller.
 */
import { fetchFile } from '../core/FetchFile.ts';
import { isPlainObject } from '../core/FieldChecks.ts';
import { tableOf } from '../core/Tables.ts';
import { inTime } from '../core/TimeLimit.ts';
import type { BoosterId, BoosterShopEntry } from './Boosters.ts';
import { BOOSTER_IDS, BOOSTERS, changeBoosterCount } from './Boosters.ts';
import type { SaveData } from './SaveData.ts';

const BOOSTER_SHOP_PATH = '/config/booster-shop.json';

export const DEFAULT_BOOSTER_SHOP_ENTRIES = tableOf(BOOSTER_IDS, (id) => BOOSTERS[id].shop);

type BoosterShopEntries = Partial<Record<BoosterId, BoosterShopEntry>>;

let loadedEntries: BoosterShopEntries | null = null;

/** Loads the served prices once. If they arrive late, the built-in prices apply until then. */
export function loadBoosterShopConfig(fetchConfig = fetchFile): Promise<BoosterShopEntries> {
  return inTime(readBoosterShopConfig(fetchConfig), {});
}

async function readBoosterShopConfig(fetchConfig: typeof fetchFile): Promise<BoosterShopEntries> {
  // Set only after a complete read, so a failed load can be tried again by calling once more.
  if (loadedEntries) return loadedEntries;
  const response = await fetchConfig(BOOSTER_SHOP_PATH);
  if (!response.ok) throw new Error(`Failed to load booster-shop.json: ${response.status}`);
  const file: unknown = await response.json();
  if (!isPlainObject(file)) throw new Error('booster-shop.json must hold an object.');
  const entries: BoosterShopEntries = {};
  for (const id of BOOSTER_IDS) {
    const entry = file[id];
    // Entries are judged one by one, so a bad one does not discard the others. A missing one is
    // allowed and gives no warning.
    if (isBoosterShopEntry(entry)) entries[id] = entry;
    else if (entry !== undefined) console.warn(`booster-shop.json: "${id}" is unusable, its built-in price holds.`);
  }
  loadedEntries = entries;
  return entries;
}

export function getBoosterShopEntry(id: BoosterId): BoosterShopEntry {
  return loadedEntries?.[id] ?? DEFAULT_BOOSTER_SHOP_ENTRIES[id];
}

/** Returns the save after buying one pack, or null if the player has too few coins. */
export function purchaseBooster(
  save: SaveData,
  id: BoosterId,
  { price, packSize }: BoosterShopEntry = getBoosterShopEntry(id),
): SaveData | null {
  // Having exactly the price is enough and leaves 0 coins.
  if (save.totalCurrency < price) return null;
  // With 2000 coins and 1 compass, a pack of 3 for 1800 gives 200 coins and 4 compasses.
  return { ...changeBoosterCount(save, id, packSize), totalCurrency: save.totalCurrency - price };
}

/**
 * Numbers written as strings are rejected, since `Number.isInteger` does not convert. A price of 0
 * is valid, a pack of 0 is not.
 */
function isBoosterShopEntry(entry: unknown): entry is BoosterShopEntry {
  return (
    isPlainObject(entry) &&
    typeof entry.displayName === 'string' &&
    typeof entry.description === 'string' &&
    Number.isInteger(entry.price) &&
    Number(entry.price) >= 0 &&
    Number.isInteger(entry.packSize) &&
    Number(entry.packSize) > 0
  );
}
