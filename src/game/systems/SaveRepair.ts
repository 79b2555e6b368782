import { DurableText } from '../core/DurableText.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage, createSafeSessionStorage } from '../core/SafeStorage.ts';
import {
  readSaveNumber,
  SAVE_NUMBER_STORAGE_KEY,
  SAVE_STORAGE_KEY,
  storeSaveText,
  tryReadSaveText,
} from './SaveStore.ts';

/** Marks each tab in which the game was opened. */
const OPENED_STORAGE_KEY = 'burrowlark-opened-v1';

export interface SaveRepairOptions {
  storage?: SafeStorage;
  /** Lives as long as the tab. */
  tab?: SafeStorage;
  copy?: Pick<DurableText, 'read'>;
}

/** The copy of the save that outlives a sudden end of the app. The live save keeps it up to date. */
export function openSaveCopy(): DurableText {
  return new DurableText(SAVE_STORAGE_KEY);
}

/**
 * Brings local storage up to date with the copy, before anybody reads the save there: after a sudden end of the app it
 * may lack what was written last. A save with the same number as the copy was put there by hand, and holds.
 */
export async function repairStoredSave({
  storage = createSafeLocalStorage(),
  tab = createSafeSessionStorage(),
  copy = openSaveCopy(),
}: SaveRepairOptions = {}): Promise<void> {
  const copied = await copy.read();
  const text = storage.get(SAVE_STORAGE_KEY);
  // A number is missing if the app ended before it was on the disk, or if somebody has cleared local storage and put a
  // save of his own there. Only then was the game open in this tab before.
  const unwrittenNumber = copied && tab.get(OPENED_STORAGE_KEY) ? copied.number : 0;
  const number = readSaveNumber(storage) ?? unwrittenNumber;
  const isBehind = copied !== null && (!text || number < copied.number || !tryReadSaveText(text, storage));
  if (isBehind) storeSaveText(copied, storage);
  else storage.set(SAVE_NUMBER_STORAGE_KEY, String(number));
  tab.set(OPENED_STORAGE_KEY, 'yes');
}
