import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp, clamp01 } from '../../core/Numbers.ts';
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
    this.show(tapped, text, -1);
  }

  /** For a control right below something that the player reads. */
  showBelow(tapped: Container, text: string): void {
    this.show(tapped, text, 1);
  }

  private show(tapped: Container, text: string, side: -1 | 1): void {
    this.message.text = text;
    const { width, height } = this.plate.fitAround(this.message, ROOM);
    const { left, right, top, bottom } = tapped.getBounds();
    const { x, y } = (this.parent ?? this).toLocal({ x: (left + right) / 2, y: side < 0 ? top : bottom });
    this.position.set(
      clamp(x, width / 2 + MARGIN, DESIGN_WIDTH - width / 2 - MARGIN),
      clamp(y + side * (GAP + height / 2), height / 2 + MARGIN, DESIGN_HEIGHT - height / 2 - MARGIN),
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
