import type { LayoutAsset, LayoutExport, LayoutKind, LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { INK } from '../art/Palette.ts';
import type { Box } from '../drawings/UiKit.ts';
import type { UiPicture } from './UiPicture.ts';
import { findUiPicture, pixelSize } from './UiPicture.ts';

/**
 * Screens written down as trees: each piece has the name that code looks for and a box [x, y, width, height] in its
 * parent. Pieces are drawn in the order they are written. What nobody looks for is `deco`.
 */

export type Pieces = readonly (LayoutNode | readonly LayoutNode[])[];

const piece = (name: string, type: string, [x, y, width, height]: Box): LayoutNode => ({
  id: '',
  name,
  type,
  x,
  y,
  width,
  height,
});

/** Gives a piece an id of its own, for code that cannot go by the name. */
export const withId = (id: string, node: LayoutNode): LayoutNode => ({ ...node, id });

/** Never seen: code only wants its size, its picture or its place in the order. */
export const hidden = (node: LayoutNode): LayoutNode => ({ ...node, visible: false });

/** Draws a piece and all in it larger or smaller, where the boxes that code knows are not what the eye wants. */
export const scaled = (scale: number, node: LayoutNode): LayoutNode => ({ ...node, scaleX: scale, scaleY: scale });

export const group = (name: string, box: Box, ...children: Pieces): LayoutNode => ({
  ...piece(name, 'container', box),
  children: children.flat(),
});

export const button = (name: string, box: Box, ...children: Pieces): LayoutNode => ({
  ...piece(name, 'button', box),
  children: children.flat(),
});

export const image = (name: string, box: Box, picture: UiPicture): LayoutNode => ({
  ...piece(name, picture.insets ? 'nineSlice' : 'raster', box),
  assetId: picture.id,
  ...(picture.insets && { slice: picture.insets, textureSlice: picture.insets }),
});

export const deco = (box: Box, picture: UiPicture): LayoutNode => image(`deco-${picture.id}`, box, picture);

export interface TextLook {
  size: number;
  colour?: string;
  /** Colour of the outline; null for words without one. */
  ink?: string | null;
  /**
   * Where the words begin. By default they are centred in their box, and stay so whatever code writes. From the
   * left they keep to the middle of its height. The corner is for texts whose box code knows and centres them in.
   */
  from?: 'left' | 'corner';
}

/** A line break in the words begins a new line. */
export function text(name: string, box: Box, words: string, look: TextLook): LayoutNode {
  const { size, colour = '#FFFFFF', ink = INK, from } = look;
  const [x, y, w, h] = box;
  const lineHeight = Math.round(size * 1.146);
  const strokeWidth = ink ? Math.max(5, Math.round(size * 0.17)) : 0;
  // The renderer counts the outline as part of the text.
  const drawnHeight = lineHeight * words.split('\n').length + strokeWidth;
  return {
    ...piece(name, 'text', box),
    ...(!from && { x: x + w / 2, y: y + h / 2, anchor: { x: 0.5, y: 0.5 } }),
    ...(from === 'left' && { x: x - strokeWidth / 2, y: y + (h - drawnHeight) / 2 }),
    text: words,
    style: {
      fontFamily: 'Lilita One',
      fontWeight: 'Regular',
      fontSize: size,
      lineHeight,
      align: from === 'left' ? 'left' : 'center',
      autoResize: 'widthAndHeight',
      fill: colour,
      ...(ink && { stroke: ink, strokeWidth }),
    },
  };
}

export const label = (box: Box, words: string, look: TextLook): LayoutNode => text('deco-label', box, words, look);

export interface LayoutHead {
  name: string;
  kind: LayoutKind;
  size?: readonly [width: number, height: number];
  align?: string;
}

export function layout({ name, kind, size = [1080, 2400], align }: LayoutHead, ...children: Pieces): LayoutExport {
  const [width, height] = size;
  const assets = new Map<string, LayoutAsset>();
  let count = 0;
  const finish = (node: LayoutNode): LayoutNode => {
    count += 1;
    if (node.assetId) assets.set(node.assetId, assetOf(node, node.assetId, name));
    return {
      ...node,
      id: node.id || `${node.name}__1_${count}`,
      ...(node.children && { children: node.children.map(finish) }),
    };
  };
  return {
    version: '1.0.0',
    name,
    kind,
    designSize: { width, height },
    scaleMode: 'fit',
    safeArea: { x: 0, y: 0, width, height },
    modal: kind === 'dialog',
    ...(align && { align }),
    children: children.flat().map(finish),
    assets: [...assets.values()],
  };
}

function assetOf(node: LayoutNode, id: string, layoutName: string): LayoutAsset {
  const picture = findUiPicture(id);
  const { width, height } = pixelSize(picture);
  if (!picture.insets && Math.abs(width / height - node.width / node.height) > 0.01) {
    throw new Error(
      `${layoutName}: "${node.name}" is ${node.width} x ${node.height}, which would distort "${id}" (${width} x ${height}).`,
    );
  }
  return { id, src: picture.src, width, height, scale: 1, mimeType: 'image/png', type: 'image' };
}
