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

/** Marks a browser tab in which the game was opened before. */
const OPENED_STORAGE_KEY = 'burrowlark-opened-v1';

export interface SaveRepairOptions {
  storage?: SafeStorage;
  /** Session storage, which lasts as long as the tab. */
  tab?: SafeStorage;
  copy?: Pick<DurableText, 'read'>;
}

/** Opens the copy of the save that survives a sudden end of the app. `LiveSave` keeps it up to date. */
export function openSaveCopy(): DurableText {
  return new DurableText(SAVE_STORAGE_KEY);
}

/**
 * Restores the last writes from the copy if a sudden end of the app kept them out of local storage. `LiveSave` takes
 * over a save that is restored after the game's start. A save with the copy's number is kept: a developer may have put
 * it there by hand.
 */
export async function repairStoredSave({
  storage = createSafeLocalStorage(),
  tab = createSafeSessionStorage(),
  copy = openSaveCopy(),
}: SaveRepairOptions = {}): Promise<void> {
  const copied = await copy.read();
  const text = storage.get(SAVE_STORAGE_KEY);
  // The number is missing if the app ended before it was on the disk, or if somebody cleared local storage and put a
  // save there by hand. Only in the second case was the game already open in this tab.
  const unwrittenNumber = copied && tab.get(OPENED_STORAGE_KEY) ? copied.number : 0;
  const number = readSaveNumber(storage) ?? unwrittenNumber;
  const isBehind = copied !== null && (!text || number < copied.number || !tryReadSaveText(text, storage));
  if (isBehind && tryReadSaveText(copied.text, storage)) storeSaveText(copied, storage);
  else storage.set(SAVE_NUMBER_STORAGE_KEY, String(number));
  tab.set(OPENED_STORAGE_KEY, 'yes');
}
