import type { Container } from 'pixi.js';
import type { AnimationOf } from '../../world/spine/SpineAssets.ts';
import {
  createResultStarsSpine,
  STARS_BOUNCE_ANIMATION,
  STARS_EMPTY_ANIMATION,
  STARS_FILL_ANIMATIONS,
  STARS_IDLE_ANIMATIONS,
} from '../../world/spine/SpineFactories.ts';

/** Time from the start of the fill animation until the first star lands. */
export const FIRST_LANDING_MS = 40;

/** Area of the stars within their layout box. */
const ROOM = { centerX: 330.5, centerY: 166.5, width: 620, height: 270 };

/** The star skeleton on the results: first the empty hollows, then the stars that were earned. */
export class ResultStars {
  private readonly spine = createResultStarsSpine();

  constructor(box: Container) {
    const { x, y, width, height } = this.spine.getLocalBounds();
    const scale = Math.min(ROOM.width / width, ROOM.height / height);
    this.spine.scale.set(scale);
    this.spine.position.set(ROOM.centerX - (x + width / 2) * scale, ROOM.centerY - (y + height / 2) * scale);
    box.addChild(this.spine);
  }

  hide(): void {
    this.spine.visible = false;
  }

  showHollows(): void {
    this.restart(STARS_EMPTY_ANIMATION);
  }

  /** Lets the stars fall into their hollows. The first one lands after `FIRST_LANDING_MS`. */
  fill(count: number): void {
    const fill = STARS_FILL_ANIMATIONS[count - 1];
    const idle = STARS_IDLE_ANIMATIONS[count - 1];
    if (!fill || !idle) return;
    const { state } = this.spine;
    state.setAnimation(0, fill);
    if (count === STARS_FILL_ANIMATIONS.length) state.addAnimation(0, STARS_BOUNCE_ANIMATION);
    state.addAnimation(0, idle, true);
  }

  /** Shows the earned stars without their animation. */
  showEarned(count: number): void {
    const idle = STARS_IDLE_ANIMATIONS[count - 1];
    this.restart(idle ?? STARS_EMPTY_ANIMATION, Boolean(idle));
    if (!idle) this.spine.update(10);
  }

  private restart(animation: AnimationOf<'resultStars'>, loop = false): void {
    const { spine } = this;
    spine.visible = true;
    spine.state.clearTracks();
    spine.skeleton.setupPose();
    spine.state.setAnimation(0, animation, loop);
    spine.update(0);
  }
}
