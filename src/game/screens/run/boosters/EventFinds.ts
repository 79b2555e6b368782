/*
 * Puts the finds of running treasure-hunt events on the field as bubbles and turns walking into
 * one into a recorded find. Bubbles come from two sources: gnomes placed by the level, and places
 * drawn from a hash for events without hand-placed finds. Both end in one shared list, which keeps
 * scattered bubbles apart and which the frame update checks against the worker's position. The
 * event service decides which slots are still open and whether a collected slot counts. Only
 * counted finds enter the run's collections, which are later handed out as sorted slot lists.
 */
import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../../core/Hashing.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import type { TimedEventBubbleOptions } from '../../../entities/pickups/TimedEventBubble.ts';
import { TimedEventBubble } from '../../../entities/pickups/TimedEventBubble.ts';
import type { PickupPlacement } from '../../../levels/LevelDefinition.ts';
import type { MovementBlockers } from '../../../levels/MovementBlockers.ts';
import { circleOverlapsAnyBlocker } from '../../../levels/MovementBlockers.ts';
import type { TimedEventRunCollection } from '../../../systems/timedEvents/TimedEventProgress.ts';
import type { TimedEventView } from '../../../systems/timedEvents/TimedEventService.ts';
import { isPointInsideExpandedRect } from '../field/ForestFloor.ts';
import type { HarvestParticles } from '../field/HarvestParticles.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { HudFlyouts } from './HudFlyouts.ts';

type BubbleLook = Pick<TimedEventBubbleOptions, 'spawnableId' | 'displayName' | 'color'>;

/**
 * Measured between the centers of worker and bubble, and a distance of exactly 42 already
 * collects.
 */
const TIMED_EVENT_BUBBLE_COLLECT_RADIUS = 42;
/** The only spawnable of events that levels can also place by hand. */
const GNOME = 'gnome';
/** Look of a gnome that belongs to no event. */
const PLAIN_GNOME: BubbleLook = { spawnableId: GNOME, displayName: 'Gnome', color: 0xff4d5f };

const FULL_TURN = 2 * Math.PI;

/** Limits of the search for a free place for a scattered bubble. */
const BUBBLE_TRIES = 80;
const BUBBLE_RADIUS = 28;
/**
 * All gaps are measured from the center of the new bubble. Two bubbles 86 apart with a radius of
 * 28 each leave 30 between their edges. The worker gap is far above the collect radius of 42, so a
 * scattered bubble is not picked up where the worker stands when it is placed.
 */
const BUBBLE_GAPS = { worldEdge: 120, worker: 190, gate: 126, bubble: 86 };

interface EventFindsNeeds
  extends Pick<
    RunBasics,
    'options' | 'level' | 'facts' | 'state' | 'worker' | 'tiers' | 'culling' | 'floats' | 'movement'
  > {
  particles: HarvestParticles;
  flyouts: HudFlyouts;
}

/** Hides the finds of running events: gnomes in bubbles, which the worker collects by walking into them. */
export class EventFinds {
  /** Bubbles that have not been found yet. */
  readonly list: TimedEventBubble[] = [];
  /** Finds of this run, by `spawnableId`. */
  private readonly collections = new Map<string, { displayName: string; slots: Set<number> }>();

  constructor(private readonly needs: EventFindsNeeds) {
    // Hand-placed gnomes go first, so that the scattered bubbles find them in the list and keep
    // their distance. Tutorials get no scattered bubbles, but hand-placed gnomes still appear if
    // their event runs.
    this.addLevelPickupPlacements(needs.level.pickupPlacements ?? []);
    if (!needs.facts.tutorialMode) this.addTimedEventBubbles();
  }

  /** Adds gnomes that have just joined the field, if their event is running and they have not been found before. */
  addLevelPickupPlacements(placements: readonly PickupPlacement[]): void {
    // Slot numbers are positions among all gnomes of the level, not among the placements passed
    // in, so a gnome that joins late still gets its own slot.
    const gnomes = this.getAuthoredGnomePickupPlacements();
    const event = gnomes.length > 0 ? this.findHunts().find(({ spawnableId }) => spawnableId === GNOME) : undefined;
    if (!event) return;
    const openSlots = this.findOpenSlots(GNOME, gnomes.length);
    for (const placement of placements) {
      // Compares by identity, so the placements must be the same objects that the level holds.
      // Boosts are not in the gnome list and get -1, which matches no slot index.
      const slotIndex = gnomes.indexOf(placement);
      if (openSlots.includes(slotIndex)) {
        this.addAuthoredGnomePickup(placement, { slotIndex, slotCount: gnomes.length, event });
      }
    }
  }

  /** Adds a gnome that the level places by hand. Without an event, collecting it only looks and sounds like a find. */
  addAuthoredGnomePickup(
    placement: Readonly<PickupPlacement>,
    { slotIndex, slotCount, event }: { slotIndex: number; slotCount: number; event: TimedEventView | null },
  ): void {
    const { x, y } = placement;
    // Derived from the placement's id, so the same gnome starts its animation at the same phase in
    // every run.
    const phase = FULL_TURN * hashToUnit(hashString32(placement.id), 17);
    // The slot count travels with the bubble, because the service needs it again when the find is
    // registered.
    if (event) this.addBubble({ ...lookOf(event), x, y, slotIndex, phase, slotCountOverride: slotCount });
    else this.addBubble({ ...PLAIN_GNOME, x, y, slotIndex, phase, collectionMode: 'visual-only' });
  }

  update(): void {
    const { worker, state } = this.needs;
    // Runs backwards because collecting removes the bubble from the list, which would otherwise
    // make the loop skip the next one.
    for (let i = this.list.length - 1; i >= 0; i--) {
      const bubble = this.list[i];
      bubble?.updateVisual(state.pulseSeconds);
      if (bubble && distanceBetween(bubble, worker) <= TIMED_EVENT_BUBBLE_COLLECT_RADIUS)
        this.collectTimedEventBubble(bubble, i);
    }
  }

  /**
   * Counts distinct slots found in this run, and is 0 before the first find.
   */
  collectedCount(spawnableId: string): number {
    return this.collections.get(spawnableId)?.slots.size ?? 0;
  }

  createTimedEventRunCollections(): TimedEventRunCollection[] {
    // Events without a counted find have no entry. The explicit comparison sorts by number, as the
    // default sort would put slot 10 before slot 2.
    return [...this.collections].map(([spawnableId, { displayName, slots }]) => ({
      spawnableId,
      displayName,
      levelId: this.needs.level.id,
      collectedSlotIndices: [...slots].sort((a, b) => a - b),
    }));
  }

  /** Scatters the finds of the running events, unless the level places them by hand. */
  private addTimedEventBubbles(): void {
    for (const event of this.findHunts()) {
      const { spawnableId } = event;
      if (spawnableId === GNOME && this.getAuthoredGnomePickupPlacements().length > 0) continue;
      // Level and event both enter the seed, so two events in one level draw different sequences
      // of places.
      const seed = hashString32(`${this.needs.level.id}:${spawnableId}:timed-event`);
      for (const slotIndex of this.findOpenSlots(spawnableId)) {
        const place = this.findTimedEventBubblePosition(seed, slotIndex);
        // A slot without a free place gets no bubble in this run, and the remaining slots are
        // still tried.
        if (!place) continue;
        const phase = FULL_TURN * hashToUnit(seed, slotIndex * 19 + 11);
        this.addBubble({ ...lookOf(event), ...place, slotIndex, phase });
      }
    }
  }

  /**
   * Without an event service there are no hunts, so neither source adds event bubbles.
   */
  private findHunts(): TimedEventView[] {
    const events = this.needs.options.timedEventService?.getActiveEventViews() ?? [];
    return events.filter(({ subtype }) => subtype === 'treasure-hunt');
  }

  private findOpenSlots(spawnableId: string, slotCountOverride?: number): readonly number[] {
    const slots = { spawnableId, levelId: this.needs.level.id, slotCountOverride };
    return this.needs.options.timedEventService?.getSpawnSlotIndicesForLevel(slots) ?? [];
  }

  /**
   * Filtering keeps the level's order and its original objects. Slot numbers and the identity
   * lookup depend on both.
   */
  private getAuthoredGnomePickupPlacements(): PickupPlacement[] {
    return (this.needs.level.pickupPlacements ?? []).filter(({ kind }) => kind === GNOME);
  }

  private addBubble(options: Readonly<TimedEventBubbleOptions>): void {
    const bubble = new TimedEventBubble(options);
    this.list.push(bubble);
    // Each registration here is matched by the removal on collecting, which must happen before the
    // bubble is destroyed.
    this.needs.culling.registerDepthItem({ view: bubble, getDepthY: () => bubble.getDepthY() });
  }

  /** Chooses the place by hash, so that a slot normally keeps it between runs. Returns null if there is no room. */
  private findTimedEventBubblePosition(seed: number, slotIndex: number): Point | null {
    const { worldWidth, worldHeight } = this.needs.facts;
    const margin = BUBBLE_GAPS.worldEdge;
    for (let attempt = 0; attempt < BUBBLE_TRIES; attempt++) {
      // Gives each slot its own block of 240 draw numbers, three per attempt. Slot 0 ends with 237
      // and 238 on its last attempt, and slot 1 starts at 240, so slots never repeat each other's
      // draws.
      const draw = slotIndex * 3 * BUBBLE_TRIES + attempt * 3;
      // In a world 1000 wide, a hash value of 0.5 gives 120 + 0.5 * 760 = 500. A world narrower
      // than both margins leaves a range of 0, so x is always 120.
      const x = margin + hashToUnit(seed, draw) * Math.max(0, worldWidth - 2 * margin);
      const y = margin + hashToUnit(seed, draw + 1) * Math.max(0, worldHeight - 2 * margin);
      if (this.isTimedEventBubblePositionValid({ x, y })) return { x, y };
    }
    return null;
  }

  private isTimedEventBubblePositionValid(place: Readonly<Point>): boolean {
    const { worker, level, tiers, movement } = this.needs;
    // Includes obstacles that appear later, which must not bury the bubble either.
    const blockers = { ...movement.blockers, obstacles: tiers.allObstacles };
    // The worker's current position and the bubbles already in the list take part, so the order in
    // which slots are placed can affect the result.
    return (
      !isPointInsideExpandedRect(place, level.gate, BUBBLE_GAPS.gate) &&
      distanceBetween(place, worker) >= BUBBLE_GAPS.worker &&
      this.list.every((bubble) => distanceBetween(place, bubble) >= BUBBLE_GAPS.bubble) &&
      !isTimedEventBubbleSpotBlocked(place, blockers)
    );
  }

  /** Removes the bubble even if the find no longer counts because its event has just ended. */
  private collectTimedEventBubble(bubble: TimedEventBubble, index: number): void {
    const { options, level, worker, culling, floats, particles, flyouts } = this.needs;
    const { spawnableId, slotIndex, displayName, tintColor, slotCountOverride, collectionMode } = bubble;
    // Position and fields are copied out first, because the effects below need them after the
    // bubble is destroyed.
    const place = { x: bubble.x, y: bubble.y };
    this.list.splice(index, 1);
    culling.removeDepthItem(bubble);
    bubble.destroy({ children: true });
    const find = { spawnableId, levelId: level.id, slotIndex, slotCountOverride };
    // A visual-only gnome stops at the first condition and never reaches the service. The run
    // collection and the flight to the HUD follow only if the service accepts the find.
    if (collectionMode === 'timed-event' && options.timedEventService?.registerCollect(find)) {
      this.markTimedEventRunCollection(spawnableId, displayName, slotIndex);
      flyouts.startTimedEventHudFlyout(spawnableId, tintColor, place);
    }
    // From here on, everything also happens for finds that do not count. The pop stays at the
    // bubble's place, while the text rises above the worker.
    floats.showPopEffect(place.x, place.y, tintColor);
    particles.showCropPopParticles(place.x, place.y, tintColor);
    floats.showFloatingText(`+${displayName}`, worker.x, worker.y - 58, FIELD_WORD_COLORS.gain);
    audioManager.play('pop', { playbackRate: 1.18 });
    hapticsService.cropHarvested();
  }

  private markTimedEventRunCollection(spawnableId: string, displayName: string, slotIndex: number): void {
    // The first find creates the entry and fixes its display name. Later finds add to the same
    // set, where a repeated slot changes nothing.
    const collection = this.collections.get(spawnableId) ?? { displayName, slots: new Set() };
    this.collections.set(spawnableId, collection);
    collection.slots.add(slotIndex);
  }
}

/**
 * Tests the whole circle of the bubble rather than its center, so a place right beside an obstacle
 * is blocked too.
 */
export function isTimedEventBubbleSpotBlocked(
  { x, y }: Readonly<Point>,
  blockers: Readonly<MovementBlockers>,
): boolean {
  return circleOverlapsAnyBlocker(x, y, BUBBLE_RADIUS, blockers);
}

function lookOf({ spawnableId, displayName, tint }: TimedEventView): BubbleLook {
  return { spawnableId, displayName, color: tint.color };
}
