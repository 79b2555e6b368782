import { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import { ARROW_SIZE, CompassEntry, RING_REACH } from './CompassEntry.ts';
import type { CompassView } from './CompassLayout.ts';
import { comeInFromTarget, crowdedMarkFade, stepBackFromTarget } from './CompassLayout.ts';
import type { CompassTarget, SelectedCompassTarget } from './CompassTargets.ts';
import { compassBubbleFade, compassRingStrength, selectCompassTargets } from './CompassTargets.ts';

const FADE_MS = 250;
const PULSES_PER_SECOND = 0.8;

export interface CompassOverlayInput extends CompassView {
  active: boolean;
  deltaMs: number;
  /** In the world, as the targets. */
  actor: Readonly<Point>;
  targets: readonly Readonly<CompassTarget>[];
  /** From the world to the screen; may answer with the same point each time. */
  project: (point: Readonly<Point>) => Readonly<Point>;
  /** Small arrows in place of the rings. */
  showBubblesForOnScreenTargets: boolean;
}

/** Shows the way to the nearest crops of each kind: rings round those in view, arrows at the edge for the others. */
export class CompassOverlay extends Container {
  private readonly entries = new Map<string, CompassEntry>();
  private readonly place: Point = { x: 0, y: 0 };
  private readonly middle: Point = { x: 0, y: 0 };
  private seconds = 0;

  constructor() {
    super({ label: 'compass-overlay', eventMode: 'none', visible: false, alpha: 0 });
  }

  update(input: Readonly<CompassOverlayInput>): void {
    const { active, deltaMs, actor, targets } = input;
    this.seconds += deltaMs / 1000;
    this.alpha = clamp(this.alpha + (active ? deltaMs : -deltaMs) / FADE_MS, 0, 1);
    this.visible = active || this.alpha > 0.001;
    if (!this.visible) return;

    for (const entry of this.entries.values()) entry.visible = false;
    const beat = 0.5 + 0.5 * Math.sin(this.seconds * PULSES_PER_SECOND * 2 * Math.PI);
    const nearestFirst = selectCompassTargets(actor, targets).sort((a, b) => a.distance - b.distance);
    for (const target of nearestFirst) this.showTarget(target, input, beat);
  }

  private showTarget(
    target: Readonly<SelectedCompassTarget>,
    input: Readonly<CompassOverlayInput>,
    beat: number,
  ): void {
    const { screenWidth, screenHeight, actor, project, showBubblesForOnScreenTargets } = input;
    const { distance } = target;
    const { place, middle } = this;
    const { x, y } = project(target);
    const isInView = x >= 0 && x <= screenWidth && y >= 0 && y <= screenHeight;
    const isRinged = isInView && !showBubblesForOnScreenTargets;
    const closeFade = isInView && !isRinged ? compassBubbleFade(distance) : 1;
    place.x = x;
    place.y = y;
    if (!isInView) comeInFromTarget(place, input);
    else if (!isRinged) stepBackFromTarget(place, project(actor), input);

    const direction = Math.atan2(y - place.y, x - place.x);
    const reach = isRinged ? 0 : ARROW_SIZE / 2;
    middle.x = place.x - Math.cos(direction) * reach;
    middle.y = place.y - Math.sin(direction) * reach;
    const room = this.findRoom(middle, isRinged);
    if (closeFade * room === 0) return;
    const entry = this.getEntry(`${target.cropType}#${target.rank}`);
    const size = (0.92 + 0.18 * beat) * (0.55 + 0.45 * closeFade);
    entry.alpha = closeFade * room;
    entry.middle.x = middle.x;
    entry.middle.y = middle.y;
    if (isRinged) entry.showRing(place, distance, size, compassRingStrength(distance) * (0.55 + 0.45 * beat));
    else entry.showArrow(place, distance, size, direction);
  }

  /**
   * Of marks that would lie on each other, as those of a whole bed do, the nearest target's stays alone. Arrows move past
   * each other and fade, but a ring stands still: it has all of its room or none.
   */
  private findRoom(middle: Readonly<Point>, isRinged: boolean): number {
    let room = 1;
    for (const entry of this.entries.values()) {
      if (!entry.visible) continue;
      const gap = distanceBetween(entry.middle, middle);
      if (!isRinged && !entry.isRinged) room = Math.min(room, crowdedMarkFade(gap, ARROW_SIZE));
      else if (gap < RING_REACH + (isRinged && entry.isRinged ? RING_REACH : ARROW_SIZE / 2)) return 0;
    }
    return room;
  }

  private getEntry(key: string): CompassEntry {
    let entry = this.entries.get(key);
    if (!entry) {
      entry = this.addChild(new CompassEntry(key));
      this.entries.set(key, entry);
    }
    return entry;
  }
}
