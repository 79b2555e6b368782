import type { Container } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { lerpToward } from '../../core/Numbers.ts';
import { prefersReducedMotion } from '../../engine/ReducedMotion.ts';
import { CenteredScale } from '../widgets/CenteredScale.ts';

export interface PressScaleFeedbackOptions {
  /** Receives the pointer. */
  target: Container;
  /** What grows and shrinks, if not the target itself. Whoever else draws on each render of it is replaced. */
  visual?: Container;
  hoverScale?: number;
  pressedScale?: number;
  /** The part of the remaining way that each rendered frame covers. */
  smoothing?: number;
  onPressedChange?: (isPressed: boolean) => void;
}

/** Lets a button grow a little under the pointer and sink in while it is pressed. It goes with its target. */
export class PressScaleFeedback {
  private readonly scale: CenteredScale;
  private readonly center = { x: 0, y: 0 };
  private isHovered = false;
  private isPressed = false;

  constructor(private readonly options: PressScaleFeedbackOptions) {
    const { target, visual = target, hoverScale = 1.03, pressedScale = 0.93, smoothing = 0.38 } = options;
    this.scale = new CenteredScale(visual, () => this.center);
    const share = prefersReducedMotion() ? 1 : smoothing;
    visual.onRender = () => {
      const goal = this.isPressed ? pressedScale : this.isHovered ? hoverScale : 1;
      if (this.scale.current !== goal) this.scale.apply(lerpToward(this.scale.current, goal, share));
    };

    target.eventMode = 'static';
    target.cursor = 'pointer';
    const leave = () => this.setState(false, false);
    target.on('pointerover', () => this.setState(true, this.isPressed));
    target.on('pointerdown', () => this.setState(this.isHovered, true));
    target.on('pointerup', () => this.setState(this.isHovered, false));
    target.on('pointerout', leave);
    target.on('pointerupoutside', leave);
    target.on('pointercancel', leave);
  }

  /** From the target's origin on; the visual scales about its middle. */
  setHitArea(width: number, height: number): void {
    this.options.target.hitArea = new Rectangle(0, 0, width, height);
    this.center.x = width / 2;
    this.center.y = height / 2;
  }

  private setState(isHovered: boolean, isPressed: boolean): void {
    this.scale.captureBase();
    this.isHovered = isHovered;
    if (isPressed === this.isPressed) return;
    this.isPressed = isPressed;
    this.options.onPressedChange?.(isPressed);
  }
}
