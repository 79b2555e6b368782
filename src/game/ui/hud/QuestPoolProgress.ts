import { Container, Graphics } from 'pixi.js';
import { followShare, swell } from '../../core/Easing.ts';
import { clamp, clamp01, lerpToward } from '../../core/Numbers.ts';
import type { QuestPoolEvent } from './GameplayHudState.ts';
import type { QuestGlow } from './QuestGlow.ts';

// Together, these insets leave the cream part of the card, which the fill covers.
const SIDE_INSET = 4;
const TOP_INSET = 4;
const BOTTOM_INSET = 9;
const CORNER_RADIUS = 11.5;
/** Height of the part that the plate with the count hides. */
const HEIGHT_UNDER_PLATE = 8;
const FILL = { color: 0x55f091, alpha: 0.36 };

const PUMP_SECONDS = 0.3;
const PIECE_SECONDS = 0.24;
const COMPLETE_SECONDS = 0.46;
/** How fast level and alpha of the fill follow their targets, per second. */
const RISE_RATE = 13;
const FADE_RATE = 8;
/** Alpha of the fill while nothing of the pool has been collected yet. */
const WAITING_STRENGTH = 0.72;

/** The green fill that rises inside a quest card while the worker collects a pool of its crop. */
export class QuestPoolProgress extends Container {
  private readonly layer = new Container();
  private readonly fill = new Graphics();
  private activePoolId: string | null = null;
  private level = 0;
  private levelTarget = 0;
  private strength = 0;
  private strengthTarget = 0;
  private pumpSeconds = 0;
  private pieceSeconds = 0;
  private completeSeconds = 0;

  constructor(
    cardWidth: number,
    cardHeight: number,
    private readonly glow: QuestGlow,
  ) {
    super({ label: 'quest-pool-progress' });
    const width = Math.max(1, cardWidth - 2 * SIDE_INSET);
    const height = Math.max(1, cardHeight - TOP_INSET - BOTTOM_INSET);
    // The fill grows upwards from the edge of the plate. The mask keeps the card's round corners at any height.
    this.fill.rect(0, 0, width, height).fill(FILL);
    this.fill.pivot.set(0, height - HEIGHT_UNDER_PLATE);
    this.fill.position.set(SIDE_INSET, TOP_INSET + height - HEIGHT_UNDER_PLATE);
    const mask = new Graphics().roundRect(SIDE_INSET, TOP_INSET, width, height, CORNER_RADIUS).fill(0xffffff);
    this.layer.addChild(this.fill, mask);
    this.layer.mask = mask;
    this.addChild(glow, this.layer);
    this.draw();
  }

  /** Whether every piece of the pool has been collected. */
  get isFull(): boolean {
    return this.levelTarget >= 0.999;
  }

  /** How strongly the card's contents quiver because of the last collected piece, 0 to 1. */
  get pieceQuiver(): number {
    return swell(this.pieceSeconds / PIECE_SECONDS);
  }

  start({ poolId, totalCrops, collectedCount }: Readonly<QuestPoolEvent>): void {
    if (totalCrops <= 0) throw new Error(`Quest pool ${poolId} started with no crops.`);
    this.follow(poolId);
    this.strengthTarget = 1;
    if (collectedCount !== undefined) this.setLevel(collectedCount, totalCrops);
  }

  collect({ poolId, totalCrops, collectedCount }: Readonly<QuestPoolEvent>): void {
    if (collectedCount === undefined) throw new Error(`Quest pool ${poolId} crop collection missing collectedCount.`);
    if (totalCrops <= 0) throw new Error(`Quest pool ${poolId} collected with no crops.`);
    this.follow(poolId);
    this.setLevel(collectedCount, totalCrops);
    this.pumpSeconds = PUMP_SECONDS;
    this.pieceSeconds = PIECE_SECONDS;
  }

  complete({ poolId }: Readonly<QuestPoolEvent>): void {
    this.follow(poolId);
    this.levelTarget = 1;
    this.strengthTarget = 1;
    this.pumpSeconds = PUMP_SECONDS;
    this.pieceSeconds = PIECE_SECONDS;
    this.completeSeconds = COMPLETE_SECONDS;
  }

  cancel(poolId: string): void {
    if (poolId === this.activePoolId) this.letGo();
  }

  /** Lets the fill sink and fade out. */
  letGo(): void {
    this.activePoolId = null;
    this.levelTarget = 0;
    this.strengthTarget = 0;
    this.pumpSeconds = 0;
    this.completeSeconds = 0;
  }

  reset(): void {
    this.letGo();
    this.level = 0;
    this.strength = 0;
    this.pieceSeconds = 0;
    this.draw();
  }

  update(dt: number): void {
    const isAtRest =
      this.level === this.levelTarget &&
      this.strength === this.strengthTarget &&
      this.pumpSeconds + this.pieceSeconds + this.completeSeconds === 0;
    if (isAtRest) return;
    this.level = lerpToward(this.level, this.levelTarget, followShare(RISE_RATE, dt));
    this.strength = lerpToward(this.strength, this.strengthTarget, followShare(FADE_RATE, dt));
    this.pumpSeconds = Math.max(0, this.pumpSeconds - dt);
    this.pieceSeconds = Math.max(0, this.pieceSeconds - dt);
    this.completeSeconds = Math.max(0, this.completeSeconds - dt);
    this.draw();
  }

  private follow(poolId: string): void {
    if (poolId === this.activePoolId) return;
    this.reset();
    this.activePoolId = poolId;
  }

  private setLevel(collected: number, total: number): void {
    this.levelTarget = clamp(collected, 0, total) / total;
    this.strengthTarget = this.levelTarget > 0 ? 1 : WAITING_STRENGTH;
  }

  private draw(): void {
    const left = this.pumpSeconds / PUMP_SECONDS;
    const wobble = swell(left) * (0.68 + 0.32 * left);
    const height = clamp01(this.level + 0.035 * wobble);
    this.layer.visible = height > 0.001;
    this.layer.alpha = this.strength;
    this.fill.scale.set(1 + 0.018 * wobble, height);
    this.fill.x = SIDE_INSET - 0.7 * wobble;
    const light = swell(this.completeSeconds / COMPLETE_SECONDS);
    this.glow.show(light, 0.026 * light);
  }
}
