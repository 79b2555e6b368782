import type { ColorSource } from '../../core/Colors.ts';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import type { LegacyLayoutExport } from './LegacyLayoutExport.ts';
import { convertLegacyExport } from './LegacyLayoutExport.ts';

// The file format of screens, dialogs and panels that are drawn in the design tool. Positions and sizes are in units
// of the export's own design size, from the top left; lists run back to front.

export type LayoutKind = 'dialog' | 'hud' | 'screen' | 'component';
export type LayoutScaleMode = 'fit' | 'fitWidth' | 'fitHeight' | 'cover' | 'none';

export interface Insets {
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
  safeArea?: Rect;
  modal?: boolean;
  align?: string;
  contentBounds?: Rect;
  padding?: Insets;
  children: LayoutNode[];
  assets: LayoutAsset[];
}

export interface LayoutNode {
  id: string;
  /** The designer's name for it. Not unique. */
  name: string;
  type: string;
  x: number;
  y: number;
  width: number;
  height: number;
  /** Degrees, clockwise. */
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  scaleX?: number;
  scaleY?: number;
  anchor?: Point;
  pivot?: Point;
  offsetX?: number;
  offsetY?: number;
  align?: string;
  children?: LayoutNode[];
  /** The picture of a raster, image or nine-slice. */
  assetId?: string;
  slice?: Insets;
  /** As `slice`, in pixels of the packed picture. Wins over it. */
  textureSlice?: Insets;
  text?: string;
  style?: LayoutTextStyle;
  /** Of a button. */
  hitArea?: Rect;
  overlay?: { color?: { r: number; g: number; b: number }; opacity?: number };
}

export interface LayoutTextStyle {
  fontFamily?: string | string[];
  fontSize?: number;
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
  color?: ColorSource;
  stroke?: ColorSource;
  strokeWidth?: number;
}

export interface LayoutAsset {
  id: string;
  src: string;
  width?: number;
  height?: number;
  scale?: number;
  mimeType?: string;
  type?: string;
}

/** Takes a record of today's form as it is, and converts the older one. */
export function normalizeLayoutExport(record: LayoutExport | LegacyLayoutExport): LayoutExport {
  return 'designSize' in record && 'children' in record ? record : convertLegacyExport(record);
}
