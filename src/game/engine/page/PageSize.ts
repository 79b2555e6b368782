import type { Size } from '../../core/Geometry.ts';
import { isTextInputFocused } from './KeyboardFocus.ts';

const page: Size = { width: 0, height: 0 };

/**
 * Returns the space for the game in CSS pixels. The page, the canvas and the safe area all use it, so that nothing is
 * cut off. A window that is lower only because of an on-screen keyboard does not shrink the game.
 */
export function readPageSize(): Readonly<Size> {
  // Some web views report a window without size at first. The inline script of the page uses the same fallback.
  const width = window.innerWidth || window.screen.width;
  const height = window.innerHeight || window.screen.height;
  const isTyping = width === page.width && isTextInputFocused();
  page.height = isTyping ? Math.max(height, page.height) : height;
  page.width = width;
  return page;
}
