/*
 * Provides the commands that switch levels or end the current run. Each calls one operation of the
 * context and turns the boolean it returns into a success or failure line. A refused operation is
 * therefore an ordinary answer, while words that cannot be parsed throw, and `DevConsole` prints
 * the message as an error.
 */
import type { RunLossReason } from '../../screens/run/RunEnding.ts';
import type { WordChoice } from './CommandLine.ts';
import { parseChoice, parseInteger } from './CommandLine.ts';
import type { DevConsoleCommand, DevConsoleContext } from './DevConsoleCommand.ts';

export const setLevel: DevConsoleCommand = {
  name: 'set',
  args: '<level>',
  help: 'Sets the current main-menu level number and returns to the main menu.',
  buttons: [{ label: 'set L4', args: '4' }],
  execute([number], context) {
    // `set` alone means level 1 and `set 250` is clamped to 99, while `set abc` throws.
    const level = parseInteger(number, { byDefault: 1, min: 1, max: 99 });
    return context.setCurrentLevel(level) ? `current level -> ${level}` : `missing level 'level-${level}'`;
  },
};

export const skipTutorial: DevConsoleCommand = {
  name: 'skip_tutorial',
  help: 'Skips the tutorial and sets the main-menu to the first playable level.',
  buttons: [{ label: 'skip → L2' }],
  execute: (_, context) => skipTutorialToLevel2(context).result,
};

/**
 * Returns the flag beside the text so that `loadSample` can stop when the level could not be set.
 */
export function skipTutorialToLevel2(context: DevConsoleContext): { skipped: boolean; result: string } {
  const skipped = context.setCurrentLevel(2);
  return { skipped, result: skipped ? 'tutorial skipped -> level 2' : "missing level 'level-2'" };
}

export const loadGardenLevel = loadLevelCommand({
  name: 'l4',
  help: 'Instantly loads test-level-4 with garden-bed crop rows.',
  label: 'load L4',
  levelId: 'test-level-4',
});

export const loadWaterLevel = loadLevelCommand({
  name: 'water',
  help: 'Instantly loads water-level with the watering crops test.',
  label: 'load water',
  levelId: 'water-level',
});

/**
 * The first entry is the default, so a bare `loss` simulates a health loss. `time` and `timer`
 * mean the same.
 */
const LOSSES: WordChoice<RunLossReason> = {
  expected: 'health, guardian, or timer',
  words: { health: 'health', guardian: 'guardian', timer: 'timer', time: 'timer' },
};

export const loss: DevConsoleCommand = {
  name: 'loss',
  args: '[health|guardian|timer|time]',
  help: 'Simulates a failed run in the current level.',
  buttons: [
    { label: 'loss health', args: 'health', danger: true },
    { label: 'loss time', args: 'timer', danger: true },
  ],
  execute([word], context) {
    const reason = parseChoice(word, LOSSES);
    return context.simulateRunLoss(reason) ? `simulated ${reason} loss` : 'loss failed: start a run first';
  },
};

export const win: DevConsoleCommand = {
  name: 'win',
  help: 'Simulates a successful goal-complete extraction in the current level.',
  buttons: [{ label: 'win level' }],
  execute(_, context) {
    return context.simulateRunWin() ? 'simulated goal-complete win' : 'win failed: start a run first';
  },
};

interface LevelLoading {
  name: string;
  help: string;
  label: string;
  levelId: string;
}

/**
 * The button has no arguments, so tapping it enters just the command's name. The level is fixed
 * when the command is created.
 */
function loadLevelCommand({ name, help, label, levelId }: LevelLoading): DevConsoleCommand {
  return { name, help, buttons: [{ label }], execute: (_, context) => loadLevel(levelId, context) };
}

/** Also called by `DevConsole`, which accepts every level's name as a command. */
export async function loadLevel(levelId: string, context: DevConsoleContext): Promise<string> {
  // Only a false result becomes the `missing level` text; a rejection passes on to the caller.
  return (await context.loadDebugLevel(levelId)) ? `loaded ${levelId}` : `missing level '${levelId}'`;
}
