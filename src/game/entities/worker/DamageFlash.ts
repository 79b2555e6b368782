/*
 * Lays a white colour filter over a target and fades it out. The filter is attached only between
 * start and stop, and update stops it when the time runs out.
 */
import type { Container } from 'pixi.js';
import { ColorMatrixFilter } from 'pixi.js';
import { clamp01 } from '../../core/Numbers.ts';

const FLASH_SECONDS = 0.22;
const FULL_SECONDS = 0.055;

/** Turns a figure white for a moment when it is hurt. */
export class DamageFlash {
  private secondsLeft = 0;
  private readonly whitening = new ColorMatrixFilter({ resolution: 'inherit' });

  constructor(private readonly target: Container) {
    // The colour rows ignore the input and add 1; the last row keeps the alpha, so the silhouette
    // survives.
    this.whitening.matrix = [0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0];
  }

  start(): void {
    this.secondsLeft = FLASH_SECONDS;
    this.whitening.alpha = 1;
    this.target.filters = this.whitening;
  }

  stop(): void {
    this.secondsLeft = 0;
    this.target.filters = null;
  }

  update(dt: number): void {
    if (this.secondsLeft <= 0) return;
    this.secondsLeft -= dt;
    if (this.secondsLeft <= 0) {
      this.stop();
      return;
    }
    // Stays 0 for the first 0.055 s. After 0.1375 s it is 0.5, leaving a filter alpha of 0.75.
    const faded = clamp01((FLASH_SECONDS - this.secondsLeft - FULL_SECONDS) / (FLASH_SECONDS - FULL_SECONDS));
    this.whitening.alpha = 1 - faded ** 2;
  }
}
