import type { Container } from 'pixi.js';
import { Cache, Graphics, NineSliceSprite, Sprite, Texture } from 'pixi.js';
import { colorToNumber } from '../../core/Colors.ts';
import { HorizontalThreeSlice } from './HorizontalThreeSlice.ts';
import type { LayoutNode } from './LayoutExport.ts';

const MISSING_COLOR = 0xff00ff;
const ASPECT_TOLERANCE = 0.01;

// The factory gives these pictures their size. `assetPath` only serves the warning when one is missing.

export function createLayoutSprite(node: LayoutNode, assetPath: string): Container {
  const texture = findCachedTexture(node.assetId);
  if (!texture) {
    warnMissingTexture('node', node, assetPath);
    return createMissingTexturePlaceholder(node.width, node.height);
  }
  warnAspectRatioMismatch(node, texture);
  return new Sprite(texture);
}

export function createLayoutNineSlice(node: LayoutNode, assetPath: string): Container {
  const texture = findCachedTexture(node.assetId);
  if (!texture) {
    warnMissingTexture('nineSlice node', node, assetPath);
    return createMissingTexturePlaceholder(node.width, node.height);
  }
  const { left, top, right, bottom } = node.textureSlice ?? node.slice ?? { left: 0, top: 0, right: 0, bottom: 0 };
  if (top !== 0 || bottom !== 0) {
    return new NineSliceSprite({ texture, leftWidth: left, topHeight: top, rightWidth: right, bottomHeight: bottom });
  }
  if (isTrimmed(texture)) {
    const expected = 'Horizontal-only slicing expects untrimmed source pixels.';
    console.warn(`[UIFactory] Nine-slice "${node.name}" is using a trimmed texture. ${expected}`);
  }
  return new HorizontalThreeSlice(texture, left, right);
}

/** The dim or coloured rectangle of an export. */
export function createLayoutOverlay({ width, height, overlay }: LayoutNode): Graphics {
  const { color = { r: 0, g: 0, b: 0 }, opacity = 1 } = overlay ?? {};
  return new Graphics().rect(0, 0, width, height).fill({ color: colorToNumber(color), alpha: opacity });
}

/** Loud enough that nobody ships it. */
function createMissingTexturePlaceholder(nodeWidth: number, nodeHeight: number): Graphics {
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

function findCachedTexture(assetId = ''): Texture | null {
  const cached: unknown = Cache.has(assetId) ? Cache.get(assetId) : null;
  return cached instanceof Texture ? cached : null;
}

function warnMissingTexture(what: string, { name, assetId }: LayoutNode, path: string): void {
  console.warn(`[UIFactory] Missing texture for ${what} "${name}" (assetId="${assetId}", path="${path}")`);
}

function warnAspectRatioMismatch({ name, width, height }: LayoutNode, texture: Texture): void {
  const { width: textureWidth, height: textureHeight } = texture.orig;
  if (!(width > 0 && height > 0 && textureWidth > 0 && textureHeight > 0)) return;
  if (Math.abs(textureWidth / textureHeight - width / height) <= ASPECT_TOLERANCE) return;
  const sizes = `texture=${textureWidth}x${textureHeight}, node=${width}x${height}`;
  console.warn(`[UIFactory] Aspect ratio mismatch for "${name}": ${sizes}.`);
}

function isTrimmed({ trim, orig }: Texture): boolean {
  if (!trim) return false;
  return trim.x !== 0 || trim.y !== 0 || trim.width !== orig.width || trim.height !== orig.height;
}
