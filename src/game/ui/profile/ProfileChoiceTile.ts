/*
 * Draws one tile and reports taps on it, but decides nothing itself: a tap only calls onPressed,
 * and the owner then marks the chosen tile through setSelected. A new tile starts unselected.
 */
import type { Texture } from 'pixi.js';
import { Container } from 'pixi.js';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';

export interface ProfileChoiceTileOptions {
  label: string;
  portraitTexture: Texture;
  onPressed: () => void;
}

/** A portrait or a frame that the player can choose for their profile. */
export class ProfileChoiceTile extends Container {
  private readonly screen = createLayout('profile-choice');

  constructor({ label, portraitTexture, onPressed }: ProfileChoiceTileOptions) {
    super({ label });
    this.addChild(this.screen);
    this.setPortraitTexture(portraitTexture);
    this.setSelected(false);
    onPress(this, onPressed, { peakScale: 1.04 });
  }

  /**
   * A tint multiplies the picture's colors, so 0xffffff leaves them unchanged. Frame tiles use
   * that for the portrait and put the frame's color on the background.
   */
  setAppearance(portraitTint: number, backgroundTint: number): void {
    this.screen.get('portrait').tint = portraitTint;
    this.screen.get('background').tint = backgroundTint;
  }

  setPortraitTexture(texture: Texture): void {
    replaceSpriteTextureKeepingSize(this.screen.get('portrait'), texture);
  }

  setSelected(isSelected: boolean): void {
    this.screen.get('selected').visible = isSelected;
  }
}
