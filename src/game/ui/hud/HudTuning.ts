import { isPlainObject } from '../../core/FieldChecks.ts';
import { createTuningStore } from '../../core/TuningStore.ts';
import type { GameplayHudTuning } from './HudLayout.ts';
import { HUD_LAYOUT, HUD_TUNING_TABLE } from './HudLayout.ts';

/** An older layout had the timer at the right edge. If it is stored at this position or beyond, its default applies. */
const OLD_TIMER_X = 200;

const store = createTuningStore({
  table: HUD_TUNING_TABLE,
  storageKey: 'burrowlark-gameplay-hud-tuning-v2',
  migrate: (stored) => {
    const { timer } = stored;
    if (!isPlainObject(timer) || typeof timer.x !== 'number' || timer.x < OLD_TIMER_X) return;
    stored.timer = { ...timer, x: HUD_LAYOUT.timer.x };
  },
});

/** The record that the HUD shows while a developer drags one of its pieces. Other changes appear after the drag. */
let draggedTuning: Readonly<GameplayHudTuning> | null = null;

/** Callers must not change the record. */
export function getGameplayHudTuning(): Readonly<GameplayHudTuning> {
  return draggedTuning ?? store.get();
}

/** Must be called before each change of the stored record in a drag, and with null at its end. */
export function setDraggedHudTuning(tuning: Readonly<GameplayHudTuning> | null): void {
  draggedTuning = tuning;
}

export const getStoredHudTuning = store.get;
export const updateGameplayHudTuning = store.update;
export const resetGameplayHudTuning = store.reset;
export const subscribeGameplayHudTuning = store.subscribe;
export const exportGameplayHudTuningJson = store.exportJson;

let dragMode = false;
const dragModeListeners = new Set<(isOn: boolean) => void>();

/** Must be on while developers can drag the pieces of the HUD. */
export function setHudDragMode(isOn: boolean): void {
  dragMode = isOn;
  draggedTuning = null;
  for (const listener of [...dragModeListeners]) listener(isOn);
}

export function isHudDragMode(): boolean {
  return dragMode;
}

/** Returns a function that ends the subscription. */
export function subscribeHudDragMode(listener: (isOn: boolean) => void): () => void {
  dragModeListeners.add(listener);
  return () => dragModeListeners.delete(listener);
}
