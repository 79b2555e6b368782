import type { Container } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import { rectsOverlap } from '../../core/Geometry.ts';
import { isCoveredBy } from '../effects/ClearOfHud.ts';

export type SizedPiece = readonly [view: Container, size: Readonly<Size>];

interface Piece {
  readonly view: Container;
  readonly area: Rect;
  /** 1 unless the piece is in front of the worker or, while he is hidden and shortly after, near him. */
  opacity: number;
  /** Alpha that the piece has set itself, as quest cards do while they come and go. */
  ownAlpha: number;
  shownAlpha: number;
}

/** Extent of the worker from his position, and of the field around him where enemies can reach him soon. */
const WORKER_REACH = { side: 12, up: 46, down: 0 };
const DANGER_REACH = { side: 80, up: 90, down: 60 };
/** Time for which pieces stay faded after they hid the worker. Otherwise, they would flash in the gaps between them. */
const HIDDEN_SECONDS = 0.5;
/** Opacity of pieces in front of the worker, and the rate per second at which they fade. */
const FADED = 0.35;
const FADE_RATE = 11;

/**
 * Finds the areas that the HUD or a notch covers, so that marks on the field can avoid them, and makes pieces transparent
 * while one of them hides the worker, together with those that hide what is near him.
 */
export class HudFootprint {
  /** The covered areas at the last update, ordered from top to bottom. Hidden pieces cover nothing. */
  readonly areas: Readonly<Rect>[] = [];
  private readonly pieces: readonly Piece[];
  private hiddenSecondsLeft = 0;
  private readonly notch: Rect = { x: 0, y: 0, width: DESIGN_WIDTH, height: 0 };

  constructor(pieces: readonly SizedPiece[]) {
    this.pieces = pieces.map(([view, { width, height }]) => {
      return { view, area: { x: 0, y: 0, width, height }, opacity: 1, ownAlpha: 1, shownAlpha: 1 };
    });
  }

  update(notchHeight: number): void {
    this.notch.height = notchHeight;
    this.areas.length = 0;
    if (notchHeight > 0) this.areas.push(this.notch);
    for (const { view, area } of this.pieces) {
      if (!view.visible) continue;
      area.x = view.x - view.pivot.x;
      area.y = view.y - view.pivot.y;
      this.areas.push(area);
    }
  }

  /** Must run after `update`, once per frame. */
  showWorker(worker: Readonly<Point>, dt: number): void {
    const step = followShare(FADE_RATE, dt);
    const isHidden = this.pieces.some(({ view, area }) => view.visible && isCoveredBy(area, worker, WORKER_REACH));
    this.hiddenSecondsLeft = isHidden ? HIDDEN_SECONDS : this.hiddenSecondsLeft - dt;
    for (const piece of this.pieces) {
      const { view } = piece;
      if (view.alpha !== piece.shownAlpha) piece.ownAlpha = view.alpha;
      const target = this.hiddenSecondsLeft > 0 && this.hidesDanger(piece, worker) ? FADED : 1;
      piece.opacity += (target - piece.opacity) * step;
      piece.shownAlpha = piece.ownAlpha * piece.opacity;
      view.alpha = piece.shownAlpha;
    }
  }

  /** Pieces that lie over one another, as quest cards do, count as one. */
  private hidesDanger(piece: Piece, worker: Readonly<Point>): boolean {
    return this.pieces.some(
      ({ view, area }) => view.visible && rectsOverlap(area, piece.area) && isCoveredBy(area, worker, DANGER_REACH),
    );
  }
}
