import { tableOf } from '../core/Tables.ts';
import type { InGameBoosterId } from './Boosters.ts';
import { IN_GAME_BOOSTER_IDS, IN_GAME_BOOSTERS } from './Boosters.ts';

export const BOOSTER_UNLOCK_LEVELS = tableOf(IN_GAME_BOOSTER_IDS, (id) => IN_GAME_BOOSTERS[id].unlockLevel);

/** Booster buttons from left to right, by unlock level. */
export const BOOSTER_HUD_ORDER: readonly InGameBoosterId[] = [...IN_GAME_BOOSTER_IDS].sort(
  (a, b) => BOOSTER_UNLOCK_LEVELS[a] - BOOSTER_UNLOCK_LEVELS[b],
);

export const BOOSTER_BOOST_IDS = tableOf(IN_GAME_BOOSTER_IDS, (id) => IN_GAME_BOOSTERS[id].boostId);

export function boosterIdForBoostButton(boostId: string): InGameBoosterId | null {
  return IN_GAME_BOOSTER_IDS.find((id) => BOOSTER_BOOST_IDS[id] === boostId) ?? null;
}

export function boosterLockedLabel(id: InGameBoosterId): string {
  return `Level ${BOOSTER_UNLOCK_LEVELS[id]}`;
}

export interface BoosterButtonSituation {
  active: boolean;
  /** Whether a tutorial points at the button. */
  highlighted?: boolean;
  locked: boolean;
}

/** Locked boosters show a padlock from level 2 on. Level 1 and levels without a number hide them. */
export function isBoosterButtonVisible(
  { active, highlighted = false, locked }: Readonly<BoosterButtonSituation>,
  levelNumber: number | null,
): boolean {
  return active || highlighted || !locked || (levelNumber !== null && levelNumber >= 2);
}
