import { Container, Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { BackpackItem } from '../../entities/backpack/BackpackItem.ts';
import { createGameText } from '../widgets/GameText.ts';

/**
 * `draw` must leave a path open for filling, since `drawItemToken` adds the fill and the outline.
 * `addDetail` has to fill its own shape.
 */
interface TokenShape {
  draw: (body: Graphics) => Graphics;
  outline: number;
  /** Drawn over the body. */
  addDetail?: (token: Graphics) => Graphics;
}

const SHAPES: Readonly<Record<string, TokenShape>> = {
  Carrot: {
    draw: (body) => body.poly([0, -9, 8, 8, -8, 8]),
    outline: 0x4a2413,
    addDetail: (token) => token.ellipse(0, -11, 7, 4).fill(0x5fa34a),
  },
  Tomato: { draw: (body) => body.circle(0, 0, 11), outline: 0x5a2b17 },
  Potato: { draw: (body) => body.ellipse(0, 0, 12, 8), outline: 0x252a58 },
  Diamond: { draw: (body) => body.poly([0, -13, 11, 0, 0, 13, -11, 0]), outline: 0x24415d },
  Mushroom: {
    draw: (body) => body.ellipse(0, -4, 12, 8),
    outline: 0x314b24,
    addDetail: (token) => token.roundRect(-4, 0, 8, 12, 4).fill(0xd5b989),
  },
  Corn: { draw: (body) => body.roundRect(-12, -8, 24, 16, 8), outline: 0x75551c },
};
const PLAIN_SHAPE: TokenShape = { draw: (body) => body.ellipse(0, 0, 10, 13), outline: 0x2c311f };

/** A simple sign for an item that has no icon. */
export function drawItemToken({ name, color, abbreviation }: Readonly<BackpackItem>): Container {
  // Names that are missing from the table get the plain oval.
  const { draw, outline, addDetail } = SHAPES[name] ?? PLAIN_SHAPE;
  const body = draw(new Graphics()).fill(color).stroke({ color: outline, width: 2 });
  const label = createGameText(abbreviation, {
    size: 7,
    fontWeight: '700',
    fill: GAME_COLORS.text,
    outline: { color: 0x17110d, width: 2 },
    anchor: 0.5,
  });
  const token = new Container({ label: 'item-token' });
  // The detail is added after the body's fill and outline, so it covers them and has no outline
  // itself. `addDetail` returns the same drawing that it extends, hence a single child for both.
  token.addChild(addDetail?.(body) ?? body, label);
  return token;
}
