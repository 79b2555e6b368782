import type { ShopOffer } from '../../systems/shop/ShopOffers.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { animate } from '../motion/TimedMotion.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import type { UIButton } from '../widgets/UIButton.ts';
import type { ShopCounter } from './ShopCounter.ts';

/** In layout units. */
const MAX_WIDTH = 268;
/** How long a tick replaces the price after a purchase, so that another tap does not buy the offer again. */
const TICK_SECONDS = 1.5;
const BUSY_ALPHA = 0.55;

/** Sells an offer for real money. It is disabled while the store is busy, and shows a tick if the offer is sold out. */
export class PriceButton {
  private isTicked = false;

  constructor(
    private readonly card: LayoutScreen<'shop-bundle' | 'shop-coins'>,
    private readonly offer: ShopOffer,
    private readonly shop: ShopCounter,
  ) {
    onPress(card.get('purchase'), () => void this.buy());
    this.refresh();
  }

  refresh(): void {
    const { card, offer, shop } = this;
    const button = card.get('purchase');
    const isBought = this.isTicked || shop.isSoldOut(offer);
    setTextFittedToWidth(card.get('price'), shop.getPriceLabel(offer), MAX_WIDTH);
    card.get('bought').visible = isBought;
    button.visible = !isBought;
    if (button.enabled === shop.isBusy) waitForStore(button, shop.isBusy);
  }

  private async buy(): Promise<void> {
    const { card, offer, shop } = this;
    const answer = shop.buy(offer, getGlobalCenter(card.get('purchase')));
    this.refresh();
    const isBought = await answer;
    if (card.destroyed) return;
    this.showTick(isBought);
    if (!isBought) return;
    animate(card, { seconds: TICK_SECONDS, onStep: () => {}, onEnd: () => this.showTick(false) });
  }

  private showTick(isTicked: boolean): void {
    this.isTicked = isTicked;
    this.refresh();
  }
}

/** Dims and disables a buy button until the store has answered. */
export function waitForStore(button: UIButton, isWaiting: boolean): void {
  button.idleAlpha = isWaiting ? BUSY_ALPHA : 1;
  button.setEnabled(!isWaiting);
}
