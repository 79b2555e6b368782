import { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp } from '../../core/Numbers.ts';
import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import { fullDesignRect, shiftBelowNotch } from '../../engine/page/SafeArea.ts';
import type { BalanceCountersOptions } from '../home/BalanceCounters.ts';
import { BalanceCounters } from '../home/BalanceCounters.ts';
import type { HomePage } from '../home/HomePage.ts';
import { HOME_TAB_BAR_HEIGHT } from '../home/HomeTabLayout.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { ScrollArea } from '../widgets/ScrollArea.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { ShopCard } from './ShopCards.ts';
import { buildBundleOfferView, buildCoinPackOfferView } from './ShopCards.ts';
import type { ShopAssortment, ShopCounter } from './ShopCounter.ts';

// In design pixels. The page moves down if a notch comes too close to the counters, or to the close button if it has one.
const COUNTERS_Y = 30;
const CLOSE_BUTTON_Y = 68 * LAYOUT_SCALE;
const SHOP_MODAL_CLOSE_TOP_MARGIN = 14;

// In layout units.
const HEADER_HEIGHT = 206;
const MAX_LIST_HEIGHT = 2194;
const CARD_X = 25;
const SHOP_FIRST_OFFER_Y = 166;
const SHOP_SCROLL_BOTTOM_PADDING = 110;
const SHOP_BUNDLE_ROW_HEIGHT = 619;
const SHOP_COIN_PACK_ROW_HEIGHT = 212;

/** A card is opaque slightly before it has arrived. */
const INTRO = { distance: 118, seconds: 0.32, stagger: 0.04, fadeRate: 1.12 } as const;

interface PlacedCard extends ShopCard {
  height: number;
  motion: TimedMotion;
}

export interface ShopPageOptions extends BalanceCountersOptions {
  /** In design pixels. By default, the page fills the screen, and its list goes on behind the tab bar. */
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
  private readonly screen = createLayout('shoppage', LAYOUT_SCALE);
  private readonly scroll = new ScrollArea();
  private cards: PlacedCard[] = [];
  private listHeight = 0;
  /** The ids of the offers on the cards. */
  private shownOffers = '';
  private area = fullDesignRect();
  /** Height of whatever covers the end of the list, in design pixels. */
  private footHeight = HOME_TAB_BAR_HEIGHT;
  /** Lower edge of the page, in design pixels. */
  private readonly bottom: number;

  constructor({ width = DESIGN_WIDTH, height, shop, onClose, ...balance }: ShopPageOptions) {
    super({ label: 'shop-page', scale: width / DESIGN_WIDTH });
    this.bottom = height === undefined ? DESIGN_HEIGHT : height / this.scale.y;
    if (height !== undefined) this.footHeight = DESIGN_HEIGHT - this.bottom;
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
    const { shop } = this;
    this.shownOffers = joinIds(offers);
    tapRest.begin();
    for (const { view } of this.cards) view.destroy({ children: true });
    this.cards = [];
    this.listHeight = SHOP_FIRST_OFFER_Y;
    for (const offer of offers.bundleOffers) this.placeCard(buildBundleOfferView(offer, shop), SHOP_BUNDLE_ROW_HEIGHT);
    for (const offer of offers.coinPackOffers) {
      this.placeCard(buildCoinPackOfferView(offer, shop), SHOP_COIN_PACK_ROW_HEIGHT);
    }
    this.layOut();
  }

  /** Updates prices and sold-out offers. No card moves, because the player may be about to tap one. */
  refresh(): void {
    for (const { price } of this.cards) price.refresh();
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
    const { screen } = this;
    this.area = safeArea;
    screen.y = screen.get('close-button').visible
      ? shiftBelowNotch(safeArea, CLOSE_BUTTON_Y, SHOP_MODAL_CLOSE_TOP_MARGIN)
      : shiftBelowNotch(safeArea, COUNTERS_Y);
    this.layOut();
  }

  setFootHeight(height: number): void {
    this.footHeight = height;
    this.layOut();
  }

  private placeCard(card: ShopCard, height: number): void {
    const { view } = card;
    view.y = this.listHeight;
    this.cards.push({ ...card, height, motion: new TimedMotion(view) });
    this.scroll.content.addChild(view);
    this.listHeight += height;
  }

  private layOut(): void {
    const { area, screen } = this;
    const foot = area.y + area.height - this.footHeight;
    const heightDownTo = (y: number) => clamp((y - screen.y) / LAYOUT_SCALE - HEADER_HEIGHT, 0, MAX_LIST_HEIGHT);
    this.scroll.layOut({
      width: DESIGN_WIDTH / LAYOUT_SCALE,
      height: heightDownTo(foot),
      drawnHeight: heightDownTo(this.bottom),
      contentHeight: this.listHeight + SHOP_SCROLL_BOTTOM_PADDING,
    });
  }

  private playIntro(): void {
    for (const [index, { view, motion }] of this.cards.entries()) {
      const from = (index % 2 === 0 ? -1 : 1) * INTRO.distance;
      const onStep = (t: number) => {
        const way = easeOutCubic(t);
        view.x = from * (1 - way);
        view.alpha = Math.min(1, INTRO.fadeRate * way);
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
