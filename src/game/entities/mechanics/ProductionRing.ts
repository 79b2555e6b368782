/*
 * Draws a round track with an arc that grows clockwise from the top and a dot at the tip of the
 * arc. It starts hidden, and the first call of `show` reveals it; nothing here hides it again.
 * Each call redraws the arc from scratch, so calls don't depend on each other.
 */
import { Container, Graphics } from 'pixi.js';
import { WINDMILL_LEVEL_LAYOUT } from '../../levels/WindmillLayout.ts';

const { offsetX, offsetY, radius, trackWidth, fillWidth } = WINDMILL_LEVEL_LAYOUT.windmill.productionProgress;
const TOP = -Math.PI / 2;
const DOT_RADIUS = Math.max(2, 0.58 * fillWidth);

/** Shows the progress of the next flour on the windmill's door. */
export class ProductionRing extends Container {
  private readonly fill = new Graphics();
  private readonly dot = new Graphics().circle(0, 0, DOT_RADIUS).fill({ color: 0xffffff, alpha: 0.92 });

  constructor() {
    super({ label: 'test-level-55-windmill-progress', x: offsetX, y: offsetY, visible: false });
    const track = new Graphics().circle(0, 0, radius);
    track.stroke({ width: trackWidth, color: 0x5f4634, alpha: 0.82, cap: 'round' });
    this.addChild(track, this.fill, this.dot);
  }

  show(progress: number): void {
    // For example, 0.25 gives an angle of 0, which puts the dot at the right, at (radius, 0).
    const end = TOP + progress * 2 * Math.PI;
    this.visible = true;
    this.dot.visible = progress > 0;
    this.fill.clear();
    if (progress === 0) return;
    this.fill.arc(0, 0, radius, TOP, end).stroke({ width: fillWidth, color: 0xffd96b, alpha: 0.96, cap: 'round' });
    this.dot.position.set(radius * Math.cos(end), radius * Math.sin(end));
  }
}
