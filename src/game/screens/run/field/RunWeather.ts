import { easeInOutCubic } from '../../../core/Easing.ts';
import type { PostProcessState } from '../../../engine/rendering/PostProcessState.ts';
import type { SoundPlayOptions } from '../../../engine/sound/AudioManager.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import { RainOverlay, rainIntensity } from '../../../world/weather/RainOverlay.ts';
import { AWAKENING_WEATHER_CONFIG, WeatherMood } from '../../../world/weather/WeatherMood.ts';
import { getWeatherTextures } from '../../../world/weather/WeatherTextures.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { RunIntroOptions } from '../RunOptions.ts';

const BAD_WEATHER_POINTS = AWAKENING_WEATHER_CONFIG.thresholds.veryBad;

/** Controls the weather of a run: it becomes darker as the field awakens, and finally it rains. */
export class RunWeather {
  private readonly mood = new WeatherMood();
  private readonly rain: RainOverlay;
  private readonly rainSound = { volumeMultiplier: 1 } satisfies SoundPlayOptions;
  /** Age and duration of the clearing that `prepareIntroWeather` starts; the duration is 0 once it is over. */
  private clearingSeconds = 0;
  private clearingDuration = 0;

  constructor(private readonly needs: Pick<RunBasics, 'state' | 'layers' | 'awakening' | 'camera'>) {
    this.rain = new RainOverlay(getWeatherTextures(), this.mood.getCurrentGrade(), needs.camera);
    needs.layers.weather.addChild(this.rain);
  }

  /** 0 in fair weather, 1 in the worst. */
  get darkness(): number {
    return this.mood.getDarkness();
  }

  /** Starts the run in bad weather, which then clears up, if the home screen ended in it. */
  prepareIntroWeather({ initialWeatherState, durationSeconds, weatherTransitionSeconds }: RunIntroOptions): void {
    if (initialWeatherState !== 'veryBad') return;
    this.mood.snapToState('veryBad');
    this.clearingSeconds = 0;
    this.clearingDuration = Math.max(durationSeconds, weatherTransitionSeconds ?? 0);
  }

  /** While the run is held, the rain goes on but the weather does not change. */
  update(dt: number): void {
    if (this.needs.state.phase !== 'held') this.updateWeatherMood(dt);
    this.updateRain(dt);
  }

  private updateWeatherMood(dt: number): void {
    this.clearingSeconds += dt;
    if (this.clearingSeconds >= this.clearingDuration) this.clearingDuration = 0;
    this.mood.update(this.getEffectiveWeatherAwakeningPoints(), dt);
  }

  private updateRain(dt: number): void {
    const intensity = rainIntensity(this.getEffectiveWeatherAwakeningPoints());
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

  /** Returns the awakening points that determine the weather; more than the real ones while bad weather clears up. */
  private getEffectiveWeatherAwakeningPoints(): number {
    const points = this.needs.awakening.getPoints();
    if (this.clearingDuration === 0) return points;
    return Math.max(points, BAD_WEATHER_POINTS * (1 - easeInOutCubic(this.clearingSeconds / this.clearingDuration)));
  }
}
