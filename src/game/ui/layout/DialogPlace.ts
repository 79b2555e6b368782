import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import type { LayoutExport, LayoutNode } from './LayoutExport.ts';

/** Vertical range of everything that the player must see, in layout units. */
interface Rows {
  top: number;
  bottom: number;
}

export interface DialogPlace extends Point {
  scale: number;
}

/**
 * Centres a dialog on the screen, as large as it fits. If a notch or a system bar would cover its texts or buttons, the
 * dialog moves away from it, and shrinks if that is not enough.
 */
export function placeDialog(
  { designSize: { width, height }, children }: LayoutExport,
  safeArea: Readonly<SafeAreaRect>,
): DialogPlace {
  const { top, bottom } = findNeededRows(children) ?? { top: 0, bottom: height };
  const scale = Math.min(DESIGN_WIDTH / width, DESIGN_HEIGHT / height, safeArea.height / (bottom - top));
  const highest = safeArea.y - top * scale;
  const lowest = safeArea.y + safeArea.height - bottom * scale;
  return {
    x: (DESIGN_WIDTH - width * scale) / 2,
    y: clamp((DESIGN_HEIGHT - height * scale) / 2, highest, lowest),
    scale,
  };
}

function findNeededRows(nodes: readonly LayoutNode[]): Rows | null {
  const rows = nodes.flatMap(neededRowsOf);
  if (rows.length === 0) return null;
  return { top: Math.min(...rows.map(({ top }) => top)), bottom: Math.max(...rows.map(({ bottom }) => bottom)) };
}

/** Returns rows in the units of the node's parent. Pictures without a name are decoration, and may be covered. */
function neededRowsOf(node: LayoutNode): Rows[] {
  const { type, name, y, height, scaleY = 1, children = [] } = node;
  if (type === 'container') {
    return children
      .flatMap(neededRowsOf)
      .map(({ top, bottom }) => ({ top: y + top * scaleY, bottom: y + bottom * scaleY }));
  }
  if (type === 'text') {
    const { text = '', style, anchor } = node;
    const drawnHeight = style?.lineHeight ? style.lineHeight * text.split('\n').length : height;
    const top = y - drawnHeight * (anchor?.y ?? 0);
    return [{ top, bottom: top + drawnHeight }];
  }
  return type === 'button' || name ? [{ top: y, bottom: y + height }] : [];
}
