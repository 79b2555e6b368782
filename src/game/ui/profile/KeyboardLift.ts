import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';

/** Above the keyboard, and below the upper edge of the page. In CSS pixels, as all of the page. */
const KEYBOARD_GAP = 16;
const TOP_MARGIN = 8;

export interface TypingView {
  /** The game's canvas in the page. */
  canvas: { top: number; height: number };
  keyboardTop: number;
  /** What must stay in sight, in design pixels: it begins with the text field. */
  top: number;
  bottom: number;
}

/** How far, in design pixels, a dialog rises so that a keyboard hides none of it. The field itself stays in the page. */
export function computeKeyboardLift({ canvas, keyboardTop, top, bottom }: TypingView): number {
  const scale = canvas.height / DESIGN_HEIGHT;
  if (!(scale > 0)) return 0;
  const overlap = canvas.top + bottom * scale - (keyboardTop - KEYBOARD_GAP);
  const room = canvas.top + top * scale - TOP_MARGIN;
  return Math.ceil(Math.max(0, Math.min(overlap, room)) / scale);
}
