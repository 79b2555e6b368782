/*
 * Fades in a dim backdrop when a subclass calls `appear`, and removes it at once on `hide`. The
 * backdrop is the first child, so content that a subclass adds later is drawn above it by default.
 */
import type { ContainerOptions } from 'pixi.js';
import { Container } from 'pixi.js';
import { BACKDROP_ALPHA, BACKDROP_FADE_MS, BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { tapRest } from '../widgets/TapRest.ts';

export interface BackdropOverlayOptions extends Pick<ContainerOptions, 'label' | 'zIndex' | 'isRenderGroup'> {
  fadeMs?: number;
  backdropAlpha?: number;
}

/** Base class of overlays on a dim backdrop. An overlay is created once, and then shown and hidden as needed. */
export abstract class BackdropOverlay extends Container {
  protected readonly backdrop: Container;
  private readonly backdropFade: BackdropFade;

  constructor({ fadeMs = BACKDROP_FADE_MS, backdropAlpha = BACKDROP_ALPHA, ...container }: BackdropOverlayOptions) {
    super({ ...container, visible: false });
    this.backdrop = createBackdrop({ alpha: backdropAlpha });
    this.backdropFade = new BackdropFade(this.backdrop, fadeMs);
    this.addChild(this.backdrop);
    // Attached after the container was created hidden, so construction itself does not call
    // `tapRest.begin`.
    this.on('visibleChanged', tapRest.begin);
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  hide(): void {
    this.visible = false;
    this.backdropFade.stop();
  }

  protected appear(): void {
    // A repeated call while the overlay is visible must not restart the fade.
    if (this.visible) return;
    this.visible = true;
    this.backdropFade.play();
  }
}
