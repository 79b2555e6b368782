import { isPlainObject } from '../core/FieldChecks.ts';
import { clampOrMin, finiteOr } from '../core/Numbers.ts';
import { keysOf } from '../core/Tables.ts';
import { isDateKey, localDateKey } from '../core/TimeTexts.ts';

// Energy, which the player sees as hearts, is needed to start a run. All times are milliseconds since the epoch. Rules
// that change nothing return the same state object.

export const ENERGY_CAP = 5;
export const ENERGY_REGEN_INTERVAL_MS = 20 * 60_000;
export const REWARDED_ADS_PER_DAY = 3;
export const RUN_ENERGY_COST = 1;
export const FULL_REFILL_COIN_PRICE = 900;

/** Stored energy may exceed `ENERGY_CAP`, for example after the developer console has added some. */
const MAX_STORED_ENERGY = 9999;

export interface EnergyState {
  energy: number;
  /** Start of the current regeneration interval; while energy is at the cap, the time of the last update. */
  lastRegenTimestamp: number;
  /** Local date to which `adsWatchedCount` applies. */
  adDate: string;
  adsWatchedCount: number;
  freeEnergyClaimDate: string | null;
}

export interface EnergyView {
  count: number;
  cap: number;
  /** Null while energy is at or above the cap. */
  nextRegenAt: number | null;
  adsRemainingToday: number;
  /** End of the active infinite-energy window; null if there is none. */
  infiniteEndsAt: number | null;
  freeEnergyAvailableToday: boolean;
}

export type AdEnergyClaim =
  { ok: true; state: EnergyState } | { ok: false; state: EnergyState; reason: 'ads-exhausted' | 'cap-reached' };

export function createInitialEnergyState(now: number): EnergyState {
  return {
    energy: ENERGY_CAP,
    lastRegenTimestamp: now,
    adDate: localDateKey(now),
    adsWatchedCount: 0,
    freeEnergyClaimDate: null,
  };
}

export function clampEnergy(value: unknown): number {
  return Math.floor(clampOrMin(value, 0, MAX_STORED_ENERGY));
}

export function normalizeEnergyState(stored: unknown, now: number): EnergyState {
  const initial = createInitialEnergyState(now);
  if (!isPlainObject(stored)) return initial;
  const { energy, lastRegenTimestamp, adDate, adsWatchedCount, freeEnergyClaimDate } = stored;
  return {
    energy: typeof energy === 'number' ? clampEnergy(energy) : initial.energy,
    lastRegenTimestamp: Math.min(finiteOr(lastRegenTimestamp, now), now),
    adDate: typeof adDate === 'string' && adDate ? adDate : initial.adDate,
    adsWatchedCount: Math.floor(clampOrMin(adsWatchedCount, 0, REWARDED_ADS_PER_DAY)),
    freeEnergyClaimDate: isDateKey(freeEnergyClaimDate) ? freeEnergyClaimDate : null,
  };
}

export function getEnergyState(save: EnergyState): EnergyState {
  const { energy, lastRegenTimestamp, adDate, adsWatchedCount, freeEnergyClaimDate } = save;
  return { energy, lastRegenTimestamp, adDate, adsWatchedCount, freeEnergyClaimDate };
}

/** Returns the same save object if no energy field differs. */
export function setEnergyState<Save extends EnergyState>(save: Save, state: EnergyState): Save {
  const next = getEnergyState(state);
  const isSame = keysOf(next).every((field) => save[field] === next[field]);
  return isSame ? save : { ...save, ...next };
}

/** Adds one energy per completed interval. A partly completed interval continues, unless the cap is reached. */
export function applyEnergyRegen(state: EnergyState, now: number): EnergyState {
  // A timestamp in the future means that the device's clock was set back, so the interval starts again.
  if (state.energy >= ENERGY_CAP || state.lastRegenTimestamp > now) {
    return state.lastRegenTimestamp === now ? state : { ...state, lastRegenTimestamp: now };
  }
  const intervals = Math.floor((now - state.lastRegenTimestamp) / ENERGY_REGEN_INTERVAL_MS);
  if (intervals <= 0) return state;
  const energy = Math.min(ENERGY_CAP, state.energy + intervals);
  const lastRegenTimestamp =
    energy === ENERGY_CAP ? now : state.lastRegenTimestamp + intervals * ENERGY_REGEN_INTERVAL_MS;
  return { ...state, energy, lastRegenTimestamp };
}

/** Restarts the regeneration interval only if energy was full, so that a loss never delays the next energy. */
export function spendRunEnergy(state: EnergyState, now: number): EnergyState {
  if (state.energy <= 0) return state;
  const energy = Math.max(0, state.energy - RUN_ENERGY_COST);
  return { ...state, energy, lastRegenTimestamp: state.energy >= ENERGY_CAP ? now : state.lastRegenTimestamp };
}

export function resetDailyAdCounter(state: EnergyState, now: number): EnergyState {
  const today = localDateKey(now);
  return state.adDate === today ? state : { ...state, adDate: today, adsWatchedCount: 0 };
}

/** Adds one energy without restarting the regeneration interval. A refusal also returns the state of the new day. */
export function claimAdEnergy(state: EnergyState, now: number): AdEnergyClaim {
  const day = resetDailyAdCounter(state, now);
  if (day.adsWatchedCount >= REWARDED_ADS_PER_DAY) return { ok: false, state: day, reason: 'ads-exhausted' };
  if (day.energy >= ENERGY_CAP) return { ok: false, state: day, reason: 'cap-reached' };
  return { ok: true, state: { ...day, energy: day.energy + 1, adsWatchedCount: day.adsWatchedCount + 1 } };
}

/** The caller must check the price. */
export function refillEnergy(state: EnergyState, now: number): EnergyState {
  return { ...state, energy: ENERGY_CAP, lastRegenTimestamp: now };
}

export function nextEnergyRegenAt(state: EnergyState): number | null {
  return state.energy >= ENERGY_CAP ? null : state.lastRegenTimestamp + ENERGY_REGEN_INTERVAL_MS;
}

/** Leaves `infiniteEndsAt` null for the caller to fill in, because infinite-energy windows are stored elsewhere. */
export function toEnergyView(state: EnergyState, now: number): EnergyView {
  const day = resetDailyAdCounter(state, now);
  return {
    count: day.energy,
    cap: ENERGY_CAP,
    nextRegenAt: nextEnergyRegenAt(day),
    adsRemainingToday: Math.max(0, REWARDED_ADS_PER_DAY - day.adsWatchedCount),
    infiniteEndsAt: null,
    freeEnergyAvailableToday: day.freeEnergyClaimDate !== day.adDate,
  };
}

export function isInfiniteEnergyActive(view: EnergyView, now: number): boolean {
  return view.infiniteEndsAt !== null && view.infiniteEndsAt > now;
}
