import type { LevelDefinition } from './LevelDefinition.ts';
import { composeLegacyPixelLevel } from './pixel/LegacyPixelLevel.ts';
import { composePixelLevel } from './pixel/PixelLevelComposer.ts';
import { PIXEL_LEVEL_CONFIGS } from './pixel/PixelLevelConfigs.ts';
import { FOREST_TEST_LEVEL } from './test/ForestTestLevel.ts';
import { GARDEN_BED_TEST_LEVEL } from './test/GardenBedTestLevel.ts';
import { WATER_LEVEL } from './test/WaterLevel.ts';

/** A level and, by their names, its fields. */
export type LevelDataModule = Readonly<Partial<LevelDefinition> & { default: LevelDefinition }>;

/** Levels built in code. Their ids have no number, so only the level editor's play link opens them. */
export const CODE_LEVEL_MODULES: Record<string, LevelDataModule> = Object.fromEntries(
  [
    composeLegacyPixelLevel(),
    ...PIXEL_LEVEL_CONFIGS.map(composePixelLevel),
    GARDEN_BED_TEST_LEVEL,
    FOREST_TEST_LEVEL,
    WATER_LEVEL,
  ].map((level) => [level.id, createLevelDataModule(level)]),
);

export function createLevelDataModule(level: LevelDefinition): LevelDataModule {
  const fields = Object.entries({ ...level, default: level }).sort(([a], [b]) => (a < b ? -1 : 1));
  return Object.freeze({ ...Object.fromEntries(fields), default: level });
}
