import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { loadFile } from '../../engine/pictures/AssetFiles.ts';
import type { LayoutExport } from './LayoutExport.ts';
import type { LayoutNodes } from './LayoutNodes.ts';
import { nodeKey } from './LayoutTree.ts';
import { fitToScreen } from './ScreenFit.ts';
import { UIFactory } from './UIFactory.ts';
import type { UILayout } from './UILayout.ts';

export type LayoutName = keyof LayoutNodes;

export type LayoutScreen<Name extends LayoutName> = UILayout<LayoutNodes[Name]>;

/** Design pixels per layout unit. Pages and their parts are designed for a width of 1080. */
export const LAYOUT_SCALE = DESIGN_WIDTH / 1080;

const factory = new UIFactory({
  // Screens add their own pieces to the nodes, which must lie on top of what the layout has there.
  sortsChildren: false,
  // Tools find a piece by its name in code, even if designers call it otherwise. Its parent's name stands before it.
  labelOf: (node) => nodeKey(node).replace(/^.*\//, ''),
});

let layouts: Record<LayoutName, LayoutExport> | null = null;

/** Loads all layouts before the first screen, so that no screen has to wait for one. */
export async function loadLayouts(): Promise<Record<LayoutName, LayoutExport>> {
  layouts ??= await loadFile<Record<LayoutName, LayoutExport>>('/assets/layouts.json');
  return layouts;
}

/**
 * Creates a layout that lies on the screen as its export says. Parts, and layouts with a `scale` in design pixels per
 * layout unit, are placed by the caller instead.
 */
export function createLayout<Name extends LayoutName>(name: Name, scale?: number): LayoutScreen<Name> {
  if (!layouts) throw new Error(`Layout "${name}" was asked for before loading.`);
  const layout = layouts[name];
  const screen = factory.createScreenSync<LayoutNodes[Name]>(layout);
  const { kind, designSize } = layout;
  const ownScale = scale ?? (kind === 'component' ? 1 : null);
  if (ownScale === null) fitToScreen(screen, layout);
  else screen.resize(designSize.width * ownScale, designSize.height * ownScale);
  return screen;
}
