import type { Texture } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { Size } from '../../core/Geometry.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';
import { itemIconTexture, itemIconTextureForName } from '../../world/textures/ItemIcons.ts';
import type { BackpackItem, NamedItem } from './BackpackItem.ts';
import { getItemType } from './BackpackItem.ts';

/** Side of the square that `drawItem` fills. */
const DRAWING_SIZE = 34;

interface Shape {
  draw: (graphics: Graphics) => Graphics;
  outline: number;
  /** Adds a leaf or a stem. */
  finish?: (graphics: Graphics) => void;
}

/** Drawings of items by name, around the origin. */
const SHAPES: Readonly<Record<string, Shape>> = {
  Carrot: {
    draw: (graphics) => graphics.poly([0, -9, 8, 8, -8, 8]),
    outline: 0x4a2413,
    finish: (graphics) => graphics.ellipse(0, -11, 7, 4).fill(0x5fa34a),
  },
  Tomato: { draw: (graphics) => graphics.circle(0, 0, 11), outline: 0x5a2b17 },
  Potato: { draw: (graphics) => graphics.ellipse(0, 0, 12, 8), outline: 0x252a58 },
  Diamond: { draw: (graphics) => graphics.poly([0, -13, 11, 0, 0, 13, -11, 0]), outline: 0x24415d },
  Mushroom: {
    draw: (graphics) => graphics.ellipse(0, -4, 12, 8),
    outline: 0x314b24,
    finish: (graphics) => graphics.roundRect(-4, 0, 8, 12, 4).fill(0xd5b989),
  },
  Corn: { draw: (graphics) => graphics.roundRect(-12, -8, 24, 16, 8), outline: 0x75551c },
};
const OTHER_SHAPE: Shape = { draw: (graphics) => graphics.ellipse(0, 0, 10, 13), outline: 0x2c311f };

type PicturedItem = Readonly<Pick<BackpackItem, 'cropType' | 'name' | 'abbreviation' | 'color'>>;

/** Returns null for an item without a picture. */
export function findItemIcon(item: NamedItem): Texture | null {
  const type = getItemType(item);
  return type ? itemIconTexture(type) : itemIconTextureForName(item.name);
}

/** Creates the icon of an item, or a drawing if it has no picture, in a box around the origin. */
export function createItemPicture(item: PicturedItem, { width, height }: Readonly<Size>): Container {
  const texture = findItemIcon(item);
  if (texture) return createFittedSprite(texture, width, height);
  const drawing = drawItem(item);
  drawing.scale.set(Math.min(width, height) / DRAWING_SIZE);
  return drawing;
}

export function drawItem({ name, color, abbreviation }: PicturedItem): Container {
  const { draw, outline, finish } = SHAPES[name] ?? OTHER_SHAPE;
  const drawing = draw(new Graphics()).fill(color).stroke({ width: 2, color: outline });
  finish?.(drawing);
  const label = createGameText(abbreviation, {
    size: 7,
    fontWeight: '700',
    fill: GAME_COLORS.text,
    outline: { color: 0x17110d, width: 2 },
    anchor: 0.5,
  });
  return new Container({ label: 'drawn-item', children: [drawing, label] });
}
