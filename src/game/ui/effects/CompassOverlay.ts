import { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import { CompassEntry } from './CompassEntry.ts';
import type { CompassTarget, SelectedCompassTarget } from './CompassTargets.ts';
import { compassBubbleFade, selectCompassTargets } from './CompassTargets.ts';

/** Arrows keep this far from the edges of the view. */
const EDGE_INSET = 56;
const FADE_MS = 250;
const PULSES_PER_SECOND = 0.8;
/** Arrows stand this far before a target that is in view. */
const BUBBLE_DISTANCE = 18;

export interface CompassOverlayInput {
  active: boolean;
  deltaMs: number;
  /** In the world, as the targets. */
  actor: Readonly<Point>;
  targets: readonly Readonly<CompassTarget>[];
  screenWidth: number;
  screenHeight: number;
  /** From the world to the screen; may answer with the same point each time. */
  project: (point: Readonly<Point>) => Readonly<Point>;
  /** Small arrows in place of the rings. */
  showBubblesForOnScreenTargets: boolean;
}

/** Shows the way to the nearest crops of each kind: rings round those in view, arrows at the edge for the others. */
export class CompassOverlay extends Container {
  private readonly entries = new Map<string, CompassEntry>();
  private readonly place: Point = { x: 0, y: 0 };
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
    for (const target of selectCompassTargets(actor, targets)) this.showTarget(target, input, beat);
  }

  private showTarget(
    target: Readonly<SelectedCompassTarget>,
    input: Readonly<CompassOverlayInput>,
    beat: number,
  ): void {
    const { screenWidth, screenHeight, project, showBubblesForOnScreenTargets } = input;
    const { distance } = target;
    const { place } = this;
    const { x, y } = project(target);
    const isInView = x >= 0 && x <= screenWidth && y >= 0 && y <= screenHeight;
    const fade = isInView && showBubblesForOnScreenTargets ? compassBubbleFade(distance) : 1;
    if (fade === 0) return;

    const entry = this.getEntry(`${target.cropType}#${target.rank}`);
    const size = (0.92 + 0.18 * beat) * (0.55 + 0.45 * fade);
    entry.alpha = fade;
    if (isInView && !showBubblesForOnScreenTargets) {
      place.x = x;
      place.y = y;
      entry.showRing(place, distance, size, 0.55 + 0.45 * beat);
      return;
    }
    if (isInView) this.stopShortOf(x, y, input);
    else this.stopAtEdge(x, y, input);
    entry.showArrow(place, distance, size, Math.atan2(y - place.y, x - place.x));
  }

  /** A little before the target, on the side of the actor. */
  private stopShortOf(x: number, y: number, { actor, project, screenWidth, screenHeight }: CompassOverlayInput): void {
    const from = project(actor);
    const gap = Math.hypot(x - from.x, y - from.y);
    const directionX = gap < 0.0002 ? 0 : (x - from.x) / gap;
    const directionY = gap < 0.0002 ? -1 : (y - from.y) / gap;
    this.place.x = clamp(x - BUBBLE_DISTANCE * directionX, EDGE_INSET, screenWidth - EDGE_INSET);
    this.place.y = clamp(y - BUBBLE_DISTANCE * directionY, EDGE_INSET, screenHeight - EDGE_INSET);
  }

  /** Where the line from the middle of the view to the target leaves the inset view. */
  private stopAtEdge(x: number, y: number, { screenWidth, screenHeight }: CompassOverlayInput): void {
    const middleX = screenWidth / 2;
    const middleY = screenHeight / 2;
    const share = Math.min(
      Math.max(1, middleX - EDGE_INSET) / Math.abs(x - middleX),
      Math.max(1, middleY - EDGE_INSET) / Math.abs(y - middleY),
    );
    this.place.x = middleX + (x - middleX) * share;
    this.place.y = middleY + (y - middleY) * share;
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
