import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import { safeArea } from '../../engine/SafeAreaTracker.ts';
import { placeDialog } from './DialogPlace.ts';
import type { LayoutExport } from './LayoutExport.ts';
import type { UILayout } from './UILayout.ts';

/** Any layout, whatever nodes it has. */
type FittedScreen = Container & Pick<UILayout, 'content' | 'placesNodes' | 'resize'>;

/**
 * Gives a built layout its size and place in the game. A component keeps its size, and a screen fills the width. A
 * dialog is centred, and keeps clear of notches and system bars as long as it lives.
 */
export function fitToGame(screen: FittedScreen, layout: LayoutExport): void {
  const { width, height } = layout.designSize;
  if (layout.kind === 'component') screen.resize(width, height);
  else if (layout.kind === 'dialog') safeArea.follow(screen, (area) => fitDialog(screen, layout, area));
  else screen.resize(DESIGN_WIDTH, (DESIGN_WIDTH / width) * height);
}

function fitDialog(screen: FittedScreen, layout: LayoutExport, area: Readonly<SafeAreaRect>): void {
  screen.resize(DESIGN_WIDTH, DESIGN_HEIGHT, area);
  // A dialog that aligns its nodes keeps clear on its own.
  if (screen.placesNodes) return;
  const { x, y, scale } = placeDialog(layout, area);
  screen.content.position.set(x, y);
  screen.content.scale.set(scale);
}
