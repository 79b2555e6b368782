import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { loadFile } from '../../engine/AssetFiles.ts';
import { registerPanelithAssets, scopePanelithLayout } from './LayoutAssets.ts';
import type { LayoutExport } from './LayoutExport.ts';
import type { LayoutNodes } from './LayoutNodes.ts';
import { normalizeLayoutExport } from './LegacyLayoutExport.ts';
import { fitToGame } from './ScreenFit.ts';
import { UIFactory } from './UIFactory.ts';
import type { UILayout } from './UILayout.ts';

export type LayoutName = keyof LayoutNodes;

export type LayoutScreen<Name extends LayoutName> = UILayout<LayoutNodes[Name]>;

/** Design pixels per layout unit. Pages and their parts are designed for a width of 1080. */
export const LAYOUT_SCALE = DESIGN_WIDTH / 1080;

const factory = new UIFactory({
  // Screens add their own pieces to the nodes, which must lie on top of what the layout has there.
  sortsChildren: false,
  // Tools find a piece by its name in code, even if designers call it otherwise. That is its id, without the name of its
  // parent and the number that the design tool adds.
  labelOf: ({ id, name = '' }) => id?.replace(/^.*\/|__\d+_\d+$/g, '') ?? name,
});

let layouts: Record<LayoutName, LayoutExport> | null = null;

/** Loads all layouts before the first screen, so that no screen has to wait for one. */
export async function loadLayouts(): Promise<void> {
  layouts = await loadFile('/assets/layouts.json');
}

export function createLayout<Name extends LayoutName>(name: Name): LayoutScreen<Name> {
  if (!layouts) throw new Error(`Layout "${name}" was asked for before loading.`);
  const layout = layouts[name];
  const screen = factory.createScreenSync<LayoutNodes[Name]>(layout);
  fitToGame(screen, layout);
  return screen;
}

// The loaders below replace single layouts by the exports that the server has now.

/** @public */
export const loadMainMenuExport = (): Promise<void> => reloadLayout('main-menu', 'main menu');

/** @public */
export const loadTooltipExport = (): Promise<void> => reloadLayout('tooltip', 'tooltip');

/** @public */
export const loadShopPageExport = (): Promise<void> => reloadLayout('shoppage', 'shop page');

/** @public */
export const loadSettingsDialogLayout = (): Promise<void> => reloadLayout('settings-dialog', 'settings dialog');

/** @public */
export const preloadGetBoosterDialogLayout = (): Promise<void> =>
  reloadLayout('get-booster-dialog', 'get booster dialog');

/** @public */
export async function loadTreasureHuntExports(): Promise<void> {
  await Promise.all([
    reloadLayout('treasure-hunt-event', 'treasure hunt event'),
    reloadLayout('treasure-hunt', 'treasure hunt dialog'),
  ]);
}

/** `label` names the layout in errors. */
async function reloadLayout(name: LayoutName, label: string): Promise<void> {
  if (!layouts) await loadLayouts();
  const path = `/generated-ui/${name}.json`;
  const response = await fetch(path, { cache: 'default' });
  if (!response.ok) throw new Error(`Could not load ${label} Panelith export (${response.status}) at ${path}.`);
  const layout = scopePanelithLayout(normalizeLayoutExport(await response.json()), name);
  await registerPanelithAssets(layout, `${label} Panelith`);
  if (layouts) layouts[name] = layout;
}
