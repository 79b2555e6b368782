import { group, halo, place } from '../art/Svg.ts';
import type { BarkName } from '../drawings/Bundles.ts';
import { branchBundle, lyingLog, standingLog, standingSheaf } from '../drawings/Bundles.ts';
import { HARVESTED_CROPS, ORES } from '../drawings/FieldCrops.ts';
import { gnome } from '../drawings/Icons.ts';
import type { Cloth } from '../drawings/Sacks.ts';
import { CLOTHS, flourSack, standingFlourSack, tiedSack } from '../drawings/Sacks.ts';
import type { PictureRow } from './Picture.ts';
import { filling } from './Picture.ts';

const harvested = (crop: keyof typeof HARVESTED_CROPS) =>
  filling(async () => group(halo(1.2, 0.38), await HARVESTED_CROPS[crop]()), { margin: 3 });

const ore = (name: keyof typeof ORES) => filling(async () => group(halo(1.2, 0.38), await ORES[name]()), { margin: 3 });

const log = (bark: BarkName) => filling(() => lyingLog(bark));
const bag = (cloth: Cloth) => filling(() => tiedSack(cloth));
const flour = (folding: 0 | 1 | 2) => filling(() => flourSack(folding));

/** A bundle on its side, as the worker carries it on his back. */
const lying = (bundle: string) => filling(() => place(0, 0, bundle, { rotate: 90 }));

export const HARVEST_PICTURES: readonly PictureRow[] = [
  ['carry-bags/bag-orange', 88, 62, bag(CLOTHS.orange)],
  ['carry-bags/bag-brown', 88, 62, bag(CLOTHS.brown)],
  ['carry-bags/bag-blue', 88, 62, bag(CLOTHS.blue)],
  ['carry-bags/bag-red', 88, 62, bag(CLOTHS.red)],
  ['carry-bags/bag-green', 88, 62, bag(CLOTHS.green)],
  ['carry-bags/bag-yellow', 88, 62, bag(CLOTHS.yellow)],

  ['item-icons/item-carrot-flyout', 96, 120, harvested('carrot')],
  ['item-icons/item-tomato-flyout', 96, 120, harvested('tomato')],
  ['item-icons/item-potato-flyout', 96, 120, harvested('potato')],
  ['item-icons/item-mushroom-flyout', 96, 120, harvested('mushroom')],
  ['item-icons/item-corn-flyout', 96, 120, harvested('corn')],
  ['item-icons/item-diamond-flyout', 96, 120, harvested('diamond')],
  ['item-icons/item-coal-flyout', 96, 120, harvested('coal')],
  ['item-icons/item-gold-flyout', 96, 120, ore('gold')],
  ['item-icons/item-radioactive-ore-flyout', 96, 120, ore('radioactive')],
  ['items/tree-log/log-4', 94, 36, log('oak')],
  ['items/tree-log/log-5', 94, 36, log('chestnut')],
  ['items/tree-log/log-6', 94, 36, log('birch')],
  ['items/wheat/wheat-stack-1', 96, 68, lying(standingSheaf(1))],
  ['items/wheat/wheat-stack-2', 96, 68, lying(standingSheaf(2))],
  ['items/flour/flour-stack-item-1', 96, 62, flour(0)],
  ['items/flour/flour-stack-item-2', 96, 62, flour(1)],
  ['items/flour/flour-stack-item-3', 96, 62, flour(2)],
  ['items/bush/bush-stack-1', 100, 76, lying(branchBundle(1))],
  ['items/bush/bush-stack-2', 100, 76, lying(branchBundle(2))],

  ['item-icons/item-wheat-flyout', 96, 120, filling(() => standingSheaf(1), { margin: 3 })],
  ['item-icons/flour-item', 96, 120, filling(standingFlourSack, { margin: 3 })],
  ['item-icons/bush-item', 96, 120, filling(() => branchBundle(1), { margin: 3 })],
  ['item-icons/log-item', 96, 120, filling(() => standingLog('oak'), { margin: 3 })],
  ['item-icons/item-dark-tree', 96, 120, filling(() => standingLog('dark'), { margin: 3 })],
  ['timed-events/gnome-item', 96, 120, filling(gnome, { margin: 3 })],
];
