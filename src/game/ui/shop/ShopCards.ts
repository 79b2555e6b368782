import type { Container, PointData } from 'pixi.js';
import { formatGroupedNumber, formatWholeNumber } from '../../core/NumberTexts.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { BOOSTER_DISPLAY_NAMES, BUNDLE_BOOSTER_IDS } from '../../systems/Boosters.ts';
import type { InfiniteBoosterOffer } from '../../systems/InfiniteBoosterOffers.ts';
import { infiniteBoosterIcon } from '../../systems/InfiniteBoosterOffers.ts';
import { formatDurationLabel } from '../../systems/InfiniteBoosters.ts';
import type { BundleOffer, CoinPackOffer } from '../../systems/shop/ShopOffers.ts';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import type { OfferItemTooltip } from './OfferItemTooltip.ts';

// Sizes are those of the layout, in which the screen is 1080 wide.
const PRICE_MAX_WIDTH = 268;
const COIN_PRICE_MAX_WIDTH = 164;
const NAME_MAX_WIDTH = 638;
const COUNT_MAX_WIDTH = 47;

/** From so many coins on, a pack shows the larger picture. */
const MANY_COINS = 5000;
const CHEST_OF_COINS = 25_000;

/** The button with the price, and what happens on it. */
export interface ShopCardSale {
  priceLabel: string;
  onBuy: (sourceGlobal: PointData) => void;
}

export function createBundleCard(offer: BundleOffer, sale: ShopCardSale, tooltip: OfferItemTooltip): Container {
  const { name, coins, boosterQuantity, energyDurationLabel, badge } = offer;
  const card = createLayout('shop-bundle');
  setTextFittedToWidth(card.get('pack-name'), name, NAME_MAX_WIDTH);
  card.get('coin-amount').text = `x${formatWholeNumber(coins)}`;
  for (const id of BUNDLE_BOOSTER_IDS) {
    setTextFittedToWidth(card.get(`${id}/count`), String(boosterQuantity), COUNT_MAX_WIDTH);
    tooltip.attach(card.get(id), BOOSTER_DISPLAY_NAMES[id]);
  }
  const energy = card.get('extra-offer-block');
  energy.visible = energyDurationLabel !== undefined;
  if (energyDurationLabel) {
    card.get('time-amount').text = energyDurationLabel;
    tooltip.attach(energy, `${energyDurationLabel} Endless Energy`);
  }
  card.get('sale-widget').visible = badge !== undefined;
  card.get('sale-text').text = badge ?? '';
  setTextFittedToWidth(card.get('price'), sale.priceLabel, PRICE_MAX_WIDTH);
  bindPurchase(card.get('purchase'), sale);
  return card;
}

export function createCoinPackCard({ coins }: CoinPackOffer, sale: ShopCardSale): Container {
  const card = createLayout('shop-coins');
  card.get('coin-amount').text = formatGroupedNumber(coins);
  card.get('few-coins').visible = coins < MANY_COINS;
  card.get('many-coins').visible = coins >= MANY_COINS && coins < CHEST_OF_COINS;
  card.get('coin-chest').visible = coins >= CHEST_OF_COINS;
  setTextFittedToWidth(card.get('price'), sale.priceLabel, PRICE_MAX_WIDTH);
  bindPurchase(card.get('purchase'), sale);
  return card;
}

export function createEndlessBoosterCard(offer: InfiniteBoosterOffer, onBuy: () => void): Container {
  const { kind, durationLabel, price } = offer;
  const card = createLayout('shop-endless');
  replaceSpriteTextureKeepingSize(card.get('booster'), getPicture(infiniteBoosterIcon(kind)));
  card.get('duration').text = formatDurationLabel(durationLabel);
  setTextFittedToWidth(card.get('price'), formatWholeNumber(price), COIN_PRICE_MAX_WIDTH);
  onPress(card.get('purchase'), onBuy);
  return card;
}

function bindPurchase(button: Container, { onBuy }: ShopCardSale): void {
  onPress(button, () => onBuy(getGlobalCenter(button)));
}
