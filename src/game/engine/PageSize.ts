import type { Size } from '../core/Geometry.ts';
import { takesKeyboard } from './KeyboardFocus.ts';

const page: Size = { width: 0, height: 0 };

/**
 * The room that the game has, in CSS pixels. The page, the canvas and the safe area all go by it, so that nothing is cut
 * off. A window that is only lower because an on-screen keyboard stands in it does not squeeze the game.
 */
export function readPageSize(): Readonly<Size> {
  // Some web views report a window without size at first. The small script in the page does the same.
  const width = window.innerWidth || window.screen.width;
  const height = window.innerHeight || window.screen.height;
  const isTyping = width === page.width && takesKeyboard(document.activeElement);
  page.height = isTyping ? Math.max(height, page.height) : height;
  page.width = width;
  return page;
}
