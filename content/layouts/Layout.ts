import type { LayoutData, LayoutGroup, LayoutKind, LayoutNode } from '../../src/game/ui/layout/LayoutData.ts';
import { INK } from '../art/Palette.ts';
import type { Box } from '../drawings/UiKit.ts';
import type { UiPicture } from './UiPicture.ts';

/**
 * A layout is a tree of pieces. Each piece has a name, by which code finds it, and a box [x, y, width, height] in its
 * parent. Pieces are drawn in the order in which they are listed. Pieces that code never looks up have no name: use
 * `deco` or `label`.
 */

export type Pieces = readonly (LayoutNode | readonly LayoutNode[])[];

const named = (name: string): { name?: string } => (name ? { name } : {});

/** Hides a piece until code shows it. */
export const hidden = (node: LayoutNode): LayoutNode => ({ ...node, visible: false });

/** Creates a group, which is as large as its children: only the position of the box is used. */
export const group = (name: string, [x, y]: Box, ...children: Pieces): LayoutGroup => ({
  ...named(name),
  type: 'container',
  x,
  y,
  children: children.flat(),
});

/** Scales a group with its children, for parts whose size is fixed in code. */
export const scaled = (scale: number, node: LayoutGroup): LayoutGroup => ({ ...node, scale });

export const button = (name: string, [x, y, width, height]: Box, ...children: Pieces): LayoutNode => ({
  ...named(name),
  type: 'button',
  x,
  y,
  width,
  height,
  children: children.flat(),
});

/** A picture with insets stretches to its box. Any other keeps its proportions and is centred in the box. */
export function image(name: string, box: Box, { name: picture, width, height, insets }: UiPicture): LayoutNode {
  const [x, y, w, h] = box;
  if (insets) return { ...named(name), type: 'nineSlice', x, y, width: w, height: h, picture };
  const scale = Math.min(w / width, h / height);
  const [drawnWidth, drawnHeight] = [round(width * scale), round(height * scale)];
  return {
    ...named(name),
    type: 'raster',
    x: round(x + (w - drawnWidth) / 2),
    y: round(y + (h - drawnHeight) / 2),
    width: drawnWidth,
    height: drawnHeight,
    picture,
  };
}

const round = (value: number): number => Math.round(value * 100) / 100;

export const deco = (box: Box, picture: UiPicture): LayoutNode => image('', box, picture);

export interface TextLook {
  size: number;
  colour?: string;
  /** Colour of the outline; null for text without one. */
  ink?: string | null;
  /** Alignment of the text. By default it is centred in its box, even after code changes it. */
  from?: 'left';
}

export function text(name: string, [x, y, w, h]: Box, words: string, look: TextLook): LayoutNode {
  const { size, colour = '#FFFFFF', ink = INK, from } = look;
  const outline = ink ? Math.max(5, Math.round(size * 0.17)) : 0;
  return {
    ...named(name),
    type: 'text',
    // The renderer counts the outline as part of the text.
    x: from ? x - outline / 2 : x + w / 2,
    y: y + h / 2,
    anchor: { x: from ? 0 : 0.5, y: 0.5 },
    text: words,
    style: {
      fontSize: size,
      lineHeight: Math.round(size * 1.146),
      align: from ?? 'center',
      fill: colour,
      ...(ink && { stroke: { color: ink, width: outline, join: 'round' } }),
    },
  };
}

export const label = (box: Box, words: string, look: TextLook): LayoutNode => text('', box, words, look);

export interface LayoutHead {
  kind: LayoutKind;
  size?: readonly [width: number, height: number];
}

export const layout = (
  { kind, size: [width, height] = [1080, 2400] }: LayoutHead,
  ...children: Pieces
): LayoutData => ({
  kind,
  width,
  height,
  children: addressed(children.flat()),
});

/** Names each node as code finds it: by its own name, or by "parent/own" if the layout has that name more than once. */
function addressed(roots: readonly LayoutNode[]): LayoutNode[] {
  const counts = new Map<string, number>();
  const count = (node: LayoutNode): void => {
    if (node.name) counts.set(node.name, (counts.get(node.name) ?? 0) + 1);
    if ('children' in node) node.children.forEach(count);
  };
  roots.forEach(count);

  const taken = new Set<string>();
  const address = (node: LayoutNode, parent: string): LayoutNode => {
    const { name } = node;
    const full = name && parent && counts.get(name) !== 1 ? `${parent}/${name}` : name;
    if (full && taken.has(full)) throw new Error(`Two pieces of one layout are named "${full}".`);
    if (full) taken.add(full);
    const found = { ...node, ...(full && { name: full }) };
    if (!('children' in found)) return found;
    return { ...found, children: found.children.map((child) => address(child, full ?? parent)) };
  };
  return roots.map((node) => address(node, ''));
}
