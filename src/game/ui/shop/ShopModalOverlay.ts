import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import { shiftAboveSystemBar } from '../../engine/page/SafeArea.ts';
import { safeArea } from '../../engine/page/SafeAreaTracker.ts';
import type { BalanceCounters, BalanceCountersOptions } from '../home/BalanceCounters.ts';
import { BackdropOverlay } from '../layout/BackdropOverlay.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { ShopAssortment, ShopCounter } from './ShopCounter.ts';
import { ShopPage } from './ShopPage.ts';

/** A few offers for a player who lacks coins, or all offers for real money. */
export type ShopModalMode = 'limited' | 'full';

// In design pixels.
const MORE_OFFERS_BOTTOM = 2300 * LAYOUT_SCALE;
const SHOP_MODAL_MORE_OFFERS_BOTTOM_MARGIN = 16;
/** Height of the board below the short list, which has the button to the full list. */
const SHOP_MODAL_LIMITED_HEIGHT_CUT = 86;

export interface ShopModalOptions {
  getBalance: () => Omit<BalanceCountersOptions, 'onOpenEnergyPopup'>;
  shops: Readonly<Record<ShopModalMode, ShopCounter>>;
  onOpenEnergyPopup: () => void;
  onClose: () => void;
}

/** The shop as an overlay, for a player who lacks coins. Its owner hides it. */
export class ShopModalOverlay extends BackdropOverlay {
  private readonly foot = this.addChild(createLayout('shop-foot', LAYOUT_SCALE));
  private mode: ShopModalMode = 'limited';
  private page: ShopPage | null = null;

  constructor(private readonly options: ShopModalOptions) {
    super({ label: 'shop-modal-overlay', zIndex: 140, backdropAlpha: 0.82 });
    onPress(this.foot.get('more-offers'), () => this.setMode('full'));
    safeArea.follow(this, (area) => this.keepIn(area));
  }

  /** Null while the shop is closed. */
  get counters(): BalanceCounters | null {
    return this.page?.balance ?? null;
  }

  /**
   * Opens the shop, or changes its list of offers. The counters stay as they are, because rewards may still fly to them.
   */
  setMode(mode: ShopModalMode): void {
    const { foot } = this;
    const isSameList = this.page !== null && mode === this.mode;
    tapRest.begin();
    this.mode = mode;
    this.page ??= this.addChildAt(this.createPage(), this.getChildIndex(foot));
    foot.visible = mode === 'limited';
    this.keepIn(safeArea.current);
    this.page.open(this.options.shops[mode]);
    if (!isSameList) this.page.scrollToTop();
    this.appear();
  }

  /** Shows new offers while the shop is open. */
  setOffers(offers: Readonly<Record<ShopModalMode, ShopAssortment>>): void {
    this.page?.setOffers(offers[this.mode]);
  }

  override hide(): void {
    super.hide();
    this.page?.destroy({ children: true });
    this.page = null;
  }

  refresh(): void {
    this.page?.refresh();
  }

  tick(now: number, dt: number): void {
    this.page?.tick(now, dt);
  }

  private createPage(): ShopPage {
    const { getBalance, shops, onOpenEnergyPopup, onClose } = this.options;
    return new ShopPage({ ...getBalance(), onOpenEnergyPopup, onClose, shop: shops.limited });
  }

  private keepIn(area: SafeAreaRect): void {
    const { foot, page } = this;
    foot.y = -shiftAboveSystemBar(area, MORE_OFFERS_BOTTOM, SHOP_MODAL_MORE_OFFERS_BOTTOM_MARGIN);
    page?.setSafeArea(area);
    page?.setFootHeight(foot.visible ? SHOP_MODAL_LIMITED_HEIGHT_CUT : 0);
  }
}
