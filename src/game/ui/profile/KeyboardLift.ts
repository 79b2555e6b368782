import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';

/** Minimum distances to the keyboard and to the top of the page, in CSS pixels. */
const KEYBOARD_LIFT_GAP = 16;
const KEYBOARD_LIFT_TOP_MARGIN = 8;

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
