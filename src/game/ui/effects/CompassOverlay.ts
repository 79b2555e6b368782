import { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { CompassEntry } from './CompassEntry.ts';
import type { CompassView } from './CompassLayout.ts';
import { comeInFromTarget, stepBackFromTarget } from './CompassLayout.ts';
import type { CompassMark } from './CompassMark.ts';
import type { CompassTarget } from './CompassTargets.ts';
import { compassBubbleFade, compassRingStrength, selectCompassTargets } from './CompassTargets.ts';

const COMPASS_FADE_PER_MS = 1 / 250;
const COMPASS_PULSE_HZ = 0.8;

export interface CompassOverlayInput extends CompassView {
  active: boolean;
  deltaMs: number;
  /** World position, like that of the targets. */
  actor: Readonly<Point>;
  targets: readonly CompassTarget[];
  /** Converts a world position to the screen. May return the same point object each time. */
  project: (point: Readonly<Point>) => Readonly<Point>;
  /** Whether targets in view get arrows instead of rings. */
  showBubblesForOnScreenTargets: boolean;
}

/** Shows the way to the nearest crops of each kind: rings around those in view, arrows at the edge for the others. */
export class CompassOverlay extends Container {
  /** The entries by crop type and rank. */
  private readonly entries = new Map<ItemType, CompassEntry[]>();
  private readonly shown: CompassEntry[] = [];
  private readonly nearestFirst: CompassTarget[] = [];
  private readonly place: Point = { x: 0, y: 0 };
  private seconds = 0;

  constructor() {
    super({ label: 'compass-overlay', eventMode: 'none', visible: false, alpha: 0 });
  }

  update(input: Readonly<CompassOverlayInput>): void {
    const { active, deltaMs, actor, targets } = input;
    this.seconds += deltaMs / 1000;
    this.alpha = clamp(this.alpha + (active ? deltaMs : -deltaMs) * COMPASS_FADE_PER_MS, 0, 1);
    this.visible = active || this.alpha > 0.001;
    if (!this.visible) return;

    for (const entry of this.shown) entry.visible = false;
    this.shown.length = 0;
    const beat = 0.5 + 0.5 * Math.sin(this.seconds * COMPASS_PULSE_HZ * 2 * Math.PI);
    selectCompassTargets(actor, targets, this.nearestFirst);
    for (const target of this.nearestFirst) this.showTarget(target, input, beat);
  }

  /** Shows the target's mark, unless it overlaps that of a nearer target, as in a bed full of crops. */
  private showTarget(target: Readonly<CompassTarget>, input: Readonly<CompassOverlayInput>, beat: number): void {
    const { distance } = target;
    const entry = this.getEntry(target);
    const { mark } = entry;
    const closeFade = this.placeMark(mark, target, input);
    let alpha = closeFade;
    for (const nearer of this.shown) alpha = Math.min(alpha, closeFade * mark.findRoomBeside(nearer.mark));
    if (alpha === 0) return;
    entry.alpha = alpha;
    const size = (0.92 + 0.18 * beat) * (0.55 + 0.45 * closeFade);
    entry.show(distance, size, compassRingStrength(distance) * (0.55 + 0.45 * beat));
    this.shown.push(entry);
  }

  /** Places the mark and returns its alpha. A target under the HUD gets an arrow, because its ring would be cut off. */
  private placeMark(mark: CompassMark, target: Readonly<CompassTarget>, input: Readonly<CompassOverlayInput>): number {
    const { screenWidth, screenHeight, covered, actor, project, showBubblesForOnScreenTargets } = input;
    const { place } = this;
    const { x, y } = project(target);
    const isInView = x >= 0 && x <= screenWidth && y >= 0 && y <= screenHeight;
    mark.setRing(x, y);
    if (isInView && !showBubblesForOnScreenTargets && !mark.isCovered(covered)) return 1;
    place.x = x;
    place.y = y;
    if (isInView) stepBackFromTarget(place, project(actor), input);
    else comeInFromTarget(place, input);
    mark.setArrow(place, Math.atan2(y - place.y, x - place.x));
    return isInView ? compassBubbleFade(target.distance) : 1;
  }

  private getEntry({ cropType, rank }: Readonly<CompassTarget>): CompassEntry {
    const entries = this.entries.get(cropType) ?? [];
    this.entries.set(cropType, entries);
    const entry = entries[rank] ?? this.addChild(new CompassEntry(`${cropType}#${rank}`));
    entries[rank] = entry;
    return entry;
  }
}
