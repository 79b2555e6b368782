import type { Container } from 'pixi.js';
import { Text } from 'pixi.js';
import { formatGroupedNumber, formatWholeNumber } from '../../core/NumberTexts.ts';
import { keysOf } from '../../core/Tables.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { BOOSTER_DISPLAY_NAMES, BUNDLE_BOOSTER_IDS } from '../../systems/Boosters.ts';
import type { BundleOffer, CoinPackOffer } from '../../systems/shop/ShopOffers.ts';
import { createLayout } from '../layout/Layouts.ts';
import { fitTextToWidth, setTextFittedToWidth } from '../layout/TextFit.ts';
import type { UILayout } from '../layout/UILayout.ts';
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
    card.get('goods').x += COINS_SHIFT;
  }
  card.get('special').visible = badge !== undefined;
  card.get('sale-widget').visible = badge !== undefined;
  card.get('sale-text').text = badge ?? '';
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
  const [, picture] = COIN_PICTURES.find(([leastCoins]) => coins >= leastCoins) ?? [];
  return getPicture(picture ?? 'shoppage/few-coins');
}

// The functions below find pieces of a card by their labels, in the order in which they are drawn. The cards above need
// none of them: the compiler knows the nodes of our own layouts, and `get` returns them.

/** @public */
export function findDirectChildByLabel(parent: Container, label: string): Container | null {
  return parent.children.find((child) => child.label === label) ?? null;
}

/** @public */
export function findDescendantByLabel(root: Container, label: string): Container | null {
  return listDescendants(root).find((node) => node.label === label) ?? null;
}

/** @public */
export function findAllDescendantsByLabel(root: Container, label: string): Container[] {
  return listDescendants(root).filter((node) => node.label === label);
}

/** @public */
export function findTextByLabel(root: Container, label: string): Text | null {
  return collectTextNodes(root).find((text) => text.label === label) ?? null;
}

/** @public */
export function collectTextNodes(root: Container): Text[] {
  return listDescendants(root).filter((node) => node instanceof Text);
}

/** @public */
export function requireShopPageNode(layout: UILayout, name: string): Container {
  const node = layout.get(name);
  if (!node) throw new Error(`Shop page Panelith node missing: ${name}.`);
  return node;
}

/** @public */
export function requireShopDescendant(root: Container, label: string): Container {
  const node = findDescendantByLabel(root, label);
  if (!node) throw new Error(`Shop page node "${nameOf(root)}" is missing descendant "${label}".`);
  return node;
}

/** @public */
export function requireShopText(root: Container, label: string): Text {
  const text = findTextByLabel(root, label);
  if (!text) throw new Error(`Shop page node "${nameOf(root)}" is missing text "${label}".`);
  return text;
}

/** Returns everything inside the node; each container comes before its contents. */
function listDescendants(root: Container): Container[] {
  return root.children.flatMap((child) => [child, ...listDescendants(child)]);
}

function nameOf({ label }: Container): string {
  return label || '(unnamed)';
}
