import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Rect } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';
import { animate } from '../../ui/motion/TimedMotion.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { getBiomeDecorTextures } from './BiomeDecorTextures.ts';

const TILE_SCALE = 0.48;
const BUSH_ALPHA = 0.98;
const BACK_ROW_RISE = 4;
/** How far the hedge extends beyond its obstacle; thorns reach the farthest upwards. */
const REACH = 64;
const REACH_UP = 96;

const SPAWN_SECONDS = 0.34;
const SPAWN_START_SCALE = 0.88;
const SPAWN_PEAK_SCALE = 1.025;
const SPAWN_PEAK_AT = 0.68;
const SPAWN_FADE_PART = 0.55;

interface HedgeTile {
  texture: Texture;
  x: number;
  y: number;
  mirrored?: boolean;
}

export function createThornyBushVisual(obstacle: Readonly<Rect>): DepthItem {
  const { x, y, width, height } = obstacle;
  const { tiles, hedgeHeight } = width >= height ? layLyingHedge(width) : layUprightHedge(height);
  const view = new Container({ label: 'thorny-bush-obstacle', eventMode: 'none', alpha: BUSH_ALPHA });
  view.position.set(x + width / 2, y + height / 2);
  for (const tile of tiles) {
    const sprite = new Sprite({ texture: tile.texture, x: tile.x, y: tile.y, anchor: { x: 0.5, y: 0 } });
    sprite.scale.set(tile.mirrored ? -TILE_SCALE : TILE_SCALE, TILE_SCALE);
    sprite.roundPixels = true;
    view.addChild(sprite);
  }
  const depthY = view.y + hedgeHeight / 2;
  const cullBounds = {
    left: -width / 2 - REACH,
    right: width / 2 + REACH,
    top: -height / 2 - REACH_UP,
    bottom: height / 2 + REACH,
  };
  return { view, getDepthY: () => depthY, cullBounds, indexedCull: true };
}

export function startThornyBushSpawnAnimation(bush: Container): void {
  poseSpawn(bush, 0);
  animate(bush, { seconds: SPAWN_SECONDS, onStep: (t) => poseSpawn(bush, t) });
}

function poseSpawn(bush: Container, t: number): void {
  const scale =
    t < SPAWN_PEAK_AT
      ? lerp(SPAWN_START_SCALE, SPAWN_PEAK_SCALE, easeOutCubic(t / SPAWN_PEAK_AT))
      : lerp(SPAWN_PEAK_SCALE, 1, easeOutCubic((t - SPAWN_PEAK_AT) / (1 - SPAWN_PEAK_AT)));
  bush.scale.set(scale);
  bush.alpha = BUSH_ALPHA * easeOutCubic(t / SPAWN_FADE_PART);
}

/** Tiles are placed by the middle of their upper edge, relative to the hedge's centre. */
function layLyingHedge(length: number): { tiles: HedgeTile[]; hedgeHeight: number } {
  const { thornyBushHorizontalSide: side, thornyBushHorizontalMiddle: middle } = getBiomeDecorTextures();
  const sideWidth = side.width * TILE_SCALE;
  const middleWidth = middle.width * TILE_SCALE;
  const hedgeHeight = middle.height * TILE_SCALE;
  const count = tilesBetween(length - 2 * sideWidth, middleWidth);
  const y = -hedgeHeight / 2;
  const sideX = (count * middleWidth + sideWidth) / 2;
  const middles = Array.from({ length: count }, (_, index) => ({
    texture: middle,
    x: (index - (count - 1) / 2) * middleWidth,
    y,
  }));
  const sides = [
    { texture: side, x: -sideX, y, mirrored: true },
    { texture: side, x: sideX, y },
  ];
  // A second row of bushes behind the first hides the joints. The two ends of a short hedge fit together without one.
  const behind = Array.from({ length: count === 0 ? 0 : count + 1 }, (_, index) => ({
    texture: middle,
    x: (index - count / 2) * middleWidth,
    y: y - BACK_ROW_RISE,
    mirrored: index % 2 === 0,
  }));
  return { tiles: [...behind, ...middles, ...sides], hedgeHeight };
}

function layUprightHedge(length: number): { tiles: HedgeTile[]; hedgeHeight: number } {
  const {
    thornyBushVerticalTop: top,
    thornyBushVerticalMiddle: middle,
    thornyBushBottom: bottom,
  } = getBiomeDecorTextures();
  const count = tilesBetween(length - (top.height + bottom.height) * TILE_SCALE, middle.height * TILE_SCALE);
  const textures = [top, ...Array<Texture>(count).fill(middle), bottom];
  const hedgeHeight = textures.reduce((sum, { height }) => sum + height * TILE_SCALE, 0);
  let y = -hedgeHeight / 2;
  const tiles = textures.map((texture) => {
    const tile = { texture, x: 0, y };
    y += texture.height * TILE_SCALE;
    return tile;
  });
  return { tiles, hedgeHeight };
}

function tilesBetween(gap: number, tileLength: number): number {
  return Math.max(0, Math.ceil(gap / tileLength));
}
