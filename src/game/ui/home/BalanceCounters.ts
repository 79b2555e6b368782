/*
 * Fills the nodes of the `balance` layout with the coin amount, the energy count and a countdown.
 * New data comes in through `setCurrency` and `setEnergyView`, while `tick` moves the countdown on
 * and notices when unlimited energy starts or ends. Both energy paths work from the stored
 * `energyView`. The visibility of the infinity icon also records which mode is on show, so
 * `showEnergy` has to run before `showTimeLeft` when the mode changes.
 */
import type { PointData, Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { createLayout } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import type { CurrencyImpact } from '../widgets/CurrencyImpact.ts';
import { groupCurrencyImpactNodes } from '../widgets/CurrencyImpact.ts';
import { getGlobalCenter, localBoxCenter, unionHitArea } from '../widgets/HitAreas.ts';
import { createEnergyInfinityIcon } from '../widgets/UiTextures.ts';
import type { BalanceDisplay, HomePageOptions } from './HomePage.ts';
import { bindButton } from './PressScaleFeedback.ts';

// Sizes are in layout units, in which the screen is 1080 wide.
const COINS_MAX_WIDTH = 140;
const ENERGY_MAX_WIDTH = 112;
const TIMER_MAX_WIDTH = 90;
const ADD_BUTTON_SIZE = 64;

export type BalanceCountersOptions = Pick<HomePageOptions, 'totalCurrency' | 'energy' | 'onOpenEnergyPopup'>;

/** Shows coins, energy, and the time to the next heart. While hearts are missing, a tap opens the energy popup. */
export class BalanceCounters extends Container implements BalanceDisplay {
  private readonly screen = this.addChild(createLayout('balance'));
  private readonly energyText: Text;
  private readonly energyInfinityIcon = createEnergyInfinityIcon('home-energy-infinity-icon');
  private readonly energyAddButton: Container;
  private readonly coinImpact: CurrencyImpact;
  private readonly energyImpact: CurrencyImpact;
  private energyView: EnergyView;
  /**
   * NaN equals no number, not even itself, so the first call of `showTimeLeft` gets past the
   * comparison and writes the text.
   */
  private shownSecondsLeft = Number.NaN;

  constructor({ totalCurrency, energy, onOpenEnergyPopup }: BalanceCountersOptions) {
    super({ label: 'balance-counters' });
    const { screen } = this;
    this.energyText = screen.get('energy');
    this.energyAddButton = screen.get('currency-add-icon');

    // The icon takes the place of the count, so it gets the same position and the same parent, in
    // whose coordinates that position is valid.
    this.energyInfinityIcon.position.copyFrom(this.energyText);
    this.energyText.parent?.addChild(this.energyInfinityIcon);
    this.coinImpact = groupForImpact('coin-currency-impact', screen.get('coin-bg'), [
      screen.get('coins'),
      screen.get('currency-coin-icon'),
    ]);
    this.energyImpact = groupForImpact('energy-currency-impact', screen.get('energy-bg'), [
      this.energyText,
      screen.get('currency-energy-icon'),
      this.energyAddButton,
      this.energyInfinityIcon,
    ]);

    bindButton(this.energyAddButton, ADD_BUTTON_SIZE, ADD_BUTTON_SIZE, onOpenEnergyPopup);
    const refillArea = [screen.get('energy-bg'), this.energyAddButton, screen.get('timer')];
    // The button reacts to taps on the energy background and the timer too. Pixi sends no events
    // to an invisible container, so this whole area goes dead while `showEnergy` hides the button.
    // The assignment comes after `bindButton` so that the larger area is the one that stays.
    this.energyAddButton.hitArea = unionHitArea(this.energyAddButton, refillArea, 'Energy refill');

    // `setEnergyView` stores the view as well, but TypeScript accepts the field as initialised
    // only if the constructor assigns it directly.
    this.energyView = energy;
    this.setCurrency(totalCurrency);
    this.setEnergyView(energy);
  }

  setCurrency(amount: number): void {
    setTextFittedToWidth(this.screen.get('coins'), formatWholeNumber(amount), COINS_MAX_WIDTH);
  }

  setEnergyView(view: EnergyView, now = Date.now()): void {
    this.energyView = view;
    this.showEnergy(isInfiniteEnergyActive(view, now));
    this.showTimeLeft(now);
  }

  tick(now: number): void {
    const isInfinite = isInfiniteEnergyActive(this.energyView, now);
    // The count changes only with a new view, so between views the energy nodes need an update
    // only when unlimited energy starts or runs out.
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
    return getGlobalCenter(this.screen.get('currency-coin-icon'));
  }

  getEnergyCounterGlobalCenter(): PointData {
    // The origin of the text does not depend on how long the text is, and the infinity icon was
    // placed on the same point.
    return this.energyText.getGlobalPosition();
  }

  private showEnergy(isInfinite: boolean): void {
    const { count, cap } = this.energyView;
    this.energyInfinityIcon.visible = isInfinite;
    this.energyText.visible = !isInfinite;
    this.energyAddButton.visible = !isInfinite && count < cap;
    // The text is also written while it is hidden, so the right count is there when unlimited
    // energy ends. With 3 of 5 hearts it reads `3/5`, and the add button is visible.
    setTextFittedToWidth(this.energyText, `${count}/${cap}`, ENERGY_MAX_WIDTH);
  }

  private showTimeLeft(now: number): void {
    const { count, cap, nextRegenAt, infiniteEndsAt } = this.energyView;
    const isInfinite = this.energyInfinityIcon.visible;
    this.screen.get('timer').visible = isInfinite || count < cap;
    const end = isInfinite ? infiniteEndsAt : nextRegenAt;
    // Rounding up keeps a started second on display: 61,500 ms left give 62, and the formatter
    // gets 62,000. The text is fitted again only when this number changes, not on each tick.
    const secondsLeft = end === null ? -1 : Math.ceil((end - now) / 1000);
    if (secondsLeft === this.shownSecondsLeft) return;
    this.shownSecondsLeft = secondsLeft;
    const text = end === null ? '--:--' : formatMinutesSeconds(secondsLeft * 1000);
    setTextFittedToWidth(this.screen.get('time-counter'), text, TIMER_MAX_WIDTH);
  }
}

function groupForImpact(label: string, background: Container, others: readonly Container[]): CurrencyImpact {
  return groupCurrencyImpactNodes({ label, nodes: [background, ...others], center: localBoxCenter(background) });
}
