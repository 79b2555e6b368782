import { Container, Sprite, Texture } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_COLORS } from '../../../core/GameConstants.ts';
import { lerp } from '../../../core/Numbers.ts';

/** Red bands along the edges of the screen, which become thicker and clearer the nearer the spiders are. */
export class SpiderDangerHint extends Container {
  private readonly rows = [createBand(0, 0, 1), createBand(0, 1, 1)];
  private readonly columns = [createBand(0, 0, 0.75), createBand(1, 0, 0.75)];

  constructor() {
    super({ label: 'spider-danger-hint', eventMode: 'none', visible: false });
    this.addChild(...this.rows, ...this.columns);
  }

  /** `danger` ranges from 0 to 1; 0 hides the bands. */
  show(danger: number): void {
    const thickness = lerp(5, 12, danger);
    this.alpha = danger * 0.34;
    this.visible = this.alpha > 0.01;
    for (const band of this.rows) band.height = thickness;
    for (const band of this.columns) band.width = thickness;
  }
}

/** Creates a band that grows inwards from the edge on which its anchor lies. */
function createBand(anchorX: number, anchorY: number, alpha: number): Sprite {
  const band = new Sprite({ texture: Texture.WHITE, tint: GAME_COLORS.warning, alpha });
  band.anchor.set(anchorX, anchorY);
  band.position.set(anchorX * DESIGN_WIDTH, anchorY * DESIGN_HEIGHT);
  band.setSize(DESIGN_WIDTH, DESIGN_HEIGHT);
  return band;
}
