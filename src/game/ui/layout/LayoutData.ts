import type { PointData, TextStyleOptions } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';

// Screens, dialogs and parts of them as `content/layouts` writes them. Positions and sizes are in units of the layout's
// own size, from its upper left; lists run back to front.

/** A dialog fits into the screen and pops in, a page is as wide as the screen, a part keeps its own size. */
export type LayoutKind = 'dialog' | 'page' | 'part';

export interface LayoutData {
  kind: LayoutKind;
  width: number;
  height: number;
  children: readonly LayoutNode[];
}

interface PlacedNode extends Point {
  /** By which code asks for it, unique in its layout. What is only to be seen has none. */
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
  /** A nine-slice keeps its edges when it stretches. */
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
