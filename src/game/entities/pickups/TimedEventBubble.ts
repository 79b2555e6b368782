import { Container, Graphics, Sprite } from 'pixi.js';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { SpawnableId } from '../../systems/timedEvents/TimedEventsConfig.ts';
import { setSpriteWidthKeepAspect } from '../../ui/layout/SpriteFit.ts';

const PICTURES: Readonly<Record<SpawnableId, PictureName>> = { gnome: 'timed-events/gnome-decor' };
const RADIUS = 28;
const WIDTH = 35;

export interface TimedEventBubbleOptions {
  spawnableId: SpawnableId;
  displayName: string;
  color: number;
  x: number;
  y: number;
  /** Index among the event items of the level. */
  slotIndex: number;
  /** Number of event items, if the level places them by hand. */
  slotCountOverride?: number;
  /** Start of the bobbing, in radians. */
  phase: number;
  /** With "visual-only", the find does not count for any event. */
  collectionMode?: 'timed-event' | 'visual-only';
}

/** An item of a running event that the worker can find on the field. */
export class TimedEventBubble extends Container {
  readonly spawnableId: SpawnableId;
  readonly displayName: string;
  readonly tintColor: number;
  readonly slotIndex: number;
  readonly slotCountOverride: number | undefined;
  readonly collectionMode: 'timed-event' | 'visual-only';
  private readonly baseY: number;
  private readonly phase: number;

  constructor(options: Readonly<TimedEventBubbleOptions>) {
    const { spawnableId, displayName, color, x, y, slotIndex, slotCountOverride, phase } = options;
    super({ label: `timed-event-bubble-${spawnableId}`, x, y });
    this.spawnableId = spawnableId;
    this.displayName = displayName;
    this.tintColor = color;
    this.slotIndex = slotIndex;
    this.slotCountOverride = slotCountOverride;
    this.collectionMode = options.collectionMode ?? 'timed-event';
    this.baseY = y;
    this.phase = phase;
    const shadow = new Graphics().ellipse(0, 0.72 * RADIUS, 18, 5).fill({ color: 0x000000, alpha: 0.18 });
    const texture = getPicture(PICTURES[spawnableId]);
    const figure = new Sprite({ texture, anchor: { x: 0.5, y: 1 }, y: 0.86 * RADIUS });
    setSpriteWidthKeepAspect(figure, WIDTH);
    this.addChild(shadow, figure);
  }

  updateVisual(time: number): void {
    this.y = this.baseY + 2 * Math.sin(1.8 * time + this.phase);
    this.scale.set(1 + 0.018 * Math.sin(2.7 * time + this.phase));
  }

  getDepthY(): number {
    return this.baseY + 0.65 * RADIUS;
  }
}
