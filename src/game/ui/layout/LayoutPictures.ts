/*
 * Turns nodes that show a picture or a colour into display objects. The picture builders look up
 * the texture by the node's asset id; without one they warn and return a striking placeholder, so
 * the layout still appears. Otherwise the node's borders, pivot and children decide which class
 * draws it.
 */
import type { Container, Texture } from 'pixi.js';
import { Graphics, NineSliceSprite, Sprite } from 'pixi.js';
import { colorToNumber } from '../../core/Colors.ts';
import { findCachedTexture } from '../../engine/pictures/PictureAtlas.ts';
import { HorizontalThreeSlice } from './HorizontalThreeSlice.ts';
import type { LayoutNode } from './LayoutExport.ts';
import { isDistorted, isScaledSprite } from './LayoutRules.ts';
import { SizedContainer } from './SizedContainer.ts';

// Builders of the nodes that show a picture or a colour. `UIFactory` gives the objects their size afterwards.
// `assetPath` is the file of the picture, for warnings.

const MISSING_COLOR = 0xff00ff;
const NO_INSETS = { left: 0, top: 0, right: 0, bottom: 0 };

export function createSpriteOrPlaceholder(node: LayoutNode, assetPath: string): Container {
  const texture = findCachedTexture(node.assetId ?? '');
  if (!texture) return createPlaceholder('node', node, assetPath);
  const { name, width, height } = node;
  // This only warns; the picture is still built. A texture of 100x50 in a box of 100x60 has ratios
  // 2 and 1.67, which differ by more than the tolerance.
  if (isDistorted(node, texture.orig)) {
    const sizes = `texture=${texture.orig.width}x${texture.orig.height}, node=${width}x${height}`;
    console.warn(`[UIFactory] Aspect ratio mismatch for "${name}": ${sizes}.`);
  }
  // A nine-slice takes a size without changing its scale. With no borders it looks like a plain
  // sprite, but leaves the pivot and the nodes inside unscaled.
  if (!isScaledSprite(node)) {
    return new NineSliceSprite({ texture, leftWidth: 0, topHeight: 0, rightWidth: 0, bottomHeight: 0 });
  }
  return new Sprite(texture);
}

export function createNineSliceOrPlaceholder(node: LayoutNode, assetPath: string): Container {
  const texture = findCachedTexture(node.assetId ?? '');
  if (!texture) return createPlaceholder('nineSlice node', node, assetPath);
  // One set of borders is taken whole; sides are never mixed from both.
  const { left, top, right, bottom } = node.textureSlice ?? node.slice ?? NO_INSETS;
  // One vertical border is enough for a real nine-slice. A node with no borders at all goes on to
  // the three-slice with 0 on both sides.
  if (top !== 0 || bottom !== 0) {
    return new NineSliceSprite({ texture, leftWidth: left, topHeight: top, rightWidth: right, bottomHeight: bottom });
  }
  if (isTrimmed(texture)) {
    const reason = 'Horizontal-only slicing expects untrimmed source pixels.';
    console.warn(`[UIFactory] Nine-slice "${node.name}" is using a trimmed texture. ${reason}`);
  }
  return new HorizontalThreeSlice(texture, left, right);
}

/**
 * Fills its box with one colour by stretching a square of one unit, so a new size needs no new
 * drawing.
 */
class ColorBox extends SizedContainer {
  private readonly fill: Graphics;

  constructor({ width, height, overlay }: LayoutNode) {
    super();
    // Without any overlay settings, the box is opaque black.
    const { color = 0x000000, opacity = 1 } = overlay ?? {};
    // The fill must exist before the size is set, since `placeParts` resizes it.
    this.fill = this.addChild(new Graphics().rect(0, 0, 1, 1).fill({ color: colorToNumber(color), alpha: opacity }));
    this.setSize(width, height);
  }

  protected override placeParts(width: number, height: number): void {
    this.fill.setSize(width, height);
  }
}

export const createOverlayNode = (node: LayoutNode): Container => new ColorBox(node);

function createPlaceholder(kind: string, { name, assetId, width, height }: LayoutNode, path: string): Graphics {
  console.warn(`[UIFactory] Missing texture for ${kind} "${name}" (assetId="${assetId}", path="${path}")`);
  return createMissingTexturePlaceholder(width, height);
}

export function createMissingTexturePlaceholder(nodeWidth: number, nodeHeight: number): Graphics {
  // A box with no width or height would draw nothing to notice: 0x40 becomes 2x40.
  const width = Math.max(2, nodeWidth);
  const height = Math.max(2, nodeHeight);
  const line = { color: MISSING_COLOR, width: 2 };
  return new Graphics()
    .rect(0, 0, width, height)
    .fill({ color: MISSING_COLOR, alpha: 0.3 })
    .stroke(line)
    .moveTo(0, 0)
    .lineTo(width, height)
    .moveTo(width, 0)
    .lineTo(0, height)
    .stroke(line);
}

/**
 * A trim rectangle that covers the whole original picture does not count as trimmed. For a picture
 * of 64x64, a trim of 64x64 at (0, 0) gives false, and one starting at x 3 gives true.
 */
function isTrimmed({ trim, orig }: Texture): boolean {
  if (!trim) return false;
  return trim.x !== 0 || trim.y !== 0 || trim.width !== orig.width || trim.height !== orig.height;
}
