/** In a file of its own, because the game reads it without loading the tuners. */
export const HEART_LAYOUT_KEY = 'burrowlark-heart-layout';
