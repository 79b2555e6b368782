/*
 * Draws discs and letters on a 2D canvas and hands them out as centred sprites. Sprites with the
 * same look share one cached texture, so drawing happens only for a look that is new.
 */
import { Sprite, Texture } from 'pixi.js';
import { cssColor } from '../../game/core/Colors.ts';

/** A marker consists of a disc, of letters, or of both. */
export interface MarkerLook {
  letters?: string;
  size?: number;
  /** Colour of the letters. */
  ink?: number;
  radius?: number;
  color?: number;
  alpha?: number;
}

const FONT = 'Inter, Arial, sans-serif';
const DARK_INK = 0x111811;
const OUTLINE_WIDTH = 2;
/** Texture pixels per world pixel. */
const RESOLUTION = 2;

/**
 * Entries stay for the life of the page. Views that use them must be destroyed without their
 * textures, or later markers would get a destroyed one.
 */
const textures = new Map<string, Texture>();

/** Caches one texture per look, because a level shows hundreds of markers but few different looks. */
export function createMarker(look: Readonly<MarkerLook>): Sprite {
  // The key depends on property order, so the same look written in another order gets its own
  // texture.
  const key = JSON.stringify(look);
  let texture = textures.get(key);
  if (!texture) {
    texture = drawMarker(look);
    textures.set(key, texture);
  }
  return new Sprite({ texture, anchor: 0.5 });
}

function drawMarker({
  letters = '',
  size = 0,
  ink = DARK_INK,
  radius = 0,
  color = 0,
  alpha = 1,
}: Readonly<MarkerLook>): Texture {
  // Leaves `size` pixels per letter on both sides of the centre. A 'G' of size 14 on a disc of
  // radius 10 needs max(12, 14) = 14, so the side is 28 and the canvas 56 pixels.
  const side = 2 * Math.ceil(Math.max(radius + OUTLINE_WIDTH, size * letters.length));
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = side * RESOLUTION;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The editor needs a canvas to draw its markers.');
  context.scale(RESOLUTION, RESOLUTION);
  context.translate(side / 2, side / 2);
  if (radius > 0) {
    context.globalAlpha = alpha;
    context.beginPath();
    context.arc(0, 0, radius, 0, 2 * Math.PI);
    context.fillStyle = cssColor(color);
    context.fill();
    context.lineWidth = OUTLINE_WIDTH;
    context.strokeStyle = cssColor(DARK_INK);
    context.stroke();
    // Only the disc is translucent; the letters are drawn at full strength.
    context.globalAlpha = 1;
  }
  context.font = `700 ${size}px ${FONT}`;
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.fillStyle = cssColor(ink);
  context.fillText(letters, 0, 0);
  return Texture.from({ resource: canvas, resolution: RESOLUTION, autoGenerateMipmaps: true });
}
