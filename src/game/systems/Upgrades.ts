import { BACKPACK_COLUMNS, BACKPACK_ROWS } from '../core/GameConstants.ts';
import { isWinStreakUnlocked } from './PreLevelFeatureUnlocks.ts';
import type { SaveData } from './SaveData.ts';
import { clampWinStreak } from './WinStreak.ts';

/** A permanent improvement of the runs, sold for coins. */
export interface Upgrade {
  id: string;
  name: string;
  /** In coins. */
  cost: number;
  effect: string;
}

export const UPGRADES: readonly Upgrade[] = [
  {
    id: 'backpackExpansion1',
    name: 'Backpack Expansion I',
    cost: 100,
    effect: 'Backpack grows from 5x4 to 5x5.',
  },
  {
    id: 'backpackExpansion2',
    name: 'Backpack Expansion II',
    cost: 250,
    effect: 'Backpack grows from 5x5 to 6x5.',
  },
  {
    id: 'betterBoots1',
    name: 'Better Boots I',
    cost: 150,
    effect: 'Backpack spills are 20% less likely.',
  },
  {
    id: 'fasterExtraction1',
    name: 'Faster Extraction I',
    cost: 200,
    effect: 'Extraction hold time reduced by 20%.',
  },
  {
    id: 'fieldScanner1',
    name: 'Field Scanner I',
    cost: 120,
    effect: 'Shows rare crop direction after Awakening 75.',
  },
];

export interface RunModifiers {
  backpackColumns: number;
  backpackRows: number;
  bonusBackpackCells: number;
  /** 0 means that the carried weight never slows the worker. */
  weightPenaltyMultiplier: number;
  backpackSpillChanceMultiplier: number;
  extractionHoldMultiplier: number;
  /** Whether rare crops are pointed out once the awakening is high enough. */
  fieldScanner: boolean;
  /** Number of bonus pickups of each kind that the win streak places at the start of the run. */
  streakBonusCount: number;
}

export function hasUpgrade(save: SaveData, id: string): boolean {
  return save.purchasedUpgrades.includes(id);
}

/** Backpack expansions do not change the grid. */
export function getRunModifiers(save: SaveData): RunModifiers {
  return {
    backpackColumns: BACKPACK_COLUMNS,
    backpackRows: BACKPACK_ROWS,
    bonusBackpackCells: 0,
    weightPenaltyMultiplier: 0,
    backpackSpillChanceMultiplier: hasUpgrade(save, 'betterBoots1') ? 0.8 : 1,
    extractionHoldMultiplier: hasUpgrade(save, 'fasterExtraction1') ? 0.8 : 1,
    fieldScanner: hasUpgrade(save, 'fieldScanner1'),
    streakBonusCount: isWinStreakUnlocked(save.currentLevelUnlocked) ? clampWinStreak(save.winStreak) : 0,
  };
}

/** Returns null if the upgrade is unknown, already owned or too expensive, or needs another one first. */
export function purchaseUpgrade(save: SaveData, id: string): SaveData | null {
  const upgrade = UPGRADES.find((known) => known.id === id);
  if (!upgrade || hasUpgrade(save, id) || save.totalCurrency < upgrade.cost) return null;
  if (id === 'backpackExpansion2' && !hasUpgrade(save, 'backpackExpansion1')) return null;
  return {
    ...save,
    totalCurrency: save.totalCurrency - upgrade.cost,
    purchasedUpgrades: [...save.purchasedUpgrades, id],
  };
}
