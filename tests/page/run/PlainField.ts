import { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import type { RunScreenOptions } from '../../../src/game/screens/run/RunOptions.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';

/** A level whose field contains only what the test adds. */
const PLAIN_LEVEL: LevelDefinition = {
  id: 'plain',
  name: 'Plain',
  isTutorial: false,
  durationSeconds: 600,
  starThresholds: DEFAULT_STAR_THRESHOLDS,
  groundColor: 0x94a862,
  gate: { x: 534, y: 1600, width: 132, height: 54 },
  obstacles: [],
  cropPlacements: [],
  goal: [],
};

const input = new MovementInput();

/** Creates a run that stands still until the test updates it. */
export function createPlainRun(
  level: Partial<LevelDefinition>,
  { modifiers, ...options }: Partial<RunScreenOptions> = {},
): RunScreen {
  return new RunScreen({
    input,
    level: { ...structuredClone(PLAIN_LEVEL), ...level },
    modifiers: { ...getRunModifiers(createDefaultSaveData()), ...modifiers },
    onRunComplete: () => {},
    ...options,
  });
}
