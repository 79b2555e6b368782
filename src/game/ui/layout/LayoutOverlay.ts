/*
 * Keeps a hidden container with a dim backdrop that subclasses show through `appear`. Showing
 * starts the backdrop's fade and hiding stops it, while every change of visibility also calls
 * `tapRest.begin`.
 */
import { Container } from 'pixi.js';
import { BACKDROP_FADE_MS, BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { tapRest } from '../widgets/TapRest.ts';

export interface LayoutOverlayOptions {
  label: string;
  zIndex: number;
  fadeMs?: number;
}

/** Lies ready over the game, on a dim backdrop, to be shown and hidden. */
export abstract class LayoutOverlay extends Container {
  private readonly backdropFade: BackdropFade;

  constructor({ label, zIndex, fadeMs = BACKDROP_FADE_MS }: LayoutOverlayOptions) {
    super({ label, zIndex, visible: false });
    const backdrop = createBackdrop();
    backdrop.on('pointertap', () => this.onBackdropTap());
    this.backdropFade = new BackdropFade(backdrop, fadeMs);
    // Added first, so that whatever a subclass adds lies in front of it.
    this.addChild(backdrop);
    this.on('visibleChanged', tapRest.begin);
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  hide(): void {
    this.visible = false;
    this.backdropFade.stop();
  }

  /** Beside everything that takes taps itself. */
  protected onBackdropTap(): void {}

  protected appear(): void {
    // A repeated call must not start the fade again.
    if (this.visible) return;
    this.visible = true;
    this.backdropFade.play();
  }
}
