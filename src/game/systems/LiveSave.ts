import type { DurableText } from '../core/DurableText.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import type { SaveData } from './SaveData.ts';
import { openSaveCopy } from './SaveRepair.ts';
import { loadSaveData, readSaveNumber, SAVE_STORAGE_KEY, storeSaveText, tryReadSaveText } from './SaveStore.ts';

/** Time after which every browser has written local storage to the disk. */
const LOCAL_STORAGE_DELAY_MS = 60_000;

/** Both callbacks run in a microtask, after the code that was using the save. */
export interface LiveSaveOptions {
  /** Called when a newer save from another page of the game has replaced the save of this page. */
  onTakenOver: (replaced: SaveData) => void;
  /** Called once, when the device refuses to store the save because its storage is full or blocked. */
  onRefused: () => void;
  storage?: SafeStorage;
  copy?: Pick<DurableText, 'write'>;
  /** `repairStoredSave`, if it may still restore a newer save; without it, the stored save is the newest. */
  repair?: Promise<void>;
}

/**
 * Holds the player's save and stores each change at once. The game may be open in several pages, which share one stored
 * save. Reading `current` takes over a newer save from another page, so that no page bases its change on an old one.
 *
 * All pages read and write local storage. A copy of each save survives a sudden end of the app and repairs local
 * storage at the next start.
 */
export class LiveSave {
  private save: SaveData;
  /** Text in local storage as far as this page knows. Any other text there is newer. */
  private knownText: string | null;
  /** Grows with each write, by all pages together. */
  private number: number;
  /**
   * While the repair runs, the copy may hold a newer save that this page has not seen. What the page writes until then
   * keeps the old number and is not copied, so that it cannot replace that save. It is written again after the repair.
   */
  private isRepaired: boolean;
  private isStored = true;
  private isCopied = Promise.resolve(true);
  private isChecked = false;
  private isRefused = false;
  private readonly storage: SafeStorage;
  private readonly copy: Pick<DurableText, 'write'>;

  constructor(private readonly options: LiveSaveOptions) {
    this.storage = options.storage ?? createSafeLocalStorage();
    this.copy = options.copy ?? openSaveCopy();
    this.isRepaired = !options.repair;
    this.knownText = this.storage.get(SAVE_STORAGE_KEY);
    void options.repair?.then(() => this.endRepair());
    // If IndexedDB does not answer, a save that was in local storage counts as the newest. Without one, the copy may
    // hold all that the player has.
    if (options.repair && this.knownText) setTimeout(() => this.endRepair(), LOCAL_STORAGE_DELAY_MS);
    this.number = readSaveNumber(this.storage) ?? 0;
    this.save = loadSaveData({ storage: this.storage });
  }

  /** Checks local storage for a newer save once per task, because other pages do not write while the caller runs. */
  get current(): SaveData {
    if (!this.isChecked) {
      this.isChecked = true;
      queueMicrotask(this.expireCheck);
      this.takeOverNewer();
    }
    return this.save;
  }

  /** The new save must be based on `current` as read in the same task, or changes by other pages are lost. */
  set current(save: SaveData) {
    this.save = save;
    const text = JSON.stringify(save);
    // With the time as its number, a save always replaces the copy of an earlier session, even one that is unknown here
    // because local storage was full or IndexedDB did not open.
    if (this.isRepaired) this.number = Math.max(this.number, readSaveNumber(this.storage) ?? 0, Date.now() - 1) + 1;
    this.isStored = storeSaveText({ text, number: this.number }, this.storage);
    if (this.isStored) this.knownText = text;
    else this.tellRefused();
    this.copyText(text);
  }

  /** Resolves to whether the current save and its copy are on the disk. */
  async isSafe(): Promise<boolean> {
    return this.isRepaired && this.isStored && this.isCopied;
  }

  /**
   * Resolves to whether the current save would survive a sudden end of the app. On a device that cannot copy it, this
   * takes as long as local storage may need.
   */
  async isLasting(): Promise<boolean> {
    const written = new Promise((resolve) => setTimeout(resolve, LOCAL_STORAGE_DELAY_MS));
    const isSafe = await Promise.race([this.isSafe(), written.then(() => false)]);
    if (isSafe) return true;
    await written;
    return this.isRepaired && this.isStored && this.storage.get(SAVE_STORAGE_KEY) === this.knownText;
  }

  private readonly expireCheck = (): void => {
    this.isChecked = false;
  };

  /** Ignores a missing or unreadable text: this page keeps its own save and stores it with the next change. */
  private takeOverNewer(): void {
    const text = this.storage.get(SAVE_STORAGE_KEY);
    if (text === this.knownText) return;
    this.knownText = text;
    const newer = text && tryReadSaveText(text, this.storage);
    if (!newer) return;
    const replaced = this.save;
    this.save = newer;
    this.number = Math.max(this.number, readSaveNumber(this.storage) ?? 0);
    // Another page has already copied its save, but a save that a developer put there by hand has no copy yet.
    this.copyText(text);
    queueMicrotask(() => this.options.onTakenOver(replaced));
  }

  private copyText(text: string): void {
    if (this.isRepaired) this.isCopied = this.copy.write({ text, number: this.number });
  }

  private endRepair(): void {
    if (this.isRepaired) return;
    this.isRepaired = true;
    if (!this.knownText) return;
    const { current } = this;
    this.current = current;
  }

  private tellRefused(): void {
    if (this.isRefused) return;
    this.isRefused = true;
    console.warn('Progress cannot be kept on this device: its storage is full or blocked.');
    queueMicrotask(this.options.onRefused);
  }
}
