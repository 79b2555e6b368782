import { applyEnergyRegen, ENERGY_CAP, ENERGY_REGEN_INTERVAL_MS } from '../../systems/Energy.ts';
import { findOpenWindow } from '../../systems/InfiniteBoosters.ts';
import type { EventAssignment } from '../../systems/LiveEventProgress.ts';
import type { SaveData } from '../../systems/SaveData.ts';

// These functions return when a reminder is due, in milliseconds since the epoch, or null if none is needed.

/** With more energy than this, the player can go on playing and needs no reminder. */
const ENERGY_FULL_REMINDER_THRESHOLD = 2;
const EVENT_REMINDER_LEAD_MS = 30 * 60_000;

export function planEnergyFullReminder(save: SaveData, now: number): number | null {
  const hasInfiniteEnergy = findOpenWindow(save.infiniteBoosters, 'energy', now) !== null;
  const { energy, lastRegenTimestamp } = applyEnergyRegen(save, now);
  if (hasInfiniteEnergy || energy > ENERGY_FULL_REMINDER_THRESHOLD) return null;
  return lastRegenTimestamp + (ENERGY_CAP - energy) * ENERGY_REGEN_INTERVAL_MS;
}

export function planEventReminder({ endsAt }: Pick<EventAssignment, 'endsAt'>, now: number): number | null {
  const atMs = Date.parse(endsAt) - EVENT_REMINDER_LEAD_MS;
  return atMs > now ? atMs : null;
}
