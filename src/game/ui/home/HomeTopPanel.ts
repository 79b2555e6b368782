/*
 * Builds the panel from the `main-menu` layout and looks up its parts by name: the counters go
 * into one, and two others become buttons for the profile and the settings. The portrait and its
 * frame change later through `setProfileAppearance`, which reuses the same sprites.
 */
import { Container } from 'pixi.js';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { frameTint, profileAvatarTexture } from '../profile/ProfileCatalog.ts';
import type { BalanceCountersOptions } from './BalanceCounters.ts';
import { BalanceCounters } from './BalanceCounters.ts';
import { bindButton } from './PressScaleFeedback.ts';

const HOME_TOP_PANEL_HEIGHT = Math.round(320 * LAYOUT_SCALE);

export interface HomeTopPanelOptions extends BalanceCountersOptions {
  /** Not shown. */
  currentLevelNumber?: number;
  onOpenSettings: () => void;
  onOpenProfile: () => void;
}

/** The top of the home screen: the player's portrait, coins, energy, and the settings button. */
export class HomeTopPanel extends Container {
  readonly heightPixels = HOME_TOP_PANEL_HEIGHT;
  readonly balance: BalanceCounters;
  private readonly screen = createLayout('main-menu', LAYOUT_SCALE);

  constructor(options: HomeTopPanelOptions) {
    super({ label: 'home-top-panel' });
    const { screen } = this;
    this.addChild(screen);
    // `addChild` returns the child it was given, so `balance` holds the counters and not the
    // layout's container. The panel's options extend those of the counters and are passed on
    // whole.
    this.balance = screen.get('balance').addChild(new BalanceCounters(options));
    bindButton(screen.get('player-avatar'), 198, 198, options.onOpenProfile);
    bindButton(screen.get('settings-icon'), 120, 116, options.onOpenSettings);
  }

  setProfileAppearance({ avatarId, frameId }: { avatarId: string; frameId: string }): void {
    replaceSpriteTextureKeepingSize(this.screen.get('avatar-icon'), profileAvatarTexture(avatarId));
    // The frame keeps its picture and only changes colour.
    this.screen.get('avatar-frame').tint = frameTint(frameId);
  }
}
