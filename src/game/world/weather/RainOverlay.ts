import { Container, Sprite } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp01, randomBetween } from '../../core/Numbers.ts';
import type { CameraPlace } from '../WorldViewport.ts';
import type { RainDrop } from './RainDrops.ts';
import { createRainDrops, LONGEST_RAIN_STEP, moveRainDrops } from './RainDrops.ts';
import type { ColorGrade } from './WeatherMood.ts';
import { AWAKENING_WEATHER_CONFIG } from './WeatherMood.ts';
import type { WeatherTextures } from './WeatherTextures.ts';

/** The ring where a drop hits the ground. It keeps its place in the world while the camera moves. */
interface RainShockwave {
  sprite: Sprite;
  ageSeconds: number;
  /** 0 while the ring is unused. */
  durationSeconds: number;
  baseScale: number;
  maxAlpha: number;
  worldX: number;
  worldY: number;
}

const SHOCKWAVE_COUNT = 30;
const SHOCKWAVE_INTERVAL = 0.038;
const SHOCKWAVE_START_SCALE = 0.34;

const FULL_RAIN_POINTS = 18;

/** Returns the strength of the rain from 0 to 1, or null while it is dry. */
export function rainIntensity(awakeningPoints: number): number | null {
  const points = awakeningPoints - AWAKENING_WEATHER_CONFIG.thresholds.gettingBad;
  return points < 0 ? null : clamp01(points / FULL_RAIN_POINTS);
}

/** Draws rain in front of the field, with rings where drops hit the ground. Drops and rings are pooled. */
export class RainOverlay extends Container {
  private readonly drops: readonly RainDrop[];
  private readonly shockwaves: readonly RainShockwave[];
  private nextShockwave = 0;
  private shockwaveSeconds = 0;

  constructor(
    textures: WeatherTextures,
    private readonly grade: Readonly<ColorGrade>,
    private readonly camera: CameraPlace,
  ) {
    super({ label: 'run-weather-layer', eventMode: 'none', visible: false });
    this.drops = createRainDrops(textures.rain, DESIGN_HEIGHT);
    this.shockwaves = Array.from({ length: SHOCKWAVE_COUNT }, () => createShockwave(textures));
    // Adds all drops before the rings, so that the blend mode changes only once.
    for (const { sprite } of [...this.drops, ...this.shockwaves]) this.addChild(sprite);
  }

  update(dt: number, intensity: number): void {
    const step = Math.min(dt, LONGEST_RAIN_STEP);
    this.visible = true;
    this.alpha = Math.min(1, (0.44 + intensity * 0.56) * this.grade.rainOpacityMultiplier);
    moveRainDrops(this.drops, step, this.grade, DESIGN_HEIGHT);
    this.shockwaveSeconds += step * (0.7 + intensity * 0.55) * this.grade.rainRateMultiplier;
    while (this.shockwaveSeconds >= SHOCKWAVE_INTERVAL) {
      this.shockwaveSeconds -= SHOCKWAVE_INTERVAL;
      this.spawnRainShockwave(intensity);
    }
    for (let i = 0; i < this.shockwaves.length; i++) {
      const shockwave = this.shockwaves[i];
      if (shockwave && shockwave.durationSeconds > 0) this.growShockwave(shockwave, step);
    }
  }

  hide(): void {
    if (!this.visible) return;
    this.visible = false;
    this.shockwaveSeconds = 0;
    for (const shockwave of this.shockwaves) rest(shockwave);
  }

  private spawnRainShockwave(intensity: number): void {
    const shockwave = this.shockwaves[this.nextShockwave];
    this.nextShockwave = (this.nextShockwave + 1) % SHOCKWAVE_COUNT;
    if (!shockwave) return;
    const { x, y, zoom } = this.camera;
    shockwave.ageSeconds = 0;
    shockwave.durationSeconds = randomBetween(0.36, 0.54);
    shockwave.baseScale = randomBetween(0.46, 0.74);
    shockwave.maxAlpha = (randomBetween(0.38, 0.58) + intensity * 0.06) * this.grade.rainShockwaveAlphaMultiplier;
    shockwave.worldX = (randomBetween(12, DESIGN_WIDTH - 12) - x) / zoom;
    shockwave.worldY = (randomBetween(46, DESIGN_HEIGHT - 28) - y) / zoom;
  }

  private growShockwave(shockwave: RainShockwave, step: number): void {
    shockwave.ageSeconds += step;
    const t = shockwave.ageSeconds / shockwave.durationSeconds;
    if (t >= 1) {
      rest(shockwave);
      return;
    }
    const { sprite, baseScale, maxAlpha, worldX, worldY } = shockwave;
    const { x, y, zoom } = this.camera;
    const scale = baseScale * (SHOCKWAVE_START_SCALE + t * 1.95) * zoom;
    sprite.position.set(worldX * zoom + x, worldY * zoom + y);
    sprite.scale.set(scale, scale * 0.7);
    sprite.alpha = (1 - t) ** 1.28 * maxAlpha;
    sprite.visible = true;
  }
}

function createShockwave({ rainShockwave }: WeatherTextures): RainShockwave {
  const sprite = new Sprite({ texture: rainShockwave, anchor: 0.5, blendMode: 'add', visible: false });
  return { sprite, ageSeconds: 0, durationSeconds: 0, baseScale: 1, maxAlpha: 0, worldX: 0, worldY: 0 };
}

function rest(shockwave: RainShockwave): void {
  shockwave.durationSeconds = 0;
  shockwave.sprite.visible = false;
}
