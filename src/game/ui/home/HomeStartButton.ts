/*
 * Shows the start button, reports taps, and swells briefly when a reward lands. The bounce scales
 * an inner container that holds the picture and caption, so the hit area on the button itself
 * keeps its size. `getGlobalCenter` gives the middle of the button in global coordinates, while
 * `playRewardImpact` may be called again before the last bounce has ended.
 */
import type { PointData } from 'pixi.js';
import { Container, Rectangle, Sprite } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { PRESS_FEEDBACK_DEFAULTS } from '../widgets/PressFeedback.ts';

export const START_BUTTON_WIDTH = 188;
export const START_BUTTON_HEIGHT = 93;
const CENTER = { x: START_BUTTON_WIDTH / 2, y: START_BUTTON_HEIGHT / 2 };
const HIT_MARGIN_BOTTOM = 6;

const START_IMPACT_DURATION_S = 0.34;
/** If a reward lands while the button still bounces, the bounce goes back to this age and so lasts longer. */
const PROLONGED_AGE_SECONDS = 0.12;
const IMPACT_GROWTH = 0.08;

/** The green button that starts the next run. Boosters fly to it, and it bounces when they land. */
export class HomeStartButton extends Container {
  /**
   * With pivot and position both at the centre, the content scales around its middle and not its
   * upper left corner.
   */
  private readonly visual = new Container({ pivot: CENTER, position: CENTER });
  private readonly impact = new TimedMotion(this.visual);

  constructor(onTap: () => void) {
    super({ label: 'main-menu-start-button' });
    this.hitArea = new Rectangle(0, 0, START_BUTTON_WIDTH, START_BUTTON_HEIGHT + HIT_MARGIN_BOTTOM);
    const texture = getPicture('main_menu_start_button');
    const background = new Sprite({ texture, width: START_BUTTON_WIDTH, height: START_BUTTON_HEIGHT });
    const caption = createGameText('Start', { size: 36, outline: { color: 0x17502a, width: 8 }, anchor: 0.5 });
    caption.position.set(CENTER.x, CENTER.y - 1);
    this.visual.addChild(background, caption);
    this.addChild(this.visual);

    onPress(this, onTap, { ...PRESS_FEEDBACK_DEFAULTS, center: CENTER });
    this.on('pointerover', () => {
      background.tint = 0xe9ffbb;
    });
    this.on('pointerout', () => {
      // A white tint gives the picture its own colours back.
      background.tint = 0xffffff;
    });
  }

  playRewardImpact(): void {
    const { impact, visual } = this;
    if (impact.isPlaying) {
      // At an age of 0.3 s, the bounce goes back to 0.12 s and has 0.22 s left. The minimum leaves
      // a younger one, say at 0.05 s, where it is, so that it never skips ahead.
      impact.ageSeconds = Math.min(impact.ageSeconds, PROLONGED_AGE_SECONDS);
      return;
    }
    impact.play({ seconds: START_IMPACT_DURATION_S, onStep: (t) => visual.scale.set(1 + IMPACT_GROWTH * swell(t)) });
  }

  getGlobalCenter(): PointData {
    return this.toGlobal(CENTER);
  }
}
