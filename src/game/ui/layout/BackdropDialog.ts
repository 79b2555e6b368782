import { Container } from 'pixi.js';
import { BACKDROP_ALPHA, BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { LayoutName, LayoutScreen } from './Layouts.ts';
import { createLayout } from './Layouts.ts';

export interface BackdropDialogOptions {
  /** True if the dialog replaces another one. The game is dim already, so the backdrop does not fade in. */
  isFollowing?: boolean;
  backdropAlpha?: number;
}

/**
 * Base class of dialogs on a dim backdrop. A dialog pops in whenever it becomes visible. Its owner hides it while
 * another dialog replaces it, and destroys it at the end.
 */
export abstract class BackdropDialog<Name extends LayoutName> extends Container {
  protected readonly screen: LayoutScreen<Name>;
  protected readonly backdrop: Container;
  private readonly backdropFade: BackdropFade;

  constructor(name: Name, { isFollowing = false, backdropAlpha = BACKDROP_ALPHA }: BackdropDialogOptions = {}) {
    super({ label: name, isRenderGroup: true });
    this.backdrop = createBackdrop({ label: `${name}-dim`, alpha: backdropAlpha });
    this.backdropFade = new BackdropFade(this.backdrop);
    this.screen = createLayout(name);
    // Taps on the dialog must not reach the backdrop, even beside its buttons.
    this.screen.eventMode = 'static';
    this.addChild(this.backdrop, this.screen);
    this.on('visibleChanged', (isVisible) => (isVisible ? this.screen.show() : this.backdropFade.stop()));
    this.on('visibleChanged', tapRest.begin);
    this.screen.show();
    if (!isFollowing) this.backdropFade.play();
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  /** Shows a hidden dialog. If it is visible already, it pops in again. */
  open(): void {
    if (this.visible) this.screen.show();
    this.visible = true;
    this.backdropFade.play();
  }

  /** Hides the dialog. */
  close(): void {
    this.visible = false;
  }
}
