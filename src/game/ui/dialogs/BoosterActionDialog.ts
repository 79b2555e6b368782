import type { PointData } from 'pixi.js';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import type { Motion } from '../motion/MotionClock.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';

// Sizes are in layout units, in which the screen is 1080 wide.
const TITLE_MAX_WIDTH = 478;
const NAME_MAX_WIDTH = 560;
const INFO_MAX_WIDTH = 810;
const PRICE_MAX_WIDTH = 155;
const COINS_MAX_WIDTH = 160;
const COIN_GAP = 14;

export interface BoosterSale {
  /** In coins. */
  price: number;
  getCurrency: () => number;
  /** Called if the player cannot pay. The dialog stays open, because he may come back with more coins. */
  onInsufficientCurrency: () => void;
  onClose: () => void;
}

export interface BoosterActionDialogOptions {
  title: string;
  actionLabel: string;
  icon: PictureName;
  name: string;
  description: string;
  /** True if the dialog replaces another one, so that the backdrop is dim already. */
  isFollowing?: boolean;
  /** Whether the booster is unlimited for some time. */
  infinityOverlay?: boolean;
  /** Without a sale, the booster is a gift: the player gets it even if he closes the dialog. */
  sale?: BoosterSale;
  /** Called at most once, with the position of the booster's icon. */
  onAction: (sourceGlobal: PointData) => void;
}

/** Sells or gives one kind of booster. */
export class BoosterActionDialog extends LayoutDialog<'get-booster-dialog'> implements Motion {
  private isDone = false;
  private shownCurrency = Number.NaN;

  constructor(private readonly options: BoosterActionDialogOptions) {
    super('get-booster-dialog', options);
    const { screen } = this;
    const { title, actionLabel, icon, name, description, infinityOverlay = false, sale } = options;
    setTextFittedToWidth(screen.get('title'), title, TITLE_MAX_WIDTH);
    setTextFittedToWidth(screen.get('booster-name'), name, NAME_MAX_WIDTH);
    setTextFittedToWidth(screen.get('booster-info'), description, INFO_MAX_WIDTH);
    screen.get('action').text = actionLabel;
    replaceSpriteTextureKeepingSize(screen.get('booster-icon'), getPicture(icon));
    screen.get('endless').visible = infinityOverlay;
    this.showPrice(sale?.price);
    onPress(screen.get('green-button'), () => this.tryTakeAction());
    onClosePress(screen.get('close-button'), () => this.leave());
    MotionClock.join(this, this);
  }

  /** Keeps the balance up to date, because the player can buy coins while the dialog is open. */
  update(): boolean {
    const { sale } = this.options;
    if (this.destroyed || !sale) return true;
    const currency = sale.getCurrency();
    if (currency === this.shownCurrency) return false;
    this.shownCurrency = currency;
    setTextFittedToWidth(this.screen.get('coins'), formatWholeNumber(currency), COINS_MAX_WIDTH);
    return false;
  }

  protected override onBackdropTap(): void {
    playClick();
    this.leave();
  }

  private leave(): void {
    const { sale } = this.options;
    if (sale) sale.onClose();
    else this.tryTakeAction();
  }

  private tryTakeAction(): void {
    const { sale, onAction } = this.options;
    if (this.isDone) return;
    if (sale && sale.getCurrency() < sale.price) {
      sale.onInsufficientCurrency();
      return;
    }
    this.isDone = true;
    onAction(getGlobalCenter(this.screen.get('booster-icon')));
    sale?.onClose();
  }

  private showPrice(price: number | undefined): void {
    const { screen } = this;
    const [coin, number, action] = [screen.get('coin-icon'), screen.get('price'), screen.get('action')];
    if (price === undefined) {
      for (const piece of [screen.get('balance'), coin, number]) piece.visible = false;
      action.y = (action.y + number.y) / 2;
      return;
    }
    setTextFittedToWidth(number, formatWholeNumber(price), PRICE_MAX_WIDTH);
    const middle = action.x;
    const width = coin.width + COIN_GAP + number.width;
    coin.x = middle - width / 2;
    number.x = middle + width / 2 - number.width / 2;
  }
}
