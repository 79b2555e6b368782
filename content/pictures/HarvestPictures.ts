import { emoji } from '../art/Raster.ts';
import { colourRamp, group, halo, place } from '../art/Svg.ts';
import type { BarkName } from '../drawings/Bundles.ts';
import { branchBundle, lyingLog, standingLog, standingSheaf } from '../drawings/Bundles.ts';
import { HARVESTED_CROPS } from '../drawings/FieldCrops.ts';
import { gnome } from '../drawings/Icons.ts';
import type { Cloth } from '../drawings/Sacks.ts';
import { CLOTHS, flourSack, standingFlourSack, tiedSack } from '../drawings/Sacks.ts';
import type { PictureTable } from './Picture.ts';
import { filling } from './Picture.ts';

const harvested = (crop: keyof typeof HARVESTED_CROPS) =>
  filling(async () => group(halo(1.2, 0.38), await HARVESTED_CROPS[crop]()), { margin: 3 });

/** Coal in other colours: dark, middle and light. */
const ore = (...ramp: readonly [string, string, string]) =>
  filling(async () => group(halo(1.2, 0.38), group(colourRamp(...ramp), await emoji('1faa8'))), { margin: 3 });

const log = (bark: BarkName) => filling(() => lyingLog(bark));
const bag = (cloth: Cloth) => filling(() => tiedSack(cloth));
const flour = (folding: 0 | 1 | 2) => filling(() => flourSack(folding));

/** A bundle on its side, as it rides on the worker's back. */
const lying = (bundle: string) => filling(() => place(0, 0, bundle, { rotate: 90 }));

export const HARVEST_PICTURES: PictureTable = {
  atlas: [
    ['/assets/carry-bags/bag-orange.png', 88, 62, bag(CLOTHS.orange)],
    ['/assets/carry-bags/bag-brown.png', 88, 62, bag(CLOTHS.brown)],
    ['/assets/carry-bags/bag-blue.png', 88, 62, bag(CLOTHS.blue)],
    ['/assets/carry-bags/bag-red.png', 88, 62, bag(CLOTHS.red)],
    ['/assets/carry-bags/bag-green.png', 88, 62, bag(CLOTHS.green)],
    ['/assets/carry-bags/bag-yellow.png', 88, 62, bag(CLOTHS.yellow)],

    ['/assets/item-icons/item-carrot-flyout.png', 96, 120, harvested('carrot')],
    ['/assets/item-icons/item-tomato-flyout.png', 96, 120, harvested('tomato')],
    ['/assets/item-icons/item-potato-flyout.png', 96, 120, harvested('potato')],
    ['/assets/item-icons/item-mushroom-flyout.png', 96, 120, harvested('mushroom')],
    ['/assets/item-icons/item-corn-flyout.png', 96, 120, harvested('corn')],
    ['/assets/item-icons/item-diamond-flyout.png', 96, 120, harvested('diamond')],
    ['/assets/item-icons/item-coal-flyout.png', 96, 120, harvested('coal')],
    ['/assets/item-icons/item-gold-flyout.png', 96, 120, ore('#B4541C', '#F7A928', '#FFF2A0')],
    ['/assets/item-icons/item-radioactive-ore-flyout.png', 96, 120, ore('#1C6B3C', '#66D93A', '#E8FFA0')],
  ],
  files: [
    ['/assets/items/tree-log/log-4.png', 94, 36, log('oak')],
    ['/assets/items/tree-log/log-5.png', 94, 36, log('chestnut')],
    ['/assets/items/tree-log/log-6.png', 94, 36, log('birch')],
    ['/assets/items/wheat/wheat-stack-1.png', 96, 68, lying(standingSheaf(1))],
    ['/assets/items/wheat/wheat-stack-2.png', 96, 68, lying(standingSheaf(2))],
    ['/assets/items/flour/flour-stack-item-1.png', 96, 62, flour(0)],
    ['/assets/items/flour/flour-stack-item-2.png', 96, 62, flour(1)],
    ['/assets/items/flour/flour-stack-item-3.png', 96, 62, flour(2)],
    ['/assets/items/bush/bush-stack-1.png', 100, 76, lying(branchBundle(1))],
    ['/assets/items/bush/bush-stack-2.png', 100, 76, lying(branchBundle(2))],

    ['/assets/item-icons/item-wheat-flyout.png', 96, 120, filling(() => standingSheaf(1), { margin: 3 })],
    ['/assets/item-icons/flour-item.png', 96, 120, filling(standingFlourSack, { margin: 3 })],
    ['/assets/item-icons/bush-item.png', 96, 120, filling(() => branchBundle(1), { margin: 3 })],
    ['/assets/item-icons/log-item.png', 96, 120, filling(() => standingLog('oak'), { margin: 3 })],
    ['/assets/item-icons/item-dark-tree.png', 96, 120, filling(() => standingLog('dark'), { margin: 3 })],
    ['/assets/timed-events/gnome-item.png', 96, 120, filling(gnome, { margin: 3 })],
  ],
};
