import type { PointData, TextStyleOptions } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';

// Layouts of screens, dialogs and their parts, as `content/layouts` writes them. Sizes are in layout units, and
// positions are relative to the parent node. Lists are ordered from back to front.

/** A dialog is fitted into the screen and pops in, a page is scaled to the screen's width, a part keeps its size. */
export type LayoutKind = 'dialog' | 'page' | 'part';

export interface LayoutData {
  kind: LayoutKind;
  width: number;
  height: number;
  children: readonly LayoutNode[];
}

interface PlacedNode extends Point {
  /** Name by which code finds the node, unique in its layout. Decoration has none. */
  name?: string;
  visible?: boolean;
}

export interface LayoutGroup extends PlacedNode {
  type: 'container';
  scale?: number;
  children: readonly LayoutNode[];
}

export interface LayoutButton extends PlacedNode {
  type: 'button';
  width: number;
  height: number;
  children: readonly LayoutNode[];
}

export interface LayoutPicture extends PlacedNode {
  type: 'raster' | 'nineSlice';
  width: number;
  height: number;
  picture: string;
}

export interface LayoutText extends PlacedNode {
  type: 'text';
  text: string;
  anchor: PointData;
  style: TextStyleOptions;
}

export type LayoutNode = LayoutGroup | LayoutButton | LayoutPicture | LayoutText;
