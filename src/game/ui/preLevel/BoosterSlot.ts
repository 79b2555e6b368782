import type { Container } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { formatRemainingTime } from '../../systems/InfiniteBoosters.ts';
import type { BoosterStock, ChoosableBoosterId } from '../../systems/OuterBoosterChoice.ts';
import { featureUnlockLevelLabel } from '../../systems/PreLevelFeatureUnlocks.ts';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createInfinityGlyph } from '../widgets/InfinityGlyph.ts';
import { tapRest } from '../widgets/TapRest.ts';

const COUNT_MAX_WIDTH = 37;
const TIME_MAX_WIDTH = 104;
const LOCKED_ALPHA = 0.45;
const INFINITY_SIGN = { width: 44, strokeWidth: 6, outlineColor: 0x3b2216, outlineWidth: 12 };

export interface BoosterSlotOptions {
  id: ChoosableBoosterId;
  stock: BoosterStock;
  /** Shown in place of the count when the player has none. */
  noneLabel?: string;
  /** Called after a tap that selected or deselected the booster. An infinite booster always stays selected. */
  onSwitched?: () => void;
  onNoneLeft: () => void;
  onLocked?: () => void;
}

/** Lets the player select one kind of booster for the next run. */
export class BoosterSlot {
  isChosen = false;
  private readonly screen = createLayout('booster-slot');
  private isInfinite = false;
  /** The number shown last: the seconds left of an infinite booster, or the count of any other. */
  private shownNumber = Number.NaN;

  constructor(
    readonly place: Container,
    private readonly options: BoosterSlotOptions,
  ) {
    const { screen } = this;
    const { id } = options;
    replaceSpriteTextureKeepingSize(screen.get('booster'), getPicture(BOOSTERS[id].icon));
    screen.get('unlock-level').text = featureUnlockLevelLabel(`${id}Booster`);
    screen.get('infinity').addChild(createInfinityGlyph(INFINITY_SIGN));
    place.addChild(screen);
    this.update();
    onPress(place, () => this.press());
  }

  /** Called every frame, because the player can buy boosters, and infinite ones can end, while the slot is shown. */
  update(): void {
    const { isUnlocked, count, shownCount = count, infiniteMs } = this.options.stock;
    const isInfinite = isUnlocked && infiniteMs > 0;
    if (isInfinite !== this.isInfinite) {
      this.isInfinite = isInfinite;
      this.isChosen = isInfinite;
      this.shownNumber = Number.NaN;
    }
    if (!isInfinite && (!isUnlocked || count <= 0)) this.isChosen = false;
    this.showState(isUnlocked);
    this.showNumber(isInfinite ? Math.ceil(infiniteMs / 1000) : shownCount);
  }

  /** Whether the player has the booster, so that a tap can select it. */
  get isOffered(): boolean {
    const { isUnlocked, count } = this.options.stock;
    return this.isInfinite || (isUnlocked && count > 0);
  }

  /** Deselects the booster for the next run, unless it is infinite. */
  reset(): void {
    this.isChosen = this.isInfinite;
    this.update();
  }

  private press(): void {
    const { stock, onSwitched, onNoneLeft, onLocked } = this.options;
    if (this.isOffered) {
      this.isChosen = this.isInfinite || !this.isChosen;
      this.update();
      tapRest.beginOn(this.place);
      onSwitched?.();
    } else if (stock.isUnlocked) onNoneLeft();
    else onLocked?.();
  }

  private showState(isUnlocked: boolean): void {
    const { screen, isChosen, isInfinite } = this;
    screen.get('lock').visible = !isUnlocked;
    screen.get('booster').alpha = isUnlocked ? 1 : LOCKED_ALPHA;
    screen.get('endless').visible = isInfinite;
    screen.get('stock').visible = isUnlocked && !isInfinite;
    screen.get('selection').visible = isChosen;
    screen.get('checkmark').visible = isChosen;
  }

  private showNumber(number: number): void {
    if (number === this.shownNumber) return;
    this.shownNumber = number;
    const { screen } = this;
    const { noneLabel = '0' } = this.options;
    if (this.isInfinite)
      setTextFittedToWidth(screen.get('time-left'), formatRemainingTime(number * 1000), TIME_MAX_WIDTH);
    else setTextFittedToWidth(screen.get('count'), number > 0 ? String(number) : noneLabel, COUNT_MAX_WIDTH);
  }
}
