import type { PointData, Text } from 'pixi.js';
import { Container, Rectangle, Sprite } from 'pixi.js';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import { getPicture } from '../../engine/Pictures.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { frameTint, profileAvatarTexture } from '../profile/ProfileCatalog.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import type { CurrencyImpact } from '../widgets/CurrencyImpact.ts';
import { groupCurrencyImpactNodes } from '../widgets/CurrencyImpact.ts';
import { localBoxCenter, unionHitArea } from '../widgets/HitAreas.ts';
import type { BalanceDisplay } from './HomePage.ts';

// Sizes are those of the layout, in which the screen is 1080 wide.
const COINS_MAX_WIDTH = 140;
const ENERGY_MAX_WIDTH = 112;
const TIMER_MAX_WIDTH = 90;

export interface HomeTopPanelOptions {
  totalCurrency: number;
  energy: EnergyView;
  onOpenEnergyPopup: () => void;
  onOpenSettings: () => void;
  onOpenProfile: () => void;
}

/** The top of the home screen: portrait, coins, energy with the time to the next one, settings. */
export class HomeTopPanel extends Container implements BalanceDisplay {
  private readonly screen = createLayout('main-menu');
  private readonly coinsText: Text;
  private readonly energyText: Text;
  private readonly energyInfinityIcon = createEnergyInfinityIcon();
  private readonly energyAddButton: Container;
  private readonly timer: Container;
  private readonly timerText: Text;
  private readonly coinImpact: CurrencyImpact;
  private readonly energyImpact: CurrencyImpact;
  private energyView: EnergyView;
  private shownSecondsLeft = Number.NaN;

  constructor(options: HomeTopPanelOptions) {
    super({ label: 'home-top-panel' });
    const { screen } = this;
    this.addChild(screen);
    this.coinsText = screen.get('coins');
    this.energyText = screen.get('energy');
    this.timerText = screen.get('time-counter');
    this.timer = screen.get('timer');
    this.energyAddButton = screen.get('currency-add-icon');

    this.energyInfinityIcon.position.copyFrom(this.energyText);
    this.energyText.parent?.addChild(this.energyInfinityIcon);
    this.coinImpact = groupForImpact('home-coin-currency-impact', screen.get('coin-bg'), [
      this.coinsText,
      screen.get('currency-coin-icon'),
    ]);
    this.energyImpact = groupForImpact('home-energy-currency-impact', screen.get('energy-bg'), [
      this.energyText,
      screen.get('currency-energy-icon'),
      this.energyAddButton,
      this.energyInfinityIcon,
    ]);

    bindButton(screen.get('player-avatar'), 198, 198, options.onOpenProfile);
    bindButton(screen.get('settings-icon'), 120, 116, options.onOpenSettings);
    bindButton(this.energyAddButton, 64, 64, options.onOpenEnergyPopup);
    const refillArea = [screen.get('energy-bg'), this.energyAddButton, this.timer];
    this.energyAddButton.hitArea = unionHitArea(this.energyAddButton, refillArea, 'Main menu energy refill');

    this.energyView = options.energy;
    this.setCurrency(options.totalCurrency);
    this.setEnergyView(options.energy);
  }

  setCurrency(amount: number): void {
    setTextFittedToWidth(this.coinsText, formatWholeNumber(amount), COINS_MAX_WIDTH);
  }

  setProfileAppearance({ avatarId, frameId }: { avatarId: string; frameId: string }): void {
    replaceSpriteTextureKeepingSize(this.screen.get('avatar-icon'), profileAvatarTexture(avatarId));
    this.screen.get('avatar-frame').tint = frameTint(frameId);
  }

  setEnergyView(view: EnergyView, now = Date.now()): void {
    this.energyView = view;
    this.showEnergy(isInfiniteEnergyActive(view, now));
    this.showTimeLeft(now);
  }

  tick(now: number): void {
    const isInfinite = isInfiniteEnergyActive(this.energyView, now);
    if (isInfinite !== this.energyInfinityIcon.visible) this.showEnergy(isInfinite);
    this.showTimeLeft(now);
  }

  playCurrencyRewardImpact(): void {
    this.coinImpact.play();
  }

  playEnergyRewardImpact(): void {
    this.energyImpact.play();
  }

  getCurrencyIconGlobalCenter(): PointData {
    const { x, y, width, height } = this.screen.get('currency-coin-icon').getBounds();
    return { x: x + width / 2, y: y + height / 2 };
  }

  getEnergyCounterGlobalCenter(): PointData {
    return this.energyText.getGlobalPosition();
  }

  private showEnergy(isInfinite: boolean): void {
    const { count, cap } = this.energyView;
    this.energyInfinityIcon.visible = isInfinite;
    this.energyText.visible = !isInfinite;
    this.energyAddButton.visible = !isInfinite && count < cap;
    setTextFittedToWidth(this.energyText, `${count}/${cap}`, ENERGY_MAX_WIDTH);
  }

  /** To the end of endless energy, or to the next one. */
  private showTimeLeft(now: number): void {
    const { count, cap, nextRegenAt, infiniteEndsAt } = this.energyView;
    const isInfinite = this.energyInfinityIcon.visible;
    this.timer.visible = isInfinite || count < cap;
    const end = isInfinite ? infiniteEndsAt : nextRegenAt;
    const secondsLeft = end === null ? -1 : Math.ceil((end - now) / 1000);
    if (secondsLeft === this.shownSecondsLeft) return;
    this.shownSecondsLeft = secondsLeft;
    const text = end === null ? '--:--' : formatMinutesSeconds(secondsLeft * 1000);
    setTextFittedToWidth(this.timerText, text, TIMER_MAX_WIDTH);
  }
}

function groupForImpact(label: string, background: Container, others: readonly Container[]): CurrencyImpact {
  return groupCurrencyImpactNodes({ label, nodes: [background, ...others], center: localBoxCenter(background) });
}

/** The sign over the energy count while energy is endless. */
const createEnergyInfinityIcon = (): Sprite =>
  new Sprite({
    texture: getPicture('home_currency_infinity_icon'),
    label: 'home-energy-infinity-icon',
    anchor: 0.5,
    scale: 1.75,
    visible: false,
    roundPixels: true,
  });

function bindButton(button: Container, width: number, height: number, onTap: () => void): void {
  button.hitArea = new Rectangle(0, 0, width, height);
  onPress(button, onTap, { peakScale: 1.018, hoverScale: 1.018, center: { x: width / 2, y: height / 2 } });
}
