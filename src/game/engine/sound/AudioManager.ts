import { clamp01, randomBetween } from '../../core/Numbers.ts';
import { readStorageFlag, writeStorageFlag } from '../../core/SafeStorage.ts';
import type { SfxId } from './SfxCatalog.ts';
import { isVariantSfxFile, SFX_VOLUMES, sfxIdFromUrl } from './SfxCatalog.ts';
import { SoundLoader } from './SoundLoader.ts';

export interface SoundPlayOptions {
  playbackRate?: number;
  volumeMultiplier?: number;
}

interface SoundBank {
  takes: AudioBuffer[];
  lastTake: number;
  /** Sounds with several takes are also played at a random rate. */
  isVaried: boolean;
}

interface PlayingSound {
  source: AudioBufferSourceNode;
  gain: GainNode;
}

const SFX_ENABLED_KEY = 'burrowlark.sfx.enabled';
const MUSIC_ENABLED_KEY = 'burrowlark.music.enabled';
const MUSIC_IDS: ReadonlySet<SfxId> = new Set<SfxId>(['music', 'music-menu']);
/** Browsers differ in which of these events permit a page to play sound. */
const UNLOCK_EVENTS = ['pointerdown', 'pointerup', 'touchstart', 'touchend', 'keydown'] as const;
/** Fade-out of a stopped loop, because a sound that is cut off makes a click. */
const STOP_FADE_SECONDS = 0.03;
const AS_RECORDED: SoundPlayOptions = {};

/** Plays sound effects and loops. Every failure ends in silence, never in an error. */
export class AudioManager {
  private readonly banks = new Map<SfxId, SoundBank>();
  /** All requested loops, audible or not, so that they resume when sound is switched on again. */
  private readonly wantedLoops = new Map<SfxId, SoundPlayOptions>();
  private readonly activeLoops = new Map<SfxId, PlayingSound>();
  private context: AudioContext | null = null;
  private masterGain: GainNode | null = null;
  private sfxEnabled = readStorageFlag(SFX_ENABLED_KEY);
  private musicEnabled = readStorageFlag(MUSIC_ENABLED_KEY);
  private readonly loader = new SoundLoader({
    isWanted: (id) => this.wantedLoops.has(id),
    onLoad: (url, file) => this.addTake(url, file),
  });

  isSfxEnabled(): boolean {
    return this.sfxEnabled;
  }

  isMusicEnabled(): boolean {
    return this.musicEnabled;
  }

  setSfxEnabled(enabled: boolean): void {
    this.sfxEnabled = enabled;
    writeStorageFlag(SFX_ENABLED_KEY, enabled);
    this.syncLoops();
  }

  setMusicEnabled(enabled: boolean): void {
    this.musicEnabled = enabled;
    writeStorageFlag(MUSIC_ENABLED_KEY, enabled);
    this.syncLoops();
  }

  /** Starts loading the sounds and waits for the touch or key that browsers require before a page may play any. */
  initialize(): void {
    if (this.context) return;
    this.context = createAudioContext();
    if (!this.context) return;
    this.masterGain = this.context.createGain();
    this.masterGain.connect(this.context.destination);
    this.context.addEventListener('statechange', this.listenForUnlock);
    this.listenForUnlock();
    document.addEventListener('visibilitychange', this.onVisibilityChange);
    this.loader.loadMissing();
  }

  play(id: SfxId, options = AS_RECORDED): void {
    // Sounds started while the context is suspended would all play at once when it resumes.
    if (!this.sfxEnabled || this.context?.state !== 'running') return;
    this.start(id, options, false);
  }

  /** May be called every frame: a loop that already plays only takes over volume and rate. */
  setLoop(id: SfxId, isWanted: boolean, options = AS_RECORDED): void {
    if (!isWanted) {
      this.wantedLoops.delete(id);
      this.stopLoop(id);
      return;
    }
    this.wantedLoops.set(id, options);
    const playing = this.activeLoops.get(id);
    if (!playing) {
      this.startLoop(id, options);
      return;
    }
    if (options.volumeMultiplier !== undefined) playing.gain.gain.value = volumeOf(id, options);
    if (options.playbackRate !== undefined) playing.source.playbackRate.value = options.playbackRate;
  }

  /** The loops stay wanted: `setLoop` starts them again. */
  stopAllLoops(): void {
    for (const id of this.activeLoops.keys()) this.stopLoop(id);
  }

  private syncLoops(): void {
    for (const id of this.activeLoops.keys()) if (!this.isLoopEnabledBySettings(id)) this.stopLoop(id);
    for (const [id, options] of this.wantedLoops) if (!this.activeLoops.has(id)) this.startLoop(id, options);
  }

  private startLoop(id: SfxId, options: SoundPlayOptions): void {
    // Browsers log a warning for every sound that is started before the player's first touch.
    if (!this.isLoopEnabledBySettings(id) || this.context?.state !== 'running') return;
    const playing = this.start(id, options, true);
    if (playing) this.activeLoops.set(id, playing);
  }

  private stopLoop(id: SfxId): void {
    const playing = this.activeLoops.get(id);
    if (!playing || !this.context) return;
    this.activeLoops.delete(id);
    const now = this.context.currentTime;
    playing.gain.gain.setTargetAtTime(0, now, STOP_FADE_SECONDS / 3);
    playing.source.stop(now + STOP_FADE_SECONDS);
  }

  private isLoopEnabledBySettings(loop: SfxId): boolean {
    return MUSIC_IDS.has(loop) ? this.musicEnabled : this.sfxEnabled;
  }

  /** Returns null while the sound is not loaded: effects are then skipped, loops start once it is. */
  private start(id: SfxId, options: SoundPlayOptions, loop: boolean): PlayingSound | null {
    const { context, masterGain } = this;
    if (!context || !masterGain) return null;
    const take = this.pickTake(id);
    if (!take) {
      this.loader.loadMissing();
      return null;
    }
    const source = context.createBufferSource();
    const gain = context.createGain();
    source.buffer = take;
    source.loop = loop;
    source.playbackRate.value = options.playbackRate ?? (this.banks.get(id)?.isVaried ? randomBetween(0.9, 1.2) : 1);
    gain.gain.value = volumeOf(id, options);
    source.connect(gain).connect(masterGain);
    source.start();
    return { source, gain };
  }

  /** Never returns the same take twice in a row if there are several. */
  private pickTake(id: SfxId): AudioBuffer | undefined {
    const bank = this.banks.get(id);
    if (!bank) return undefined;
    const count = bank.takes.length;
    let index = Math.floor(Math.random() * count);
    if (count > 1 && index === bank.lastTake) index = (index + 1 + Math.floor(Math.random() * (count - 1))) % count;
    bank.lastTake = index;
    return bank.takes[index];
  }

  private async addTake(url: string, file: ArrayBuffer): Promise<void> {
    const take = await this.context?.decodeAudioData(file);
    if (!take) return;
    const id = sfxIdFromUrl(url);
    const bank = this.banks.get(id);
    if (bank) bank.takes.push(take);
    else this.banks.set(id, { takes: [take], lastTake: -1, isVaried: isVariantSfxFile(url) });
    this.syncLoops();
  }

  /**
   * Listens until the context runs: a first touch may not be enough, and the system may suspend the sound again later.
   */
  private readonly listenForUnlock = (): void => {
    const isRunning = this.context?.state === 'running';
    for (const type of UNLOCK_EVENTS) {
      if (isRunning) window.removeEventListener(type, this.resume, true);
      else window.addEventListener(type, this.resume, { capture: true, passive: true });
    }
    if (isRunning) this.syncLoops();
  };

  /** Does nothing before the player's first touch has ended: browsers would refuse, and log a warning for each try. */
  private readonly resume = (): void => {
    if (navigator.userActivation?.hasBeenActive === false) return;
    this.context?.resume().catch(() => {});
  };

  private readonly onVisibilityChange = (): void => {
    if (document.visibilityState === 'visible') this.resume();
    else this.context?.suspend().catch(() => {});
  };
}

export const audioManager = new AudioManager();

function volumeOf(id: SfxId, { volumeMultiplier = 1 }: SoundPlayOptions): number {
  return clamp01(SFX_VOLUMES[id] * volumeMultiplier);
}

function createAudioContext(): AudioContext | null {
  try {
    return new AudioContext();
  } catch {
    return null;
  }
}
