/*
 * Builds the card for one shop offer, either a bundle or a coin pack. Each builder creates a
 * layout, fills in its pictures and texts, and finally hands the card to a `PriceButton`, which
 * draws the price and handles buying. The caller gets both back, and must position the view
 * itself. Nothing here is updated later except through that button, so changed offers need new
 * cards.
 */
import type { Container } from 'pixi.js';
import { formatGroupedNumber, formatWholeNumber } from '../../core/NumberTexts.ts';
import { keysOf } from '../../core/Tables.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { BOOSTER_DISPLAY_NAMES, BUNDLE_BOOSTER_IDS } from '../../systems/Boosters.ts';
import type { BundleOffer, CoinPackOffer } from '../../systems/shop/ShopOffers.ts';
import { createLayout } from '../layout/Layouts.ts';
import { fitTextToWidth, setTextFittedToWidth } from '../layout/TextFit.ts';
import { attachOfferItemTooltip } from './OfferItemTooltip.ts';
import { PriceButton } from './PriceButton.ts';
import type { ShopCounter } from './ShopCounter.ts';

// Sizes are in layout units, in which the screen is 1080 wide.
const NAME_MAX_WIDTH = 638;
const COUNT_MAX_WIDTH = 45;
const BUNDLE_MAX_WIDTHS = { 'coin-amount': 300, 'time-amount': 116, 'sale-text': 107 } as const;
const COIN_PACK_MAX_WIDTH = 450;
/** Moves the coins of a bundle to the middle of the free space if it contains no infinite energy. */
const COINS_SHIFT = 72;

/** The picture for each number of coins, the largest first. */
const COIN_PICTURES: readonly (readonly [leastCoins: number, picture: PictureName])[] = [
  [75_000, 'shoppage/coin-treasure'],
  [50_000, 'shoppage/coin-chest'],
  [25_000, 'shoppage/coin-tub'],
  [10_000, 'shoppage/coin-sacks'],
  [5000, 'shoppage/coin-sack'],
  [0, 'shoppage/few-coins'],
];

export interface ShopCard {
  readonly view: Container;
  /**
   * Kept beside the view so that the page can update prices and sold-out marks without rebuilding
   * the card.
   */
  readonly price: PriceButton;
}

export function buildBundleOfferView(offer: BundleOffer, shop: ShopCounter): ShopCard {
  const { name, coins, boosterQuantity, energyDurationLabel, badge } = offer;
  const card = createLayout('shop-bundle');
  setTextFittedToWidth(card.get('pack-name'), name, NAME_MAX_WIDTH);
  card.get('coins').texture = findCoinPicture(coins);
  card.get('coin-amount').text = `x${formatWholeNumber(coins)}`;
  for (const id of BUNDLE_BOOSTER_IDS) {
    setTextFittedToWidth(card.get(`${id}/count`), String(boosterQuantity), COUNT_MAX_WIDTH);
    attachOfferItemTooltip(card.get(id), BOOSTER_DISPLAY_NAMES[id]);
  }
  const energy = card.get('extra-offer-block');
  energy.visible = energyDurationLabel !== undefined;
  if (energyDurationLabel) {
    card.get('time-amount').text = energyDurationLabel;
    attachOfferItemTooltip(energy, `${energyDurationLabel} Endless Energy`);
  } else {
    // Added to the position from the layout, so it must run only once per card.
    card.get('goods').x += COINS_SHIFT;
  }
  card.get('special').visible = badge !== undefined;
  card.get('sale-widget').visible = badge !== undefined;
  card.get('sale-text').text = badge ?? '';
  // Must come after the three texts are set, because fitting measures their current content. Each
  // key is both a node name in the layout and the key of its limit.
  for (const text of keysOf(BUNDLE_MAX_WIDTHS)) fitTextToWidth(card.get(text), BUNDLE_MAX_WIDTHS[text]);
  card.label = `shop-offer-${offer.id}`;
  return { view: card, price: new PriceButton(card, offer, shop) };
}

export function buildCoinPackOfferView(offer: CoinPackOffer, shop: ShopCounter): ShopCard {
  const card = createLayout('shop-coins');
  card.get('coins').texture = findCoinPicture(offer.coins);
  setTextFittedToWidth(card.get('coin-amount'), formatGroupedNumber(offer.coins), COIN_PACK_MAX_WIDTH);
  card.label = `shop-offer-${offer.id}`;
  return { view: card, price: new PriceButton(card, offer, shop) };
}

function findCoinPicture(coins: number) {
  // The first match wins, so the table must stay in descending order: 30,000 coins fail 75,000 and
  // 50,000, then match 25,000 and get the tub. A negative amount matches no row and falls back to
  // the few coins below.
  const [, picture] = COIN_PICTURES.find(([leastCoins]) => coins >= leastCoins) ?? [];
  return getPicture(picture ?? 'shoppage/few-coins');
}
