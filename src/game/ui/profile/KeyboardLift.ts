import type { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';
import { lerp } from '../../core/Numbers.ts';
import { watchOnScreenKeyboard } from '../../engine/page/OnScreenKeyboard.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';

/** Minimum distances to the keyboard and to the top of the page, in CSS pixels. */
const KEYBOARD_LIFT_GAP = 16;
const KEYBOARD_LIFT_TOP_MARGIN = 8;
const LIFT_SECONDS = 0.2;

export interface TypingView {
  /** Position of the game's canvas on the page, in CSS pixels like `keyboardTop`. */
  canvas: { top: number; height: number };
  keyboardTop: number;
  /** The part of the dialog that must stay visible, in design pixels. It begins with the text field. */
  top: number;
  bottom: number;
}

/** Returns how far a dialog must rise above the keyboard, in design pixels. The text field always stays on the page. */
export function computeKeyboardLiftY({ canvas, keyboardTop, top, bottom }: TypingView): number {
  const scale = canvas.height / DESIGN_HEIGHT;
  if (!(scale > 0)) return 0;
  const overlap = canvas.top + bottom * scale - (keyboardTop - KEYBOARD_LIFT_GAP);
  const room = canvas.top + top * scale - KEYBOARD_LIFT_TOP_MARGIN;
  return Math.ceil(Math.max(0, Math.min(overlap, room)) / scale);
}

export interface KeyboardLiftNeeds {
  dialog: Container;
  field: Container;
  /** The lowest element that must stay visible while the player types. */
  lowestNeeded: Container;
}

/** Raises a dialog while the player types in it and the on-screen keyboard would cover it. */
export class KeyboardLift {
  private readonly motion: TimedMotion;
  private keyboardTop = Number.POSITIVE_INFINITY;
  private isTyping = false;

  constructor(private readonly needs: KeyboardLiftNeeds) {
    const { dialog } = needs;
    this.motion = new TimedMotion(dialog);
    const stopWatching = watchOnScreenKeyboard((keyboardTop) => {
      this.keyboardTop = keyboardTop;
      this.moveDialog();
    });
    dialog.once('destroyed', stopWatching);
  }

  setTyping(isTyping: boolean): void {
    this.isTyping = isTyping;
    this.moveDialog();
  }

  private moveDialog(): void {
    const { dialog } = this.needs;
    const from = dialog.y;
    const to = this.isTyping ? -this.computeLift() : 0;
    if (from === to) return;
    this.motion.play({
      seconds: LIFT_SECONDS,
      onStep: (t) => {
        dialog.y = lerp(from, to, easeOutCubic(t));
      },
    });
  }

  private computeLift(): number {
    const canvas = document.querySelector('canvas')?.getBoundingClientRect();
    if (!canvas) return 0;
    const { dialog, field, lowestNeeded } = this.needs;
    const { y, height } = lowestNeeded.getLocalBounds();
    return computeKeyboardLiftY({
      canvas,
      keyboardTop: this.keyboardTop,
      top: dialog.toLocal({ x: 0, y: 0 }, field).y,
      bottom: dialog.toLocal({ x: 0, y: y + height }, lowestNeeded).y,
    });
  }
}
