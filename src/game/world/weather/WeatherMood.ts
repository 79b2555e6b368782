import { followShare } from '../../core/Easing.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import type { PostProcessState } from '../../engine/rendering/PostProcessState.ts';

/** Colour grading and rain for one state of the weather. */
interface WeatherGrade {
  readonly saturation: number;
  readonly brightness: number;
  readonly contrast: number;
  readonly colorBalance: { readonly red: number; readonly green: number; readonly blue: number };
  readonly overlayColor: number;
  readonly overlayAlpha: number;
  readonly vignetteAlpha: number;
  readonly rainOpacityMultiplier: number;
  readonly rainSpeedMultiplier: number;
  readonly rainRateMultiplier: number;
  readonly rainShockwaveAlphaMultiplier: number;
}

interface AwakeningWeatherConfig {
  /** Awakening points. A state ends only `hysteresis` points below its own threshold. */
  readonly thresholds: { readonly gettingBad: number; readonly veryBad: number; readonly hysteresis: number };
  /** Per second: each frame covers 1 - e^(-speed × dt) of the way to the wanted grade. */
  readonly transitionSpeed: number;
  readonly normalGrade: WeatherGrade;
  readonly gettingBadGrade: WeatherGrade;
  readonly veryBadGrade: WeatherGrade;
  /** How far things that must stay readable are lifted back towards the normal grade. */
  readonly readableLayerLift: {
    readonly saturationBlendToNormal: number;
    readonly brightnessBlendToNormal: number;
    readonly contrastBoost: number;
  };
}

const RAIN_OPACITY = 0.84;
const RAIN_INTENSITY = 1.08;

export const AWAKENING_WEATHER_CONFIG: AwakeningWeatherConfig = {
  thresholds: { gettingBad: 50, veryBad: 75, hysteresis: 2 },
  transitionSpeed: 2.35,
  normalGrade: {
    saturation: 1,
    brightness: 1,
    contrast: 1,
    colorBalance: { red: 1, green: 1, blue: 1 },
    overlayColor: 0xffffff,
    overlayAlpha: 0,
    vignetteAlpha: 0,
    rainOpacityMultiplier: 0,
    rainSpeedMultiplier: 1,
    rainRateMultiplier: 1,
    rainShockwaveAlphaMultiplier: 1,
  },
  gettingBadGrade: {
    saturation: 0.9,
    brightness: 0.9,
    contrast: 0.98,
    colorBalance: { red: 0.84, green: 0.94, blue: 1.12 },
    overlayColor: 0x243b5f,
    overlayAlpha: 0.12,
    vignetteAlpha: 0.12,
    rainOpacityMultiplier: RAIN_OPACITY * 0.9,
    rainSpeedMultiplier: 1,
    rainRateMultiplier: 1,
    rainShockwaveAlphaMultiplier: 0.9,
  },
  veryBadGrade: {
    saturation: 0.72,
    brightness: 0.79,
    contrast: 1.02,
    colorBalance: { red: 0.72, green: 0.86, blue: 1.15 },
    overlayColor: 0x18233f,
    overlayAlpha: 0.19,
    vignetteAlpha: 0.22,
    rainOpacityMultiplier: RAIN_OPACITY,
    rainSpeedMultiplier: RAIN_INTENSITY,
    rainRateMultiplier: RAIN_INTENSITY,
    rainShockwaveAlphaMultiplier: 0.92,
  },
  readableLayerLift: { saturationBlendToNormal: 0.42, brightnessBlendToNormal: 0.34, contrastBoost: 0.04 },
};

export type WeatherMoodState = 'normal' | 'gettingBad' | 'veryBad';

/** The current colour grading and rain, interpolated between the states of the weather. */
export type ColorGrade = { -readonly [K in keyof WeatherGrade]: WeatherGrade[K] } & {
  colorBalance: { red: number; green: number; blue: number };
};

const { thresholds, transitionSpeed, normalGrade, veryBadGrade } = AWAKENING_WEATHER_CONFIG;

const WEATHER_GRADE_NAMES = {
  normal: 'normalGrade',
  gettingBad: 'gettingBadGrade',
  veryBad: 'veryBadGrade',
} as const satisfies Record<WeatherMoodState, keyof AwakeningWeatherConfig>;

const MAX_WEATHER_VIGNETTE_ALPHA = veryBadGrade.vignetteAlpha;

/** Share of their daytime colours that figures keep in the worst weather. */
const FIGURE_COLORS = 0.94;

const EASED_FIELDS = [
  'saturation',
  'brightness',
  'contrast',
  'overlayAlpha',
  'vignetteAlpha',
  'rainOpacityMultiplier',
  'rainSpeedMultiplier',
  'rainRateMultiplier',
  'rainShockwaveAlphaMultiplier',
] as const;

/** Turns the awakening of the field into colour grading and rain. */
export class WeatherMood {
  private readonly currentGrade = cloneColorGrade(normalGrade);
  private targetState: WeatherMoodState = 'normal';

  update(awakeningPoints: number, dt: number): void {
    this.updateToState(getTargetState(this.targetState, awakeningPoints), dt);
  }

  /** A `dt` of 0 applies the new grade at once. */
  updateToState(state: WeatherMoodState, dt: number): void {
    this.targetState = state;
    this.mix(this.currentGrade, gradeOf(state), dt <= 0 ? 1 : followShare(transitionSpeed, dt));
  }

  snapToState(state: WeatherMoodState): void {
    this.updateToState(state, 0);
  }

  /** Applies a mixture of two states at once. The state is `toState` only at the end, with a `fraction` of 1. */
  blendStates(fromState: WeatherMoodState, toState: WeatherMoodState, fraction: number): void {
    const t = clamp01(fraction);
    this.targetState = t === 1 ? toState : fromState;
    this.mix(gradeOf(fromState), gradeOf(toState), t);
  }

  /** Always returns the same record, which changes with every update. */
  getCurrentGrade(): Readonly<ColorGrade> {
    return this.currentGrade;
  }

  /** Returns the state to which the weather is changing. */
  getState(): WeatherMoodState {
    return this.targetState;
  }

  /** Returns 0 in fair weather and 1 in the worst; sets how dark it is and how far lanterns shine. */
  getDarkness(): number {
    return clamp01(this.currentGrade.vignetteAlpha / MAX_WEATHER_VIGNETTE_ALPHA);
  }

  writePostProcessState(out: PostProcessState): void {
    const { currentGrade: grade } = this;
    const night = this.getDarkness();
    out.saturation = grade.saturation;
    out.brightness = grade.brightness;
    out.contrast = grade.contrast;
    out.colorBalanceRed = grade.colorBalance.red;
    out.colorBalanceGreen = grade.colorBalance.green;
    out.colorBalanceBlue = grade.colorBalance.blue;
    out.overlayRed = ((grade.overlayColor >> 16) & 255) / 255;
    out.overlayGreen = ((grade.overlayColor >> 8) & 255) / 255;
    out.overlayBlue = (grade.overlayColor & 255) / 255;
    out.overlayAlpha = grade.overlayAlpha;
    out.vignetteAlpha = grade.vignetteAlpha;
    out.nightStrength = night;
    out.figureColors = FIGURE_COLORS * night;
    out.lightCancelStrength = 0.58 + 0.22 * night;
    out.lightGlowStrength = 0.1 + 0.08 * night;
    out.lightWarmth = 0.2 + 0.18 * night;
  }

  private mix(from: Readonly<WeatherGrade>, to: Readonly<WeatherGrade>, t: number): void {
    const { currentGrade: grade } = this;
    for (let i = 0; i < EASED_FIELDS.length; i++) {
      const field = EASED_FIELDS[i];
      if (field) grade[field] = lerp(from[field], to[field], t);
    }
    grade.colorBalance.red = lerp(from.colorBalance.red, to.colorBalance.red, t);
    grade.colorBalance.green = lerp(from.colorBalance.green, to.colorBalance.green, t);
    grade.colorBalance.blue = lerp(from.colorBalance.blue, to.colorBalance.blue, t);
    // The overlay colour changes at once while its alpha fades in; on the way back, the old colour fades out.
    grade.overlayColor = to.overlayAlpha > 0 ? to.overlayColor : from.overlayColor;
  }
}

function gradeOf(state: WeatherMoodState): WeatherGrade {
  return AWAKENING_WEATHER_CONFIG[WEATHER_GRADE_NAMES[state]];
}

function cloneColorGrade(grade: WeatherGrade): ColorGrade {
  return { ...grade, colorBalance: { ...grade.colorBalance } };
}

function getTargetState(state: WeatherMoodState, points: number): WeatherMoodState {
  const { gettingBad, veryBad, hysteresis } = thresholds;
  if (state === 'normal') return points >= gettingBad ? 'gettingBad' : 'normal';
  if (state === 'veryBad') return points < veryBad - hysteresis ? 'gettingBad' : 'veryBad';
  if (points >= veryBad) return 'veryBad';
  return points < gettingBad - hysteresis ? 'normal' : 'gettingBad';
}
