import { Container, Sprite } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { normalizeVector } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import type { BackpackItem } from '../../entities/backpack/BackpackItem.ts';
import { drawItem, findItemIcon } from '../../entities/backpack/ItemPicture.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import type { ArcFlight } from '../motion/ArcFlight.ts';
import { poseOnArc } from '../motion/ArcFlight.ts';

const ICON_SIZE = 34;
const ARC_SECONDS = 0.62;
const ARC_HEIGHT = 98;
/** Extra height per pixel of vertical distance, up to the limit below. */
const ARC_HEIGHT_PER_DROP = 0.14;
const MAX_EXTRA_HEIGHT = 82;
const LANDING_SECONDS = 0.22;
const REJECTION_SECONDS = 0.48;
// In radians per second.
const FLIGHT_SPIN = 12;
const REJECTION_SPIN = 13.2;
/** Distance that a rejected item covers until it has faded out. */
const REJECTION_WAY = 60;
const REJECTION_FALL = 35;

export interface CollectionEffectRequest {
  item: Readonly<BackpackItem>;
  start: Readonly<Point>;
  /** Writes the current target, which moves with the worker. */
  writeTarget: (out: Point) => Point;
  /** Called once on arrival. Returns whether the item is accepted. */
  onLand: (item: Readonly<BackpackItem>) => boolean;
  /** Called when an accepted item lands. */
  onComplete: (item: Readonly<BackpackItem>) => void;
  onRejected: (item: Readonly<BackpackItem>) => void;
  /** Called with true for the second half of the flight, in which the item falls into the backpack from behind. */
  onRenderBehindPlayerChange?: (isBehind: boolean) => void;
  /** Creates a view that replaces the item's icon. */
  createVisual?: () => Container;
}

type Phase = 'arc' | 'landed' | 'rejected' | 'completed';

/** A harvested item that flies from the field to the worker's backpack, where it drops in or bounces off. Pooled. */
export class CollectionItemEffect extends Container {
  private request: CollectionEffectRequest | null = null;
  private readonly icon = new Sprite({ anchor: 0.5 });
  private ownVisual: Container | null = null;
  private phase: Phase = 'completed';
  private phaseSeconds = 0;
  private isBehind = false;
  private readonly start: Point = { x: 0, y: 0 };
  private readonly target: Point = { x: 0, y: 0 };
  private readonly flight: ArcFlight = {
    from: this.start,
    to: this.target,
    startScale: 0.78,
    endScale: 0.78,
    peakScale: 0.34,
  };
  /** Direction in which a rejected item bounces off, as a unit vector. */
  private readonly rejection: Point = { x: 0, y: 0 };

  constructor() {
    super({ label: 'collection-item-effect', visible: false });
    this.addChild(this.icon);
  }

  reset(request: CollectionEffectRequest): void {
    this.request = request;
    this.start.x = request.start.x;
    this.start.y = request.start.y;
    request.writeTarget(this.target);
    this.rejection.x = this.start.x - this.target.x;
    this.rejection.y = this.start.y - this.target.y;
    if (this.rejection.x === 0 && this.rejection.y === 0) this.rejection.y = -1;
    normalizeVector(this.rejection, this.rejection);
    this.enter('arc');
    this.isBehind = false;
    this.alpha = 1;
    this.scale.set(1);
    this.visible = true;
    this.position.copyFrom(this.start);
    this.dropOwnVisual();
    this.showItem(request);
  }

  /** Returns true when the effect is over, one update after its last movement. */
  update(dt: number): boolean {
    if (this.phase === 'completed') return true;
    if (!this.request) throw new Error('Collection item effect update requires an item.');
    this.phaseSeconds += dt;
    if (this.phase === 'arc') this.fly(this.request);
    else if (this.phase === 'landed') this.dropIn(this.request);
    else this.bounceOff();
    return false;
  }

  release(): void {
    this.visible = false;
    this.removeFromParent();
    this.dropOwnVisual();
    this.request = null;
    this.phase = 'completed';
  }

  private fly({ item, writeTarget, onLand, onComplete, onRejected }: CollectionEffectRequest): void {
    const { start, target, flight } = this;
    writeTarget(target);
    const t = clamp01(this.phaseSeconds / ARC_SECONDS);
    flight.height = ARC_HEIGHT + Math.min(MAX_EXTRA_HEIGHT, Math.abs(target.y - start.y) * ARC_HEIGHT_PER_DROP);
    poseOnArc(this, flight, t);
    this.rotation = FLIGHT_SPIN * this.phaseSeconds;
    this.setBehindPlayer(t >= 0.5);
    if (t < 1) return;

    if (onLand(item)) {
      this.enter('landed');
      onComplete(item);
      return;
    }
    this.enter('rejected');
    this.setBehindPlayer(false);
    onRejected(item);
  }

  /** Follows the worker's back while the item drops into the bag. */
  private dropIn({ writeTarget }: CollectionEffectRequest): void {
    const t = clamp01(this.phaseSeconds / LANDING_SECONDS);
    const bump = swell(t);
    writeTarget(this.target);
    this.position.set(this.target.x, this.target.y - 15 * bump);
    this.scale.set(1 + 0.4 * bump);
    this.alpha = 1 - clamp01((this.phaseSeconds - 0.1) / 0.14);
    if (t === 1) this.complete();
  }

  private bounceOff(): void {
    const t = clamp01(this.phaseSeconds / REJECTION_SECONDS);
    this.x = this.target.x + this.rejection.x * REJECTION_WAY * t * t;
    this.y = this.target.y + this.rejection.y * REJECTION_WAY * t * t + REJECTION_FALL * t ** 3;
    this.rotation = REJECTION_SPIN * this.phaseSeconds;
    this.scale.set(1 - 0.2 * t);
    this.alpha = 1 - t;
    if (t === 1) this.complete();
  }

  private enter(phase: Phase): void {
    this.phase = phase;
    this.phaseSeconds = 0;
    this.rotation = 0;
  }

  private complete(): void {
    this.setBehindPlayer(false);
    this.phase = 'completed';
  }

  private setBehindPlayer(isBehind: boolean): void {
    if (isBehind === this.isBehind) return;
    this.isBehind = isBehind;
    this.request?.onRenderBehindPlayerChange?.(isBehind);
  }

  private showItem({ item, createVisual }: CollectionEffectRequest): void {
    const texture = createVisual ? null : findItemIcon(item);
    this.icon.visible = texture !== null;
    if (texture) {
      this.icon.texture = texture;
      fitSpriteScale(this.icon, ICON_SIZE, ICON_SIZE);
    } else {
      this.ownVisual = this.addChild(createVisual?.() ?? drawItem(item));
    }
  }

  private dropOwnVisual(): void {
    this.ownVisual?.destroy({ children: true });
    this.ownVisual = null;
  }
}
