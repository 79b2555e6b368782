import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import { fullDesignRect, shiftAboveSystemBar, shiftBelowNotch } from '../../engine/SafeArea.ts';
import { safeArea } from '../../engine/SafeAreaTracker.ts';
import type { BalanceCounters, BalanceCountersOptions } from '../home/BalanceCounters.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { ShopCounter } from './ShopCounter.ts';
import { ShopPage } from './ShopPage.ts';

/** A few offers for who lacks coins right now, or all of them. */
export type ShopModalMode = 'limited' | 'full';

// In design pixels.
const CLOSE_BUTTON_Y = 14;
const MORE_OFFERS_BOTTOM = 829;
/** What the short list leaves free for the way to all offers. */
const FOOT_HEIGHT = 86;

export interface ShopModalOverlayOptions {
  getBalance: () => Omit<BalanceCountersOptions, 'onOpenEnergyPopup'>;
  shops: Readonly<Record<ShopModalMode, ShopCounter>>;
  onOpenEnergyPopup: () => void;
  onClose: () => void;
}

/** The shop over whatever the player lacks coins for. Its owner hides it. */
export class ShopModalOverlay extends LayoutOverlay {
  private readonly frame = this.addChild(createLayout('shop-overlay'));
  private page: ShopPage | null = null;
  private area = fullDesignRect();

  constructor(private readonly options: ShopModalOverlayOptions) {
    super({ label: 'shop-modal-overlay', zIndex: 140 });
    onPress(this.frame.get('close-button'), options.onClose, { peakScale: 1.05 });
    onPress(this.frame.get('more-offers'), () => this.show('full'));
    safeArea.follow(this, (area) => this.keepIn(area));
  }

  /** Null while it is closed. */
  get counters(): BalanceCounters | null {
    return this.page?.balance ?? null;
  }

  show(mode: ShopModalMode): void {
    const { options, frame } = this;
    tapRest.begin();
    this.page?.destroy({ children: true });
    const { getBalance, shops, onOpenEnergyPopup } = options;
    this.page = new ShopPage({ ...getBalance(), onOpenEnergyPopup, shop: shops[mode] });
    this.addChildAt(this.page, this.getChildIndex(frame));
    frame.get('more-offers').visible = mode === 'limited';
    this.keepIn(this.area);
    this.page.open();
    this.appear();
  }

  override hide(): void {
    super.hide();
    this.page?.destroy({ children: true });
    this.page = null;
  }

  /** After a purchase. */
  refresh(): void {
    this.page?.refresh();
  }

  tick(now: number, dt: number): void {
    this.page?.tick(now, dt);
  }

  private keepIn(area: SafeAreaRect): void {
    const { frame, page } = this;
    this.area = area;
    frame.get('head').y = shiftBelowNotch(area, CLOSE_BUTTON_Y) / LAYOUT_SCALE;
    frame.get('foot').y = -shiftAboveSystemBar(area, MORE_OFFERS_BOTTOM) / LAYOUT_SCALE;
    page?.setSafeArea(area);
    page?.setFootHeight(frame.get('more-offers').visible ? FOOT_HEIGHT : 0);
  }
}
