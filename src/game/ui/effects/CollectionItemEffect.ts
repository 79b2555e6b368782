import { Container, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { normalizeVector } from '../../core/Geometry.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import type { BackpackItem } from '../../entities/backpack/BackpackItem.ts';
import { itemIconTexture } from '../../world/textures/ItemIcons.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';

const ICON_SIZE = 34;
const ARC_SECONDS = 0.62;
const ARC_HEIGHT = 98;
/** Steep flights rise higher, up to a limit. */
const ARC_HEIGHT_PER_DROP = 0.14;
const MAX_EXTRA_HEIGHT = 82;
const LANDING_SECONDS = 0.22;
const REJECTION_SECONDS = 0.48;
// Per second.
const FLIGHT_SPIN = 12;
const REJECTION_SPIN = 13.2;
const REJECTION_SPEED = 252;
const REJECTION_FALL = 216;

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
    if (this.phase === 'arc') this.fly(this.request, dt);
    else if (this.phase === 'landed') this.dropIn();
    else this.bounceOff(dt);
    return false;
  }

  release(): void {
    this.visible = false;
    this.removeFromParent();
    this.dropOwnVisual();
    this.request = null;
    this.phase = 'completed';
  }

  private fly({ item, writeTarget, onLand, onComplete, onRejected }: CollectionEffectRequest, dt: number): void {
    const { start, target } = this;
    writeTarget(target);
    const t = clamp01(this.phaseSeconds / ARC_SECONDS);
    const way = easeOutCubic(t);
    const air = Math.sin(t * Math.PI);
    const height = ARC_HEIGHT + Math.min(MAX_EXTRA_HEIGHT, Math.abs(target.y - start.y) * ARC_HEIGHT_PER_DROP);
    this.position.set(lerp(start.x, target.x, way), lerp(start.y, target.y, way) - air * height);
    this.scale.set(0.78 + 0.34 * air);
    this.rotation += FLIGHT_SPIN * dt;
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
    const bump = Math.sin(t * Math.PI);
    this.position.set(this.target.x, this.target.y - 15 * bump);
    this.scale.set(1 + 0.4 * bump);
    this.alpha = 1 - clamp01((this.phaseSeconds - 0.1) / 0.14);
    if (t === 1) this.complete();
  }

  /** Back to where it came from, and down. */
  private bounceOff(dt: number): void {
    const t = clamp01(this.phaseSeconds / REJECTION_SECONDS);
    this.x += this.rejection.x * REJECTION_SPEED * t * dt;
    this.y += (this.rejection.y * REJECTION_SPEED * t + REJECTION_FALL * t * t) * dt;
    this.rotation += REJECTION_SPIN * dt;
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
