import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { loadFile } from '../../engine/AssetFiles.ts';
import type { LayoutData } from './LayoutData.ts';
import type { LayoutNodes } from './LayoutNodes.ts';
import { UILayout } from './UILayout.ts';

export type LayoutName = keyof LayoutNodes;

/** A screen built from the layout of that name. */
export type LayoutScreen<Name extends LayoutName> = UILayout<LayoutNodes[Name]>;

/** Pages are drawn 1080 wide, and so is every part of them. */
export const LAYOUT_SCALE = DESIGN_WIDTH / 1080;

let layouts: Readonly<Record<LayoutName, LayoutData>> | null = null;

/** All layouts are here before the first screen: whatever opens, opens at once. */
export async function loadLayouts(): Promise<void> {
  layouts = await loadFile('/assets/layouts.json');
}

export function createLayout<Name extends LayoutName>(name: Name): LayoutScreen<Name> {
  if (!layouts) throw new Error(`Layout "${name}" was asked for before loading.`);
  return new UILayout(name, layouts[name]);
}
