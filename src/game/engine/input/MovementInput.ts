import type { Point } from '../../core/Geometry.ts';
import { normalizeVector } from '../../core/Geometry.ts';
import { takesKeyboard } from '../page/KeyboardFocus.ts';
import type { JoystickGestureAnchor, JoystickGesturePreview } from './VirtualJoystick.ts';
import { VirtualJoystick } from './VirtualJoystick.ts';

/** Key positions instead of letters, so that every keyboard layout steers the same way. */
const MOVEMENT_KEY_CODES: ReadonlySet<string> = new Set([
  'ArrowUp',
  'ArrowDown',
  'ArrowLeft',
  'ArrowRight',
  'KeyW',
  'KeyA',
  'KeyS',
  'KeyD',
]);

/** The direction in which the player steers. Scripted movement overrides the joystick, which overrides the keys. */
export class MovementInput {
  private readonly pressedKeys = new Set<string>();
  private readonly joystick = new VirtualJoystick();
  private readonly scriptedMovement: Point = { x: 0, y: 0 };
  private scriptedMovementActive = false;
  private readonly listeners = new AbortController();

  constructor(target: Window = window) {
    const { signal } = this.listeners;
    target.addEventListener('keydown', this.onKeyDown, { signal });
    target.addEventListener('keyup', this.onKeyUp, { signal });
    // The page gets no key-up event while another window has the focus.
    target.addEventListener('blur', this.clearPressedKeys, { signal });
    target.document.addEventListener('visibilitychange', this.clearPressedKeys, { signal });
  }

  getMovementVector(): Point {
    return this.writeMovementVector({ x: 0, y: 0 });
  }

  /** Writes a direction of at most length 1 into `out` and returns it. */
  writeMovementVector(out: Point): Point {
    const joystick = this.joystick.getVector();
    if (this.scriptedMovementActive || joystick.active) {
      const { x, y } = this.scriptedMovementActive ? this.scriptedMovement : joystick;
      out.x = x;
      out.y = y;
      return out;
    }
    out.x = this.isHeld('ArrowRight', 'KeyD') - this.isHeld('ArrowLeft', 'KeyA');
    out.y = this.isHeld('ArrowDown', 'KeyS') - this.isHeld('ArrowUp', 'KeyW');
    return normalizeVector(out, out);
  }

  /** A vector of length 0 holds the worker still; null returns control to the player. */
  setScriptedMovementVector(vector: Readonly<Point> | null): void {
    this.scriptedMovementActive = vector !== null;
    normalizeVector(vector ?? { x: 0, y: 0 }, this.scriptedMovement);
  }

  readonly clearPressedKeys = (): void => {
    this.pressedKeys.clear();
  };

  setJoystickEnabled(enabled: boolean): void {
    if (enabled) this.joystick.enable();
    else this.joystick.disable();
  }

  /** Shows the joystick without a touch, to explain it. By default, it appears where it rests. */
  setJoystickPreviewVisible(visible: boolean, position?: Readonly<Point>): void {
    if (visible) this.joystick.showPreview(position);
    else this.joystick.hidePreview();
  }

  getJoystickTutorialGestureAnchor(): JoystickGestureAnchor | null {
    return this.joystick.getTutorialGestureAnchor();
  }

  setJoystickTutorialGesturePreview(frame: JoystickGesturePreview): void {
    this.joystick.setTutorialGesturePreview(frame);
  }

  clearJoystickTutorialGesturePreview(): void {
    this.joystick.clearTutorialGesturePreview();
  }

  dispose(): void {
    this.listeners.abort();
    this.clearPressedKeys();
    this.setScriptedMovementVector(null);
    this.joystick.destroy();
  }

  private readonly onKeyDown = (event: KeyboardEvent): void => {
    const isShortcut = event.ctrlKey || event.metaKey || event.altKey;
    if (!MOVEMENT_KEY_CODES.has(event.code) || isShortcut || takesKeyboard(event.target)) return;
    event.preventDefault();
    this.pressedKeys.add(event.code);
  };

  private readonly onKeyUp = (event: KeyboardEvent): void => {
    this.pressedKeys.delete(event.code);
  };

  private isHeld(arrow: string, letter: string): 0 | 1 {
    return this.pressedKeys.has(arrow) || this.pressedKeys.has(letter) ? 1 : 0;
  }
}
