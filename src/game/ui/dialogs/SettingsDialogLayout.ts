import type { Text, Texture } from 'pixi.js';
import { Cache } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { requireFound } from '../layout/NodeLookup.ts';
import { createPreloadedLayout, preloadLayoutExport } from '../layout/PreloadedExports.ts';
import type { UILayout } from '../layout/UILayout.ts';
import { createGameText } from '../widgets/GameText.ts';

// What the parts of the settings dialog share. Sizes are those of its layout, in which the screen is 1080 wide.

const NAME = 'settings-dialog';

export const loadSettingsDialogLayout = () => preloadLayoutExport({ name: NAME, label: 'settings dialog' });

export function createSettingsDialogScreen(): UILayout {
  const screen = createPreloadedLayout(NAME, 'Settings dialog Panelith assets were requested before loading.');
  screen.resize(DESIGN_WIDTH, DESIGN_HEIGHT);
  return screen;
}

/** A picture that comes with the layout, by its id there. */
export function requireSettingsDialogTexture(assetId: string): Texture {
  const key = `${NAME}:${assetId}`;
  return requireFound<Texture>(Cache.get(key), `Settings dialog Panelith texture missing: ${key}.`);
}

/** Placed by the middle of its left edge, unless told otherwise. */
export function createSettingsDialogText(text: string, size: number, fill: number, anchorX = 0): Text {
  return createGameText(text, { size, fill, anchor: { x: anchorX, y: 0.5 } });
}

/** Long ids keep their two ends. */
export function abbreviateIdentifier(id: string): string {
  return id.length > 24 ? `${id.slice(0, 12)}...${id.slice(-8)}` : id;
}
