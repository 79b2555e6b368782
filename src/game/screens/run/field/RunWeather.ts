import { easeInOutCubic } from '../../../core/Easing.ts';
import type { SoundPlayOptions } from '../../../engine/AudioManager.ts';
import { audioManager } from '../../../engine/AudioManager.ts';
import type { PostProcessState } from '../../../engine/PostProcessState.ts';
import type { AwakeningMeter } from '../../../entities/mechanics/AwakeningMeter.ts';
import { RainOverlay, rainIntensity } from '../../../world/weather/RainOverlay.ts';
import { AWAKENING_WEATHER_CONFIG, WeatherMood } from '../../../world/weather/WeatherMood.ts';
import { getWeatherTextures } from '../../../world/weather/WeatherTextures.ts';
import type { RunCamera } from '../RunCamera.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunIntroOptions } from '../RunOptions.ts';

const BAD_WEATHER_POINTS = AWAKENING_WEATHER_CONFIG.thresholds.veryBad;

interface RunWeatherNeeds extends Pick<RunContext, 'state' | 'layers'> {
  awakening: AwakeningMeter;
  camera: RunCamera;
}

/** The sky over the run: it darkens as the field awakens, and in the end it rains. */
export class RunWeather {
  private readonly mood = new WeatherMood();
  private readonly rain: RainOverlay;
  private readonly rainSound = { volumeMultiplier: 1 } satisfies SoundPlayOptions;
  /** While bad weather from the home screen clears up. */
  private clearingSeconds = 0;
  private clearingDuration = 0;

  constructor(private readonly needs: RunWeatherNeeds) {
    this.rain = new RainOverlay(getWeatherTextures(), this.mood.getCurrentGrade(), needs.camera);
    needs.layers.weather.addChild(this.rain);
  }

  /** From 0 to 1. */
  get darkness(): number {
    return this.mood.getDarkness();
  }

  /** A run that opens in bad weather lets it pass. */
  prepareIntroWeather({ initialWeatherState, durationSeconds, weatherTransitionSeconds }: RunIntroOptions): void {
    if (initialWeatherState !== 'veryBad') return;
    this.mood.snapToState('veryBad');
    this.clearingSeconds = 0;
    this.clearingDuration = Math.max(durationSeconds, weatherTransitionSeconds ?? 0);
  }

  /** While the run is held the rain falls on. */
  update(dt: number): void {
    if (this.needs.state.phase !== 'held') this.updateWeatherMood(dt);
    this.updateRain(dt);
  }

  private updateWeatherMood(dt: number): void {
    this.clearingSeconds += dt;
    if (this.clearingSeconds >= this.clearingDuration) this.clearingDuration = 0;
    this.mood.update(this.getWeatherPoints(), dt);
  }

  private updateRain(dt: number): void {
    const intensity = rainIntensity(this.getWeatherPoints());
    const isRaining = intensity !== null;
    this.needs.layers.weather.visible = isRaining;
    if (isRaining) {
      this.rainSound.volumeMultiplier = 0.72 + intensity * 0.68;
      this.rain.update(dt, intensity);
    } else {
      this.rain.hide();
    }
    audioManager.setLoop('rain', isRaining, this.rainSound);
  }

  writePostProcessState(out: PostProcessState): void {
    this.mood.writePostProcessState(out);
  }

  /** The awakening, as far as the weather feels it. */
  private getWeatherPoints(): number {
    const points = this.needs.awakening.getPoints();
    if (this.clearingDuration === 0) return points;
    return Math.max(points, BAD_WEATHER_POINTS * (1 - easeInOutCubic(this.clearingSeconds / this.clearingDuration)));
  }
}
