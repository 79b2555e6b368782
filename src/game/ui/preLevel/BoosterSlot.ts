import type { Container } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { formatRemainingTime } from '../../systems/InfiniteBoosters.ts';
import type { BoosterStock, ChoosableBoosterId } from '../../systems/OuterBoosterChoice.ts';
import { featureUnlockLevelLabel } from '../../systems/PreLevelFeatureUnlocks.ts';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';

const COUNT_MAX_WIDTH = 42;
const TIME_MAX_WIDTH = 104;
const LOCKED_ALPHA = 0.45;

export interface BoosterSlotOptions {
  id: ChoosableBoosterId;
  stock: BoosterStock;
  /** It was switched on or off, or stays on because it is endless. */
  onSwitched?: () => void;
  onNoneLeft: () => void;
  onLocked?: () => void;
}

/** Offers one kind of booster for the next run. A tap takes it along, or leaves it at home again. */
export class BoosterSlot {
  isChosen = false;
  private readonly screen = createLayout('booster-slot');
  private isEndless = false;
  /** Seconds or boosters: the last that was written. */
  private shownNumber = Number.NaN;

  constructor(
    readonly place: Container,
    private readonly options: BoosterSlotOptions,
  ) {
    const { screen } = this;
    const { id } = options;
    replaceSpriteTextureKeepingSize(screen.get('booster'), getPicture(BOOSTERS[id].icon));
    screen.get('unlock-level').text = featureUnlockLevelLabel(`${id}Booster`);
    place.addChild(screen);
    this.update();
    onPress(place, () => this.press());
  }

  /** Each frame: boosters may be bought, and endless ones run out, while the slot is shown. */
  update(): void {
    const { isUnlocked, count, shownCount = count, endlessMs } = this.options.stock;
    const isEndless = isUnlocked && endlessMs > 0;
    if (isEndless !== this.isEndless) {
      this.isEndless = isEndless;
      this.isChosen = isEndless;
      this.shownNumber = Number.NaN;
    }
    if (!isEndless && (!isUnlocked || count <= 0)) this.isChosen = false;
    this.showState(isUnlocked);
    this.showNumber(isEndless ? Math.ceil(endlessMs / 1000) : shownCount);
  }

  /** Whether a tap would take it along. */
  get isOffered(): boolean {
    const { isUnlocked, count } = this.options.stock;
    return this.isEndless || (isUnlocked && count > 0);
  }

  /** As after a failed run, when the next choice begins anew. */
  reset(): void {
    this.isChosen = this.isEndless;
    this.update();
  }

  private press(): void {
    const { stock, onSwitched, onNoneLeft, onLocked } = this.options;
    if (this.isOffered) {
      this.isChosen = this.isEndless || !this.isChosen;
      this.update();
      onSwitched?.();
    } else if (stock.isUnlocked) onNoneLeft();
    else onLocked?.();
  }

  private showState(isUnlocked: boolean): void {
    const { screen, isChosen, isEndless } = this;
    screen.get('lock').visible = !isUnlocked;
    screen.get('booster').alpha = isUnlocked ? 1 : LOCKED_ALPHA;
    screen.get('endless').visible = isEndless;
    screen.get('stock').visible = isUnlocked && !isEndless;
    screen.get('selection').visible = isChosen;
    screen.get('checkmark').visible = isChosen;
  }

  private showNumber(number: number): void {
    if (number === this.shownNumber) return;
    this.shownNumber = number;
    const { screen } = this;
    if (this.isEndless)
      setTextFittedToWidth(screen.get('time-left'), formatRemainingTime(number * 1000), TIME_MAX_WIDTH);
    // "+" stands for "get some".
    else setTextFittedToWidth(screen.get('count'), number > 0 ? String(number) : '+', COUNT_MAX_WIDTH);
  }
}
