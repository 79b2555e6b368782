import { Container, Graphics } from 'pixi.js';
import { easeOutCubic, followShare } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { vectorLength } from '../../core/Geometry.ts';
import { isItemType } from '../../levels/CropCatalog.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import { getWaterStackTexture, isWaterStackKey } from '../../world/terrain/WaterTextures.ts';
import { carryBagTexture } from '../../world/textures/ItemIcons.ts';
import { createCarryStackBlock } from '../crops/CarryStackBlocks.ts';

const MAX_BLOCKS = 15;
/** Vertical distance between blocks. Each hidden block reduces it, down to `MIN_BLOCK_SPACING`. */
const BLOCK_SPACING = 12.4;
const SPACING_LOSS_PER_HIDDEN_BLOCK = 0.22;
const MIN_BLOCK_SPACING = 9.4;
const SIDE_OFFSET = 12;
const PULSE_SECONDS = 0.34;
const ARRIVAL_SECONDS = 0.36;

/** One block of the harvest on the worker's back. */
export interface CarryStackItem {
  identity: string;
  /** Key of a block picture, or the name of a crop that is carried in a bag. */
  assetKey: string;
  color: number;
  label: string;
  priority: number;
  sizeCells: number;
}

interface Block {
  view: Container;
  identity: string;
  assetKey: string;
  scale: number;
  x: number;
  y: number;
  /** Height above its place while the block still falls, after a block below it was removed. */
  fallHeight: number;
  ageSeconds: number;
}

/** The harvest piled up on the worker's back. It sways as he runs, and a heavy load bends his body. */
export class CarriedStack extends Container {
  /** Rotation of the worker's body under the load, in radians. */
  bodyLean = 0;
  /** Extra height of the worker's body during a step, as a share of its height. */
  bodyStretch = 0;
  private readonly cargo = new Container({ x: SIDE_OFFSET, y: 1, pivot: { x: 0, y: 4 } });
  private blocks: Block[] = [];
  private fullness = 0;
  private pulseSeconds = 0;
  private swaySeconds = 0;
  private lean = 0;

  constructor() {
    super({ label: 'carried-stack' });
    this.addChild(this.cargo);
  }

  /** Takes the items from bottom to top. With `animateLast`, the last one jumps onto the stack. */
  setItems(items: readonly Readonly<CarryStackItem>[], animateLast: boolean, fullness = this.fullness): void {
    this.fullness = fullness;
    const shown = items.slice(-MAX_BLOCKS);
    const hiddenCount = items.length - shown.length;
    const spacing = Math.max(MIN_BLOCK_SPACING, BLOCK_SPACING - hiddenCount * SPACING_LOSS_PER_HIDDEN_BLOCK);
    const gone = this.blocks;
    this.blocks = shown.map((item, i) => {
      const block = takeBlock(gone, item) ?? createBlock(item);
      const y = 4 - i * spacing;
      if (block.view.parent) block.fallHeight += y - block.y;
      block.x = Math.sin(1.7 * i) * (0.9 + 1.2 * heightShare(i, shown.length));
      block.y = y;
      block.view.position.set(block.x, block.y - block.fallHeight);
      this.cargo.addChild(block.view);
      return block;
    });
    for (const { view } of gone) view.destroy();

    const newest = this.blocks.at(-1);
    if (!animateLast || !newest) return;
    this.pulseSeconds = PULSE_SECONDS;
    newest.ageSeconds = 0;
    // The block may be rendered before the next update.
    poseBlock(newest, 0, 1);
  }

  /** `velocity` is at most 1 long; `side` is 1 while the worker's back is to the right, else -1. */
  update(dt: number, velocity: Readonly<Point>, side: number): void {
    this.swaySeconds += dt;
    this.pulseSeconds = Math.max(0, this.pulseSeconds - dt);
    const { cargo, blocks } = this;
    const motion = Math.min(1, vectorLength(velocity));
    const load = Math.max(this.fullness, Math.min(1, blocks.length / MAX_BLOCKS));
    const pulse = Math.sin((this.pulseSeconds / PULSE_SECONDS) * Math.PI) * 6.5;
    const step = Math.sin(13 * this.swaySeconds) * motion;

    const lean = (velocity.y * 0.08 - velocity.x * 0.36) * (0.3 + 0.7 * load);
    this.lean += (lean - this.lean) * followShare(6.2, dt);
    cargo.x += (side * SIDE_OFFSET - cargo.x) * followShare(10, dt);
    cargo.rotation = this.lean + step * 0.035 * load;
    this.y = -Math.abs(step) * 1.6 - pulse * 0.22;
    this.bodyLean += (velocity.x * 0.04 * load - this.bodyLean) * followShare(5, dt);
    this.bodyStretch = Math.abs(step) * 0.012 * load;

    const stretch = 1 + Math.abs(step) * 0.018 * load;
    for (let i = 0; i < blocks.length; i++) {
      const block = blocks[i];
      if (!block) continue;
      const height = heightShare(i, blocks.length);
      const sway = Math.sin(8 * this.swaySeconds + 0.7 * i) * motion * load * (1 + 3 * height);
      block.fallHeight *= 1 - followShare(12, dt);
      block.view.position.set(block.x + sway, block.y - block.fallHeight - (0.45 + 0.8 * height) * pulse);
      poseBlock(block, dt, stretch);
    }
  }
}

function poseBlock(block: Block, dt: number, restingScale: number): void {
  const { view } = block;
  block.ageSeconds += dt;
  const t = Math.min(1, block.ageSeconds / ARRIVAL_SECONDS);
  if (t === 1) {
    view.alpha = 1;
    view.scale.set(block.scale * restingScale);
    return;
  }
  const arrived = easeOutCubic(t);
  const hop = Math.sin(t * Math.PI);
  view.y += (1 - arrived) * 18 - hop * 12;
  view.alpha = 0.55 + 0.45 * arrived;
  view.scale.set(block.scale * (0.82 + 0.18 * arrived + 0.24 * hop));
}

function takeBlock(blocks: Block[], { identity, assetKey }: Readonly<CarryStackItem>): Block | undefined {
  const index = blocks.findIndex((block) => block.identity === identity && block.assetKey === assetKey);
  return index < 0 ? undefined : blocks.splice(index, 1)[0];
}

function createBlock(item: Readonly<CarryStackItem>): Block {
  const view = createBlockView(item);
  const { identity, assetKey, sizeCells } = item;
  const scale = view.scale.x * (0.82 + Math.min(0.24, Math.max(0, sizeCells - 1) * 0.08));
  view.scale.set(scale);
  return { view, identity, assetKey, scale, x: 0, y: 0, fallHeight: 0, ageSeconds: ARRIVAL_SECONDS };
}

function createBlockView({ assetKey, color }: Readonly<CarryStackItem>): Container {
  const bag = isItemType(assetKey) ? carryBagTexture(assetKey) : null;
  return (
    createCarryStackBlock(assetKey) ??
    (bag && createFittedSprite(bag, 42, 29)) ??
    (isWaterStackKey(assetKey) ? createFittedSprite(getWaterStackTexture(assetKey), 42, 48) : drawPlainBlock(color))
  );
}

function drawPlainBlock(color: number): Graphics {
  return new Graphics().roundRect(-9, -9, 18, 18, 3).fill(color).stroke({ color: 0x18110c, width: 2 });
}

function heightShare(index: number, count: number): number {
  return count > 1 ? index / (count - 1) : 0;
}
