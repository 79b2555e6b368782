import { clamp01, lerp } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/AudioManager.ts';
import type { HazardMark } from '../../../entities/hazards/HazardMind.ts';

/** Nearer to the worker than this an enemy is heard; farther off it may not be in view. */
const EARSHOT = 260;
/** The same call comes no sooner again. */
const LEAST_SILENCE_SECONDS = 4;
/** After so long a call is as strong as the first one of the run. */
const FULL_SILENCE_SECONDS = 15;

/** A high pip for who has seen the worker, a low one for who wonders; softest when it was heard just now. */
const CALLS = {
  '!': { playbackRate: 1.5, softest: 0.4, strongest: 0.85 },
  '?': { playbackRate: 0.85, softest: 0.3, strongest: 0.5 },
};

/** Lets the player hear the marks that come up over the enemies' heads, however many they are. */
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
