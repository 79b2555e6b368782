import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { Entrance, Pulse } from './ResultsTimeline.ts';
import { pulseAt } from './ResultsTimeline.ts';

export interface IntroPieceOptions {
  entrance?: Entrance;
  pulse?: Pulse;
}

/** Wraps a layout node to animate it about its centre. The node keeps its own scale and press feedback. */
export class IntroPiece extends Container {
  /** Added to the scale, on top of entrance and pulse. */
  swell = 0;
  delayMs = 0;
  /** Vertical offset in layout units. */
  shiftY = 0;
  private readonly home: PointData;

  constructor(
    node: Container,
    private readonly options: IntroPieceOptions = {},
  ) {
    super({ label: `moving-${node.label}` });
    const { x, y, width, height } = node.getLocalBounds();
    const middle = { x: (x + width / 2) * node.scale.x, y: (y + height / 2) * node.scale.y };
    this.home = { x: node.x + middle.x, y: node.y + middle.y };
    node.parent?.addChildAt(this, node.parent.getChildIndex(node));
    node.position.set(-middle.x, -middle.y);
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
    const p = easeOutBack((t - startMs) / enterMs);
    this.scale.set(lerp(fromScale, 1, p) + swell);
    this.x += fromX * (1 - p);
    this.y += fromY * (1 - p);
    this.alpha = easeOutCubic((t - startMs) / fadeMs);
  }
}
