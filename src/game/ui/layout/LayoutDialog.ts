import { Container } from 'pixi.js';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { LayoutName, LayoutScreen } from './Layouts.ts';
import { createLayout } from './Layouts.ts';

/**
 * Base class of dialogs on a dim backdrop. A dialog pops in whenever it becomes visible. Its owner hides it while
 * another dialog replaces it, and destroys it at the end.
 */
export abstract class LayoutDialog<Name extends LayoutName> extends Container {
  protected readonly screen: LayoutScreen<Name>;

  /** With `isFollowing`, the dialog replaces another one. The game is dim already, so the backdrop does not fade in. */
  constructor(name: Name, { isFollowing = false } = {}) {
    super({ label: name, isRenderGroup: true });
    const backdrop = createBackdrop({ label: `${name}-dim` });
    backdrop.on('pointertap', () => this.onBackdropTap());
    const backdropFade = new BackdropFade(backdrop);
    this.screen = createLayout(name);
    // Taps on the dialog must not reach the backdrop, even beside its buttons.
    this.screen.eventMode = 'static';
    this.addChild(backdrop, this.screen);
    this.on('visibleChanged', (isVisible) => (isVisible ? this.screen.show() : backdropFade.stop()));
    this.on('visibleChanged', tapRest.begin);
    this.screen.show();
    if (!isFollowing) backdropFade.play();
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  /** Called when the player taps outside the dialog. */
  protected onBackdropTap(): void {}
}
