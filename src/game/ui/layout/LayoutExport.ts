import type { ColorSource } from '../../core/Colors.ts';
import type { Point, Rect, Size } from '../../core/Geometry.ts';

// The format of all screens, dialogs and their parts. `content/layouts` writes them, or the design tool exports them.
// Positions and sizes are in units of the export's own design size. Lists are ordered from back to front.

/** A dialog pops in when it is shown. A component is a part of other layouts, which code places in them. */
export type LayoutKind = 'dialog' | 'hud' | 'screen' | 'component';

export type LayoutScaleMode = 'fit' | 'fitWidth' | 'fitHeight' | 'cover' | 'none';

export interface LayoutInsets {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export interface LayoutExport {
  version?: string;
  name: string;
  kind: LayoutKind;
  designSize: Size;
  scaleMode: LayoutScaleMode;
  /** By default, the whole design. */
  safeArea?: Rect;
  /** Written by the design tool; the game does not read it. */
  modal?: boolean;
  align?: string;
  contentBounds?: Rect;
  padding?: LayoutInsets;
  children: readonly LayoutNode[];
  assets: readonly LayoutAsset[];
}

/** Position and size are relative to the parent node. */
export interface LayoutNode extends Rect {
  /** Unique in its export. Decoration of our own layouts has neither id nor name. */
  id?: string;
  /** Several nodes may share a name. */
  name?: string;
  /** One of the kinds that `UIFactory` builds; it replaces any other with an empty container. */
  type: string;
  /** In degrees, clockwise. */
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  scaleX?: number;
  scaleY?: number;
  /** The point of a picture or text that lies at the node's position, from 0 to 1. */
  anchor?: Point;
  pivot?: Point;
  offsetX?: number;
  offsetY?: number;
  /** How the node keeps its place in the parent when the layout is resized, such as "top-right". */
  align?: string;
  children?: readonly LayoutNode[];
  /** Id of the picture in the export's `assets`. */
  assetId?: string;
  /** Borders of a nine-slice that keep their size. Without a top and a bottom one, it stretches sideways only. */
  slice?: LayoutInsets;
  /** As `slice`, in pixels of the packed picture. It wins over `slice`. */
  textureSlice?: LayoutInsets;
  text?: string;
  style?: LayoutTextStyle;
  /** Tap area of a button; by default, the whole box. */
  hitArea?: Rect;
  overlay?: { color?: ColorSource; opacity?: number };
}

export interface LayoutTextStyle {
  fontFamily?: string | readonly string[];
  fontSize?: number;
  /** A number or a name such as "Regular" or "Black". */
  fontWeight?: string | number;
  fontStyle?: string;
  lineHeight?: number;
  letterSpacing?: number;
  align?: string;
  verticalAlign?: string;
  wrap?: boolean;
  wordWrap?: boolean;
  wordWrapWidth?: number;
  autoResize?: string;
  fill?: ColorSource;
  /** Used if there is no `fill`. */
  color?: ColorSource;
  stroke?: ColorSource;
  strokeWidth?: number;
}

export interface LayoutAsset {
  id: string;
  /** Path relative to "/generated-ui/". */
  src: string;
  width?: number;
  height?: number;
  scale?: number;
  mimeType?: string;
  type?: string;
}
