import fontUrl from '@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf?url';
import { Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_FONT_NAME } from '../../src/game/core/GameConstants.ts';
import { loadPictures } from '../../src/game/engine/pictures/Pictures.ts';
import type { LayoutName } from '../../src/game/ui/layout/Layouts.ts';
import { createLayout, loadLayouts } from '../../src/game/ui/layout/Layouts.ts';
import { createSheetApplication } from './SheetApplication.ts';

/** Browser page of the layout sheet. Shows the layout named in the URL, unchanged by game code. */

const FIELD = 0x94a862;

document.fonts.add(await new FontFace(GAME_FONT_NAME, `url(${fontUrl})`).load());
const app = await createSheetApplication(DESIGN_WIDTH, FIELD);
await Promise.all([loadPictures(), loadLayouts()]);
addEventListener('hashchange', show);
show();

function show(): void {
  const name = location.hash.slice(1);
  const screen = createLayout(name as LayoutName);
  // Parts are created in layout units, so large ones are scaled down to the screen.
  if (screen.width > 2 * DESIGN_WIDTH) screen.scale.set(DESIGN_WIDTH / screen.width);
  const dim = new Graphics().rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill({ color: 0x050403, alpha: 0.8 });
  for (const old of app.stage.removeChildren()) old.destroy({ children: true });
  app.stage.addChild(dim, screen);
  app.render();
  document.body.title = name;
}
