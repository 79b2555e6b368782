import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Size } from '../../core/Geometry.ts';
import { clamp, clamp01 } from '../../core/Numbers.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { createGameText } from '../widgets/GameText.ts';
import { MessagePlate } from '../widgets/MessagePlate.ts';

const LIFE_SECONDS = 1.55;
const FADE_SECONDS = 0.18;
const ROOM = { width: 18, height: 9 };
/** Distance to the tapped control. */
const GAP = 8;
/** Minimum distance to the edges of the screen. Keeps the message off the frame of a dialog. */
const MARGIN = 32;
const TEXT_MAX_WIDTH = DESIGN_WIDTH - 2 * (MARGIN + ROOM.width);
const DEFAULT_PLACE = { x: DESIGN_WIDTH / 2, y: DESIGN_HEIGHT - 380 };

/** Shows a short message at a locked control that was tapped, such as the level that unlocks it. */
export class FeatureUnlockToast extends Container {
  private readonly plate = new MessagePlate({ label: 'feature-unlock-toast-bg' });
  private readonly message = createGameText('', { size: 20, outline: { color: 0x3b2216, width: 4 }, anchor: 0.5 });
  private readonly fade = new TimedMotion(this);

  constructor() {
    super({ label: 'feature-unlock-toast', eventMode: 'none', visible: false });
    this.addChild(this.plate, this.message);
  }

  showAbove(tapped: Container, text: string): void {
    this.showBeside(tapped, text, -1);
  }

  /** For a control right below something that the player reads. */
  showBelow(tapped: Container, text: string): void {
    this.showBeside(tapped, text, 1);
  }

  /** `place` is the centre of the message, in design pixels. The message moves away from the edges of the screen. */
  show(text: string, place: PointData = DEFAULT_PLACE): void {
    this.appear(this.write(text), place);
  }

  private showBeside(tapped: Container, text: string, side: -1 | 1): void {
    const size = this.write(text);
    const { left, right, top, bottom } = tapped.getBounds();
    const { x, y } = (this.parent ?? this).toLocal({ x: (left + right) / 2, y: side < 0 ? top : bottom });
    this.appear(size, { x, y: y + side * (GAP + size.height / 2) });
  }

  /** Returns the size of the message with its plate. */
  private write(text: string): Size {
    const words = text.trim();
    if (!words) throw new Error('Feature unlock toast message must not be empty.');
    setTextFittedToWidth(this.message, words, TEXT_MAX_WIDTH);
    return this.plate.fitAround(this.message, ROOM);
  }

  private appear({ width, height }: Size, { x, y }: PointData): void {
    this.position.set(
      clamp(x, width / 2 + MARGIN, DESIGN_WIDTH - width / 2 - MARGIN),
      clamp(y, height / 2 + MARGIN, DESIGN_HEIGHT - height / 2 - MARGIN),
    );
    this.visible = true;
    this.alpha = 0;
    this.fade.play({
      seconds: LIFE_SECONDS,
      onStep: (t) => {
        const age = t * LIFE_SECONDS;
        this.alpha = clamp01(age / FADE_SECONDS) * clamp01((LIFE_SECONDS - age) / FADE_SECONDS);
      },
      onEnd: () => {
        this.visible = false;
      },
    });
  }
}
