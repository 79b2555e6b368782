import type { Container, PointData } from 'pixi.js';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { getBoosterShopEntry } from '../../systems/BoosterShop.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { fitTextWithin, setTextFittedToWidth } from '../layout/TextFit.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import { createInfinityGlyph } from '../widgets/InfinityGlyph.ts';

// Sizes are in layout units, in which the screen is 1080 wide.
const TITLE_MAX_WIDTH = 478;
const NAME_MAX_WIDTH = 560;
const DESCRIPTION_WRAP_WIDTH = 888;
const DESCRIPTION_BOX = { width: 810, height: 132 };
const PRICE_MAX_WIDTH = 155;
const COINS_MAX_WIDTH = 160;
const COIN_GAP = 14;
const INFINITY_SIGN = { width: 112, strokeWidth: 10, outlineColor: 0x3b2216, outlineWidth: 22 };

/** What a tap does: it closes the dialog, or takes the action as the action button would. */
type TapBehavior = 'close' | 'action';

export interface BoosterActionDialogOptions {
  /** The booster whose name, description and icon are shown, unless an override replaces them. */
  boosterId: BoosterId;
  title: string;
  actionLabel: string;
  /** Number of boosters, shown after the name. */
  quantity?: number;
  /** In coins. A price requires `getCurrency`. */
  price?: number;
  nameOverride?: string;
  descriptionOverride?: string;
  iconOverride?: PictureName;
  /** Marks the booster as unlimited. */
  infinityOverlay?: boolean;
  closeTapBehavior?: TapBehavior;
  backdropTapBehavior?: TapBehavior;
  backdropAlpha?: number;
  /** For dialogs without a layout, which sets the size of the action button here. */
  actionButtonScale?: number;
  /** True if the dialog replaces another one, so that the backdrop is dim already. */
  isFollowing?: boolean;
  /** The dialog shows the player's coins if this is given. */
  getCurrency?: () => number;
  /** Called if the player cannot pay. The dialog stays open, because they may come back with more coins. */
  onInsufficientCurrency?: (actionButton: Container) => void;
  /** Called at most once. `sourceGlobal` is the position of the booster's icon. The owner then closes the dialog. */
  onAction: (boosterId: BoosterId, sourceGlobal: PointData) => void;
  onClose: () => void;
}

/** Sells or gives one kind of booster. */
export class BoosterActionDialog extends BackdropDialog<'get-booster-dialog'> {
  private isActionTaken = false;
  private shownCurrency = Number.NaN;

  constructor(private readonly options: BoosterActionDialogOptions) {
    super('get-booster-dialog', options);
    const { screen } = this;
    const { boosterId, title, actionLabel, price, getCurrency } = options;
    if (price !== undefined && !getCurrency) throw new Error('Priced booster action dialog requires getCurrency.');
    setTextFittedToWidth(screen.get('title'), title, TITLE_MAX_WIDTH);
    setTextFittedToWidth(screen.get('booster-name'), describeQuantity(options), NAME_MAX_WIDTH);
    this.writeDescription(options.descriptionOverride ?? getBoosterShopEntry(boosterId).description);
    screen.get('action').text = actionLabel;
    const icon = screen.get('booster-icon');
    replaceSpriteTextureKeepingSize(icon, getPicture(options.iconOverride ?? BOOSTERS[boosterId].icon));
    if (options.infinityOverlay) screen.get('infinity').addChild(createInfinityGlyph(INFINITY_SIGN));
    screen.get('balance').visible = getCurrency !== undefined;
    this.showPrice(price);
    onPress(screen.get('green-button'), () => this.tryTakeAction());
    onClosePress(screen.get('close-button'), () => this.leave(options.closeTapBehavior));
    onBackdropPress(this.backdrop, () => this.leave(options.backdropTapBehavior));
    if (getCurrency) MotionClock.follow(this, () => this.refresh());
  }

  /** Keeps the balance up to date, because the player can buy coins while the dialog is open. */
  refresh(): void {
    const currency = this.options.getCurrency?.() ?? 0;
    if (currency === this.shownCurrency) return;
    this.shownCurrency = currency;
    setTextFittedToWidth(this.screen.get('coins'), formatWholeNumber(currency), COINS_MAX_WIDTH);
  }

  private leave(behavior: TapBehavior = 'close'): void {
    if (behavior === 'action') this.tryTakeAction();
    else this.options.onClose();
  }

  private tryTakeAction(): void {
    const { screen } = this;
    const { boosterId, price = 0, getCurrency, onInsufficientCurrency, onAction } = this.options;
    if (this.isActionTaken) return;
    if (getCurrency && getCurrency() < price) {
      onInsufficientCurrency?.(screen.get('green-button'));
      return;
    }
    this.isActionTaken = true;
    onAction(boosterId, getGlobalCenter(screen.get('booster-icon')));
  }

  private writeDescription(description: string): void {
    const text = this.screen.get('booster-info');
    text.text = description;
    text.style.wordWrap = true;
    text.style.wordWrapWidth = DESCRIPTION_WRAP_WIDTH;
    fitTextWithin(text, DESCRIPTION_BOX.width, DESCRIPTION_BOX.height);
  }

  private showPrice(price: number | undefined): void {
    const { screen } = this;
    const [coin, number, action] = [screen.get('coin-icon'), screen.get('price'), screen.get('action')];
    if (price === undefined) {
      coin.visible = false;
      number.visible = false;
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

function describeQuantity({ boosterId, quantity, nameOverride }: BoosterActionDialogOptions): string {
  if (nameOverride !== undefined && quantity === undefined) return nameOverride;
  const name = nameOverride ?? getBoosterShopEntry(boosterId).displayName;
  return `${name} x${Math.max(1, Math.floor(quantity ?? 1))}`;
}
