import { MovementInput } from '../../src/game/engine/input/MovementInput.ts';
import { RunScreen } from '../../src/game/screens/RunScreen.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../src/game/systems/Upgrades.ts';
import { findLevel } from '../FindLevel.ts';

export const FRAME_SECONDS = 1 / 60;
/** Enough time for the worker to arrive, the weather to change and everything to appear. */
const SETTLING_FRAMES = 600;

/** Creates a run whose worker waits at the gate and cannot be hurt, in the weather of the given awakening. */
export function createSettledRun(levelId: string, awakeningPoints = 0): RunScreen {
  const level = findLevel(levelId);
  const modifiers = getRunModifiers(createDefaultSaveData());
  const run = new RunScreen({ input: new MovementInput(), level, modifiers, onRunComplete: () => {} });
  const { awakening, camera, health, state } = run.parts;
  awakening.add(awakeningPoints);
  health.startHitCooldown(Number.POSITIVE_INFINITY);
  state.secondsRemaining = Number.MAX_SAFE_INTEGER;
  for (let frame = 0; frame < SETTLING_FRAMES; frame++) run.update(FRAME_SECONDS);
  camera.isLocked = true;
  return run;
}
