import type { FloatingText } from '../../ui/effects/FloatingText.ts';
import type { PopEffect } from '../../ui/effects/PopEffect.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunContext } from './RunContext.ts';
import type { RunEffectPools } from './RunEffectPools.ts';
import type { AwakeningEventTone } from './threats/AwakeningEventFlyout.ts';
import { AwakeningEventFlyout } from './threats/AwakeningEventFlyout.ts';

const MAX_AWAKENING_EVENT_FLYOUTS = 4;
/** So far apart words cannot lie on each other. */
const TEXT_REACH = 90;
const LINE_HEIGHT = 18;

interface RunFloatEffectsNeeds extends Pick<RunContext, 'worker' | 'layers'> {
  camera: RunCamera;
  pools: RunEffectPools;
}

/** Words and rings that pop up over the field, and the news of its awakening. */
export class RunFloatEffects {
  private readonly texts: FloatingText[] = [];
  private readonly pops: PopEffect[] = [];
  /** The newest last. */
  private readonly flyouts: AwakeningEventFlyout[] = [];

  constructor(private readonly needs: RunFloatEffectsNeeds) {}

  showFloatingText(text: string, x: number, y: number, color: number): void {
    const { pools, layers } = this.needs;
    this.clearPlace(text, x, y);
    const effect = pools.acquireFloatingText();
    effect.reset(text, x, y, color);
    this.texts.push(effect);
    layers.floats.addChild(effect);
  }

  showPopEffect(x: number, y: number, color: number): void {
    const { pools, layers } = this.needs;
    const effect = pools.acquirePopEffect();
    effect.reset(x, y, color);
    this.pops.push(effect);
    layers.floats.addChild(effect);
  }

  /** Rises over the worker. When there is too much news, the oldest goes at once. */
  showAwakeningEventFlyout(text: string, tone: AwakeningEventTone): void {
    const { camera, worker, layers } = this.needs;
    if (this.flyouts.length >= MAX_AWAKENING_EVENT_FLYOUTS) this.flyouts.shift()?.destroy({ children: true });
    const flyout = new AwakeningEventFlyout({ text, tone, screenAnchor: camera.worldToScreen(worker) });
    flyout.update(0, 0);
    this.flyouts.push(flyout);
    layers.awakeningFlyouts.addChild(flyout);
  }

  update(dt: number): void {
    const { pools } = this.needs;
    updateAll(this.texts, dt, pools.releaseFloatingText);
    updateAll(this.pops, dt, pools.releasePopEffect);
    for (let i = this.flyouts.length - 1, stackIndex = 0; i >= 0; i--, stackIndex++) {
      const flyout = this.flyouts[i];
      if (!flyout?.update(dt, stackIndex)) continue;
      this.flyouts.splice(i, 1);
      flyout.destroy({ children: true });
    }
  }

  /** What is said again takes the place of the earlier words; all others move up until the new ones can be read. */
  private clearPlace(text: string, x: number, y: number): void {
    const { texts, needs } = this;
    let lift = 0;
    for (let i = texts.length - 1; i >= 0; i--) {
      const older = texts[i];
      if (!older || !isInTheWay(older, x, y)) continue;
      if (older.text === text) {
        texts.splice(i, 1);
        needs.pools.releaseFloatingText(older);
      } else lift = Math.max(lift, older.y - y + LINE_HEIGHT);
    }
    for (const older of texts) if (isInTheWay(older, x, y)) older.y -= lift;
  }
}

/** It would lie on words that pop up there now, or stands over them. */
function isInTheWay(older: FloatingText, x: number, y: number): boolean {
  return Math.abs(older.x - x) < TEXT_REACH && older.y < y + LINE_HEIGHT;
}

/** From the last to the first, so that those that are over can leave the list. */
function updateAll<T extends { update: (dt: number) => boolean }>(
  effects: T[],
  dt: number,
  release: (effect: T) => void,
): void {
  for (let i = effects.length - 1; i >= 0; i--) {
    const effect = effects[i];
    if (!effect?.update(dt)) continue;
    effects.splice(i, 1);
    release(effect);
  }
}
