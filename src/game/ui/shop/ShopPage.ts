import { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import { fullDesignRect, shiftBelowNotch } from '../../engine/SafeArea.ts';
import type { ShopOffer } from '../../systems/shop/ShopOffers.ts';
import type { BalanceCountersOptions } from '../home/BalanceCounters.ts';
import { BalanceCounters } from '../home/BalanceCounters.ts';
import type { HomePage } from '../home/HomePage.ts';
import { HOME_TAB_BAR_HEIGHT } from '../home/HomeTabLayout.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { tapRest } from '../widgets/TapRest.ts';
import { OfferItemTooltip } from './OfferItemTooltip.ts';
import { ScrollArea } from './ScrollArea.ts';
import type { ShopCardSale } from './ShopCards.ts';
import { createBundleCard, createCoinPackCard, createEndlessBoosterCard } from './ShopCards.ts';
import type { ShopAssortment, ShopCounter } from './ShopCounter.ts';

/** Of the counters, in design pixels. */
const COUNTERS_Y = 38;

// In the layout's units.
const HEADER_HEIGHT = 206;
const CARD_X = 25;
const FIRST_CARD_Y = 166;
const BOTTOM_PADDING = 110;
const HALF_CARD_STEP = 525;
const ROW_HEIGHTS = { bundle: 619, endless: 316, coinPack: 212 } as const;

const INTRO = { distance: 118, seconds: 0.32, stagger: 0.04 } as const;

interface PlacedCard {
  node: Container;
  x: number;
  height: number;
  /** Slides it in. */
  motion: TimedMotion;
}

export interface ShopPageOptions extends BalanceCountersOptions {
  shop: ShopCounter;
}

/** All offers, in a list to scroll under the player's own coins and energy. */
export class ShopPage extends Container implements HomePage {
  readonly balance: BalanceCounters;
  private readonly shop: ShopCounter;
  private readonly screen = createLayout('shoppage');
  private readonly scroll = new ScrollArea();
  private readonly tooltip: OfferItemTooltip;
  private cards: PlacedCard[] = [];
  private listHeight = 0;
  private shownOffers = '';
  /** Nothing is built for players who never come. */
  private isOpen = false;
  private area = fullDesignRect();
  /** What the list leaves free below, in design pixels. */
  private footHeight = HOME_TAB_BAR_HEIGHT;

  constructor({ shop, ...balance }: ShopPageOptions) {
    super({ label: 'shop-page' });
    this.shop = shop;
    const { screen, scroll } = this;
    this.addChild(screen);
    this.tooltip = new OfferItemTooltip(this);
    this.balance = screen.get('balance').addChild(new BalanceCounters(balance));
    const list = screen.get('scroll_content');
    scroll.x = -list.x;
    scroll.content.x = CARD_X;
    list.addChild(scroll);
  }

  open(): void {
    this.isOpen = true;
    this.refresh();
    this.scroll.scrollToTop();
    this.slideIn();
  }

  /** What is sold out has gone, or the store has told its prices. */
  refresh(): void {
    if (!this.isOpen) return;
    const offers = this.shop.listOffers();
    const key = this.describe(offers);
    if (key === this.shownOffers) return;
    this.shownOffers = key;
    tapRest.begin();
    for (const { node } of this.cards) node.destroy({ children: true });
    this.cards = [];
    this.listHeight = FIRST_CARD_Y;
    this.addCards(offers);
    this.layOut();
    this.slideIn();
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

  private addCards({ bundles, coinPacks, endlessBoosters }: ShopAssortment): void {
    const { shop, tooltip } = this;
    for (const offer of bundles) {
      this.placeCard(createBundleCard(offer, this.sell(offer), tooltip), ROW_HEIGHTS.bundle);
    }
    for (const [index, offer] of endlessBoosters.entries()) {
      const isLeft = index % 2 === 0;
      const card = createEndlessBoosterCard(offer, () => shop.askForEndlessBooster(offer));
      if (!isLeft) this.listHeight -= ROW_HEIGHTS.endless;
      this.placeCard(card, ROW_HEIGHTS.endless, isLeft ? 0 : HALF_CARD_STEP);
    }
    for (const offer of coinPacks) this.placeCard(createCoinPackCard(offer, this.sell(offer)), ROW_HEIGHTS.coinPack);
  }

  private sell(offer: ShopOffer): ShopCardSale {
    const { shop } = this;
    return { priceLabel: shop.getPriceLabel(offer), onBuy: (sourceGlobal) => shop.buy(offer, sourceGlobal) };
  }

  private placeCard(node: Container, height: number, x = 0): void {
    node.position.set(x, this.listHeight);
    this.cards.push({ node, x, height, motion: new TimedMotion(node) });
    this.scroll.content.addChild(node);
    this.listHeight += height;
  }

  private layOut(): void {
    const { area, screen, footHeight } = this;
    const height = (area.y + area.height - screen.y - footHeight) / LAYOUT_SCALE - HEADER_HEIGHT;
    this.scroll.layOut({ width: DESIGN_WIDTH / LAYOUT_SCALE, height, contentHeight: this.listHeight + BOTTOM_PADDING });
  }

  /** From the left and from the right, one after the other. */
  private slideIn(): void {
    for (const [index, { node, x, motion }] of this.cards.entries()) {
      const from = (index % 2 === 0 ? -1 : 1) * INTRO.distance;
      const onStep = (t: number) => {
        const way = easeOutCubic(t);
        node.x = x + from * (1 - way);
        node.alpha = way;
      };
      onStep(0);
      motion.play({ seconds: INTRO.seconds, delaySeconds: index * INTRO.stagger, onStep });
    }
  }

  /** Cards are large and made of many pieces. */
  private hideCardsOutOfSight(): void {
    const top = this.scroll.offset;
    const bottom = top + DESIGN_HEIGHT / LAYOUT_SCALE;
    for (const { node, height } of this.cards) node.visible = node.y + height > top && node.y < bottom;
  }

  /** Changes with whatever the cards show. */
  private describe({ bundles, coinPacks, endlessBoosters }: ShopAssortment): string {
    const sold = [...bundles, ...coinPacks].map((offer) => `${offer.id} ${this.shop.getPriceLabel(offer)}`);
    return [...sold, ...endlessBoosters.map(({ id }) => id)].join();
  }
}
