import { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import { fullDesignRect, shiftBelowNotch } from '../../engine/SafeArea.ts';
import type { BalanceCountersOptions } from '../home/BalanceCounters.ts';
import { BalanceCounters } from '../home/BalanceCounters.ts';
import type { HomePage } from '../home/HomePage.ts';
import { HOME_TAB_BAR_HEIGHT } from '../home/HomeTabLayout.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { tapRest } from '../widgets/TapRest.ts';
import { ScrollArea } from './ScrollArea.ts';
import type { ShopCard } from './ShopCards.ts';
import { buildBundleOfferView, buildCoinPackOfferView, buildInfiniteBoosterOfferView } from './ShopCards.ts';
import type { ShopAssortment, ShopCounter } from './ShopCounter.ts';

/** Upper edge of the counters, in design pixels. A notch that reaches lower moves the page down. */
const COUNTERS_Y = 30;

// In layout units.
const HEADER_HEIGHT = 206;
const CARD_X = 25;
const SHOP_FIRST_OFFER_Y = 166;
const SHOP_SCROLL_BOTTOM_PADDING = 110;
const HALF_CARD_STEP = 525;
const ROW_HEIGHTS = { bundle: 619, infinite: 332, coinPack: 212 } as const;

const INTRO = { distance: 118, seconds: 0.32, stagger: 0.04 } as const;

interface PlacedCard extends ShopCard {
  x: number;
  height: number;
  motion: TimedMotion;
}

export interface ShopPageOptions extends BalanceCountersOptions {
  /** In design pixels. By default, the page fills the screen above the tab bar. */
  width?: number;
  height?: number;
  shop: ShopCounter;
  /** Without it, the page has no close button. */
  onClose?: () => void;
}

/** A scrollable list of offers, below the player's coins and energy. */
export class ShopPage extends Container implements HomePage {
  readonly balance: BalanceCounters;
  private shop: ShopCounter;
  private readonly screen = createLayout('shoppage');
  private readonly scroll = new ScrollArea();
  private cards: PlacedCard[] = [];
  private listHeight = 0;
  /** The ids of the offers on the cards. */
  private shownOffers = '';
  private area = fullDesignRect();
  /** Height of whatever covers the end of the list, in design pixels. */
  private footHeight = HOME_TAB_BAR_HEIGHT;

  constructor({ width = DESIGN_WIDTH, height, shop, onClose, ...balance }: ShopPageOptions) {
    super({ label: 'shop-page', scale: width / DESIGN_WIDTH });
    if (height !== undefined) this.footHeight = DESIGN_HEIGHT - height / this.scale.y;
    this.shop = shop;
    const { screen, scroll } = this;
    this.addChild(screen);
    this.balance = screen.get('balance').addChild(new BalanceCounters(balance));
    const closeButton = screen.get('close-button');
    closeButton.visible = onClose !== undefined;
    screen.get('lark').visible = !closeButton.visible;
    if (onClose) onClosePress(closeButton, onClose);
    const list = screen.get('scroll_content');
    scroll.x = -list.x;
    scroll.content.x = CARD_X;
    list.addChild(scroll);
  }

  /** Creates the cards when the page opens for the first time, and again if the offers have changed. */
  open(shop = this.shop): void {
    this.shop = shop;
    const offers = shop.listOffers();
    if (joinIds(offers) !== this.shownOffers) this.setOffers(offers);
    this.refresh();
    this.playIntro();
  }

  /** Replaces all cards. The list keeps its scroll position as far as the new cards reach. */
  setOffers(offers: ShopAssortment): void {
    const { bundleOffers, coinPackOffers, infiniteBoosters } = offers;
    const { shop } = this;
    this.shownOffers = joinIds(offers);
    tapRest.begin();
    for (const { view } of this.cards) view.destroy({ children: true });
    this.cards = [];
    this.listHeight = SHOP_FIRST_OFFER_Y;
    for (const offer of bundleOffers) this.placeCard(buildBundleOfferView(offer, shop), ROW_HEIGHTS.bundle);
    for (const [index, offer] of infiniteBoosters.entries()) {
      const isLeft = index % 2 === 0;
      if (!isLeft) this.listHeight -= ROW_HEIGHTS.infinite;
      this.placeCard(buildInfiniteBoosterOfferView(offer, shop), ROW_HEIGHTS.infinite, isLeft ? 0 : HALF_CARD_STEP);
    }
    for (const offer of coinPackOffers) this.placeCard(buildCoinPackOfferView(offer, shop), ROW_HEIGHTS.coinPack);
    this.layOut();
  }

  /** Updates prices and sold-out offers. No card moves, because the player may be about to tap one. */
  refresh(): void {
    for (const { price } of this.cards) price?.refresh();
  }

  scrollToTop(): void {
    this.scroll.scrollToTop();
  }

  tick(now: number, dt: number): void {
    this.balance.tick(now);
    this.scroll.update(dt);
    this.hideCardsOutOfSight();
  }

  setSafeArea(safeArea: SafeAreaRect): void {
    this.area = safeArea;
    this.screen.y = shiftBelowNotch(safeArea, COUNTERS_Y);
    this.layOut();
  }

  setFootHeight(height: number): void {
    this.footHeight = height;
    this.layOut();
  }

  private placeCard(card: ShopCard, height: number, x = 0): void {
    const { view } = card;
    view.position.set(x, this.listHeight);
    this.cards.push({ ...card, x, height, motion: new TimedMotion(view) });
    this.scroll.content.addChild(view);
    this.listHeight += height;
  }

  private layOut(): void {
    const { area, screen, footHeight } = this;
    const foot = area.y + area.height - footHeight;
    this.scroll.layOut({
      width: DESIGN_WIDTH / LAYOUT_SCALE,
      height: (foot - screen.y) / LAYOUT_SCALE - HEADER_HEIGHT,
      overhang: (DESIGN_HEIGHT - foot) / LAYOUT_SCALE,
      contentHeight: this.listHeight + SHOP_SCROLL_BOTTOM_PADDING,
    });
  }

  private playIntro(): void {
    for (const [index, { view, x, motion }] of this.cards.entries()) {
      const from = (index % 2 === 0 ? -1 : 1) * INTRO.distance;
      const onStep = (t: number) => {
        const way = easeOutCubic(t);
        view.x = x + from * (1 - way);
        view.alpha = way;
      };
      onStep(0);
      motion.play({ seconds: INTRO.seconds, delaySeconds: index * INTRO.stagger, onStep });
    }
  }

  /** Saves rendering time, because each card consists of many nodes. */
  private hideCardsOutOfSight(): void {
    const top = this.scroll.offset;
    const bottom = top + DESIGN_HEIGHT / LAYOUT_SCALE;
    for (const { view, height } of this.cards) view.visible = view.y + height > top && view.y < bottom;
  }
}

function joinIds(offers: ShopAssortment): string {
  return Object.values(offers)
    .flat()
    .map(({ id }) => id)
    .join();
}
