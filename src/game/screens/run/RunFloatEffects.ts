import type { Point } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { keepClearOfHud } from '../../ui/effects/ClearOfHud.ts';
import type { FloatingText } from '../../ui/effects/FloatingText.ts';
import type { PopEffect } from '../../ui/effects/PopEffect.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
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
/** Texts about the worker start above his hat, because several at once would hide his head. */
const HAT_HEIGHT = 64;
/** Distance from an awakening message, in pixels, over which a text fades out as it comes closer. */
const FADE_DISTANCE = 4;
/** Smallest vertical distance between two awakening messages. */
const MESSAGE_HEIGHT = 14;

interface RunFloatEffectsNeeds extends Pick<RunContext, 'worker' | 'layers'> {
  hud: GameplayHud;
  camera: RunCamera;
  pools: RunEffectPools;
}

/**
 * Shows short texts and rings that pop up on the field, and messages about its awakening. No two of them overlap: texts
 * fade out where they meet a message, and messages stay clear of the HUD.
 */
export class RunFloatEffects {
  private readonly texts: MotionList<FloatingText>;
  private readonly pops: MotionList<PopEffect>;
  private readonly flyouts = new MotionList<AwakeningEventFlyout>(
    (flyout, dt, newerCount) => this.updateFlyout(flyout, dt, newerCount),
    (flyout) => flyout.destroy({ children: true }),
  );
  private readonly screenPlace: Point = { x: 0, y: 0 };

  constructor(private readonly needs: RunFloatEffectsNeeds) {
    const { pools } = needs;
    this.texts = new MotionList((text, dt) => text.update(dt), pools.releaseFloatingText);
    this.pops = new MotionList((pop, dt) => pop.update(dt), pools.releasePopEffect);
  }

  showFloatingText(text: string, x: number, y: number, color: number): void {
    const { pools, layers, worker } = this.needs;
    const isOnWorker = Math.abs(x - worker.x) < TEXT_REACH && Math.abs(y - worker.y) < HAT_HEIGHT;
    const startY = isOnWorker ? worker.y - HAT_HEIGHT : y;
    this.clearPlace(text, x, startY);
    const effect = pools.acquireFloatingText();
    effect.reset(text, x, startY, color);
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
    this.flyouts.add(flyout);
    this.flyouts.update(0);
    layers.awakeningFlyouts.addChild(flyout);
  }

  update(dt: number): void {
    this.texts.update(dt);
    this.pops.update(dt);
    this.flyouts.update(dt);
    for (const text of this.texts.members) text.alpha *= this.findRoom(text);
  }

  /** Returns whether the message is over. That includes one that finds no place between the HUD and a newer message. */
  private updateFlyout(flyout: AwakeningEventFlyout, dt: number, newerCount: number): boolean {
    const { members } = this.flyouts;
    const newer = members[members.indexOf(flyout) + 1];
    const isOver = flyout.update(dt, newerCount);
    // An older message is above the newer ones, even if the worker was lower on the screen when it appeared.
    const lowest = newer ? newer.y - MESSAGE_HEIGHT : Number.POSITIVE_INFINITY;
    flyout.y = Math.max(MESSAGE_HEIGHT, Math.min(flyout.y, lowest));
    keepClearOfHud(flyout.position, flyout.reach, this.needs.hud.coveredAreas);
    return isOver || flyout.y > lowest;
  }

  /** Returns the alpha that the awakening messages leave to a text: 0 where it would touch one of them. */
  private findRoom(text: FloatingText): number {
    const { x, y } = this.needs.camera.worldToScreen(text, this.screenPlace);
    let gap = FADE_DISTANCE;
    for (const message of this.flyouts.members) {
      const gapX = Math.abs(message.x - x) - message.reach.side - text.reach;
      gap = Math.min(gap, Math.max(gapX, Math.abs(message.y - y) - LINE_HEIGHT));
    }
    return clamp01(gap / FADE_DISTANCE);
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
