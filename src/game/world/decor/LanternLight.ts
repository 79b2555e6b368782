import type { BLEND_MODES } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import { clamp, clamp01, lerp, randomBetween } from '../../core/Numbers.ts';
import type { Lantern } from '../../levels/LevelDefinition.ts';
import type { CullBounds } from '../DepthSorter.ts';
import { createLanternGlowTexture, LANTERN_GLOW_TEXTURE_SIZE } from '../textures/LanternGlowTexture.ts';

export interface LanternLightConfig {
  lightRadius: number;
  innerAlpha: number;
  midAlpha: number;
  outerAlpha: number;
  flickerStrength: number;
  flickerSpeed: number;
  lightColor: number;
  midColor: number;
  outerColor: number;
  blendMode: BLEND_MODES;
  /** Height of the glow relative to its width; below 1, the glow seems to lie on the ground. */
  verticalScale: number;
  /** Start of the flicker, in radians. */
  phase: number;
}

export const LANTERN_LIGHT_DEFAULTS: Readonly<LanternLightConfig> = {
  lightRadius: 200,
  innerAlpha: 0.78,
  midAlpha: 0.56,
  outerAlpha: 0.28,
  flickerStrength: 0.09,
  flickerSpeed: 2.25,
  lightColor: 0xffd27a,
  midColor: 0xffad36,
  outerColor: 0xd97924,
  blendMode: 'screen',
  verticalScale: 0.78,
  phase: 0,
};

/** Shared parents for the glows of all lanterns: drawing layer by layer avoids switching blend modes. */
export interface LanternLightLayers {
  outer: Container;
  mid: Container;
  inner: Container;
}

interface GlowStyle {
  tint: keyof Pick<LanternLightConfig, 'lightColor' | 'midColor' | 'outerColor'>;
  baseAlpha: keyof Pick<LanternLightConfig, 'innerAlpha' | 'midAlpha' | 'outerAlpha'>;
  radius: number;
  alphaJitter: number;
  scaleJitter: number;
  /** Alpha and scale that the glow gains in the worst weather. */
  weatherAlpha: number;
  weatherScale: number;
  maxAlpha: number;
  /** Defaults to the lantern's own blend mode. */
  blendMode?: BLEND_MODES;
}

const GLOW_STYLES: Readonly<Record<keyof LanternLightLayers, GlowStyle>> = {
  outer: {
    tint: 'outerColor',
    baseAlpha: 'outerAlpha',
    radius: 1,
    alphaJitter: 0.15,
    scaleJitter: 0.16,
    weatherAlpha: 0.09,
    weatherScale: 0.14,
    maxAlpha: 0.46,
    blendMode: 'normal',
  },
  mid: {
    tint: 'midColor',
    baseAlpha: 'midAlpha',
    radius: 0.62,
    alphaJitter: 0.28,
    scaleJitter: 0.21,
    weatherAlpha: 0.13,
    weatherScale: 0.12,
    maxAlpha: 0.74,
  },
  inner: {
    tint: 'lightColor',
    baseAlpha: 'innerAlpha',
    radius: 0.29,
    alphaJitter: 0.36,
    scaleJitter: 0.28,
    weatherAlpha: 0.11,
    weatherScale: 0.08,
    maxAlpha: 0.92,
    blendMode: 'add',
  },
};
/** Light radius of a lantern of size 1, and the position of its lamp relative to the foot of the post. */
const LANTERN_RADIUS = 2.2 * LANTERN_LIGHT_DEFAULTS.lightRadius;
const LAMP_OFFSET = { x: 10, y: -88 };
/** Extra size of the bounds, to leave room for the flicker. */
const BOUNDS_GROWTH = 1.06;

const LAYER_KEYS = ['outer', 'mid', 'inner'] as const;

/** The warm, flickering glow of one lantern, made of three concentric soft discs. */
export class LanternLight extends Container {
  readonly config: Readonly<LanternLightConfig>;
  private readonly glows: readonly { sprite: Sprite; style: GlowStyle }[];
  private readonly usesSharedLayers: boolean;
  private phase: number;
  private randomValue = 0;
  private randomTarget = 0;
  private nextRandomSeconds = 0;

  constructor(config: Partial<LanternLightConfig> = {}, layers: LanternLightLayers | null = null) {
    super({ label: 'lantern-light', eventMode: 'none' });
    this.config = { ...LANTERN_LIGHT_DEFAULTS, ...config };
    this.phase = this.config.phase;
    this.usesSharedLayers = Boolean(layers);
    const texture = createLanternGlowTexture();
    this.glows = LAYER_KEYS.map((key) => {
      const style = GLOW_STYLES[key];
      const sprite = new Sprite({
        texture,
        label: `lantern-light-${key}`,
        anchor: 0.5,
        eventMode: 'none',
        tint: this.config[style.tint],
        blendMode: style.blendMode ?? this.config.blendMode,
      });
      (layers?.[key] ?? this).addChild(sprite);
      return { sprite, style };
    });
    this.update(0);
  }

  getCullBounds(): CullBounds {
    const halfWidth = this.config.lightRadius * BOUNDS_GROWTH;
    const halfHeight = halfWidth * this.config.verticalScale;
    const paddings = { paddingLeft: 0, paddingRight: 0, paddingTop: 0, paddingBottom: 0 };
    return { left: -halfWidth, right: halfWidth, top: -halfHeight, bottom: halfHeight, ...paddings };
  }

  /** `weatherStrength` and `intensity` run from 0 to 1; at intensity 0 the lantern is off. */
  update(dt: number, weatherStrength = 0, intensity = 1): void {
    const { config } = this;
    const isSeen = this.visible && this.renderable;
    const weather = clamp01(weatherStrength);
    const flicker = this.stepFlicker(dt);
    const breath = Math.sin(0.55 * this.phase + 0.8) * config.flickerStrength * 0.22;
    for (let i = 0; i < this.glows.length; i++) {
      const glow = this.glows[i];
      if (!glow) continue;
      const { sprite, style } = glow;
      // Glows with a base alpha of 0 stay hidden, whatever the weather adds.
      sprite.visible = isSeen && config[style.baseAlpha] > 0;
      if (!sprite.visible) continue;
      const size =
        ((config.lightRadius * style.radius * 2) / LANTERN_GLOW_TEXTURE_SIZE) * (1 + weather * style.weatherScale);
      const scale = size * (1 + flicker * style.scaleJitter + breath);
      const alpha = config[style.baseAlpha] + flicker * style.alphaJitter + weather * style.weatherAlpha;
      sprite.scale.set(scale, scale * config.verticalScale);
      sprite.alpha = clamp(alpha, 0, style.maxAlpha) * clamp01(intensity);
      if (this.usesSharedLayers) sprite.position.copyFrom(this.position);
    }
  }

  private stepFlicker(dt: number): number {
    this.phase += dt * this.config.flickerSpeed;
    this.nextRandomSeconds -= dt;
    if (this.nextRandomSeconds <= 0) {
      this.randomTarget = randomBetween(-1, 1);
      this.nextRandomSeconds = randomBetween(0.16, 0.44);
    }
    this.randomValue = lerp(this.randomValue, this.randomTarget, dt <= 0 ? 1 : followShare(9, dt));
    const { phase } = this;
    const waves =
      0.42 * Math.sin(1.9 * phase) + 0.24 * Math.sin(3.7 * phase + 1.3) + 0.14 * Math.sin(6.1 * phase + 2.4);
    return clamp(waves + 0.2 * this.randomValue, -1, 1) * this.config.flickerStrength;
  }
}

export function createLanternLight(
  { x, y, scale, phase }: Readonly<Lantern>,
  layers: LanternLightLayers | null = null,
): LanternLight {
  const light = new LanternLight({ lightRadius: LANTERN_RADIUS * scale, phase }, layers);
  light.position.set(x + LAMP_OFFSET.x * scale, y + LAMP_OFFSET.y * scale);
  return light;
}
