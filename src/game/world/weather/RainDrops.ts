import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { randomBetween } from '../../core/Numbers.ts';
import type { ColorGrade } from './WeatherMood.ts';

export interface RainDrop {
  readonly sprite: Sprite;
  velocityX: number;
  velocityY: number;
  baseAlpha: number;
}

const DROP_COUNT = 82;
const DROP_ROTATION = 0.26;
const MIN_SPEED = 520;
const MAX_SPEED = 780;
/** How far outside the view drops start and end. The wind blows them to the left, so the right margin is larger. */
const LEFT_MARGIN = 86;
const RIGHT_MARGIN = 246;
const TOP_MARGIN = 72;

/** Longest time step in seconds; longer frames would throw the drops too far. */
export const LONGEST_RAIN_STEP = 0.05;

/** Creates drops all over a view of the screen's width and the given height. */
export function createRainDrops(texture: Texture, viewHeight: number): RainDrop[] {
  return Array.from({ length: DROP_COUNT }, () => {
    const sprite = new Sprite({ texture, anchor: 0.5, rotation: DROP_ROTATION, blendMode: 'screen' });
    const drop = { sprite, velocityX: 0, velocityY: 0, baseAlpha: 0 };
    resetRainDrop(drop, viewHeight, false);
    return drop;
  });
}

/** Drops fall in the direction in which their picture is rotated. */
export function resetRainDrop(drop: RainDrop, viewHeight: number, respawnsFromTop: boolean): void {
  const { sprite } = drop;
  const speed = randomBetween(MIN_SPEED, MAX_SPEED);
  sprite.x = randomBetween(-LEFT_MARGIN, DESIGN_WIDTH + RIGHT_MARGIN);
  sprite.y = respawnsFromTop ? randomBetween(-2 * TOP_MARGIN, -TOP_MARGIN) : randomBetween(-36, viewHeight - 36);
  sprite.scale.set(randomBetween(0.72, 1.06), randomBetween(1.08, 1.86));
  drop.velocityX = -Math.sin(DROP_ROTATION) * speed;
  drop.velocityY = Math.cos(DROP_ROTATION) * speed;
  drop.baseAlpha = randomBetween(0.26, 0.54);
  sprite.alpha = drop.baseAlpha;
}

export function moveRainDrops(
  drops: readonly RainDrop[],
  step: number,
  grade: Readonly<ColorGrade>,
  viewHeight: number,
): void {
  const distance = step * grade.rainSpeedMultiplier;
  for (let i = 0; i < drops.length; i++) {
    const drop = drops[i];
    if (!drop) continue;
    const { sprite } = drop;
    sprite.x += drop.velocityX * distance;
    sprite.y += drop.velocityY * distance;
    sprite.alpha = Math.min(0.78, drop.baseAlpha * grade.rainOpacityMultiplier);
    const hasLeft = sprite.y > viewHeight + 8 || sprite.x < -LEFT_MARGIN || sprite.x > DESIGN_WIDTH + RIGHT_MARGIN;
    if (hasLeft) resetRainDrop(drop, viewHeight, true);
  }
}
