/*
 * Keeps flour sacks in a pile. Each sack is thrown from a given point to its slot, bounces there
 * and then sways in place until it is taken. The index in `sacks` decides the slot, so
 * `assignPlaces` runs after each throw and each removal. It rewrites the existing `place` objects
 * instead of replacing them, because the landing callback and the bounce hold on to them. `update`
 * moves only sacks that have landed; until then the throw and the bounce own the view.
 */
import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import { flourStackSlot, WINDMILL_LEVEL_LAYOUT } from '../../levels/WindmillLayout.ts';
import { FLOUR_STACK_KEYS, getCarryStackBlockTexture } from '../crops/CarryStackBlocks.ts';
import { bounceAt, createThrownView, randomSpin, throwTo } from './ThrownThing.ts';

const SACK_SIZE = { width: 34, height: 25 };
const BOUNCE_SECONDS = 0.2;
/** How fast a sack moves to its place in the pile, and how fast it straightens; per second. */
const SETTLE_RATE = 7.7;
const STRAIGHTEN_RATE = 5;
/** Above every sack in the pile. */
const CARRIED_Z = 10000;

interface FlourSack {
  readonly view: Container;
  /** Place in the pile; changes when an earlier sack is taken. */
  readonly place: Point;
  /**
   * Turns true only when the bounce is over, not at touchdown. Before that a sack can't be taken,
   * and `update` leaves its view alone, so two motions never write the same position.
   */
  landed: boolean;
}

export interface FlourPileOptions {
  layer: Container;
  center: Readonly<Point>;
  onLand: (place: Readonly<Point>) => void;
}

/** The pile of flour that waits for the worker, who takes the oldest sack first. */
export class FlourPile {
  private readonly sacks: FlourSack[] = [];
  private elapsedSeconds = 0;
  /**
   * Counts throws and never goes down when a sack is taken, so the pictures keep rotating whatever
   * the size of the pile.
   */
  private sackCount = 0;

  constructor(private readonly options: FlourPileOptions) {}

  throwSack({ x, y }: Readonly<Point>): void {
    const { layer, onLand } = this.options;
    const { flyMsMin, flyMsMax } = WINDMILL_LEVEL_LAYOUT.flourOutput;
    const view = createSackView(this.sackCount++);
    view.position.set(x, y);
    const sack: FlourSack = { view, place: { x: 0, y: 0 }, landed: false };
    this.sacks.push(sack);
    // Must come after the push and before the throw: the new sack's `place` is still (0, 0) until
    // its slot is worked out here.
    this.assignPlaces();
    layer.addChild(view);
    throwTo(view, {
      to: sack.place,
      seconds: randomBetween(flyMsMin, flyMsMax) / 1000,
      height: randomBetween(64, 96),
      spin: randomSpin(0.5, 0.95),
      startScale: 0.58,
      peakScale: 0.32,
      endScale: 0.86,
      onLand: () => {
        onLand(sack.place);
        bounceAt(view, sack.place, BOUNCE_SECONDS, () => {
          sack.landed = true;
        });
      },
    });
  }

  hasLandedSack(): boolean {
    return this.sacks.some(({ landed }) => landed);
  }

  /** Removes the first sack that has landed; the later ones move up. */
  takeSack(): Container | null {
    // Flight times are random, so a later sack may land first. With landed flags [false, true,
    // true] the sack at index 1 is taken, the one behind it moves up to slot 1, and the one still
    // in the air keeps slot 0.
    const index = this.sacks.findIndex(({ landed }) => landed);
    const [sack] = index < 0 ? [] : this.sacks.splice(index, 1);
    if (!sack) return null;
    // Raised after the splice, so `assignPlaces` no longer reaches this sack and can't put its
    // depth back. The view stays in the layer; moving or destroying it is up to the caller.
    sack.view.zIndex = CARRIED_Z;
    this.assignPlaces();
    return sack.view;
  }

  update(dt: number): void {
    this.elapsedSeconds += dt;
    const time = this.elapsedSeconds;
    const follow = followShare(SETTLE_RATE, dt);
    const straighten = followShare(STRAIGHTEN_RATE, dt);
    for (let i = 0; i < this.sacks.length; i++) {
      const sack = this.sacks[i];
      if (!sack?.landed) continue;
      const { view, place } = sack;
      view.x = lerp(view.x, place.x, follow);
      // The index shifts the phase, so neighbouring sacks don't bob in step. The same easing also
      // carries a sack to its new slot when the pile moves up.
      view.y = lerp(view.y, place.y + 1.2 * Math.sin(4.2 * time + 0.9 * i), follow);
      view.rotation = lerp(view.rotation, 0.06 * Math.sin(2.4 * time + i), straighten);
    }
  }

  private assignPlaces(): void {
    const { center } = this.options;
    for (const [index, { view, place }] of this.sacks.entries()) {
      const { localX, localY, zIndex } = flourStackSlot(index);
      place.x = center.x + localX;
      place.y = center.y + localY;
      view.zIndex = zIndex;
    }
  }
}

function createSackView(number: number): Container {
  const key = FLOUR_STACK_KEYS[number % FLOUR_STACK_KEYS.length] ?? '';
  const view = createThrownView(getCarryStackBlockTexture(key), SACK_SIZE);
  // Index 0 puts the shadow behind the picture.
  view.addChildAt(new Graphics().ellipse(0, 10, 14, 5).fill({ color: 0x10140f, alpha: 0.24 }), 0);
  return view;
}
