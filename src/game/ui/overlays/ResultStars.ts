import type { Container } from 'pixi.js';
import type { AnimationOf } from '../../world/spine/SpineAssets.ts';
import {
  createResultStarsSpine,
  STARS_BOUNCE_ANIMATION,
  STARS_EMPTY_ANIMATION,
  STARS_FILL_ANIMATIONS,
  STARS_IDLE_ANIMATIONS,
} from '../../world/spine/SpineFactories.ts';

/** How long the first star is in the air. */
export const FIRST_LANDING_MS = 40;

/** The place for the stars in their box of the layout. */
const ROOM = { centerX: 330.5, centerY: 166.5, width: 620, height: 270 };

/** The star skeleton in its place on the results: empty hollows first, then the stars that were earned. */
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

  /** The stars fall into their hollows, the first one `FIRST_LANDING_MS` later. */
  fill(count: number): void {
    const fill = STARS_FILL_ANIMATIONS[count - 1];
    const idle = STARS_IDLE_ANIMATIONS[count - 1];
    if (!fill || !idle) return;
    const { state } = this.spine;
    state.setAnimation(0, fill);
    if (count === STARS_FILL_ANIMATIONS.length) state.addAnimation(0, STARS_BOUNCE_ANIMATION);
    state.addAnimation(0, idle, true);
  }

  /** At once as they look in the end. */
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
