import type { FloatingText } from '../../ui/effects/FloatingText.ts';
import type { PopEffect } from '../../ui/effects/PopEffect.ts';
import { MotionList } from '../../ui/motion/MotionList.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunContext } from './RunContext.ts';
import type { RunEffectPools } from './RunEffectPools.ts';
import type { AwakeningEventTone } from './threats/AwakeningEventFlyout.ts';
import { AwakeningEventFlyout } from './threats/AwakeningEventFlyout.ts';

const MAX_AWAKENING_EVENT_FLYOUTS = 4;
/** Horizontal distance from which two texts cannot overlap. */
const TEXT_REACH = 90;
const LINE_HEIGHT = 18;

interface RunFloatEffectsNeeds extends Pick<RunContext, 'worker' | 'layers'> {
  camera: RunCamera;
  pools: RunEffectPools;
}

/** Shows short texts and rings that pop up on the field, and messages about its awakening. */
export class RunFloatEffects {
  private readonly texts: MotionList<FloatingText>;
  private readonly pops: MotionList<PopEffect>;
  private readonly flyouts = new MotionList<AwakeningEventFlyout>(
    (flyout, dt, newerCount) => flyout.update(dt, newerCount),
    (flyout) => flyout.destroy({ children: true }),
  );

  constructor(private readonly needs: RunFloatEffectsNeeds) {
    const { pools } = needs;
    this.texts = new MotionList((text, dt) => text.update(dt), pools.releaseFloatingText);
    this.pops = new MotionList((pop, dt) => pop.update(dt), pools.releasePopEffect);
  }

  showFloatingText(text: string, x: number, y: number, color: number): void {
    const { pools, layers } = this.needs;
    this.clearPlace(text, x, y);
    const effect = pools.acquireFloatingText();
    effect.reset(text, x, y, color);
    this.texts.add(effect);
    layers.floats.addChild(effect);
  }

  /** Removes all texts and awakening messages, so that a new text can stand alone. */
  clearWords(): void {
    this.texts.clear();
    this.flyouts.clear();
  }

  showPopEffect(x: number, y: number, color: number): void {
    const { pools, layers } = this.needs;
    const effect = pools.acquirePopEffect();
    effect.reset(x, y, color);
    this.pops.add(effect);
    layers.behindPlayer.addChild(effect);
  }

  /** Shows a message that rises over the worker. If there are too many, the oldest one is removed. */
  showAwakeningEventFlyout(text: string, tone: AwakeningEventTone): void {
    const { camera, worker, layers } = this.needs;
    const { members } = this.flyouts;
    if (members[0] && members.length >= MAX_AWAKENING_EVENT_FLYOUTS) this.flyouts.remove(members[0]);
    const flyout = new AwakeningEventFlyout({ text, tone, screenAnchor: camera.worldToScreen(worker) });
    flyout.update(0, 0);
    this.flyouts.add(flyout);
    layers.awakeningFlyouts.addChild(flyout);
  }

  update(dt: number): void {
    this.texts.update(dt);
    this.pops.update(dt);
    this.flyouts.update(dt);
  }

  /** Makes room for a new text: removes an older copy of it and moves other texts in the way up. */
  private clearPlace(text: string, x: number, y: number): void {
    let lift = 0;
    for (const older of [...this.texts.members].reverse()) {
      if (!isInTheWay(older, x, y)) continue;
      if (older.text === text) this.texts.remove(older);
      else lift = Math.max(lift, older.y - y + LINE_HEIGHT);
    }
    for (const older of this.texts.members) if (isInTheWay(older, x, y)) older.lift(lift);
  }
}

/** Whether the older text would overlap a new one at this place, or is above it and so must move up with the others. */
function isInTheWay(older: FloatingText, x: number, y: number): boolean {
  return Math.abs(older.x - x) < TEXT_REACH && older.y < y + LINE_HEIGHT;
}
