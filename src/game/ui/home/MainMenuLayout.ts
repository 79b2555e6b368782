import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { createPreloadedLayout, preloadLayoutExport } from '../layout/PreloadedExports.ts';
import type { UILayout } from '../layout/UILayout.ts';

// The strip with the player's balances: the home screen shows all of it, the shop its own copy of the balances.

const NAME = 'main-menu';
const HEIGHT = (DESIGN_WIDTH / 1080) * 2400;

export const loadMainMenuExport = () => preloadLayoutExport({ name: NAME, label: 'main menu' });

/** As wide as the screen; the caller owns it. */
export function createMainMenuLayout(): UILayout {
  const layout = createPreloadedLayout(NAME, 'Main menu Panelith assets were requested before loading.');
  layout.resize(DESIGN_WIDTH, HEIGHT);
  return layout;
}
