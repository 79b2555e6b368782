import type { Point, Rect } from '../core/Geometry.ts';
import { keysOf, tableOf } from '../core/Tables.ts';
import type { CropType } from './CropCatalog.ts';
import type { CropPlacement, LevelDefinition } from './LevelDefinition.ts';

/** Awakening points up to which the guided path wakes the field. */
export const GUIDED_PATH_AWAKENING = 25;

/** The crops of each step of the guided path. Offsets are relative to the middle of the gate's upper edge. */
const WAVES = {
  firstCarrot: { cropType: 'Carrot', offsets: [{ x: 0, y: -160 }] },
  extraCarrots: {
    cropType: 'Carrot',
    offsets: [
      { x: -112, y: -250 },
      { x: 112, y: -276 },
    ],
  },
  pumpkin: { cropType: 'Tomato', offsets: [{ x: 0, y: -382 }] },
  glass: { cropType: 'Diamond', offsets: [{ x: 132, y: -468 }] },
  bonus: { cropType: 'Corn', offsets: [{ x: 190, y: -210 }] },
} satisfies Record<string, { cropType: CropType; offsets: readonly Point[] }>;

export type FtueWave = keyof typeof WAVES;
export const FTUE_WAVES = keysOf(WAVES);

/** Tutorial levels without a tutorial of their own play the guided path, whose crops take the place of the level's. */
export function hasGuidedPath({ isTutorial, ftueVersion }: Readonly<LevelDefinition>): boolean {
  return isTutorial && ftueVersion !== 'v2';
}

export function computeFtueCropPositions(gate: Readonly<Rect>): Record<FtueWave, Point[]> {
  return tableOf(FTUE_WAVES, (wave) =>
    WAVES[wave].offsets.map(({ x, y }) => ({ x: gate.x + gate.width / 2 + x, y: gate.y + y })),
  );
}

export function createFtueCrops(gate: Readonly<Rect>, wave: FtueWave): CropPlacement[] {
  return computeFtueCropPositions(gate)[wave].map((place, index) => {
    return { ...place, id: `${ftueCropPrefix(wave)}${index}`, cropType: WAVES[wave].cropType };
  });
}

/** Returns the start of the ids of a wave's crops. */
export function ftueCropPrefix(wave: FtueWave): string {
  return `ftue-${wave}-`;
}
