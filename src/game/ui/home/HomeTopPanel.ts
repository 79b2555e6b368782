import { Container, Rectangle } from 'pixi.js';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { frameTint, profileAvatarTexture } from '../profile/ProfileCatalog.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import type { BalanceCountersOptions } from './BalanceCounters.ts';
import { BalanceCounters } from './BalanceCounters.ts';

export interface HomeTopPanelOptions extends BalanceCountersOptions {
  onOpenSettings: () => void;
  onOpenProfile: () => void;
}

/** The top of the home screen: the player's portrait, coins, energy, and the settings button. */
export class HomeTopPanel extends Container {
  readonly balance: BalanceCounters;
  private readonly screen = createLayout('main-menu');

  constructor(options: HomeTopPanelOptions) {
    super({ label: 'home-top-panel' });
    const { screen } = this;
    this.addChild(screen);
    this.balance = screen.get('balance').addChild(new BalanceCounters(options));
    bindButton(screen.get('player-avatar'), 198, 198, options.onOpenProfile);
    bindButton(screen.get('settings-icon'), 120, 116, options.onOpenSettings);
  }

  setProfileAppearance({ avatarId, frameId }: { avatarId: string; frameId: string }): void {
    replaceSpriteTextureKeepingSize(this.screen.get('avatar-icon'), profileAvatarTexture(avatarId));
    this.screen.get('avatar-frame').tint = frameTint(frameId);
  }
}

function bindButton(button: Container, width: number, height: number, onTap: () => void): void {
  button.hitArea = new Rectangle(0, 0, width, height);
  onPress(button, onTap, { peakScale: 1.018, hoverScale: 1.018, center: { x: width / 2, y: height / 2 } });
}
