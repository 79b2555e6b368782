import { colorToNumber } from '../../core/Colors.ts';
import type { Insets, LayoutExport, LayoutKind, LayoutNode, LayoutTextStyle } from './LayoutExport.ts';

// The design tool's older form. It has no fields for roles: names carry them as tags such as "@dialog" or
// "@align(top-left)".

export interface LegacyLayoutExport {
  schemaVersion?: number | string;
  name: string;
  width: number;
  height: number;
  align?: string;
  nodes: LegacyLayoutNode[];
  assets: { id: string; src: string; width?: number; height?: number; scale?: number }[];
}

export interface LegacyLayoutNode {
  id: string;
  name: string;
  type: string;
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  text?: LegacyText;
  slice?: Insets;
  insets?: Insets;
  assetId?: string;
  fill?: { color?: string; alpha?: number };
  children?: LegacyLayoutNode[];
}

interface LegacyText extends Pick<LayoutTextStyle, 'fontFamily' | 'fontSize' | 'fontWeight' | 'lineHeight'> {
  text?: string;
  letterSpacing?: number;
  align?: string;
  wrap?: boolean;
  color?: string;
}

const DEFAULT_SLICE: Insets = { left: 16, top: 16, right: 16, bottom: 16 };
const KIND_TAGS: readonly LayoutKind[] = ['dialog', 'hud', 'component'];

export function convertLegacyExport(legacy: LegacyLayoutExport): LayoutExport {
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
    assets: legacy.assets.map((asset) => ({ ...asset, type: 'image' })),
  };
}

function convertLegacyLayoutNode(legacy: LegacyLayoutNode): LayoutNode {
  const { id, name, width = 0, height = 0, alpha = 1 } = legacy;
  const assetId = legacy.assetId ?? `missing_${id}`;
  const node: LayoutNode = {
    id,
    name: stripNameTags(name) || name,
    type: 'container',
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
      const color = parseHexColor(legacy.fill?.color) ?? { r: 0, g: 0, b: 0 };
      return { ...node, type: 'overlay', overlay: { color, opacity: legacy.fill?.alpha ?? alpha } };
    }
    default: {
      const children = legacy.children?.map(convertLegacyLayoutNode);
      return legacy.type === 'container' && hasNameTag(name, 'button')
        ? { ...node, children, type: 'button', hitArea: { x: 0, y: 0, width, height } }
        : { ...node, children };
    }
  }
}

function convertTextStyle(legacy: LegacyText = {}): LayoutTextStyle {
  const { text: _, wrap, color, ...style } = legacy;
  return { ...style, wordWrap: wrap, fill: parseHexColor(color) ?? color };
}

function parseHexColor(color = ''): { r: number; g: number; b: number } | null {
  const value = colorToNumber(color);
  return typeof value === 'number' ? { r: value >> 16, g: (value >> 8) & 255, b: value & 255 } : null;
}

/** The name as people read it. */
function stripNameTags(name: string): string {
  return name
    .replace(/@\w+(\([^)]*\))?/g, '')
    .replace(/\s+/g, ' ')
    .trim();
}

function hasNameTag(name: string, tag: string): boolean {
  return new RegExp(`@${tag}(?=\\(|\\b)`, 'i').test(name);
}

function readAlignTag(name: string): string | undefined {
  return /@align\(([^)]*)\)/i.exec(name)?.[1]?.trim();
}
