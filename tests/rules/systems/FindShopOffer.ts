import type { ShopOffer } from '../../../src/game/systems/shop/ShopOffers.ts';
import { SHOP_OFFERS } from '../../../src/game/systems/shop/ShopOffers.ts';

export function findShopOffer(id: string): ShopOffer {
  const offer = SHOP_OFFERS.find((known) => known.id === id);
  if (!offer) throw new Error(`Shop offer is not registered: ${id}.`);
  return offer;
}
