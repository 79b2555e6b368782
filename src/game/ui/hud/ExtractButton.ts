/*
 * Draws a labelled button that reports taps and can flash for a moment. `flashInvalid` only starts
 * a countdown, and `update` turns the time left into a colour, so the flash needs regular updates
 * to appear and to end.
 */
import { Graphics } from 'pixi.js';
import { lerpColor } from '../../core/Colors.ts';
import { DESIGN_WIDTH, GAME_COLORS } from '../../core/GameConstants.ts';
import { HudButton } from './HudButton.ts';
import { createHudText } from './HudDrawing.ts';
import { HUD_COLORS } from './HudLayout.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

const FLASH_SECONDS = 0.35;
const FLASH_COLOR = 0xff5050;

/** Lets the player place the mobile gate. Flashes red where there is no room for it. */
export class ExtractButton extends HudButton {
  private readonly panel: Graphics;
  /**
   * Time left of the flash. At 0 the panel has its normal colour and `update` has nothing to do.
   */
  private flashSeconds = 0;

  constructor(onTap: () => void) {
    super('extract-button', getGameplayHudTuning().extractButton, onTap);
    const { width, height, radius, fontSize } = getGameplayHudTuning().extractButton;
    // The panel is white, so its tint can change the colour without redrawing it.
    this.panel = new Graphics()
      .roundRect(0, 0, width, height, radius)
      .fill(0xffffff)
      .stroke({ color: HUD_COLORS.black, width: 4 });
    this.panel.tint = GAME_COLORS.success;
    const label = createHudText('Extract', fontSize);
    label.position.set(width / 2, height / 2);
    this.addChild(this.panel, label);
    this.place(0);
  }

  place(bottomInset: number): void {
    const { width, y } = getGameplayHudTuning().extractButton;
    // Centred across the design width, and raised by the inset.
    this.position.set((DESIGN_WIDTH - width) / 2, y - bottomInset);
  }

  flashInvalid(): void {
    this.flashSeconds = FLASH_SECONDS;
  }

  update(dt: number): void {
    if (this.flashSeconds === 0) return;
    this.flashSeconds = Math.max(0, this.flashSeconds - dt);
    // Red is strongest at the start and fades: with 0.175 of 0.35 seconds left, the colour is
    // halfway. At 0 it is the normal colour again, so the early return above leaves no red behind.
    this.panel.tint = lerpColor(GAME_COLORS.success, FLASH_COLOR, this.flashSeconds / FLASH_SECONDS);
  }
}
