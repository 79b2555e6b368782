import { swell } from '../../../core/Easing.ts';
import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { lerp, randomBetween } from '../../../core/Numbers.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import type { BackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import { toBackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import { droppedCarryStackVisualKey } from '../../../entities/crops/CarryStackBlocks.ts';
import { DroppedBagView } from '../../../entities/pickups/DroppedBagView.ts';
import { poseOnArc } from '../../../ui/motion/ArcFlight.ts';
import { TimedMotion } from '../../../ui/motion/TimedMotion.ts';
import type { RunBasics } from '../RunBasics.ts';
import { droppedBagLandedScale, droppedBagPileOffset } from '../rules/DroppedBagRules.ts';
import { isRareItem } from '../rules/RunTuning.ts';
import type { BackpackPacking } from './BackpackPacking.ts';
import type { CarryStackSync } from './CarryStackSync.ts';

const DROPPED_BAG_PICKUP_RADIUS = 34;
/** Minimum time between two messages that there is no room for a bag. */
const MESSAGE_PAUSE_SECONDS = 1.2;
/** A bag bounces when it lands, and when there is no room for it. */
const BOUNCE_SECONDS = 0.26;
const BOUNCE_HEIGHT = 7;
const BOUNCE_SQUASH = 0.1;

export interface DroppedBagFlight {
  item: BackpackItem;
  start: Readonly<Point>;
  target: Readonly<Point>;
  durationSeconds: number;
  /** The bag stays hidden during the delay. */
  delaySeconds?: number;
  arcHeight?: number;
  /** Radians over the whole flight. */
  spin?: number;
  startScale?: number;
  /** Added to the scale at the middle of the flight. */
  peakScale?: number;
  landingScale?: number;
  landedRotation?: number;
  /** Block in which the item was carried; null if it was in a bag. */
  stackVisualKey?: string | null;
  /** Time without a message if there is no room for the bag. */
  pickupMessageCooldownSeconds?: number;
  /** Time during which the worker does not pick up the bag. */
  leaveSeconds?: number;
}

const USUAL_FLIGHT = {
  delaySeconds: 0,
  arcHeight: 82,
  spin: 1.2,
  startScale: 0.5,
  peakScale: 0.28,
  landedRotation: 0,
};

/** Flight of the top bag when it falls off. Values are drawn from the ranges, and the side is random. */
interface LooseBag {
  start: Readonly<Point>;
  durationSeconds: number;
  arcHeight: number;
  peakScale: number;
  spin: Range;
  landedRotation: Range;
  news: string;
}

type Range = readonly [from: number, to: number];

const SHAKEN_OFF: LooseBag = {
  start: { x: 8, y: -76 },
  durationSeconds: 0.72,
  arcHeight: 82,
  peakScale: 0.28,
  spin: [1.2, 1.2],
  landedRotation: [0, 0],
  news: 'dropped!',
};
const SLIPPED_OUT: LooseBag = {
  start: { x: 7, y: -72 },
  durationSeconds: 0.66,
  arcHeight: 88,
  peakScale: 0.3,
  spin: [1.1, 1.45],
  landedRotation: [0.06, 0.14],
  news: 'slipped out!',
};

interface DroppedBag extends Pick<DroppedBagFlight, 'item' | 'target'> {
  readonly view: DroppedBagView;
  readonly landingScale: number;
  landed: boolean;
  pickupMessageCooldownSeconds: number;
  leaveSeconds: number;
  readonly motion: TimedMotion;
}

interface DroppedBagsNeeds
  extends Pick<RunBasics, 'state' | 'worker' | 'backpack' | 'layers' | 'culling' | 'floats' | 'movement'> {
  carryStack: CarryStackSync;
  packing: BackpackPacking;
}

/** Lets bags fall off the worker's back, and lets him pick them up again. */
export class DroppedBags {
  readonly list: DroppedBag[] = [];

  constructor(private readonly needs: DroppedBagsNeeds) {}

  /** Returns false if the worker carries nothing. */
  dropTopBagFromBackpackSpill(): boolean {
    return this.dropTopBag(SLIPPED_OUT);
  }

  dropTopBagFromHit(): void {
    const { worker, floats } = this.needs;
    if (this.dropTopBag(SHAKEN_OFF)) return;
    floats.showFloatingText('Hit!', worker.x, worker.y - 52, FIELD_WORD_COLORS.loss);
  }

  /** Drops everything that the worker carried in a pile around him. Returns false if he carried nothing. */
  dropAllBagsOnDeath(): boolean {
    const { backpack, carryStack, worker } = this.needs;
    // The look of an item depends on its place in the stack, so it must be read before any item is removed.
    const carried = backpack.getLiveState().items.map(({ id }) => ({
      id,
      stackVisualKey: carryStack.getDroppedCarryStackVisualKeyForItem(id),
    }));
    for (const [index, { id, stackVisualKey }] of carried.entries()) {
      const offset = droppedBagPileOffset(index);
      const row = Math.floor(index / 3) % 3;
      const side = Math.sign(offset.x) || (index % 2 === 0 ? 1 : -1);
      this.throwOff(id, {
        start: { x: worker.x + offset.x * 0.18, y: worker.y - 78 - row * 4 },
        target: { x: worker.x + offset.x, y: worker.y + offset.y },
        durationSeconds: 0.5 + row * 0.035,
        delaySeconds: index * 0.026,
        arcHeight: 112 + row * 8,
        spin: side * (1.8 + (index % 3) * 0.18),
        peakScale: 0.42,
        landedRotation: side * (0.08 + (index % 3) * 0.03),
        stackVisualKey,
      });
    }
    if (carried.length > 0) this.showLighterLoad();
    return carried.length > 0;
  }

  /** Drops an item that does not fit into the backpack, on the side of the worker from which it came. */
  dropCollectionItemOnBlockedBackpackFit(item: BackpackItem, from: Readonly<Point>): void {
    const { worker, carryStack } = this.needs;
    const distance = from.x - worker.x;
    const side = Math.abs(distance) > 8 ? Math.sign(distance) : randomSide();
    this.spawnDroppedBag({
      item,
      start: { x: from.x, y: from.y },
      target: { x: from.x + side * randomBetween(32, 50), y: from.y + randomBetween(28, 44) },
      durationSeconds: 0.46,
      arcHeight: 76,
      spin: side * randomBetween(1.1, 1.4),
      startScale: 0.58,
      peakScale: 0.32,
      landedRotation: side * randomBetween(0.05, 0.1),
      stackVisualKey: droppedCarryStackVisualKey(item, carryStack.getNextCarryStackIndex()),
      pickupMessageCooldownSeconds: 0.85,
    });
  }

  /** The bag lands as near to the target as the worker can reach. */
  spawnDroppedBag(flight: DroppedBagFlight): void {
    const { layers, movement } = this.needs;
    const { item, start, target, durationSeconds, stackVisualKey = null } = flight;
    const { pickupMessageCooldownSeconds = 0, leaveSeconds = 0 } = flight;
    const { delaySeconds, arcHeight, spin, startScale, peakScale, landedRotation } = { ...USUAL_FLIGHT, ...flight };
    const view = new DroppedBagView(item, stackVisualKey);
    const landingScale = droppedBagLandedScale(flight.landingScale);
    const to = movement.findLandingPlace(target);
    const bag = {
      item,
      target: to,
      view,
      landingScale,
      landed: false,
      pickupMessageCooldownSeconds,
      leaveSeconds,
      motion: new TimedMotion(view),
    };
    const arc = { from: start, to, height: arcHeight, spin, startScale, peakScale, endScale: landingScale };
    const onStep = (t: number) => {
      poseOnArc(view, arc, t);
      // The bag spins freely at first and then turns into its final rotation.
      view.rotation = lerp(view.rotation, landedRotation, t ** 3);
      view.visible = true;
      view.syncBadge();
    };
    onStep(0);
    view.visible = delaySeconds === 0;
    view.syncBadge();
    this.list.push(bag);
    layers.droppedBags.addChild(view);
    layers.droppedBagIndicators.addChild(view.badge);
    bag.motion.play({ seconds: durationSeconds, delaySeconds, onStep, onEnd: () => this.land(bag) });
  }

  update(dt: number): void {
    const { layers, worker } = this.needs;
    // The badges of the bags around a knocked-out worker would hide his face.
    layers.droppedBagIndicators.visible = !worker.isKnockedOut;
    for (let i = this.list.length - 1; i >= 0; i--) {
      const bag = this.list[i];
      if (!bag) continue;
      bag.pickupMessageCooldownSeconds -= dt;
      bag.leaveSeconds -= dt;
      if (bag.landed && bag.leaveSeconds <= 0) this.tryPickUp(bag);
    }
  }

  /** Returns false if the worker carries nothing. */
  private dropTopBag({ start, news, spin, landedRotation, ...flight }: LooseBag): boolean {
    const { worker, carryStack, floats } = this.needs;
    const item = carryStack.getTopCarryStackItem();
    if (!item) return false;
    const { id, name } = item;
    const side = randomSide();
    this.throwOff(id, {
      ...flight,
      start: { x: worker.x + side * start.x, y: worker.y + start.y },
      target: { x: worker.x + side * randomBetween(58, 84), y: worker.y + randomBetween(52, 72) },
      spin: side * randomBetween(...spin),
      landedRotation: side * randomBetween(...landedRotation),
      stackVisualKey: carryStack.getDroppedCarryStackVisualKeyForItem(id),
    });
    this.showLighterLoad();
    floats.showFloatingText(`${name} ${news}`, worker.x, worker.y - 64, FIELD_WORD_COLORS.loss);
    return true;
  }

  private throwOff(id: string, flight: Omit<DroppedBagFlight, 'item'>): void {
    const item = this.needs.backpack.dropItem(id);
    if (item) this.spawnDroppedBag({ item: toBackpackItem(item), ...flight });
  }

  private showLighterLoad(): void {
    audioManager.play('bag');
    this.needs.carryStack.syncPlayerBackpackStack();
  }

  /** From now on the bag is sorted by depth, because the worker can walk around it. */
  private land(bag: DroppedBag): void {
    bag.landed = true;
    bounce(bag);
    this.needs.culling.registerDepthItem({ view: bag.view, getDepthY: () => bag.target.y });
  }

  private tryPickUp(bag: DroppedBag): void {
    const { item, target, view } = bag;
    const { state, worker, culling, carryStack, floats, packing } = this.needs;
    if (state.end || distanceBetween(worker, target) > DROPPED_BAG_PICKUP_RADIUS) return;
    if (!packing.tryAddItemWithBagSfx(item)) {
      if (bag.pickupMessageCooldownSeconds > 0) return;
      bag.pickupMessageCooldownSeconds = MESSAGE_PAUSE_SECONDS;
      bounce(bag);
      packing.showBackpackFitBlockedFeedback(target.x, target.y - 24);
      return;
    }
    this.list.splice(this.list.indexOf(bag), 1);
    culling.removeDepthItem(view);
    view.destroy();
    carryStack.syncPlayerBackpackStack(true);
    hapticsService.bundleAdded(isRareItem(item));
    floats.showFloatingText(`Recovered ${item.name}`, worker.x, worker.y - 58, FIELD_WORD_COLORS.gain);
  }
}

function bounce({ view, target, landingScale, motion }: DroppedBag): void {
  const onStep = (t: number) => {
    const hop = swell(t);
    view.position.set(target.x, target.y - hop * BOUNCE_HEIGHT);
    view.scale.set(landingScale * (1 + hop * BOUNCE_SQUASH), landingScale * (1 - hop * BOUNCE_SQUASH));
    view.syncBadge();
  };
  motion.play({ seconds: BOUNCE_SECONDS, onStep });
}

function randomSide(): 1 | -1 {
  return Math.random() < 0.5 ? -1 : 1;
}
