import { clamp01, lerp } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import type { HazardMark } from '../../../entities/hazards/HazardMind.ts';

/** Distance up to which the player hears an enemy; further away, it may be out of view. */
const EARSHOT = 260;
/** Minimum time between two calls with the same mark. */
const LEAST_SILENCE_SECONDS = 4;
/** Time after which a call has its full volume again. */
const FULL_SILENCE_SECONDS = 15;

/** Sounds of the marks: high for "!", low for "?". The volume rises with the time since the last call. */
const CALLS = {
  '!': { playbackRate: 1.5, softest: 0.4, strongest: 0.85 },
  '?': { playbackRate: 0.85, softest: 0.3, strongest: 0.5 },
};

/** Plays a sound when a mark appears over an enemy's head, but not too often when there are many enemies. */
export class EnemyCalls {
  private readonly silentSeconds = { '!': FULL_SILENCE_SECONDS, '?': FULL_SILENCE_SECONDS };

  update(dt: number): void {
    this.silentSeconds['!'] += dt;
    this.silentSeconds['?'] += dt;
  }

  call(mark: HazardMark, distance: number): void {
    if (mark === '' || distance > EARSHOT || this.silentSeconds[mark] < LEAST_SILENCE_SECONDS) return;
    const { playbackRate, softest, strongest } = CALLS[mark];
    const volumeMultiplier = lerp(softest, strongest, clamp01(this.silentSeconds[mark] / FULL_SILENCE_SECONDS));
    audioManager.play('pop', { playbackRate, volumeMultiplier });
    this.silentSeconds[mark] = 0;
  }
}
