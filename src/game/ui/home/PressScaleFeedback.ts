import type { Container } from 'pixi.js';
import { lerpToward } from '../../core/Numbers.ts';
import { prefersReducedMotion } from '../../engine/page/ReducedMotion.ts';
import { CenteredScale } from '../motion/CenteredScale.ts';
import type { Motion } from '../motion/MotionClock.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { playClick } from '../widgets/ButtonPress.ts';
import { TapArea } from '../widgets/TapArea.ts';

/** Frame rate for which `smoothing` is given. */
const FRAMES_PER_SECOND = 60;

export interface PressScaleFeedbackOptions {
  /** Receives the pointer events. */
  target: Container;
  /** The object that is scaled; by default, the target itself. */
  visual?: Container;
  hoverScale?: number;
  pressedScale?: number;
  /** Share of the remaining change that each frame covers at 60 frames per second. */
  smoothing?: number;
  onHoverChange?: (isHovered: boolean) => void;
  onPressedChange?: (isPressed: boolean) => void;
}

/** Lets a button grow under the pointer and shrink while it is pressed. */
export class PressScaleFeedback implements Motion {
  private readonly scale: CenteredScale;
  private readonly center = { x: 0, y: 0 };
  private readonly reducedMotion = prefersReducedMotion();
  private readonly listeners: readonly (readonly [event: string, listener: () => void])[];
  private hovered = false;
  private pressed = false;
  private targetScale = 1;
  private hasClock = false;
  private isDisposed = false;

  constructor(private readonly options: PressScaleFeedbackOptions) {
    const { target, visual = target } = options;
    this.scale = new CenteredScale(visual, () => this.center);
    target.eventMode = 'static';
    target.cursor = 'pointer';
    const leave = () => this.setState(false, false);
    this.listeners = [
      ['pointerover', () => this.setState(true, this.pressed)],
      ['pointerdown', () => this.setState(this.hovered, true)],
      ['pointerup', () => this.setState(this.hovered, false)],
      ['pointerout', leave],
      ['pointerupoutside', leave],
      ['pointercancel', leave],
      ['destroyed', () => this.dispose()],
    ];
    for (const [event, listener] of this.listeners) target.on(event, listener);
  }

  /** The area begins at the target's origin. The visual scales about its middle. */
  setHitArea(width: number, height: number): void {
    const { target } = this.options;
    target.hitArea = new TapArea(target, { x: 0, y: 0, width, height });
    this.center.x = width / 2;
    this.center.y = height / 2;
  }

  update(dt: number): boolean {
    if (this.isDisposed) return true;
    const { smoothing = 0.38 } = this.options;
    const share = this.reducedMotion ? 1 : 1 - (1 - smoothing) ** (dt * FRAMES_PER_SECOND);
    this.scale.apply(lerpToward(this.scale.current, this.targetScale, share));
    this.hasClock = this.scale.current !== this.targetScale;
    return !this.hasClock;
  }

  dispose(): void {
    this.isDisposed = true;
    for (const [event, listener] of this.listeners) this.options.target.off(event, listener);
  }

  private setState(hovered: boolean, pressed: boolean): void {
    const { target, visual = target, hoverScale = 1.03, pressedScale = 0.93 } = this.options;
    const { onHoverChange, onPressedChange } = this.options;
    const isHoverChanged = hovered !== this.hovered;
    const isPressedChanged = pressed !== this.pressed;
    this.hovered = hovered;
    this.pressed = pressed;
    this.targetScale = pressed ? pressedScale : hovered ? hoverScale : 1;
    this.scale.captureBase();
    if (!this.hasClock) MotionClock.join(visual, this);
    this.hasClock = true;
    if (isHoverChanged) onHoverChange?.(hovered);
    if (isPressedChanged) onPressedChange?.(pressed);
  }
}

/** Makes a button of the home screen's upper edge out of a node. The size is that of the node's picture. */
export function bindButton(node: Container, width: number, height: number, onTap: () => void): void {
  new PressScaleFeedback({ target: node, hoverScale: 1.018, pressedScale: 0.94 }).setHitArea(width, height);
  node.on('pointertap', () => {
    playClick();
    onTap();
  });
}
