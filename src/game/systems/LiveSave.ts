import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import type { SaveData } from './SaveData.ts';
import { loadSaveData, readSaveText, SAVE_STORAGE_KEY } from './SaveStore.ts';

/** Whoever reads or writes the save is in the middle of something, so these are called when he is done. */
export interface LiveSaveOptions {
  /** Another page of the game has played on, and its save holds here too. */
  onTakenOver: () => void;
  /** The device keeps nothing: its storage is full or blocked. Told once. */
  onRefused: () => void;
  storage?: SafeStorage;
}

/**
 * The save that the game reads and changes; each change goes to the device at once. The player may have the game open
 * in several pages, which all write to the same place. Whoever reads the save here reads the newest, so that no page
 * makes its change on an old one, however long it slept.
 */
export class LiveSave {
  /** Whether the device has the newest; else it is gone with the page. */
  isKept = true;
  private save: SaveData;
  /** What the device holds, as far as this page knows. Any other text there is newer. */
  private knownText: string | null;
  private isChecked = false;
  private isRefused = false;
  private readonly storage: SafeStorage;

  constructor(private readonly options: LiveSaveOptions) {
    this.storage = options.storage ?? createSafeLocalStorage();
    this.knownText = this.storage.get(SAVE_STORAGE_KEY);
    this.save = loadSaveData({ storage: this.storage });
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
    this.isKept = this.storage.set(SAVE_STORAGE_KEY, text);
    if (this.isKept) this.knownText = text;
    else this.tellRefused();
  }

  private readonly expireCheck = (): void => {
    this.isChecked = false;
  };

  /** What is gone or cannot be read is no newer save: this page's own goes on, and is stored with its next change. */
  private takeOverNewer(): void {
    const text = this.storage.get(SAVE_STORAGE_KEY);
    if (text === this.knownText) return;
    this.knownText = text;
    if (!text) return;
    try {
      this.save = readSaveText(text);
    } catch {
      return;
    }
    queueMicrotask(this.options.onTakenOver);
  }

  private tellRefused(): void {
    if (this.isRefused) return;
    this.isRefused = true;
    console.warn('Progress cannot be kept on this device: its storage is full or blocked.');
    queueMicrotask(this.options.onRefused);
  }
}
