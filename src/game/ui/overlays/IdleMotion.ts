import type { Container } from 'pixi.js';

// Idle animations for dialogs that wait for the player.

/** Lets the label of a dialog's main button pulse slightly. */
export function breathe(word: Container, elapsedMs: number): void {
  word.scale.set(1 + 0.018 * Math.sin(elapsedMs / 320));
}

/** Moves the pivot to the middle of the lower edge, without moving the picture on the screen. */
export function standOnFeet(picture: Container): Container {
  const { width, height, scale } = picture;
  picture.pivot.set(width / 2 / scale.x, height / scale.y);
  picture.x += width / 2;
  picture.y += height;
  return picture;
}

export interface Sway {
  /** Largest rotation to each side, in radians. */
  angle: number;
  /** Duration of a swing from one side to the other and back. */
  periodMs: number;
}

export function sway(figure: Container, elapsedMs: number, { angle, periodMs }: Sway): void {
  figure.rotation = angle * Math.sin((elapsedMs / periodMs) * 2 * Math.PI);
}
