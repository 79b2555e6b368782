import { MATERIALS } from '../art/Palette.ts';
import { emoji } from '../art/Raster.ts';
import { blur, box, clay, ellipse, group, linear, place, radial } from '../art/Svg.ts';
import { gnome } from '../drawings/Icons.ts';
import { tuft } from '../drawings/Meadow.ts';
import {
  bootPrint,
  clayStar,
  fallingLeaf,
  foamLine,
  glint,
  lifted,
  lump,
  SMOKE_PUFFS,
  smallBird,
  WHEAT_BITS,
  woodChip,
} from '../drawings/Particles.ts';
import { seedMound, speechBubble, wheatGround, woodenBucket } from '../drawings/Wellside.ts';
import type { PictureRow } from './Picture.ts';
import { filling } from './Picture.ts';

const rainStreak = (): string =>
  box(
    0.6,
    0,
    2.8,
    32,
    1.4,
    linear(
      [
        ['#CFEAFF', 0, 0],
        ['#CFEAFF', 0.45, 0.85],
        ['#F2FAFF', 0.75, 0.9],
        ['#CFEAFF', 1, 0],
      ],
      'down',
    ),
  );

const shockwave = (): string => {
  const ring = (width: number, opacity: number): string =>
    `<circle cx="24" cy="24" r="21" fill="none" stroke="#D8F0FF" stroke-width="${width}" opacity="${opacity}"/>`;
  return group(blur(1), ring(4, 0.4)) + ring(1.8, 0.9);
};

const softDrop = (w: number, h: number): string =>
  ellipse(
    w / 2,
    h / 2,
    w / 2,
    h / 2,
    radial(
      [
        ['#F0FCFF', 0, 1],
        ['#8FDCFF', 0.55, 0.95],
        ['#3FB2F5', 1, 0],
      ],
      0.5,
      0.45,
      0.5,
    ),
  );

/** A pad where the worker drops things off. Its middle is empty. */
const dropPad = (w: number, h: number): string => {
  const seam = `<rect x="15" y="14" width="${w - 30}" height="${h - 32}" rx="17" fill="none" stroke="#B79A86" stroke-width="4" stroke-linecap="round" stroke-dasharray="13 11"/>`;
  return (
    box(4, 8, w - 8, h - 10, 28, '#B3947E') +
    group(
      clay(3, { halo: 0, shadeOpacity: 0.35 }),
      box(4, 3, w - 8, h - 12, 28, linear(['#FAF1DF', '#EADCC6'], 'down')),
    ) +
    seam
  );
};

const gnomeInGrass = (w: number, h: number): string => {
  const grass = tuft({ seed: 12, blades: 9, height: 30, spread: 18, foot: 42, bladeWidth: 9 });
  return place(w / 2 - 1, h - 36, gnome(), { scale: 0.8 }) + place(w / 2, h - 2, grass);
};

export const EFFECT_PICTURES: readonly PictureRow[] = [
  ['footprints/left', 16, 24, () => bootPrint('left')],
  ['footprints/right', 16, 24, () => bootPrint('right')],
  ['effects/runtime-shapes/entrance-progress-fill', 264, 20, () => box(0, 0, 264, 20, 10, '#fff')],
  ['weather/rain', 4, 32, rainStreak],
  ['weather/rain-shockwave', 48, 48, shockwave],
  ...SMOKE_PUFFS.map((draw, index): PictureRow => [`effects/speed-boost/vfx-smoke-${index + 1}`, 72, 72, draw]),
  ['effects/harvest/crumb', 32, 30, () => lump('crumb')],
  ['effects/harvest/clod', 32, 30, () => lump('clod')],
  ['effects/harvest/star', 48, 48, clayStar],
  ['effects/tree-crop/tree-leaves-particle-1', 18, 14, () => fallingLeaf(MATERIALS.leafLime, 0)],
  ['effects/tree-crop/tree-leaves-particle-2', 18, 14, () => fallingLeaf(MATERIALS.leafOak, 1)],
  ['effects/tree-crop/dark-leaf', 18, 14, () => fallingLeaf(MATERIALS.leafDusk, 0)],
  ['effects/tree-crop/bush-leaf', 18, 14, () => fallingLeaf(MATERIALS.leafRust, 1)],
  ['effects/tree-crop/tree-wood-particle', 16, 10, woodChip],
  ...WHEAT_BITS.map((draw, index): PictureRow => [`effects/tree-crop/wheat-fx-particle-${index + 1}`, 18, 8, draw]),
  ['effects/tree-crop/tree-bird', 256, 192, smallBird, 0.25],

  ['water/wave-1', 96, 28, (w, h) => foamLine(w, h, 1)],
  ['water/wave-2', 84, 24, (w, h) => foamLine(w, h, 2)],
  ['water/wave-3', 52, 16, glint],

  ['test-level-55/bucket-icon', 64, 64, filling(async () => lifted(await emoji('1faa3')))],
  ['test-level-55/ingame-tooltip', 140, 136, speechBubble],
  ['test-level-55/water-drop-icon', 60, 84, filling(async () => lifted(await emoji('1f4a7')))],
  ['test-level-55/soil-seed', 208, 164, filling(seedMound)],
  ['test-level-55/stackable-bucket-1', 84, 96, filling(woodenBucket)],
  ['test-level-55/stackable-bucket-2', 84, 96, filling(() => place(0, 0, woodenBucket(), { rotate: 5 }))],
  ['test-level-55/water-particle-1', 8, 10, softDrop],
  ['test-level-55/water-particle-2', 8, 8, softDrop],
  ['test-level-55/drop-off-zone-small', 188, 172, dropPad],
  ['test-level-55/drop-off-zone-big', 202, 182, dropPad],

  ['items/wheat/wheat-state-1-2-base', 184, 96, filling(wheatGround)],
  ['timed-events/gnome-decor', 70, 98, gnomeInGrass],
];
