import type { DurableText } from '../core/DurableText.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import type { SaveData } from './SaveData.ts';
import { openSaveCopy } from './SaveRepair.ts';
import { loadSaveData, readSaveNumber, SAVE_STORAGE_KEY, storeSaveText, tryReadSaveText } from './SaveStore.ts';

/** Whoever reads or writes the save is in the middle of something, so these are called when he is done. */
export interface LiveSaveOptions {
  /** Another page of the game has played on, and its save holds here too. */
  onTakenOver: () => void;
  /** The device keeps nothing: its storage is full or blocked. Told once. */
  onRefused: () => void;
  storage?: SafeStorage;
  copy?: Pick<DurableText, 'write'>;
}

/**
 * The save that the game reads and changes; each change goes to the device at once. The player may have the game open
 * in several pages, which all write to the same place. Whoever reads the save here reads the newest, so that no page
 * makes its change on an old one, however long it slept.
 *
 * Local storage is where all of them read and write. A copy of each save outlives a sudden end of the app, and repairs
 * local storage at the next start.
 */
export class LiveSave {
  private save: SaveData;
  /** What local storage holds, as far as this page knows. Any other text there is newer. */
  private knownText: string | null;
  /** Counts the writings of the save by all pages. */
  private number: number;
  private isStored = true;
  /** Whether the copy has the save as it stands now. */
  private isCopied = Promise.resolve(true);
  private isChecked = false;
  private isRefused = false;
  private readonly storage: SafeStorage;
  private readonly copy: Pick<DurableText, 'write'>;

  constructor(private readonly options: LiveSaveOptions) {
    this.storage = options.storage ?? createSafeLocalStorage();
    this.copy = options.copy ?? openSaveCopy();
    this.knownText = this.storage.get(SAVE_STORAGE_KEY);
    this.number = readSaveNumber(this.storage) ?? 0;
    this.save = loadSaveData({ storage: this.storage });
    if (this.knownText) this.copyText(JSON.stringify(this.save));
  }

  /** Until the caller is done no other page gets a word in, so one look at the device is enough for him. */
  get current(): SaveData {
    if (!this.isChecked) {
      this.isChecked = true;
      queueMicrotask(this.expireCheck);
      this.takeOverNewer();
    }
    return this.save;
  }

  /** Only for what was made of `current` just now. */
  set current(save: SaveData) {
    this.save = save;
    const text = JSON.stringify(save);
    this.number += 1;
    this.isStored = storeSaveText({ text, number: this.number }, this.storage);
    if (this.isStored) this.knownText = text;
    else this.tellRefused();
    this.copyText(text);
  }

  /** Resolves as soon as it is known whether the save as it stands now outlives a sudden end of the app. */
  async isSafe(): Promise<boolean> {
    return this.isStored && this.isCopied;
  }

  private readonly expireCheck = (): void => {
    this.isChecked = false;
  };

  /** What is gone or cannot be read is no newer save: this page's own goes on, and is stored with its next change. */
  private takeOverNewer(): void {
    const text = this.storage.get(SAVE_STORAGE_KEY);
    if (text === this.knownText) return;
    this.knownText = text;
    const newer = text && tryReadSaveText(text, this.storage);
    if (!newer) return;
    this.save = newer;
    this.number = Math.max(this.number, readSaveNumber(this.storage) ?? 0);
    // Another page has copied its own save, but nobody has one that was put there by hand.
    this.copyText(text);
    queueMicrotask(this.options.onTakenOver);
  }

  private copyText(text: string): void {
    this.isCopied = this.copy.write({ text, number: this.number });
  }

  private tellRefused(): void {
    if (this.isRefused) return;
    this.isRefused = true;
    console.warn('Progress cannot be kept on this device: its storage is full or blocked.');
    queueMicrotask(this.options.onRefused);
  }
}
