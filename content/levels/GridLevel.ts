import type { GardenBedMode } from '../../src/game/levels/GardenBeds.ts';
import type { CropPlacement, GoalEntry, GroundRegion, LevelDefinition } from '../../src/game/levels/LevelDefinition.ts';
import { capCropGoals } from '../../src/game/levels/pixel/PixelGoals.ts';
import { PIXEL_GARDEN_BED_MODE, SPIDERLESS_GARDEN_BED_MODE } from '../../src/game/levels/pixel/PixelPresets.ts';
import type { PictureCell } from './CropPicture.ts';
import { bedsUnder, cropTypeOf, evenSteps, pictureRows, readPicture } from './CropPicture.ts';
import { closedFrame } from './Frames.ts';
import { levelHead } from './LevelHead.ts';
import { gridDecor, twoDigits } from './SharedDecor.ts';

export const GROUND_COLOR = 0x94a862;
export const BED_COLOR = 0xa97d51;

const GRID = { x: evenSteps(130, 56, 16), y: evenSteps(104, 56, 16) };

/** What the ids of the crops between the beds say; those of the others name their crop. */
const ID_WORDS: Readonly<Record<string, string>> = { T: 'bound-tree', B: 'bound-tree', W: 'bound-wheat' };

/**
 * The garden-bed settings of levels 18 to 23: every key written out. They play like `PIXEL_GARDEN_BED_MODE`,
 * because the spiders that the further keys tune stay away in both.
 */
const WRITTEN_OUT_GARDEN_BED_MODE: Readonly<GardenBedMode> = {
  ...SPIDERLESS_GARDEN_BED_MODE,
  spiderSpeedMultiplier: 0.72,
  spiderSpawnDelaySeconds: 0,
  spiderTrailDelaySeconds: 2.05,
  spiderTrailStaggerSeconds: 0.26,
  reinforcementSpidersPerRow: 1,
  reinforcementSpeedMultiplier: 1,
  reinforcementJoinDistance: 48,
  reinforcementSpawnPadding: 72,
  biteRadius: 18,
  biteDamage: 1,
  maxTrailHistorySeconds: 8,
  trailRecordMinDistance: 4,
  trailPauseCollapseSeconds: 0.45,
  trailTimeJitterSeconds: 0.16,
  personalSpeedJitter: 0.035,
  rubberBandDistance: 120,
  rubberBandMaxBoost: 0.12,
  backtrackCatchupBoost: 0.08,
  dangerHintNearDistance: 70,
  dangerHintFarDistance: 260,
  stepSfxDistance: 230,
  stepSfxIntervalSeconds: 0.34,
  rowGroupingTolerancePx: 28,
};

interface GridLevelSource {
  number: number;
  /** 16 rows of 16 crops; `CropPicture` tells the letters. */
  picture: string;
  /**
   * Rows of the picture as they were first planted, where crops were exchanged since: ids keep their first word, and
   * the goal its first counts. A star marks a crop that was planted by hand, which the level adds itself.
   */
  firstRows?: Readonly<Record<number, string>>;
  /** What ids begin with, when it is not the level's own id. */
  idPrefix?: string;
  /** Whether the file holds every garden-bed setting, as those of levels 18 to 23 do. */
  isWrittenOut?: boolean;
}

/** A garden: 16 by 16 crops in a square of trees. Levels with more than that spread this and add to it. */
export function gridLevel({ number, picture, firstRows = {}, idPrefix, isWrittenOut = false }: GridLevelSource) {
  const id = `level-${number}`;
  const prefix = idPrefix ?? id;
  const cells = readPicture(picture, GRID);
  const rows = pictureRows(picture);
  const firstLetter = ({ row, column }: PictureCell): string => (firstRows[row] ?? rows[row - 1])?.[column - 1] ?? '.';

  return {
    ...levelHead(number, 95),
    groundColor: GROUND_COLOR,
    worldWidth: 1100,
    worldHeight: 1100,
    gate: { x: 484, y: 1000, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: cells
      .filter((cell) => firstLetter(cell) !== '*')
      .map((cell): CropPlacement => {
        const { cropType, row, column, x, y } = cell;
        const word = ID_WORDS[firstLetter(cell)] ?? cropTypeOf(firstLetter(cell)).toLowerCase();
        const blocking = cropType === 'Tree' || cropType === 'Bush' ? { blocksMovementUntilCut: true } : {};
        const style = { gardenBedStyle: true };
        return {
          id: `${prefix}-${word}-${row}-${column}`,
          cropType,
          x,
          y,
          awakeningTier: 0,
          ...(isWrittenOut ? { ...style, ...blocking } : { ...blocking, ...style }),
        };
      }),
    enemies: [],
    groundRegions: bedsUnder(cells, { width: 40, reach: 28 }).map(
      (bed, index): GroundRegion => ({
        id: `${prefix}-bed-${twoDigits(index + 1)}`,
        ...bed,
        cornerRadius: 16,
        color: BED_COLOR,
        alpha: 0.86,
      }),
    ),
    groundDecor: gridDecor(prefix),
    ...(!isWrittenOut && { grassClumps: [] }),
    boundaryStrokes: closedFrame(prefix, 1100, 1100).map(({ id, density, points }) => ({ id, density, points })),
    gardenBedMode: { ...(isWrittenOut ? WRITTEN_OUT_GARDEN_BED_MODE : PIXEL_GARDEN_BED_MODE) },
    goal: gardenGoal(cells.map(firstLetter), id, isWrittenOut ? 'cptmr' : 'rcmpt'),
  } satisfies LevelDefinition;
}

/** Asks for up to 15 of the crops on beds, shared out as they stand in the picture and listed in the given order. */
function gardenGoal(letters: readonly string[], levelId: string, order: string): GoalEntry[] {
  const goals = [...order].map((letter) => ({
    cropType: cropTypeOf(letter),
    count: letters.filter((planted) => planted === letter).length,
  }));
  return capCropGoals(
    goals.filter(({ count }) => count > 0),
    levelId,
  );
}
