import { Container } from 'pixi.js';
import type { Rect, Size } from '../../core/Geometry.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import type { TimedEventHudEntry } from './GameplayHudState.ts';
import { createHudIcon, createHudPanel, createHudText } from './HudDrawing.ts';
import { designToScreen, designToScreenX } from './HudLayout.ts';

export const TIMED_EVENT_CHIP_SIZE: Readonly<Size> = { width: designToScreen(191), height: designToScreen(138) };
const CHIP_GAP = 7;
const LEFT = designToScreenX(40);
const TOP = designToScreen(549);
const ICON_KEYS: Readonly<Record<string, PictureName>> = { gnome: 'gameplay_treasure_gnome_icon' };

interface Chip {
  spawnableId: string;
  collectedCount: number;
  view: Container;
}

/** What was collected for the running timed events: a chip each, none before the first find. */
export class TimedEventRunStrip extends Container {
  private chips: Chip[] = [];

  constructor() {
    super({ label: 'timed-event-run-strip', visible: false });
    this.place(0);
  }

  place(topInset: number): void {
    this.position.set(LEFT, TOP + topInset);
  }

  setEvents(entries: readonly TimedEventHudEntry[]): void {
    this.visible = entries.length > 0;
    if (this.isShowing(entries)) return;
    for (const { view } of this.chips) view.destroy({ children: true });
    this.chips = entries.map((entry, index) => {
      const view = createChip(entry);
      view.x = index * (TIMED_EVENT_CHIP_SIZE.width + CHIP_GAP);
      this.addChild(view);
      return { spawnableId: entry.spawnableId, collectedCount: entry.collectedCount, view };
    });
  }

  /** Null while there is no such chip. */
  getChipScreenBounds(spawnableId: string): Rect | null {
    const chip = this.chips.find((shown) => shown.spawnableId === spawnableId);
    if (!chip) return null;
    return { x: this.x + chip.view.x, y: this.y + chip.view.y, ...TIMED_EVENT_CHIP_SIZE };
  }

  private isShowing(entries: readonly TimedEventHudEntry[]): boolean {
    if (entries.length !== this.chips.length) return false;
    for (let i = 0; i < entries.length; i++) {
      const entry = entries[i];
      const chip = this.chips[i];
      if (entry?.spawnableId !== chip?.spawnableId || entry?.collectedCount !== chip?.collectedCount) return false;
    }
    return true;
  }
}

function createChip({ spawnableId, collectedCount }: TimedEventHudEntry): Container {
  const iconKey = ICON_KEYS[spawnableId];
  if (!iconKey) throw new Error(`Missing gameplay HUD icon for timed event spawnable "${spawnableId}".`);
  const icon = createHudIcon(getPicture(iconKey), {
    centerX: designToScreen(54.5),
    centerY: designToScreen(64.5),
    maxWidth: designToScreen(77),
    maxHeight: designToScreen(113),
  });
  const count = createHudText(String(collectedCount), designToScreen(50), 0xffffff, designToScreen(10));
  count.anchor.set(0, 0.5);
  count.position.set(designToScreen(103), designToScreen(69.4));
  const chip = new Container({ label: `timed-event-run-strip-chip-${spawnableId}` });
  const box = { x: 0, y: 0, ...TIMED_EVENT_CHIP_SIZE };
  chip.addChild(createHudPanel('gameplay_treasure_hunt_bg', box), icon, count);
  return chip;
}
