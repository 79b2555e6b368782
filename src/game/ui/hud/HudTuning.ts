import { isPlainObject } from '../../core/FieldChecks.ts';
import type { TuningField, TuningRecord } from '../../core/TuningStore.ts';
import { createTuningStore, field } from '../../core/TuningStore.ts';
import { HUD_LAYOUT } from './HudLayout.ts';

const { currency, timer, awakening, hearts, pause, tasks, tools, extractButton, backpack } = HUD_LAYOUT;

/** The default and the range of every number in `HUD_LAYOUT`. */
export const HUD_TUNING_TABLE = {
  safeTop: field(HUD_LAYOUT.safeTop, 0, 80),
  sideMargin: field(HUD_LAYOUT.sideMargin, 0, 80),
  bottomMargin: field(HUD_LAYOUT.bottomMargin, 0, 120),
  topGap: field(HUD_LAYOUT.topGap, 0, 80),
  currency: {
    x: field(currency.x, -40, 160),
    y: field(currency.y, -20, 140),
    width: field(currency.width, 40, 180),
    height: field(currency.height, 20, 100),
    iconSize: field(currency.iconSize, 8, 70),
    textX: field(currency.textX, 0, 180),
    textY: field(currency.textY, 0, 100),
    fontSize: field(currency.fontSize, 8, 48),
  },
  timer: {
    x: field(timer.x, -40, 280),
    y: field(timer.y, -20, 140),
    width: field(timer.width, 40, 180),
    height: field(timer.height, 20, 100),
    textX: field(timer.textX, 0, 180),
    textY: field(timer.textY, 0, 100),
    fontSize: field(timer.fontSize, 8, 48),
  },
  awakening: {
    centerX: field(awakening.centerX, 20, 310),
    y: field(awakening.y, -20, 140),
    titleY: field(awakening.titleY, -30, 80),
    titleFontSize: field(awakening.titleFontSize, 8, 44),
    barY: field(awakening.barY, 0, 100),
    barWidth: field(awakening.barWidth, 40, 320),
    barHeight: field(awakening.barHeight, 8, 70),
    barInsetX: field(awakening.barInsetX, 0, 30),
    barInsetY: field(awakening.barInsetY, 0, 20),
    fillMinWidth: field(awakening.fillMinWidth, 0, 80),
    percentFontSize: field(awakening.percentFontSize, 8, 44),
    percentGap: field(awakening.percentGap, -20, 60),
    percentMaxRightInset: field(awakening.percentMaxRightInset, 0, 80),
  },
  hearts: {
    y: field(hearts.y, 0, 180),
    xOffset: field(hearts.xOffset, -200, 200),
    size: field(hearts.size, 8, 60),
    gap: field(hearts.gap, 0, 40),
    max: wholeField(hearts.max, 1, 8),
  },
  pause: {
    x: field(pause.x, 220, 380),
    y: field(pause.y, -20, 140),
    width: field(pause.width, 20, 90),
    height: field(pause.height, 20, 90),
    iconWidth: field(pause.iconWidth, 8, 70),
    iconHeight: field(pause.iconHeight, 8, 70),
    iconOffsetY: field(pause.iconOffsetY, -30, 30),
  },
  tasks: {
    x: field(tasks.x, -40, 120),
    y: field(tasks.y, 40, 260),
    cardWidth: field(tasks.cardWidth, 48, 150),
    cardHeight: field(tasks.cardHeight, 48, 170),
    gap: field(tasks.gap, -20, 40),
    iconY: field(tasks.iconY, 0, 130),
    iconMaxWidth: field(tasks.iconMaxWidth, 8, 120),
    iconMaxHeight: field(tasks.iconMaxHeight, 8, 120),
    progressY: field(tasks.progressY, 0, 150),
    progressFontSize: field(tasks.progressFontSize, 8, 48),
    countStroke: field(tasks.countStroke, 0, 12),
    maxCards: wholeField(tasks.maxCards, 1, 5),
  },
  tools: {
    buttonSize: field(tools.buttonSize, 36, 120),
    visualHeight: field(tools.visualHeight, 36, 140),
    gap: field(tools.gap, -20, 60),
    y: field(tools.y, 560, 840),
    iconMaxWidth: field(tools.iconMaxWidth, 8, 100),
    iconMaxHeight: field(tools.iconMaxHeight, 8, 100),
    iconY: field(tools.iconY, 0, 110),
    badgeRadius: field(tools.badgeRadius, 6, 28),
    badgeX: field(tools.badgeX, 0, 120),
    badgeY: field(tools.badgeY, -20, 60),
    badgeFontSize: field(tools.badgeFontSize, 8, 32),
  },
  extractButton: {
    width: field(extractButton.width, 80, 260),
    height: field(extractButton.height, 28, 100),
    y: field(extractButton.y, 520, 820),
    radius: field(extractButton.radius, 0, 40),
    fontSize: field(extractButton.fontSize, 8, 44),
  },
  backpack: {
    x: field(backpack.x, -20, 220),
    y: field(backpack.y, -20, 760),
    width: field(backpack.width, 30, 120),
    height: field(backpack.height, 30, 160),
  },
};

export type GameplayHudTuning = TuningRecord<typeof HUD_TUNING_TABLE>;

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

function wholeField(value: number, min: number, max: number): TuningField {
  return { ...field(value, min, max), whole: true };
}
