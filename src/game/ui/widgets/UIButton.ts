import type { FederatedPointerEvent } from 'pixi.js';
import { Container, Rectangle } from 'pixi.js';

/** A button of a layout. It dims under the pointer and can be disabled. */
export class UIButton extends Container {
  enabled = true;
  idleAlpha = 1;
  hoverAlpha = 0.92;
  pressedAlpha = 0.82;

  constructor() {
    super({ eventMode: 'static', cursor: 'pointer' });
    this.on('pointerover', () => this.showAlpha(this.hoverAlpha));
    this.on('pointerdown', () => this.showAlpha(this.pressedAlpha));
    this.on('pointerup', () => this.showAlpha(this.hoverAlpha));
    this.on('pointerout', () => this.showAlpha(this.idleAlpha));
    this.on('pointerupoutside', () => this.showAlpha(this.idleAlpha));
  }

  /** Adds a listener, without replacing earlier ones. Listeners are not called while the button is disabled. */
  onClick(handler: (event: FederatedPointerEvent) => void): void {
    this.on('pointertap', (event) => {
      if (this.enabled) handler(event);
    });
  }

  setEnabled(enabled: boolean): void {
    this.enabled = enabled;
    this.eventMode = enabled ? 'static' : 'none';
    this.cursor = enabled ? 'pointer' : 'default';
    this.alpha = this.idleAlpha;
  }

  setHitArea(x: number, y: number, width: number, height: number): void {
    this.hitArea = new Rectangle(x, y, width, height);
  }

  private showAlpha(alpha: number): void {
    this.alpha = this.enabled ? alpha : this.idleAlpha;
  }
}
