import { GAME_FONT_NAME } from '../../src/game/core/GameConstants.ts';
import { roundToHundredths } from '../../src/game/core/Numbers.ts';
import type { LayoutAsset, LayoutExport, LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { withDescendants } from '../../src/game/ui/layout/LayoutTree.ts';
import { INK } from '../art/Palette.ts';
import type { Box } from '../drawings/UiKit.ts';
import type { UiPicture } from './UiPicture.ts';
import { findUiPicture, pathOfUiPicture } from './UiPicture.ts';

/**
 * A layout is a tree of pieces. Each piece has a name, by which code finds it, and a box [x, y, width, height] in its
 * parent. Pieces are drawn in the order in which they are listed. Pieces that code never looks up have no name: use
 * `deco` or `label`.
 *
 * Designers know some pieces by names of their own, which stand after a "=": code finds 'goods=art-content' as "goods",
 * but the export names it "art-content". A piece that only designers name is written '=sale-badge'.
 */

export type Pieces = readonly (LayoutNode | readonly LayoutNode[])[];

export type LayoutGroup = LayoutNode & { readonly type: 'container' };

/** Until `addressed` has seen the whole layout, the id of a piece with a designers' name is its name in code. */
function named(name: string): Pick<LayoutNode, 'id' | 'name'> {
  const [own = '', designersName] = name.split('=');
  if (designersName) return { id: own, name: designersName };
  return own ? { name: own } : {};
}

/** Hides a piece until code shows it. */
export const hidden = (node: LayoutNode): LayoutNode => ({ ...node, visible: false });

/** Creates a group, which is as large as its children. The size of its box matters only if it has an alignment. */
export const group = (name: string, [x, y, width, height]: Box, ...children: Pieces): LayoutGroup => ({
  ...named(name),
  type: 'container',
  x,
  y,
  width,
  height,
  children: children.flat(),
});

/** Scales a group with its children, for parts whose size is fixed in code. */
export const scaled = (scale: number, node: LayoutGroup): LayoutGroup => ({ ...node, scaleX: scale, scaleY: scale });

export const button = (name: string, box: Box, ...children: Pieces): LayoutNode => ({
  ...group(name, box, ...children),
  type: 'button',
});

/** A picture with insets stretches to its box. Any other keeps its proportions and is centred in the box. */
export function image(name: string, box: Box, { name: assetId, width, height, insets }: UiPicture): LayoutNode {
  const [x, y, w, h] = box;
  if (insets) {
    const [left, top, right, bottom] = insets;
    const slice = { left, top, right, bottom };
    return { ...named(name), type: 'nineSlice', x, y, width: w, height: h, assetId, slice };
  }
  const scale = Math.min(w / width, h / height);
  const [drawnWidth, drawnHeight] = [roundToHundredths(width * scale), roundToHundredths(height * scale)];
  return {
    ...named(name),
    type: 'raster',
    x: roundToHundredths(x + (w - drawnWidth) / 2),
    y: roundToHundredths(y + (h - drawnHeight) / 2),
    width: drawnWidth,
    height: drawnHeight,
    assetId,
  };
}

export const deco = (box: Box, picture: UiPicture): LayoutNode => image('', box, picture);

/** The second font draws the letters that the game's own font lacks. */
const FONTS = `${GAME_FONT_NAME}, Arial Black`;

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
    width: w,
    height: h,
    anchor: { x: from ? 0 : 0.5, y: 0.5 },
    text: words,
    style: {
      fontFamily: FONTS,
      fontSize: size,
      lineHeight: Math.round(size * 1.146),
      align: from ?? 'center',
      fill: colour,
      ...(ink && { stroke: ink, strokeWidth: outline }),
    },
  };
}

export const label = (box: Box, words: string, look: TextLook): LayoutNode => text('', box, words, look);

export interface LayoutHead {
  /** A dialog is fitted into the screen and pops in, a page fills the screen's width, a part keeps its size. */
  kind: 'dialog' | 'page' | 'part';
  size?: readonly [width: number, height: number];
}

const KINDS = {
  dialog: { kind: 'dialog', scaleMode: 'fit' },
  page: { kind: 'screen', scaleMode: 'fitWidth', align: 'top' },
  part: { kind: 'component', scaleMode: 'none' },
} as const satisfies Record<LayoutHead['kind'], Partial<LayoutExport>>;

/** An export without its name, which is its key in the list of all layouts. */
export type UnnamedLayout = Omit<LayoutExport, 'name'>;
export type LayoutTable = Readonly<Record<string, UnnamedLayout>>;

export function layout({ kind, size = [1080, 2400] }: LayoutHead, ...pieces: Pieces): UnnamedLayout {
  const [width, height] = size;
  const children = addressed(pieces.flat());
  return { ...KINDS[kind], designSize: { width, height }, children, assets: listAssets(children) };
}

/** Lists the pictures that the nodes show. */
export const listAssets = (nodes: readonly LayoutNode[]): LayoutAsset[] =>
  [...new Set(withDescendants(nodes).flatMap(({ assetId }) => assetId ?? []))].map(assetOf);

/** Exports name their pictures relative to this folder. */
const FOLDER = '/generated-ui/';

function assetOf(id: string): LayoutAsset {
  const { width, height } = findUiPicture(id);
  const path = pathOfUiPicture(id);
  const src = path.startsWith(FOLDER) ? path.slice(FOLDER.length) : `..${path}`;
  return { id, type: 'image', src, width, height };
}

/**
 * Gives an id to each node that code would not find by its name. It is the node's name in code, or "parent/own" if
 * several nodes share that.
 */
function addressed(roots: readonly LayoutNode[]): LayoutNode[] {
  const nodes = withDescendants(roots);
  const isShared = (word: string, words: readonly string[]): boolean => words.indexOf(word) !== words.lastIndexOf(word);
  const names = nodes.flatMap(({ name }) => name ?? []);
  const ownNames = nodes.flatMap(({ id, name }) => id ?? name ?? []);
  const taken = new Set<string>();
  const address = ({ id, ...node }: LayoutNode, parent: string): LayoutNode => {
    const { name, children } = node;
    const own = id ?? name;
    const full = own && parent && isShared(own, ownNames) ? `${parent}/${own}` : own;
    if (full && taken.has(full)) throw new Error(`Two pieces of one layout are named "${full}".`);
    if (full) taken.add(full);
    return {
      ...node,
      ...(full && name && (full !== name || isShared(name, names)) && { id: full }),
      ...(children && { children: children.map((child) => address(child, full || parent)) }),
    };
  };
  return roots.map((node) => address(node, ''));
}
