import { followShare } from '../../core/Easing.ts';
import type { WeatherGrade } from '../../core/GameConstants.ts';
import { AWAKENING_WEATHER_CONFIG } from '../../core/GameConstants.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import type { PostProcessState } from '../../engine/PostProcessState.ts';

export type WeatherMoodState = 'normal' | 'gettingBad' | 'veryBad';

/** One complete look of the world: how its colours are graded, and how hard it rains. */
export type ColorGrade = { -readonly [K in keyof WeatherGrade]: WeatherGrade[K] } & {
  colorBalance: { red: number; green: number; blue: number };
};

const { thresholds, transitionSpeed, normalGrade, gettingBadGrade, veryBadGrade } = AWAKENING_WEATHER_CONFIG;

const GRADES: Readonly<Record<WeatherMoodState, WeatherGrade>> = {
  normal: normalGrade,
  gettingBad: gettingBadGrade,
  veryBad: veryBadGrade,
};

/** What figures keep of their day colours in the worst weather. */
const FIGURE_COLORS = 0.94;

/** The fields that ease from grade to grade, besides the colour balance. */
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

/** Turns the awakening of the field into the mood of the whole picture. */
export class WeatherMood {
  private readonly grade: ColorGrade = { ...normalGrade, colorBalance: { ...normalGrade.colorBalance } };
  private state: WeatherMoodState = 'normal';

  /** Goes one state at a time, and back only a little below the threshold. */
  update(awakeningPoints: number, dt: number): void {
    this.updateToState(nextState(this.state, awakeningPoints), dt);
  }

  /** Without time the grade jumps. */
  updateToState(state: WeatherMoodState, dt: number): void {
    this.state = state;
    this.mix(this.grade, GRADES[state], dt <= 0 ? 1 : followShare(transitionSpeed, dt));
  }

  snapToState(state: WeatherMoodState): void {
    this.updateToState(state, 0);
  }

  /** Always the same record; it changes with every update. */
  getCurrentGrade(): Readonly<ColorGrade> {
    return this.grade;
  }

  getState(): WeatherMoodState {
    return this.state;
  }

  /** 0 in fair weather, 1 in the worst: how dark it is, and how far lanterns shine. */
  getDarkness(): number {
    return clamp01(this.grade.vignetteAlpha / veryBadGrade.vignetteAlpha);
  }

  writePostProcessState(out: PostProcessState): void {
    const { grade } = this;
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
    const { grade } = this;
    for (let i = 0; i < EASED_FIELDS.length; i++) {
      const field = EASED_FIELDS[i];
      if (field) grade[field] = lerp(from[field], to[field], t);
    }
    grade.colorBalance.red = lerp(from.colorBalance.red, to.colorBalance.red, t);
    grade.colorBalance.green = lerp(from.colorBalance.green, to.colorBalance.green, t);
    grade.colorBalance.blue = lerp(from.colorBalance.blue, to.colorBalance.blue, t);
    // The colour changes at once and its alpha brings it in; on the way out the old colour fades.
    if (to.overlayAlpha > 0) grade.overlayColor = to.overlayColor;
  }
}

function nextState(state: WeatherMoodState, points: number): WeatherMoodState {
  const { gettingBad, veryBad, hysteresis } = thresholds;
  if (state === 'normal') return points >= gettingBad ? 'gettingBad' : 'normal';
  if (state === 'veryBad') return points < veryBad - hysteresis ? 'gettingBad' : 'veryBad';
  if (points >= veryBad) return 'veryBad';
  return points < gettingBad - hysteresis ? 'normal' : 'gettingBad';
}
