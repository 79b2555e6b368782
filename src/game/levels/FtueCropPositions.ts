import type { Point, Rect } from '../core/Geometry.ts';
import { tableOf } from '../core/Tables.ts';
import type { CropType } from './CropCatalog.ts';
import type { CropPlacement, LevelDefinition } from './LevelDefinition.ts';

/** Awakening points up to which the guided path wakes the field. */
export const GUIDED_PATH_AWAKENING = 25;

export const FTUE_WAVES = ['firstCarrot', 'extraCarrots', 'pumpkin', 'glass', 'bonus'] as const;

/** A group of crops that appears with a step of the guided path. */
export type FtueWave = (typeof FTUE_WAVES)[number];

const CROPS: Readonly<Record<FtueWave, CropType>> = {
  firstCarrot: 'Carrot',
  extraCarrots: 'Carrot',
  pumpkin: 'Tomato',
  glass: 'Diamond',
  bonus: 'Corn',
};

/** Positions relative to the middle of the gate's upper edge. */
const OFFSETS: Readonly<Record<FtueWave, readonly Readonly<Point>[]>> = {
  firstCarrot: [{ x: 0, y: -160 }],
  extraCarrots: [
    { x: -112, y: -250 },
    { x: 112, y: -276 },
  ],
  pumpkin: [{ x: 0, y: -382 }],
  glass: [{ x: 132, y: -468 }],
  bonus: [{ x: 190, y: -210 }],
};

/** Tutorial levels without a tutorial of their own play the guided path, whose crops take the place of the level's. */
export function hasGuidedPath({ isTutorial, ftueVersion }: Readonly<LevelDefinition>): boolean {
  return isTutorial && ftueVersion !== 'v2';
}

export function computeFtueCropPositions(gate: Readonly<Rect>): Record<FtueWave, Point[]> {
  return tableOf(FTUE_WAVES, (wave) =>
    OFFSETS[wave].map(({ x, y }) => ({ x: gate.x + gate.width / 2 + x, y: gate.y + y })),
  );
}

export function createFtueCrops(gate: Readonly<Rect>, wave: FtueWave): CropPlacement[] {
  return computeFtueCropPositions(gate)[wave].map((place, index) => {
    return { ...place, id: `${ftueCropPrefix(wave)}${index}`, cropType: CROPS[wave] };
  });
}

/** Returns the start of the ids of a wave's crops. */
export function ftueCropPrefix(wave: FtueWave): string {
  return `ftue-${wave}-`;
}
