import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { safeArea } from '../../engine/page/SafeAreaTracker.ts';
import { placeDialog } from './DialogPlace.ts';
import type { LayoutExport } from './LayoutExport.ts';
import type { UILayout } from './UILayout.ts';

/** Any layout, whatever nodes it has. */
type FittedScreen = Container & Pick<UILayout, 'content' | 'placesNodes' | 'resize'>;

/**
 * Lays a layout on the phone's screen as its export says, again whenever the safe area changes. A fitted dialog that
 * does not align its nodes keeps clear of notches and system bars as a whole.
 */
export function fitToScreen(screen: FittedScreen, layout: LayoutExport): void {
  const movesAsWhole = layout.kind === 'dialog' && layout.scaleMode === 'fit' && !screen.placesNodes;
  safeArea.follow(screen, (area) => {
    screen.resize(DESIGN_WIDTH, DESIGN_HEIGHT, area);
    if (!movesAsWhole) return;
    const { x, y, scale } = placeDialog(layout, area);
    screen.content.position.set(x, y);
    screen.content.scale.set(scale);
  });
}
