import type { Point } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { readPageSize } from '../page/PageSize.ts';

/** All lengths here are CSS pixels of the window, not design pixels. */
const JOYSTICK_RADIUS = 58;
const JOYSTICK_KNOB_RADIUS = 24;
const JOYSTICK_MARGIN = 18;
/** A drag shorter than this counts as a tap and does not steer. */
const JOYSTICK_SHOW_THRESHOLD_PX = 6;
const RESTING_HEIGHT = 160;

export interface JoystickOptions {
  radius?: number;
  knobRadius?: number;
  margin?: number;
  showVisualThresholdPx?: number;
  parent?: HTMLElement;
}

export interface JoystickVector {
  /** Offset of the knob as a share of the radius; at most 1 long. */
  x: number;
  y: number;
  active: boolean;
}

/** Place where a tutorial may show the gesture. */
export interface JoystickGestureAnchor extends Point {
  radius: number;
  knobRadius: number;
}

export interface JoystickGesturePreview {
  centerX: number;
  centerY: number;
  alpha: number;
  scale: number;
  directionX: number;
  directionY: number;
  handAlpha: number;
  handScale: number;
  glowAlpha: number;
  glowScale: number;
}

const VISUAL_STATES = ['is-floating', 'is-active', 'is-tutorial-preview'] as const;
const CENTERED = 'translate(-50%, -50%)';

/**
 * A joystick that appears under the finger wherever a drag starts. It is made of page elements over the canvas, so it
 * responds at once, whatever the frame rate.
 */
export class VirtualJoystick {
  private readonly radius: number;
  private readonly knobRadius: number;
  private readonly showVisualThresholdPx: number;
  private readonly hud = createElement('virtual-joystick-hud');
  private readonly visual = createElement('virtual-joystick');
  private readonly knob = createElement('virtual-joystick__knob');
  private readonly touchGlow = createElement('virtual-joystick-touch-glow');
  private readonly hand = createElement('virtual-joystick-hand');
  private readonly vector: JoystickVector = { x: 0, y: 0, active: false };
  private activePointerId: number | null = null;
  private centerX = 0;
  private centerY = 0;
  private visualShown = false;
  private previewActive = false;
  /** Place of a preview that stands elsewhere than the resting place. */
  private previewPlace: Point | null = null;
  private listeners: AbortController | null = null;

  constructor({
    radius = JOYSTICK_RADIUS,
    knobRadius = JOYSTICK_KNOB_RADIUS,
    margin = JOYSTICK_MARGIN,
    showVisualThresholdPx = JOYSTICK_SHOW_THRESHOLD_PX,
    parent = document.body,
  }: JoystickOptions = {}) {
    this.radius = radius;
    this.knobRadius = knobRadius;
    this.showVisualThresholdPx = showVisualThresholdPx;
    this.visual.setAttribute('aria-label', 'Movement joystick');
    this.visual.style.setProperty('--joystick-size', `${2 * (radius + knobRadius + margin)}px`);
    this.visual.style.setProperty('--joystick-base', `${2 * radius}px`);
    this.visual.style.setProperty('--joystick-knob', `${2 * knobRadius}px`);
    this.visual.append(createElement('virtual-joystick__base'), this.knob);
    this.hud.append(this.visual, this.touchGlow, this.hand);
    this.hud.style.display = 'none';
    parent.append(this.hud);
  }

  /** Returns the live record, which changes with the finger. */
  getVector(): Readonly<JoystickVector> {
    return this.vector;
  }

  enable(): void {
    if (this.listeners) return;
    this.listeners = new AbortController();
    const { signal } = this.listeners;
    const options = { capture: true, passive: true, signal };
    document.addEventListener('pointerdown', this.onPointerDown, options);
    document.addEventListener('pointermove', this.onPointerMove, options);
    document.addEventListener('pointerup', this.onPointerEnd, options);
    document.addEventListener('pointercancel', this.onPointerEnd, options);
    document.addEventListener('touchend', this.onTouchEnd, options);
    document.addEventListener('touchcancel', this.onTouchEnd, options);
    window.addEventListener('blur', this.release, { signal });
    document.addEventListener('visibilitychange', this.release, { signal });
    this.hud.style.display = 'block';
  }

  disable(): void {
    this.listeners?.abort();
    this.listeners = null;
    this.release();
    this.hud.style.display = 'none';
  }

  destroy(): void {
    this.disable();
    this.hud.remove();
  }

  showPreview(position?: Readonly<Point>): void {
    if (this.activePointerId !== null) return;
    this.previewPlace = position ? { x: position.x, y: position.y } : null;
    const { x, y } = position ?? restingPlace();
    this.previewActive = true;
    this.visual.classList.add('is-floating');
    this.placeVisual(x, y);
    this.moveKnob(0, 0);
  }

  hidePreview(): void {
    if (!this.previewActive) return;
    this.previewActive = false;
    this.previewPlace = null;
    if (this.activePointerId === null) this.resetVisual();
  }

  /** Returns null while the player steers. Must be called again each time, since the phone may have been turned. */
  getTutorialGestureAnchor(): JoystickGestureAnchor | null {
    if (this.activePointerId !== null) return null;
    return { ...(this.previewPlace ?? restingPlace()), radius: this.radius, knobRadius: this.knobRadius };
  }

  setTutorialGesturePreview(frame: JoystickGesturePreview): void {
    if (this.activePointerId !== null) {
      this.clearTutorialGesturePreview();
      return;
    }
    this.previewActive = true;
    this.visualShown = true;
    this.visual.classList.add(...VISUAL_STATES);
    this.placeVisual(frame.centerX, frame.centerY);
    this.visual.style.opacity = String(clamp01(frame.alpha));
    this.visual.style.transform = `${CENTERED} scale(${Math.max(0, frame.scale)})`;

    const { directionX, directionY } = frame;
    const reach = this.radius / Math.max(1, Math.hypot(directionX, directionY));
    const offsetX = directionX * reach;
    const offsetY = directionY * reach;
    this.moveKnob(offsetX, offsetY);
    const x = frame.centerX + offsetX;
    const y = frame.centerY + offsetY;

    const lean = (-0.05 + 0.09 * directionX + 0.035 * directionY).toFixed(3);
    place(this.hand, x, y);
    this.hand.style.opacity = String(clamp01(frame.handAlpha));
    // The percentages are the position of the fingertip in the picture of the hand.
    this.hand.style.transform = `translate(-29%, -13%) rotate(${lean}rad) scale(${Math.max(0, frame.handScale)})`;
    place(this.touchGlow, x, y);
    this.touchGlow.style.opacity = String(clamp01(frame.glowAlpha));
    this.touchGlow.style.transform = `${CENTERED} scale(${Math.max(0, frame.glowScale)})`;
  }

  /** Leaves `previewActive` set, so that the next touch shows the joystick at once instead of after a short drag. */
  clearTutorialGesturePreview(): void {
    this.hideGesture();
    this.visual.classList.remove('is-tutorial-preview');
    this.clearVisualStyle();
    if (this.activePointerId === null) this.resetVisual();
  }

  private readonly onPointerDown = (event: PointerEvent): void => {
    const isOtherMouseButton = event.pointerType === 'mouse' && event.button !== 0;
    if (isOtherMouseButton || this.activePointerId !== null) return;
    this.activePointerId = event.pointerId;
    this.centerX = event.clientX;
    this.centerY = event.clientY;
    if (!this.previewActive) return;
    this.previewActive = false;
    this.previewPlace = null;
    this.hideGesture();
    this.showVisualAt(event.clientX, event.clientY);
  };

  private readonly onPointerMove = (event: PointerEvent): void => {
    if (event.pointerId !== this.activePointerId) return;
    const dx = event.clientX - this.centerX;
    const dy = event.clientY - this.centerY;
    if (!this.visualShown) {
      if (Math.hypot(dx, dy) < this.showVisualThresholdPx) return;
      this.showVisualAt(this.centerX, this.centerY);
    }
    this.updateKnob(dx, dy);
  };

  private readonly onPointerEnd = (event: PointerEvent): void => {
    if (event.pointerId === this.activePointerId) this.release();
  };

  /** Some web views drop the end of a pointer, but not the end of the last touch. */
  private readonly onTouchEnd = (event: TouchEvent): void => {
    if (event.touches.length === 0) this.release();
  };

  private readonly release = (): void => {
    if (this.activePointerId !== null) this.resetVisual();
    this.activePointerId = null;
    this.setVector(0, 0, false);
  };

  private updateKnob(dx: number, dy: number): void {
    const shrink = Math.min(1, this.radius / Math.max(Math.hypot(dx, dy), Number.EPSILON));
    const offsetX = dx * shrink;
    const offsetY = dy * shrink;
    this.moveKnob(offsetX, offsetY);
    this.setVector(offsetX / this.radius, offsetY / this.radius, true);
  }

  private setVector(x: number, y: number, active: boolean): void {
    this.vector.x = x;
    this.vector.y = y;
    this.vector.active = active;
  }

  private showVisualAt(x: number, y: number): void {
    this.visual.classList.add('is-floating', 'is-active');
    this.visual.classList.remove('is-tutorial-preview');
    this.placeVisual(x, y);
    this.moveKnob(0, 0);
    this.visualShown = true;
  }

  private placeVisual(x: number, y: number): void {
    this.centerX = x;
    this.centerY = y;
    this.clearVisualStyle();
    place(this.visual, x, y);
  }

  private moveKnob(x: number, y: number): void {
    this.knob.style.transform = `translate(calc(-50% + ${x}px), calc(-50% + ${y}px))`;
  }

  private resetVisual(): void {
    this.visual.classList.remove(...VISUAL_STATES);
    this.clearVisualStyle();
    this.moveKnob(0, 0);
    this.hideGesture();
    this.visualShown = false;
  }

  private clearVisualStyle(): void {
    this.visual.style.opacity = '';
    this.visual.style.transform = '';
  }

  private hideGesture(): void {
    this.hand.style.opacity = '0';
    this.touchGlow.style.opacity = '0';
  }
}

function createElement(className: string): HTMLElement {
  const element = document.createElement('div');
  element.className = className;
  return element;
}

function place(element: HTMLElement, x: number, y: number): void {
  element.style.left = `${x}px`;
  element.style.top = `${y}px`;
}

function restingPlace(): Point {
  const { width, height } = readPageSize();
  return { x: width / 2, y: height - RESTING_HEIGHT };
}
