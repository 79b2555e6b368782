import { Container, FillGradient, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { createLogger } from '../../core/Logger.ts';
import { finiteOr } from '../../core/Numbers.ts';
import type { NamedSpine } from '../../world/spine/NamedSpine.ts';
import {
  createMainMenuSpine,
  MAIN_MENU_IDLE_ANIMATION,
  MAIN_MENU_TRANSITION_ANIMATION,
} from '../../world/spine/SpineFactories.ts';

/** The picture extends beyond the screen, so that its edges are never visible. */
const MAIN_MENU_BACKDROP_COVER_SCALE = 1.1;
/** Duration of the transition if the skeleton is missing. */
const PLAIN_TRANSITION_SECONDS = 0.4;
const EVENING_SKY = ['#39246b', '#a8488f', '#ff9a6b', '#7d9450', '#3c5a44'];

/** The animated picture behind the home screen, or a plain evening sky if its skeleton is missing. */
export class MainMenuSpineBackground extends Container {
  private readonly spine = createSpine();
  private transition: { secondsLeft: number; onComplete: () => void } | null = null;

  constructor() {
    super({ label: 'main-menu-spine-background', eventMode: 'none' });
    this.addChild(this.spine ?? createEveningSky());
  }

  /** Calls `onComplete` last, because that may destroy this background. */
  update(dt: number): void {
    this.spine?.update(dt);
    const { transition } = this;
    if (!transition) return;
    transition.secondsLeft -= dt;
    if (transition.secondsLeft > 0) return;
    this.transition = null;
    this.spine?.state.setAnimation(0, MAIN_MENU_IDLE_ANIMATION, true);
    transition.onComplete();
  }

  /** Moves the far mill down. Its sails have to stay behind the bar of an event, which a notch moves down too. */
  lowerMill(distance: number): void {
    const { spine } = this;
    const mill = spine?.skeleton.findBone('mill');
    if (!spine || !mill) return;
    const unit = spine.scale.y * (mill.parent?.appliedPose.getWorldScaleY() ?? 1);
    mill.pose.y = mill.data.setupPose.y - distance / unit;
  }

  /** Covers the picture with leaves. At the end, `onComplete` replaces the home screen with the run. */
  playTransition(onComplete: () => void): void {
    if (this.transition) throw new Error('Main menu background transition is already playing.');
    const entry = this.spine?.state.setAnimation(0, MAIN_MENU_TRANSITION_ANIMATION, false);
    this.transition = { secondsLeft: entry?.animation?.duration ?? PLAIN_TRANSITION_SECONDS, onComplete };
  }
}

function createSpine(): NamedSpine<'mainMenu'> | null {
  try {
    const spine = createMainMenuSpine();
    const { x, y, width, height } = measure(spine);
    const scale = Math.max(DESIGN_WIDTH / width, DESIGN_HEIGHT / height) * MAIN_MENU_BACKDROP_COVER_SCALE;
    spine.scale.set(scale);
    spine.position.set(DESIGN_WIDTH / 2 - (x + width / 2) * scale, DESIGN_HEIGHT / 2 - (y + height / 2) * scale);
    return spine;
  } catch (error) {
    createLogger('MainMenuSpineBackground').warn('The backdrop is missing. Showing a plain evening sky.', error);
    return null;
  }
}

/** Uses the size that the skeleton's file gives if its parts have no usable bounds. */
function measure({ bounds, skeleton }: NamedSpine<'mainMenu'>): Rect {
  const { data } = skeleton;
  const sizeOf = (measured: number, given: number) =>
    Math.max(1, measured > 1 && measured < Infinity ? measured : given);
  return {
    x: finiteOr(bounds.x, data.x),
    y: finiteOr(bounds.y, data.y),
    width: sizeOf(bounds.width, data.width),
    height: sizeOf(bounds.height, data.height),
  };
}

function createEveningSky(): Graphics {
  const colorStops = EVENING_SKY.map((color, index) => ({ offset: index / (EVENING_SKY.length - 1), color }));
  const fill = new FillGradient({ end: { x: 0, y: 1 }, colorStops });
  return new Graphics().rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill(fill);
}
