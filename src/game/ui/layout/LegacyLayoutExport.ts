/*
 * Turns exports of the older form into the current one, so that code behind it reads a single
 * shape. `normalizeLayoutExport` picks the path by the fields it finds, and the conversion then
 * walks down the node tree. Roles are read from the raw name, while the result carries the name
 * without its tags. No state is kept between calls.
 */
import type { RgbColor } from '../../core/Colors.ts';
import { colorToNumber } from '../../core/Colors.ts';
import type { Rect } from '../../core/Geometry.ts';
import type { LayoutExport, LayoutInsets, LayoutKind, LayoutNode, LayoutTextStyle } from './LayoutExport.ts';

// The older form of the design tool's exports. It has no fields for the roles of nodes. Their names carry them as tags,
// such as "@dialog" or "@align(top-left)".

export interface LegacyLayoutExport {
  schemaVersion?: number;
  name: string;
  width: number;
  height: number;
  align?: string;
  nodes: readonly LegacyLayoutNode[];
  assets: readonly { id: string; src: string; width?: number; height?: number; scale?: number }[];
}

export interface LegacyLayoutNode
  extends Partial<Rect>,
    Pick<LayoutNode, 'rotation' | 'alpha' | 'visible' | 'assetId' | 'slice'> {
  id: string;
  name: string;
  type: string;
  text?: LegacyText;
  /**
   * Borders of a nine-slice, used only when `slice` is absent.
   */
  insets?: LayoutInsets;
  fill?: { color?: string; alpha?: number };
  children?: readonly LegacyLayoutNode[];
}

interface LegacyText
  extends Pick<LayoutTextStyle, 'fontFamily' | 'fontSize' | 'fontWeight' | 'lineHeight' | 'letterSpacing' | 'align'> {
  text?: string;
  wrap?: boolean;
  color?: string;
}

const DEFAULT_SLICE: LayoutInsets = { left: 16, top: 16, right: 16, bottom: 16 };
const BLACK: RgbColor = { r: 0, g: 0, b: 0 };
/** The kinds that a tag can name. Without one of these tags, an export is a screen. */
const KIND_TAGS: readonly LayoutKind[] = ['dialog', 'hud', 'component'];

/** Returns an export of the current form unchanged and unchecked, and converts one of the older form. */
export function normalizeLayoutExport(record: LayoutExport | LegacyLayoutExport): LayoutExport {
  // Tested first, so a record that also has `nodes` still counts as current. A null record reaches
  // the error below, as `in` would throw on it.
  if (record && 'designSize' in record && 'children' in record) return record;
  if (record && 'nodes' in record) return convertLegacyLayoutExport(record);
  throw new Error('A layout export needs "designSize" and "children", or "nodes" in its older form.');
}

export function convertLegacyLayoutExport(legacy: LegacyLayoutExport): LayoutExport {
  const { name, width, height } = legacy;
  return {
    version: String(legacy.schemaVersion ?? 1),
    name: stripNameTags(name) || name,
    kind: KIND_TAGS.find((tag) => hasNameTag(name, tag)) ?? 'screen',
    designSize: { width, height },
    scaleMode: 'fit',
    safeArea: { x: 0, y: 0, width, height },
    modal: hasNameTag(name, 'modal'),
    align: legacy.align ?? readAlignTag(name),
    children: legacy.nodes.map(convertLegacyLayoutNode),
    assets: legacy.assets.map(({ id, src, ...size }) => ({ id, type: 'image', src, ...size })),
  };
}

export function convertLegacyLayoutNode(legacy: LegacyLayoutNode): LayoutNode {
  // A picture without an asset gets an id made from its own: node "7" asks for "missing_7".
  const { id, name, width = 0, height = 0, alpha = 1, assetId = `missing_${id}` } = legacy;
  const node = {
    id,
    name: stripNameTags(name) || name,
    x: legacy.x ?? 0,
    y: legacy.y ?? 0,
    width,
    height,
    rotation: legacy.rotation ?? 0,
    alpha,
    visible: legacy.visible ?? true,
    align: readAlignTag(name),
  };
  switch (legacy.type) {
    case 'text':
      return { ...node, type: 'text', text: legacy.text?.text ?? '', style: convertTextStyle(legacy.text) };
    case 'nineSlice':
      return { ...node, type: 'nineSlice', assetId, slice: legacy.slice ?? legacy.insets ?? DEFAULT_SLICE };
    case 'sprite':
      return { ...node, type: 'image', assetId };
    case 'rectangle': {
      const color = parseHexColor(legacy.fill?.color) ?? BLACK;
      return { ...node, type: 'overlay', overlay: { color, opacity: legacy.fill?.alpha ?? alpha } };
    }
    // Unknown types become containers too, so their children are kept. A hit area starts at 0, 0
    // because it is relative to the node.
    default: {
      const children = legacy.children?.map(convertLegacyLayoutNode) ?? [];
      return legacy.type === 'container' && hasNameTag(name, 'button')
        ? { ...node, type: 'button', hitArea: { x: 0, y: 0, width, height }, children }
        : { ...node, type: 'container', children };
    }
  }
}

/**
 * `wordWrap` and `fill` are left out when unset, instead of being passed on as undefined. A colour
 * that does not parse stays as its string.
 */
function convertTextStyle({ text: _, wrap, color, ...style }: LegacyText = {}): LayoutTextStyle {
  const fill = parseHexColor(color) ?? color;
  return { ...style, ...(wrap !== undefined && { wordWrap: wrap }), ...(fill && { fill }) };
}

/**
 * Splits 0xff8040 into 255, 128 and 64. Red is not masked, so the number must fit into 24 bits.
 */
function parseHexColor(color = ''): RgbColor | null {
  const value = colorToNumber(color);
  return typeof value === 'number' ? { r: value >> 16, g: (value >> 8) & 255, b: value & 255 } : null;
}

function stripNameTags(name: string): string {
  return name
    .replace(/@\w+(\([^)]*\))?/g, '')
    .replace(/\s+/g, ' ')
    .trim();
}

function hasNameTag(name: string, tag: string): boolean {
  return new RegExp(`@${tag}(?:\\(|\\b)`, 'i').test(name);
}

function readAlignTag(name: string): string | undefined {
  return /@align\(([^)]*)\)/i.exec(name)?.[1]?.trim();
}
