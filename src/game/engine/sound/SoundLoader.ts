import { fetchFile } from '../../core/FetchFile.ts';
import type { SfxId } from './SfxCatalog.ts';
import { FIRST_SFX_FILES, SFX_FILES, sfxIdFromUrl } from './SfxCatalog.ts';

export interface SoundLoaderOptions {
  isWanted: (id: SfxId) => boolean;
  /** Rejects if the file is not a sound. */
  onLoad: (url: string, file: ArrayBuffer) => Promise<void>;
}

/** Delay before the other sounds, so that the large music files load only once a new player is on the field. */
const PAUSE_AFTER_FIRST_MS = 2000;
/** Delay before files that failed to load are requested again. */
const PAUSE_AFTER_FAULTS_MS = 15_000;

/** Loads the sounds one at a time, so that the connection stays free for what the player is waiting for. */
export class SoundLoader {
  private readonly missing = new Set(SFX_FILES);
  private isLoading = false;
  private pausedUntilMs = 0;

  constructor(private readonly options: SoundLoaderOptions) {}

  /** May be called every frame. */
  loadMissing(): void {
    if (this.isLoading || this.missing.size === 0 || performance.now() < this.pausedUntilMs) return;
    this.isLoading = true;
    void this.loadInTurn();
  }

  private async loadInTurn(): Promise<void> {
    for (const url of FIRST_SFX_FILES) await this.load(url);
    await new Promise((resolve) => setTimeout(resolve, PAUSE_AFTER_FIRST_MS));
    const rest = [...SFX_FILES];
    while (rest.length > 0) {
      const wanted = rest.findIndex((url) => this.options.isWanted(sfxIdFromUrl(url)));
      const [url = ''] = rest.splice(Math.max(0, wanted), 1);
      await this.load(url);
    }
    this.isLoading = false;
    this.pausedUntilMs = performance.now() + PAUSE_AFTER_FAULTS_MS;
  }

  private async load(url: string): Promise<void> {
    if (!this.missing.has(url)) return;
    try {
      const file = await fetchFile(url, { priority: 'low' });
      await this.options.onLoad(url, await file.arrayBuffer());
      this.missing.delete(url);
    } catch {
      // A missing sound only makes the game quieter.
    }
  }
}
