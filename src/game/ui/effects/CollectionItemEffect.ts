import { Container, Sprite } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { normalizeVector } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import type { BackpackItem } from '../../entities/backpack/BackpackItem.ts';
import { itemIconTexture } from '../../world/textures/ItemIcons.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import type { ArcFlight } from '../motion/ArcFlight.ts';
import { poseOnArc } from '../motion/ArcFlight.ts';

const ICON_SIZE = 34;
const ARC_SECONDS = 0.62;
const ARC_HEIGHT = 98;
/** Steep flights rise higher, up to a limit. */
const ARC_HEIGHT_PER_DROP = 0.14;
const MAX_EXTRA_HEIGHT = 82;
const LANDING_SECONDS = 0.22;
const REJECTION_SECONDS = 0.48;
// Radians a second.
const FLIGHT_SPIN = 12;
const REJECTION_SPIN = 13.2;
/** How far a refused item comes until it is gone. */
const REJECTION_WAY = 60;
const REJECTION_FALL = 35;

export interface CollectionEffectRequest {
  item: Readonly<BackpackItem>;
  start: Readonly<Point>;
  /** Writes where the item is wanted now: the worker moves on. */
  writeTarget: (out: Point) => Point;
  /** Asked once, on arrival: whether the item is accepted. */
  onLand: (item: Readonly<BackpackItem>) => boolean;
  /** At the moment of an accepted landing. */
  onComplete: (item: Readonly<BackpackItem>) => void;
  onRejected: (item: Readonly<BackpackItem>) => void;
  /** In the second half of its flight the item falls into the bag from behind. */
  onRenderBehindPlayerChange?: (isBehind: boolean) => void;
  /** Flies in place of the item's icon. */
  createVisual?: () => Container;
}

type Phase = 'arc' | 'landed' | 'rejected' | 'completed';

/** A harvested item on its way from the field to the worker's back, where it drops in or bounces off. Pooled. */
export class CollectionItemEffect extends Container {
  private request: CollectionEffectRequest | null = null;
  private readonly icon = new Sprite({ anchor: 0.5 });
  /** Replaces the icon; made for one flight. */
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
  /** The way on which a refused item bounces off. */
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

  /** True once it is over, on the update after the last that moved it. */
  update(dt: number): boolean {
    if (this.phase === 'completed') return true;
    if (!this.request) throw new Error('Collection item effect update requires an item.');
    this.phaseSeconds += dt;
    if (this.phase === 'arc') this.fly(this.request);
    else if (this.phase === 'landed') this.dropIn();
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

  private dropIn(): void {
    const t = clamp01(this.phaseSeconds / LANDING_SECONDS);
    const bump = swell(t);
    this.position.set(this.target.x, this.target.y - 15 * bump);
    this.scale.set(1 + 0.4 * bump);
    this.alpha = 1 - clamp01((this.phaseSeconds - 0.1) / 0.14);
    if (t === 1) this.complete();
  }

  /** Back to where it came from, and down. */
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
    this.icon.visible = !createVisual;
    if (createVisual) {
      this.ownVisual = this.addChild(createVisual());
    } else {
      this.icon.texture = itemIconTexture(item.cropType);
      fitSpriteScale(this.icon, ICON_SIZE, ICON_SIZE);
    }
  }

  private dropOwnVisual(): void {
    this.ownVisual?.destroy({ children: true });
    this.ownVisual = null;
  }
}
