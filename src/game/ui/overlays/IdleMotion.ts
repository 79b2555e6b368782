import type { Container } from 'pixi.js';

// How things on a dialog stay alive while it waits for the player.

/** For the word on the button that the player is meant to press. */
export function breathe(word: Container, elapsedMs: number): void {
  word.scale.set(1 + 0.018 * Math.sin(elapsedMs / 320));
}

/** Lets a picture turn about the middle of its lower edge, and leaves it where it is. */
export function standOnFeet(picture: Container): Container {
  const { width, height, scale } = picture;
  picture.pivot.set(width / 2 / scale.x, height / scale.y);
  picture.x += width / 2;
  picture.y += height;
  return picture;
}

export interface Sway {
  /** To each side, in radians. */
  angle: number;
  /** From one side to the other and back. */
  periodMs: number;
}

export function sway(figure: Container, elapsedMs: number, { angle, periodMs }: Sway): void {
  figure.rotation = angle * Math.sin((elapsedMs / periodMs) * 2 * Math.PI);
}
