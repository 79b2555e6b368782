import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { loadFile } from '../../engine/AssetFiles.ts';
import type { LayoutData } from './LayoutData.ts';
import type { LayoutNodes } from './LayoutNodes.ts';
import { UILayout } from './UILayout.ts';

export type LayoutName = keyof LayoutNodes;

export type LayoutScreen<Name extends LayoutName> = UILayout<LayoutNodes[Name]>;

/** Design pixels per layout unit. Pages and their parts are designed for a width of 1080. */
export const LAYOUT_SCALE = DESIGN_WIDTH / 1080;

let layouts: Readonly<Record<LayoutName, LayoutData>> | null = null;

/** Loads all layouts before the first screen, so that no screen has to wait for one. */
export async function loadLayouts(): Promise<void> {
  layouts = await loadFile('/assets/layouts.json');
}

export function createLayout<Name extends LayoutName>(name: Name): LayoutScreen<Name> {
  if (!layouts) throw new Error(`Layout "${name}" was asked for before loading.`);
  return new UILayout(name, layouts[name]);
}
