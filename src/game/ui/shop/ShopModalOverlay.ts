import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import { fullDesignRect } from '../../engine/SafeArea.ts';
import type { BalanceCounters, BalanceCountersOptions } from '../home/BalanceCounters.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import type { ShopCounter } from './ShopCounter.ts';
import { ShopPage } from './ShopPage.ts';

/** A few offers for who lacks coins right now, or all of them. */
export type ShopModalMode = 'limited' | 'full';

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
  private safeArea: Readonly<SafeAreaRect> | undefined;

  constructor(private readonly options: ShopModalOverlayOptions) {
    super({ label: 'shop-modal-overlay', zIndex: 140 });
    onPress(this.frame.get('close-button'), options.onClose, { peakScale: 1.05 });
    onPress(this.frame.get('more-offers'), () => this.show('full'));
  }

  /** Null while it is closed. */
  get counters(): BalanceCounters | null {
    return this.page?.balance ?? null;
  }

  show(mode: ShopModalMode): void {
    const { options, frame } = this;
    this.page?.destroy({ children: true });
    const { getBalance, shops, onOpenEnergyPopup } = options;
    this.page = new ShopPage({ ...getBalance(), onOpenEnergyPopup, shop: shops[mode] });
    this.addChildAt(this.page, this.getChildIndex(frame));
    frame.get('more-offers').visible = mode === 'limited';
    this.setSafeArea(this.safeArea);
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

  setSafeArea(safeArea?: Readonly<SafeAreaRect>): void {
    const { y, height } = safeArea ?? fullDesignRect();
    this.safeArea = safeArea;
    const bottomInset = DESIGN_HEIGHT - y - height;
    this.frame.get('head').y = y / LAYOUT_SCALE;
    this.frame.get('foot').y = -bottomInset / LAYOUT_SCALE;
    this.page?.setSafeArea(safeArea);
    this.page?.setFootHeight(this.frame.get('more-offers').visible ? FOOT_HEIGHT + bottomInset : 0);
  }
}
