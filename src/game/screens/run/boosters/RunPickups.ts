/*
 * Puts time and backpack boosts on the field and pays out their reward once they have flown to the
 * HUD. Streak boosts get a computed place, while the level's boosts use their given coordinates,
 * and both share one list. The frame update animates this list and checks it against the worker's
 * position. Collecting removes the boost at once, but the reward waits for the callback of the
 * flyout, so the two steps can be some frames apart.
 */
import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { createLogger } from '../../../core/Logger.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import { StreakBonusPickup } from '../../../entities/pickups/StreakBonusPickup.ts';
import { placeStreakBonusPickup } from '../../../entities/pickups/StreakBonusPlacement.ts';
import type { PickupPlacement } from '../../../levels/LevelDefinition.ts';
import type { GameplayHud } from '../../../ui/hud/GameplayHud.ts';
import type { WorldCulling } from '../field/WorldCulling.ts';
import type { RunClock } from '../RunClock.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunMovement } from '../RunMovement.ts';
import type { HudBoostKind, HudFlyouts } from './HudFlyouts.ts';

const STREAK_TIME_BONUS_SECONDS = 15;
const STREAK_BACKPACK_BONUS_CELLS = 2;

const log = createLogger('run-pickups');

/**
 * Measured from center to center, including a distance of exactly 34.
 */
const STREAK_BONUS_PICKUP_RADIUS = 34;
/** Boosts float, so they are drawn over the crops of this distance in front of them. */
const FLOATING_DEPTH = 50;
/** Time boosts are in the upper row (-1), backpack boosts in the lower one (1). */
const STREAK_LANES = [
  ['time', -1],
  ['backpack', 1],
] as const;

interface RunPickupsNeeds extends Pick<RunContext, 'options' | 'level' | 'backpack'> {
  worker: Readonly<Point>;
  culling: Pick<WorldCulling, 'registerDepthItem' | 'removeDepthItem'>;
  movement: Pick<RunMovement, 'blockers'>;
  hud: Pick<GameplayHud, 'playBackpackBonusFeedback'>;
  clock: Pick<RunClock, 'addSeconds'>;
  flyouts: Pick<HudFlyouts, 'startStreakBonusPickupFlyout'>;
}

/** Places the boosts of the win streak and of the level on the field. The worker collects them by walking over them. */
export class RunPickups {
  private readonly boosts: StreakBonusPickup[] = [];

  constructor(private readonly needs: RunPickupsNeeds) {
    const { options, level } = needs;
    this.spawnStreakBonusPickups(options.modifiers.streakBonusCount);
    this.addLevelPickupPlacements(level.pickupPlacements ?? []);
  }

  /** Adds boosts that have just joined the field. `EventFinds` adds the gnomes. */
  addLevelPickupPlacements(placements: readonly PickupPlacement[]): void {
    // Skipping gnomes leaves only the kinds that fly to the HUD, which `addBoost` accepts.
    for (const placement of placements) if (placement.kind !== 'gnome') this.addBoost(placement.kind, placement);
  }

  update(dt: number): void {
    // Goes backwards, since collecting a boost removes it from the list during the loop.
    for (let i = this.boosts.length - 1; i >= 0; i--) {
      const boost = this.boosts[i];
      boost?.update(dt);
      if (boost && distanceBetween(boost, this.needs.worker) <= STREAK_BONUS_PICKUP_RADIUS)
        this.collectStreakBonusPickup(boost, i);
    }
  }

  /** Places a pair of boosts above the gate for each win of the streak, at the same places in every run. */
  private spawnStreakBonusPickups(count: number): void {
    const { level, worker, movement } = this.needs;
    const { blockers } = movement;
    // `taken` is the live list and not a copy, so each boost added in the loop below is already in
    // it when the next place is chosen.
    const request = { levelId: level.id, count, startPosition: worker, blockers, taken: this.boosts };
    let missing = 0;
    // A count of 3 asks for 6 boosts, one per lane and slot, and a count of 0 for none. `missing`
    // counts single boosts, so one half of a pair can appear without the other.
    for (let slotIndex = 0; slotIndex < count; slotIndex++) {
      for (const [boosterId, lane] of STREAK_LANES) {
        const place = placeStreakBonusPickup({ ...request, boosterId, slotIndex, lane });
        if (place) this.addBoost(boosterId, place);
        else missing++;
      }
    }
    if (missing > 0) log.warn(`${missing} streak pickups found no free place in ${level.id}`);
  }

  private addBoost(kind: HudBoostKind, { x, y }: Readonly<Point>): void {
    const boost = new StreakBonusPickup(kind, x, y);
    this.boosts.push(boost);
    // Only the sorting depth is shifted, not the position. A boost at depth 300 sorts as 350, in
    // front of a crop at 340 but behind one at 360.
    this.needs.culling.registerDepthItem({ view: boost, getDepthY: () => boost.getDepthY() + FLOATING_DEPTH });
  }

  private collectStreakBonusPickup(boost: StreakBonusPickup, index: number): void {
    const { culling, flyouts } = this.needs;
    // Leaves the list before the flyout starts, because the reward callback runs immediately if
    // the HUD element is hidden.
    this.boosts.splice(index, 1);
    // Must come before `destroy`, as the flyout reads its starting point from the boost itself.
    flyouts.startStreakBonusPickupFlyout(boost.boosterId, boost, () =>
      this.applyStreakBonusPickupReward(boost.boosterId),
    );
    culling.removeDepthItem(boost);
    boost.destroy({ children: true });
    audioManager.play('fly', { playbackRate: randomBetween(1.05, 1.23) });
  }

  /**
   * Runs when the flight ends, so the clock and the backpack change as the boost reaches the HUD.
   */
  private applyStreakBonusPickupReward(kind: HudBoostKind): void {
    const { backpack, hud, clock } = this.needs;
    if (kind === 'time') {
      clock.addSeconds(STREAK_TIME_BONUS_SECONDS);
    } else {
      // Read as a number before the cells are added, since the HUD feedback needs the totals from
      // both before and after.
      const before = backpack.getLiveState().totalCells;
      backpack.addBonusCells(STREAK_BACKPACK_BONUS_CELLS);
      hud.playBackpackBonusFeedback(before, backpack.getLiveState().totalCells);
    }
    // Both sounds play for either kind of boost, after its effect has been applied.
    audioManager.play('pop', { playbackRate: 1.2 });
    audioManager.play('crop-enter-bag', { playbackRate: 1.12 });
  }
}
