import fontUrl from '@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf?url';
import { Application, Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_FONT_NAME } from '../../src/game/core/GameConstants.ts';
import type { LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { loadPanelithScreen } from '../../src/game/ui/layout/PanelithScreenLoader.ts';
import type { UILayout } from '../../src/game/ui/layout/UILayout.ts';

/** The page side of the layout sheet: shows the screen whose name stands in the address, before any code touches it. */

const FIELD = 0x94a862;
/** Panels and pages are drawn a little larger than dialogs: to the width of the phone. */
const PAGE_HEIGHT = (DESIGN_WIDTH * 2400) / 1080;

document.fonts.add(await new FontFace(GAME_FONT_NAME, `url(${fontUrl})`).load());
const app = new Application();
await app.init({
  width: DESIGN_WIDTH,
  height: DESIGN_HEIGHT,
  background: FIELD,
  antialias: true,
  resolution: devicePixelRatio,
  autoDensity: true,
  autoStart: false,
  preserveDrawingBuffer: true,
});
document.body.append(app.canvas);
addEventListener('hashchange', show);
await show();

async function show(): Promise<void> {
  const name = location.hash.slice(1);
  const { exportData, screen } = await loadPanelithScreen(name);
  const isDialog = exportData.kind === 'dialog';
  if (!isDialog) screen.resize(DESIGN_WIDTH, PAGE_HEIGHT);
  centreTexts(screen, exportData.children);
  const dim = new Graphics()
    .rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT)
    .fill({ color: 0x050403, alpha: isDialog ? 0.8 : 0 });
  for (const old of app.stage.removeChildren()) old.destroy({ children: true });
  app.stage.addChild(new Container({ children: [dim, screen] }));
  app.render();
  document.body.title = name;
}

/** Texts that are exported from their corner are centred in their boxes by the code that fills them. */
function centreTexts(screen: UILayout, nodes: readonly LayoutNode[]): void {
  for (const { id, type, anchor, style, width, height, children = [] } of nodes) {
    const text = screen.getText(id);
    if (text && type === 'text' && !anchor && style?.align === 'center') {
      text.anchor.set(0.5);
      text.position.set(text.x + width / 2, text.y + height / 2);
    }
    centreTexts(screen, children);
  }
}
