import type { PointData, Texture } from 'pixi.js';
import { Container } from 'pixi.js';
import { MotionList } from '../motion/MotionList.ts';
import type { ArrivalParticle } from './ArrivalParticle.ts';
import { createArrivalBurst } from './ArrivalParticle.ts';
import { RewardFlyout } from './RewardFlyout.ts';
import type { FlyoutTravelMode } from './RewardFlyoutCurves.ts';
import { FLYOUT_DEFAULTS, FLYOUT_LAYER_Z_INDEX, flyoutFlightDurationMs } from './RewardFlyoutCurves.ts';

interface FlyoutLook {
  texture: Texture;
  count?: number;
  iconSize?: number;
  speedPxPerSecond?: number;
  /** Time until the first icon starts. `staggerMs` is the time between two starts. */
  delayMs?: number;
  staggerMs?: number;
  travelMode?: FlyoutTravelMode;
  glowColor?: number;
  /** Same as `glowColor` by default. */
  arrivalColor?: number;
  /** Called once for each icon that lands. */
  onArrive?: () => void;
}

export interface TextureFlyoutRequest extends FlyoutLook {
  sourceGlobal: PointData;
  targetGlobal: PointData;
}

/** Lets copies of a reward's icon fly from where it was won to its counter or button. */
export class RewardFlyoutLayer {
  /** Must be added to the stage by the owner. */
  readonly root: Container;
  private readonly activeFlyouts = new MotionList<RewardFlyout>(
    (flyout, dt) => flyout.update(dt) && this.land(flyout),
    (flyout) => flyout.destroy({ children: true }),
  );
  private readonly arrivalParticles = new MotionList<ArrivalParticle>(
    (particle, dt) => particle.update(dt),
    (particle) => particle.destroy(),
  );
  private nextSpawnIndex = 0;

  constructor(label = 'reward-flyout-layer') {
    this.root = new Container({ label, eventMode: 'none', sortableChildren: true, zIndex: FLYOUT_LAYER_Z_INDEX });
  }

  /** Returns the number of icons that fly, which is 0 while `root` has no parent. */
  spawnTextureFlyoutsFromGlobal({ sourceGlobal, targetGlobal, ...look }: TextureFlyoutRequest): number {
    if (!this.root.parent) return 0;
    const source = this.root.toLocal(sourceGlobal);
    return this.spawnTextureFlyouts({ ...look, source, target: this.root.toLocal(targetGlobal) });
  }

  /** Like `spawnTextureFlyoutsFromGlobal`, with points in the coordinates of `root`. */
  spawnTextureFlyouts(request: FlyoutLook & { source: PointData; target: PointData }): number {
    const { source, target } = request;
    const { texture, travelMode = 'burst', glowColor = FLYOUT_DEFAULTS.glowColor, onArrive } = request;
    const { arrivalColor = glowColor, speedPxPerSecond = FLYOUT_DEFAULTS.speedPxPerSecond } = request;
    const { staggerMs = FLYOUT_DEFAULTS.staggerMs, iconSize = FLYOUT_DEFAULTS.iconSize } = request;
    const count = Math.max(0, Math.floor(request.count ?? FLYOUT_DEFAULTS.count));
    if (![source.x, source.y, target.x, target.y].every(Number.isFinite)) return 0;

    const flightMs = flyoutFlightDurationMs(source, target, speedPxPerSecond);
    for (let i = 0; i < count; i++) {
      const spread = count > 1 ? (2 * i) / (count - 1) - 1 : 0;
      const delayMs = (request.delayMs ?? 0) + i * Math.max(0, staggerMs);
      const path = { source, target, spread, delayMs, flightMs, travelMode };
      const flyout = new RewardFlyout({ texture, iconSize, glowColor, arrivalColor, onArrive, ...path });
      flyout.zIndex = FLYOUT_LAYER_Z_INDEX + this.nextSpawnIndex++;
      this.activeFlyouts.add(flyout);
      this.root.addChild(flyout);
    }
    return count;
  }

  update(deltaMs: number): void {
    const dt = Math.max(0, deltaMs) / 1000;
    this.activeFlyouts.update(dt);
    this.arrivalParticles.update(dt);
  }

  /** True until the last spark has faded out. */
  hasActiveFlyouts(): boolean {
    return this.activeFlyouts.members.length > 0 || this.arrivalParticles.members.length > 0;
  }

  /** Removes all icons without calling `onArrive`. */
  clear(): void {
    this.activeFlyouts.clear();
    this.arrivalParticles.clear();
  }

  destroy(): void {
    this.clear();
    this.root.destroy();
  }

  private land({ position, options }: RewardFlyout): true {
    for (const particle of createArrivalBurst(position, options.arrivalColor)) {
      this.arrivalParticles.add(this.root.addChild(particle));
    }
    options.onArrive?.();
    return true;
  }
}
