import { Container } from 'pixi.js';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { LayoutName, LayoutScreen } from './Layouts.ts';
import { createLayout } from './Layouts.ts';

/**
 * Asks one thing, on a dim backdrop. It pops in whenever it appears; its owner destroys it, and hides it while another
 * takes its place.
 */
export abstract class LayoutDialog<Name extends LayoutName> extends Container {
  protected readonly screen: LayoutScreen<Name>;

  /** One that takes another's place finds the game dim already, as does the other when it comes back. */
  constructor(name: Name, { isFollowing = false } = {}) {
    super({ label: name, isRenderGroup: true });
    const backdrop = createBackdrop({ label: `${name}-dim` });
    backdrop.on('pointertap', () => this.onBackdropTap());
    const backdropFade = new BackdropFade(backdrop);
    this.screen = createLayout(name);
    // Taps beside its buttons do not reach the backdrop.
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

  /** Beside everything that takes taps itself. */
  protected onBackdropTap(): void {}
}
