/*
 * Draws a row of chips in the HUD and rebuilds it only when the shown data has changed.
 * `setEvents` compares the new entries with the chips kept from the last call and returns early if
 * they match; otherwise it destroys the old views and builds new ones with `createChip`. Each kept
 * chip holds both its entry and its view, so one array serves the comparison as well as
 * `getChipScreenBounds`.
 */
import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import type { Rect, Size } from '../../core/Geometry.ts';
import { formatEventDuration } from '../../core/TimeTexts.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import type { SpawnableId } from '../../systems/timedEvents/TimedEventsConfig.ts';
import type { TimedEventHudEntry } from './GameplayHudState.ts';
import { createDesignedIcon, createHudPanel, createHudText } from './HudDrawing.ts';
import { designToScreen, designToScreenX } from './HudLayout.ts';

export const TIMED_EVENT_CHIP_SIZE: Readonly<Size> = { width: designToScreen(191), height: designToScreen(138) };
const CHIP_GAP = 7;
const TIME_COLOR = 0xffe27a;
const LEFT = designToScreenX(40);
const TOP = designToScreen(549);
/**
 * The `Record` type makes a `SpawnableId` without an icon a compile error.
 */
const ICON_KEYS: Readonly<Record<SpawnableId, PictureName>> = { gnome: 'gameplay_treasure_gnome_icon' };

const NO_ENTRIES: readonly TimedEventHudEntry[] = [];

interface Chip extends TimedEventHudEntry {
  view: Container;
}

/**
 * Shows one chip for each timed event, with the number of things that were collected in this run. Once all rewards of
 * an event are claimed, its chip shows the time until the next one.
 */
export class TimedEventRunStrip extends Container {
  private chips: Chip[] = [];

  constructor() {
    super({ label: 'timed-event-run-strip', visible: false });
    this.place(0);
  }

  place(topInset: number): void {
    this.position.set(LEFT, TOP + topInset);
  }

  setEvents(entries: readonly TimedEventHudEntry[] = NO_ENTRIES): void {
    // Without entries the strip hides, and its old chips go too, because an empty list differs in
    // length from a filled one.
    this.visible = entries.length > 0;
    if (this.isShowing(entries)) return;
    // Destroying a view also takes it out of the strip, so no old chip stays among the children.
    for (const { view } of this.chips) view.destroy({ children: true });
    this.chips = entries.map((entry, index) => {
      const view = createChip(entry);
      // Chips stand from left to right in the order of the entries: the third begins at twice the
      // sum of width and gap.
      view.x = index * (TIMED_EVENT_CHIP_SIZE.width + CHIP_GAP);
      this.addChild(view);
      // The fields are copied, so a later change to the caller's entry object still shows up in
      // the comparison.
      return { ...entry, view };
    });
  }

  getChipScreenBounds(spawnableId: string): Rect | null {
    const chip = this.chips.find((shown) => shown.spawnableId === spawnableId);
    if (!chip) return null;
    // Adds only the positions of the strip and the chip; an offset or scale of the strip's parent
    // is not included.
    return { x: this.x + chip.view.x, y: this.y + chip.view.y, ...TIMED_EVENT_CHIP_SIZE };
  }

  private isShowing(entries: readonly TimedEventHudEntry[]): boolean {
    if (entries.length !== this.chips.length) return false;
    for (let i = 0; i < entries.length; i++) {
      const entry = entries[i];
      const chip = this.chips[i];
      // Entries are compared by index, so a changed order rebuilds the row too.
      if (entry?.spawnableId !== chip?.spawnableId || entry?.collectedCount !== chip?.collectedCount) return false;
      if (entry?.minutesToNext !== chip?.minutesToNext) return false;
    }
    return true;
  }
}

function createChip({ spawnableId, collectedCount, minutesToNext }: TimedEventHudEntry): Container {
  const chip = new Container({ label: `timed-event-run-strip-chip-${spawnableId}` });
  const iconPlace = { centerX: 54.5, centerY: 64.5, maxWidth: 77, maxHeight: 113 };
  const icon = createDesignedIcon(ICON_KEYS[spawnableId], iconPlace);
  chip.addChild(createHudPanel('gameplay_treasure_hunt_bg', TIMED_EVENT_CHIP_SIZE), icon);
  // Only null selects the count. A wait of 0 is still a wait and shows "0m" beside the tick.
  if (minutesToNext === null) chip.addChild(createCount(collectedCount));
  else chip.addChild(createTick(), createWait(minutesToNext));
  return chip;
}

function createCount(collectedCount: number): Text {
  const count = createHudText(String(collectedCount), designToScreen(50), 0xffffff, designToScreen(10));
  // Anchored at its left edge, so the number grows to the right as it gains digits.
  count.anchor.set(0, 0.5);
  count.position.set(designToScreen(103), designToScreen(69.4));
  return count;
}

const createTick = () => createDesignedIcon('checkmark', { centerX: 80, centerY: 98, maxWidth: 56, maxHeight: 56 });

/** Puts the two parts of a countdown, such as "2h 5m", on separate lines. */
function createWait(minutes: number): Text {
  // 45 gives "45m" on one line. From 60 on, only the first space becomes a line break, so "2h 5m"
  // for 125 minutes takes two lines.
  const words = minutes < 60 ? `${minutes}m` : formatEventDuration(minutes * 60_000).replace(' ', '\n');
  const wait = createHudText(words, designToScreen(40), TIME_COLOR, designToScreen(9));
  wait.position.set(designToScreen(142), designToScreen(68));
  return wait;
}
