import { Container, Sprite, Texture, TilingSprite } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { getGroundTiles } from '../TileSheets.ts';
import type { WorldViewport } from '../WorldViewport.ts';

const VIEW_MARGIN = 24;

export interface GroundTileFillOptions {
  worldWidth: number;
  worldHeight: number;
  groundColor: number;
  /** Area to cover, for ground that extends beyond the world's edges. */
  bounds?: Readonly<Rect>;
}

/**
 * A level's ground: a colour under a repeating texture. Takes only two objects of the view's size, however large the
 * level.
 */
export class GroundTileFill extends Container {
  private readonly area: Readonly<Rect>;
  private readonly underlay: Sprite;
  private readonly tiles: TilingSprite;
  private readonly window: Rect = { x: 0, y: 0, width: 0, height: 0 };

  constructor({ worldWidth, worldHeight, groundColor, bounds }: GroundTileFillOptions) {
    super({ label: 'ground-tile-fill', eventMode: 'none' });
    const texture = getGroundTiles().plain;
    this.area = bounds ?? { x: 0, y: 0, width: worldWidth, height: worldHeight };
    this.underlay = new Sprite({
      texture: Texture.WHITE,
      tint: groundColor,
      label: 'ground-fill-underlay-window',
      roundPixels: true,
    });
    this.tiles = new TilingSprite({ texture, label: 'ground-fill-tile-window', roundPixels: true });
    this.addChild(this.underlay, this.tiles);
    const { x, y, width, height } = this.area;
    this.setWindow(x, y, width, height);
  }

  /** Moves the ground by whole tiles, which keeps the texture still on the field and leaves most frames unchanged. */
  updateViewport(view: Readonly<WorldViewport>): void {
    const { x, y, width, height } = this.area;
    const tileSize = this.tiles.texture.width;
    const left = Math.max(0, Math.floor((view.left - VIEW_MARGIN - x) / tileSize) * tileSize);
    const top = Math.max(0, Math.floor((view.top - VIEW_MARGIN - y) / tileSize) * tileSize);
    const right = Math.min(width, Math.ceil((view.right + VIEW_MARGIN - x) / tileSize) * tileSize);
    const bottom = Math.min(height, Math.ceil((view.bottom + VIEW_MARGIN - y) / tileSize) * tileSize);
    this.renderable = right > left && bottom > top;
    if (this.renderable) this.setWindow(x + left, y + top, right - left, bottom - top);
  }

  /** Covers this part of the level, in world pixels. The texture stays where it is on the field. */
  setWindow(x: number, y: number, width: number, height: number): void {
    const { window } = this;
    if (window.x === x && window.y === y && window.width === width && window.height === height) return;
    window.x = x;
    window.y = y;
    window.width = width;
    window.height = height;
    for (const view of [this.underlay, this.tiles]) {
      view.position.set(x, y);
      view.setSize(width, height);
    }
    this.tiles.tilePosition.set(this.area.x - x, this.area.y - y);
  }
}

export function createGroundTileFill(options: GroundTileFillOptions): GroundTileFill {
  return new GroundTileFill(options);
}
