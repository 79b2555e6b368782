import type { HapticsPlugin } from '@capacitor/haptics';
import { clamp01, lerp } from '../../core/Numbers.ts';
import { readStorageFlag, writeStorageFlag } from '../../core/SafeStorage.ts';
import type { EnemyHitStrength } from '../../levels/EnemyCatalog.ts';
import { phoneBridge } from './PhoneBridge.ts';
import { prefersReducedMotion } from './ReducedMotion.ts';

/** One vibration in milliseconds, or vibrations and pauses in turn. */
type HapticPattern = number | readonly number[];

const HAPTICS_CONFIG = {
  enabled: true,
  storageKey: 'burrowlark.haptics.enabled',
  respectReducedMotion: true,
  patterns: {
    cropHarvested: 3,
    bundleAdded: [5, 20, 1],
    rareBundleAdded: [20, 35, 1],
    backpackFull: [25, 40, 25],
    enemyHit: [40, 30, 20],
    enemyHitLight: 18,
    enemyHitStrong: [55, 30, 25],
    scarecrowPlaced: [12, 25, 12],
    boosterActivated: [14, 26, 18],
    timerWarning: [8, 35, 8],
    playerDied: [60, 50, 90, 60, 120],
    extractionSuccess: [25, 40, 25, 40, 50],
  } satisfies Record<string, HapticPattern>,
  cooldownMs: {
    cropHarvested: 70,
    bundleAdded: 180,
    rareBundleAdded: 220,
    backpackFull: 500,
    enemyHit: 650,
    enemyHitLight: 450,
    enemyHitStrong: 900,
    scarecrowPlaced: 450,
    boosterActivated: 250,
    timerWarning: 0,
    playerDied: 1500,
    extractionSuccess: 1200,
  },
  /** While the worker digs in, pulses become longer and pauses shorter. */
  extractionPulse: { durationMinMs: 3, durationMaxMs: 22, intervalMaxMs: 280, intervalMinMs: 45 },
};

type HapticEvent = keyof typeof HAPTICS_CONFIG.patterns;

const HAPTICS_PLUGIN = 'Haptics';
const hapticsPlugin = phoneBridge.registerPlugin<HapticsPlugin>(HAPTICS_PLUGIN);

/** Turns events of a run into short vibrations. Does nothing on a phone that cannot or may not vibrate. */
export class HapticsService {
  private readonly cooldownUntilMs = new Map<HapticEvent, number>();
  private nextExtractionPulseMs = 0;
  private userEnabled = readStorageFlag(HAPTICS_CONFIG.storageKey);

  /** Whether a vibration would be felt now. */
  isEnabled(): boolean {
    return this.userEnabled && canVibrate() && document.visibilityState !== 'hidden' && !prefersReducedMotion();
  }

  isUserEnabled(): boolean {
    return this.userEnabled;
  }

  setUserEnabled(isOn: boolean): void {
    this.userEnabled = isOn;
    writeStorageFlag(HAPTICS_CONFIG.storageKey, isOn);
  }

  cropHarvested(): void {
    this.trigger('cropHarvested');
  }

  bundleAdded(isRare = false): void {
    this.trigger(isRare ? 'rareBundleAdded' : 'bundleAdded');
  }

  backpackFull(): void {
    this.trigger('backpackFull');
  }

  enemyHit(strength: EnemyHitStrength = 'normal'): void {
    if (strength === 'light') this.trigger('enemyHitLight');
    else if (strength === 'strong') this.trigger('enemyHitStrong');
    else this.trigger('enemyHit');
  }

  scarecrowPlaced(): void {
    this.trigger('scarecrowPlaced');
  }

  boosterActivated(): void {
    this.trigger('boosterActivated');
  }

  timerWarning(): void {
    this.trigger('timerWarning');
  }

  playerDied(): void {
    this.trigger('playerDied');
  }

  extractionSuccess(): void {
    this.trigger('extractionSuccess');
  }

  /** Called every frame of the hold; pulses become longer and closer as `progress` rises from 0 to 1. */
  extractionPulse(progress: number): void {
    const now = performance.now();
    if (now < this.nextExtractionPulseMs) return;
    const { durationMinMs, durationMaxMs, intervalMaxMs, intervalMinMs } = HAPTICS_CONFIG.extractionPulse;
    const t = clamp01(progress);
    if (!this.vibrate(Math.round(lerp(durationMinMs, durationMaxMs, t)))) return;
    this.nextExtractionPulseMs = now + lerp(intervalMaxMs, intervalMinMs, t);
  }

  private trigger(event: HapticEvent): void {
    const now = performance.now();
    if (now < (this.cooldownUntilMs.get(event) ?? 0)) return;
    if (this.vibrate(HAPTICS_CONFIG.patterns[event]))
      this.cooldownUntilMs.set(event, now + HAPTICS_CONFIG.cooldownMs[event]);
  }

  private vibrate(pattern: HapticPattern): boolean {
    if (!this.isEnabled()) return false;
    if (phoneBridge.isNative) return vibrateNative(pattern);
    try {
      return navigator.vibrate(typeof pattern === 'number' ? pattern : [...pattern]);
    } catch {
      return false;
    }
  }
}

export const hapticsService = new HapticsService();

function canVibrate(): boolean {
  return phoneBridge.isNative ? phoneBridge.isPluginAvailable(HAPTICS_PLUGIN) : 'vibrate' in navigator;
}

/** The plugin plays only single vibrations, so each vibration of a pattern gets its own timer. */
function vibrateNative(pattern: HapticPattern): boolean {
  const steps = typeof pattern === 'number' ? [pattern] : pattern;
  let offsetMs = 0;
  steps.forEach((duration, index) => {
    const isPause = index % 2 === 1;
    if (!isPause && offsetMs === 0) playNativeVibrate(duration);
    else if (!isPause) setTimeout(playNativeVibrate, offsetMs, duration);
    offsetMs += duration;
  });
  return steps.length > 0;
}

function playNativeVibrate(duration: number): void {
  hapticsPlugin.vibrate({ duration }).catch(() => {});
}
