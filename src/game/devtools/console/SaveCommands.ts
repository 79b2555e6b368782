/*
 * Provides the commands that change the player's progress: money, hearts, boosters, unlocked
 * levels, upgrades, whole saves and the reset. Those that edit fields assign a new object to
 * `context.save`, because it is the assignment that stores the save and updates the home screen;
 * changing a field in place would do neither. The others leave the change to an operation of the
 * context. Numbers and choices are parsed before anything is assigned, so a parsing error leaves
 * the save as it was.
 */
import { ENERGY_CAP } from '../../systems/Energy.ts';
import type { InfiniteBoosterKind } from '../../systems/InfiniteBoosters.ts';
import {
  formatInfiniteBoosterType,
  INFINITE_BOOSTER_KINDS,
  isInfiniteBoosterType,
} from '../../systems/InfiniteBoosters.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import { UPGRADES } from '../../systems/Upgrades.ts';
import type { WordChoice } from './CommandLine.ts';
import { parseChoice, parseInteger } from './CommandLine.ts';
import { createConsoleSampleSave, finishTutorials } from './ConsoleSampleSave.ts';
import type { DevConsoleCommand } from './DevConsoleCommand.ts';
import { skipTutorialToLevel2 } from './LevelCommands.ts';

export const cash: DevConsoleCommand = {
  name: 'cash',
  args: '<amount>',
  help: 'Adds currency to the current save.',
  buttons: [{ label: '+$1000', args: '1000' }],
  execute([amount], context) {
    // A bare `cash` adds 1000, and `cash -50` is clamped to 0. The limit applies to the added
    // amount, not to the total.
    const coins = parseInteger(amount, { byDefault: 1000, min: 0, max: 999_999 });
    const totalCurrency = context.save.totalCurrency + coins;
    context.save = { ...context.save, totalCurrency };
    return `cash +${coins} -> $${totalCurrency}`;
  },
};

export const energy: DevConsoleCommand = {
  name: 'energy',
  args: '<amount|full>',
  help: "Adds hearts, or use 'full' to restore to the normal cap.",
  buttons: [{ label: '+5 hearts', args: '5' }],
  execute([amount], context) {
    const isFull = amount?.toLowerCase() === 'full';
    // `full` replaces the count, so it also lowers one above the cap. A number is added and may
    // pass the cap: 4 hearts and a bare `energy` give 9.
    const hearts = isFull ? ENERGY_CAP : context.save.energy + parseInteger(amount, { byDefault: 5, min: 0, max: 999 });
    context.save = restartEnergyClock({ ...context.save, energy: hearts });
    return `energy -> ${hearts}`;
  },
};

export const boosters: DevConsoleCommand = {
  name: 'boosters',
  args: '[count]',
  help: 'Adds outer boosters and matching in-run booster stacks.',
  buttons: [{ label: '+boosts', args: '3' }],
  execute([amount], context) {
    // The minimum is 1, so `boosters 0` still grants one.
    const count = parseInteger(amount, { byDefault: 3, min: 1, max: 99 });
    context.grantDebugBoosters(count);
    return `boosters +${count}`;
  },
};

export const finishFirstLevel: DevConsoleCommand = {
  name: 'ftue',
  help: 'Marks the tutorial complete, grants the backpack patch, and unlocks level 2.',
  buttons: [{ label: 'FTUE done' }],
  execute(_, context) {
    // Keeps later progress: level 1 becomes 2, but level 7 stays 7.
    const currentLevelUnlocked = Math.max(2, context.save.currentLevelUnlocked);
    context.save = { ...context.save, hasCompletedFTUE: true, hasBackpackPatch: true, currentLevelUnlocked };
    return 'ftue complete -> level 2 unlocked';
  },
};

export const unlock: DevConsoleCommand = {
  name: 'unlock',
  args: '<level>',
  help: 'Sets the highest unlocked level number.',
  buttons: [{ label: 'unlock L3', args: '3' }],
  execute([number], context) {
    // Sets the level exactly, so it can also lock levels again: `unlock 3` takes a save at level
    // 20 back to 3.
    const currentLevelUnlocked = parseInteger(number, { byDefault: 3, min: 1, max: 99 });
    // For level 1 this is `false`, which spreads to nothing, so both flags keep their values.
    const isPastFirst = currentLevelUnlocked >= 2 && { hasCompletedFTUE: true, hasBackpackPatch: true };
    context.save = { ...context.save, currentLevelUnlocked, ...isPastFirst };
    return `unlocked through level ${currentLevelUnlocked}`;
  },
};

export const unlockAll: DevConsoleCommand = {
  name: 'unlock_all',
  help: 'Unlocks every bundled level and level-gated feature.',
  buttons: [{ label: 'unlock all' }],
  execute(_, context) {
    const { highestCatalogueLevelNumber: currentLevelUnlocked } = context;
    // Starts from the current save, so money, hearts and upgrades stay as they are.
    context.save = { ...finishTutorials(context.save), currentLevelUnlocked };
    return [`unlocked all bundled levels -> level ${currentLevelUnlocked}`, 'level-gated features enabled'];
  },
};

export const upgrade: DevConsoleCommand = {
  name: 'upgrade',
  args: '<all|upgradeId>',
  help: "Purchases an upgrade for free; use 'all' for every upgrade.",
  buttons: [{ label: 'upgrades', args: 'all' }],
  execute([word = 'all'], context) {
    const ids = UPGRADES.map(({ id }) => id);
    // Ids must match exactly, including case. An unknown one leaves the list empty, and the answer
    // then names the known ids.
    const chosen = word === 'all' ? ids : ids.filter((id) => id === word);
    if (chosen.length === 0) return [`unknown upgrade "${word}"`, `known: all, ${ids.join(', ')}`];
    // The set drops duplicates, so buying an upgrade again does not list it twice.
    const purchasedUpgrades = [...new Set([...context.save.purchasedUpgrades, ...chosen])];
    context.save = { ...context.save, purchasedUpgrades };
    return word === 'all' ? 'all upgrades purchased' : `upgrade purchased -> ${word}`;
  },
};

/** Lets the next heart grow in full, as if the last one had just come. */
export function restartEnergyClock(save: SaveData): SaveData {
  return { ...save, lastRegenTimestamp: Date.now() };
}

/**
 * `both` stands first and is therefore the default: a bare `infinite` grants backpack and time for
 * 15 minutes each.
 */
const INFINITE_KINDS: WordChoice<readonly InfiniteBoosterKind[]> = {
  expected: 'backpack, time, energy, both, or all',
  words: {
    both: ['backpack', 'time'],
    backpack: ['backpack'],
    time: ['time'],
    energy: ['energy'],
    all: INFINITE_BOOSTER_KINDS,
  },
};

export const infinite: DevConsoleCommand = {
  name: 'infinite',
  args: '[backpack|time|energy|both|all] [duration]',
  help: 'Grants an infinite timed window. Duration e.g. 15m, 1h, 1h30m.',
  buttons: [
    { label: '∞ backpack 15m', args: 'backpack 15m' },
    { label: '∞ time 15m', args: 'time 15m' },
    { label: '∞ energy 15m', args: 'energy 15m' },
    { label: '∞ both 1h', args: 'both 1h' },
  ],
  execute([kind, duration = '15m'], context) {
    const length = duration.toLowerCase();
    // One kind can stand for several: `both 1h` gives two types, one for the backpack and one for
    // time, with the same duration.
    const types = parseChoice(kind, INFINITE_KINDS).map((kind) => formatInfiniteBoosterType(kind, length));
    // Checks every type before granting the first, so an invalid duration grants nothing.
    if (!types.every(isInfiniteBoosterType)) return `invalid duration "${length}" (use e.g. 15m, 1h, 1h30m)`;
    for (const type of types) context.grantInfiniteBooster(type);
    return `granted -> ${types.join(', ')}`;
  },
};

export const loadSample: DevConsoleCommand = {
  name: 'load_current_save',
  help: 'Skips tutorial 1 and loads the current-situation sample save.',
  buttons: [{ label: 'load sample' }],
  execute(_, context) {
    // The level comes first, so a failure returns before the save is replaced. The sample then
    // overwrites the whole save, including whatever the skip changed in it.
    const { skipped, result } = skipTutorialToLevel2(context);
    if (!skipped) return result;
    const sample = createConsoleSampleSave();
    context.save = sample;
    return [result, `current sample loaded -> level ${sample.currentLevelUnlocked}`];
  },
};

export const resetSave: DevConsoleCommand = {
  name: 'reset_save',
  help: 'Resets local progress and restarts from the tutorial.',
  buttons: [{ label: 'reset', danger: true }],
  async execute(_, context) {
    // Waiting makes `save reset` appear only once the reset is done. If it rejects, the console
    // prints the error instead.
    await context.resetSaveData();
    return 'save reset';
  },
};
