import { GAME_COLORS, STREAK_BACKPACK_BONUS_CELLS, STREAK_TIME_BONUS_SECONDS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../../core/Hashing.ts';
import { createLogger } from '../../../core/Logger.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/AudioManager.ts';
import { hapticsService } from '../../../engine/HapticsService.ts';
import { StreakBonusPickup } from '../../../entities/pickups/StreakBonusPickup.ts';
import { placeStreakBonusPickup } from '../../../entities/pickups/StreakBonusPlacement.ts';
import { TimedEventBubble } from '../../../entities/pickups/TimedEventBubble.ts';
import type { PickupPlacement } from '../../../levels/LevelDefinition.ts';
import { circleOverlapsAnyBlocker } from '../../../levels/MovementBlockers.ts';
import type { TimedEventRunCollection } from '../../../systems/timedEvents/TimedEventProgress.ts';
import type { TimedEventView } from '../../../systems/timedEvents/TimedEventService.ts';
import type { RunContext } from '../RunContext.ts';
import type { HudBoostKind } from './HudFlyouts.ts';

const log = createLogger('run-pickups');

const PICKUP_REACH = 34;
const BUBBLE_REACH = 42;
/** The only thing that events let lie about, and that levels place by hand. */
const GNOME = 'gnome';

/** Where a scattered bubble may be. */
const BUBBLE_TRIES = 80;
const BUBBLE_RADIUS = 28;
const BUBBLE_GAPS = { worldEdge: 120, worker: 190, gate: 126, bubble: 86 };

/** Time lies in the upper row, room in the lower one. */
const STREAK_LANES = [
  ['time', -1],
  ['backpack', 1],
] as const;

/** What the worker picks up by walking over it: boosts of a win streak or of the level, and gnomes of an event. */
export class RunPickups {
  private readonly boosts: StreakBonusPickup[] = [];
  private readonly bubbles: TimedEventBubble[] = [];
  /** What this run found, by spawnable. */
  private readonly collections = new Map<string, { displayName: string; slots: Set<number> }>();

  constructor(private readonly run: RunContext) {}

  /** One pair of boosts above the gate for each win of the streak, at the same places every time. */
  spawnStreakBonusPickups(count: number): void {
    const { level, player, movement } = this.run;
    const { blockers } = movement;
    const request = { levelId: level.id, count, startPosition: player, blockers, taken: this.boosts };
    let missing = 0;
    for (let slotIndex = 0; slotIndex < count; slotIndex++) {
      for (const [boosterId, lane] of STREAK_LANES) {
        const place = placeStreakBonusPickup({ ...request, boosterId, slotIndex, lane });
        if (place) this.addBoost(boosterId, place);
        else missing++;
      }
    }
    if (missing > 0) log.warn(`${missing} streak pickups found no free place in ${level.id}`);
  }

  /** Those that joined the field now. Gnomes only show while their event runs, and each only until it was found. */
  addLevelPickupPlacements(placements: readonly PickupPlacement[]): void {
    const gnomes = this.findLevelGnomes();
    const event = gnomes.length > 0 ? this.findHunts().find(({ spawnableId }) => spawnableId === GNOME) : undefined;
    const openSlots = event ? this.findOpenSlots(GNOME, gnomes.length) : [];
    for (const placement of placements) {
      if (placement.kind !== GNOME) {
        this.addBoost(placement.kind, placement);
        continue;
      }
      const slotIndex = gnomes.indexOf(placement);
      if (!event || !openSlots.includes(slotIndex)) continue;
      const phase = hashToUnit(hashString32(placement.id), 17);
      this.addBubble(event, { slotIndex, place: placement, phase, slotCountOverride: gnomes.length });
    }
  }

  /** Scatters what the running events hide in a level, unless the level places it by hand. */
  addTimedEventBubbles(): void {
    const { level, facts } = this.run;
    if (facts.isTutorial) return;
    for (const event of this.findHunts()) {
      const { spawnableId } = event;
      if (spawnableId === GNOME && this.findLevelGnomes().length > 0) continue;
      const seed = hashString32(`${level.id}:${spawnableId}:timed-event`);
      for (const slotIndex of this.findOpenSlots(spawnableId)) {
        const place = this.findBubblePlace(seed, slotIndex);
        if (place) this.addBubble(event, { slotIndex, place, phase: hashToUnit(seed, slotIndex * 19 + 11) });
      }
    }
  }

  updatePickups(dt: number): void {
    const { player, state } = this.run;
    for (let i = this.boosts.length - 1; i >= 0; i--) {
      const boost = this.boosts[i];
      boost?.update(dt);
      if (boost && distanceBetween(boost, player) <= PICKUP_REACH) this.collectBoost(boost, i);
    }
    for (let i = this.bubbles.length - 1; i >= 0; i--) {
      const bubble = this.bubbles[i];
      bubble?.updateVisual(state.pulseSeconds);
      if (bubble && distanceBetween(bubble, player) <= BUBBLE_REACH) this.collectBubble(bubble, i);
    }
  }

  collectedCount(spawnableId: string): number {
    return this.collections.get(spawnableId)?.slots.size ?? 0;
  }

  createTimedEventRunCollections(): TimedEventRunCollection[] {
    return [...this.collections].map(([spawnableId, { displayName, slots }]) => ({
      spawnableId,
      displayName,
      levelId: this.run.level.id,
      collectedSlotIndices: [...slots].sort((a, b) => a - b),
    }));
  }

  private addBoost(kind: HudBoostKind, { x, y }: Readonly<Point>): void {
    const boost = new StreakBonusPickup(kind, x, y);
    this.boosts.push(boost);
    this.run.culling.registerDepthItem({ view: boost, getDepthY: () => boost.getDepthY() });
  }

  private collectBoost(boost: StreakBonusPickup, index: number): void {
    this.boosts.splice(index, 1);
    this.run.flyouts.launchPickup(boost.boosterId, boost, () => this.applyBoost(boost.boosterId));
    this.run.culling.removeDepthItem(boost);
    boost.destroy({ children: true });
    audioManager.play('fly', { playbackRate: randomBetween(1.05, 1.23) });
  }

  private applyBoost(kind: HudBoostKind): void {
    const { backpack, hud, hudFeed, flyouts } = this.run;
    if (kind === 'time') {
      flyouts.addSeconds(STREAK_TIME_BONUS_SECONDS);
    } else {
      const before = backpack.getLiveState().totalCells;
      backpack.addBonusCells(STREAK_BACKPACK_BONUS_CELLS);
      hud.playBackpackBonusFeedback(before, backpack.getLiveState().totalCells);
    }
    audioManager.play('pop', { playbackRate: 1.2 });
    audioManager.play('crop-enter-bag', { playbackRate: 1.12 });
    hudFeed.updateHud();
  }

  private findHunts(): TimedEventView[] {
    const events = this.run.options.timedEventService?.getActiveEventViews() ?? [];
    return events.filter(({ subtype }) => subtype === 'treasure-hunt');
  }

  private findOpenSlots(spawnableId: string, slotCountOverride?: number): readonly number[] {
    const slots = { spawnableId, levelId: this.run.level.id, slotCountOverride };
    return this.run.options.timedEventService?.getSpawnSlotIndicesForLevel(slots) ?? [];
  }

  private findLevelGnomes(): PickupPlacement[] {
    return (this.run.level.pickupPlacements ?? []).filter(({ kind }) => kind === GNOME);
  }

  private addBubble(
    { spawnableId, displayName, tint }: TimedEventView,
    { place, ...slot }: { place: Readonly<Point>; slotIndex: number; phase: number; slotCountOverride?: number },
  ): void {
    const { x, y } = place;
    const phase = slot.phase * 2 * Math.PI;
    const bubble = new TimedEventBubble({ spawnableId, displayName, color: tint.color, x, y, ...slot, phase });
    this.bubbles.push(bubble);
    this.run.culling.registerDepthItem({ view: bubble, getDepthY: () => bubble.getDepthY() });
  }

  /** The same for the slot in every run; null where the level leaves no room. */
  private findBubblePlace(seed: number, slotIndex: number): Point | null {
    const { worldWidth, worldHeight } = this.run.facts;
    const margin = BUBBLE_GAPS.worldEdge;
    for (let attempt = 0; attempt < BUBBLE_TRIES; attempt++) {
      const draw = slotIndex * 3 * BUBBLE_TRIES + attempt * 3;
      const x = margin + hashToUnit(seed, draw) * Math.max(0, worldWidth - 2 * margin);
      const y = margin + hashToUnit(seed, draw + 1) * Math.max(0, worldHeight - 2 * margin);
      if (this.isFreeForBubble({ x, y })) return { x, y };
    }
    return null;
  }

  private isFreeForBubble(place: Readonly<Point>): boolean {
    const { player, level, tiers, movement } = this.run;
    const { gate } = level;
    const isAtGate =
      Math.abs(place.x - gate.x - gate.width / 2) <= gate.width / 2 + BUBBLE_GAPS.gate &&
      Math.abs(place.y - gate.y - gate.height / 2) <= gate.height / 2 + BUBBLE_GAPS.gate;
    // Obstacles that come later must not bury it either.
    const blockers = { ...movement.blockers, obstacles: tiers.allObstacles };
    return (
      !isAtGate &&
      distanceBetween(place, player) >= BUBBLE_GAPS.worker &&
      this.bubbles.every((bubble) => distanceBetween(place, bubble) >= BUBBLE_GAPS.bubble) &&
      !circleOverlapsAnyBlocker(place.x, place.y, BUBBLE_RADIUS, blockers)
    );
  }

  /** A find that no longer counts, since its event has just ended, is gone all the same. */
  private collectBubble(bubble: TimedEventBubble, index: number): void {
    const { options, level, player, culling, floats, particles, hudFeed, flyouts } = this.run;
    const { spawnableId, slotIndex, displayName, tintColor, slotCountOverride } = bubble;
    const place = { x: bubble.x, y: bubble.y };
    this.bubbles.splice(index, 1);
    culling.removeDepthItem(bubble);
    bubble.destroy({ children: true });

    const find = { spawnableId, levelId: level.id, slotIndex, slotCountOverride };
    if (options.timedEventService?.registerCollect(find)) {
      const collection = this.collections.get(spawnableId) ?? { displayName, slots: new Set() };
      this.collections.set(spawnableId, collection);
      collection.slots.add(slotIndex);
      // The first find brings up the chip that it flies to.
      hudFeed.updateHud();
      flyouts.launchGnome(spawnableId, tintColor, place);
    }
    floats.showPopEffect(place.x, place.y, tintColor);
    particles.showCropPopParticles(place.x, place.y, tintColor);
    floats.showFloatingText(`+${displayName}`, player.x, player.y - 58, GAME_COLORS.success);
    audioManager.play('pop', { playbackRate: 1.18 });
    hapticsService.cropHarvested();
  }
}
