import { Container, Point } from 'pixi.js';
import { easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import type { Size } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';
import type { Entrance, Pulse } from './ResultsTimeline.ts';
import { pulseAt, RESULTS_SWING } from './ResultsTimeline.ts';

export interface IntroPieceOptions {
  /** The size of its box, where it draws more or less than that. */
  size?: Readonly<Size>;
  entrance?: Entrance;
  pulse?: Pulse;
}

/**
 * Holds a node of a layout by the middle of its box and moves it as a whole. The node itself keeps its scale and its
 * press feedback.
 */
export class IntroPiece extends Container {
  /** Makes it larger by this share, on top of all else. */
  swell = 0;
  /** Shifts its times. */
  delayMs = 0;
  /** Moves its place, in the layout's units. */
  shiftY = 0;
  private readonly home: Point;

  constructor(
    node: Container,
    private readonly options: IntroPieceOptions,
  ) {
    super({ label: `moving-${node.label}`, zIndex: node.zIndex });
    const width = options.size ? options.size.width * node.scale.x : node.width;
    const height = options.size ? options.size.height * node.scale.y : node.height;
    this.home = new Point(node.x + width / 2, node.y + height / 2);
    node.parent?.addChild(this);
    node.position.set(-width / 2, -height / 2);
    this.addChild(node);
  }

  showAt(introMs: number): void {
    const t = introMs - this.delayMs;
    const { entrance, pulse } = this.options;
    const swell = this.swell + (pulse ? pulseAt(t, pulse) : 0);
    this.position.set(this.home.x, this.home.y + this.shiftY);
    this.scale.set(1 + swell);
    if (!entrance) return;
    const { startMs, enterMs, fadeMs, fromScale, fromX, fromY } = entrance;
    const p = easeOutBack((t - startMs) / enterMs, RESULTS_SWING);
    this.scale.set(lerp(fromScale, 1, p) + swell);
    this.x += fromX * (1 - p);
    this.y += fromY * (1 - p);
    this.alpha = easeOutCubic((t - startMs) / fadeMs);
  }
}
