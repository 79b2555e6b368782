import { Container, Graphics, Sprite } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { setSpriteWidthKeepAspect } from '../../ui/layout/SpriteFit.ts';
import type { EntranceFrameBox } from './rules/EntranceIndicator.ts';
import { entranceFrameBox, extractionFillTint } from './rules/EntranceIndicator.ts';

const CORNER_SIZE = 54 * 0.8;
const BAR = { width: 96, height: 12, border: 3, color: 0x53302a };
/** Distance from the gate up to the bar. Leaves room for the worker's hat when he stands at the gate's upper edge. */
const BAR_OVER_GATE = 86;

export interface GateIndicatorOptions {
  gate: Readonly<Rect>;
  /** Prefix of the labels of the indicator's parts. */
  name: string;
  scale?: number;
  /** Offset in radians that keeps two indicators from swaying in step. */
  phase?: number;
}

/**
 * Marks an exit with a swaying frame and shows the progress of the digging. The bar is above the gate, because the
 * buttons of the HUD would cover it below.
 */
export class GateIndicator extends Container {
  /** `GatePlayerAnimator` also brightens the frame as the glow of the burrow. */
  readonly frame: Container;
  private readonly box: EntranceFrameBox;
  private readonly bar: Container;
  private readonly fill: Sprite;
  private readonly size: number;
  private readonly phase: number;

  constructor({ gate, name, scale = 1, phase = 0 }: GateIndicatorOptions) {
    super({ label: `${name}-indicator` });
    this.size = scale;
    this.phase = phase;
    this.box = entranceFrameBox(gate, scale);
    this.frame = createEntranceIndicatorFrame(`${name}-indicator-frame`, this.box, scale);
    this.fill = createEntranceProgressFill(`${name}-progress-fill`);
    this.bar = createBar(this.fill);
    this.bar.scale.set(scale);
    this.bar.position.set(this.box.centerX, gate.y - BAR_OVER_GATE);
    this.addChild(this.frame, this.bar);
    this.updateEntranceIndicatorFrame(0);
    this.showProgress(0);
  }

  updateEntranceIndicatorFrame(seconds: number): void {
    const { frame, box, phase, size } = this;
    frame.position.set(box.centerX, box.centerY + Math.sin(seconds * 2.1 + phase) * 3.5 * size);
    frame.scale.set(1 + Math.sin(seconds * 3.4 + phase) * 0.018);
  }

  /** `beat` is the pulse of the glow, from 0 to 1. */
  glow(beat: number, isPlayerInside: boolean): void {
    this.frame.alpha = isPlayerInside ? 0.38 + beat * 0.24 : 0.12 + beat * 0.06;
  }

  showProgress(progress: number): void {
    this.bar.visible = progress > 0;
    this.fill.setSize(BAR.width * progress, BAR.height);
    this.fill.tint = extractionFillTint(progress);
  }
}

function createEntranceIndicatorFrame(label: string, { width, height }: EntranceFrameBox, scale: number): Container {
  const x = width / 2;
  const y = height / 2;
  const size = Math.min(CORNER_SIZE * scale, x, y);
  const corners = (['top', 'bottom'] as const).flatMap((edge) => {
    const texture = getPicture(`gameplay_frame_${edge}_corner`);
    return [-1, 1].map((side) => {
      const isTop = edge === 'top';
      const corner = new Sprite({ texture, anchor: { x: 0, y: isTop ? 0 : 1 }, x: side * x, y: isTop ? -y : y });
      setSpriteWidthKeepAspect(corner, size);
      // The pictures show the left corners; the right ones are mirrored.
      if (side > 0) corner.scale.x *= -1;
      return corner;
    });
  });
  return new Container({ label, alpha: 0, children: corners });
}

export function createEntranceProgressFill(label: string): Sprite {
  return new Sprite({ texture: getPicture('effects/runtime-shapes/entrance-progress-fill'), label });
}

function createBar(fill: Sprite): Container {
  const { width, height, border, color } = BAR;
  fill.position.set(-width / 2, -height / 2);
  const track = new Graphics()
    .roundRect(-width / 2 - border, -height / 2 - border, width + 2 * border, height + 2 * border, height / 2 + border)
    .fill({ color, alpha: 0.92 });
  return new Container({ label: 'entrance-progress-bar', children: [track, fill] });
}
