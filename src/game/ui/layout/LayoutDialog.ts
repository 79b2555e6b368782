import { Container } from 'pixi.js';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import type { LayoutName, LayoutScreen } from './Layouts.ts';
import { createLayout } from './Layouts.ts';

/** Asks one thing, on a dim backdrop. It pops in whenever it appears; its owner destroys it. */
export abstract class LayoutDialog<Name extends LayoutName> extends Container {
  protected readonly screen: LayoutScreen<Name>;
  private readonly backdropFade: BackdropFade;

  /** One that takes another's place finds the game dim already. */
  constructor(name: Name, { isFollowing = false } = {}) {
    super({ label: name, isRenderGroup: true });
    const backdrop = createBackdrop({ label: `${name}-dim` });
    backdrop.on('pointertap', () => this.onBackdropTap());
    this.backdropFade = new BackdropFade(backdrop);
    this.screen = createLayout(name);
    // Taps beside its buttons do not reach the backdrop.
    this.screen.eventMode = 'static';
    this.addChild(backdrop, this.screen);
    this.on('visibleChanged', (isVisible) => (isVisible ? this.popIn() : this.backdropFade.stop()));
    this.popIn();
    if (isFollowing) this.backdropFade.stop();
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  /** Beside everything that takes taps itself. */
  protected onBackdropTap(): void {}

  private popIn(): void {
    this.backdropFade.play();
    this.screen.show();
  }
}
