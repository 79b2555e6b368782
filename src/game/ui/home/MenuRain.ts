/*
 * Fills a layer with rain drops and moves them with each `update`. The weather mood is set once,
 * in the constructor, and supplies both the opacity of the layer and the grade that drives the
 * drops.
 */
import { Container } from 'pixi.js';
import { GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import type { RainDrop } from '../../world/weather/RainDrops.ts';
import { createRainDrops, LONGEST_RAIN_STEP, moveRainDrops } from '../../world/weather/RainDrops.ts';
import { WeatherMood } from '../../world/weather/WeatherMood.ts';
import { getWeatherTextures } from '../../world/weather/WeatherTextures.ts';

const MENU_WEATHER_STATE = 'veryBad';
const RAIN_SOUND = { volumeMultiplier: 1.12 };

/** Rain over the home screen. */
export class MenuRain extends Container {
  private readonly weatherMood = new WeatherMood();
  private readonly rainDrops: readonly RainDrop[] = createRainDrops(getWeatherTextures().rain, GAMEPLAY_VIEW_HEIGHT);

  constructor() {
    super({ label: 'main-menu-rain', eventMode: 'none' });
    // Must precede reading the grade, from which the opacity is taken just once.
    this.weatherMood.snapToState(MENU_WEATHER_STATE);
    this.alpha = this.weatherMood.getCurrentGrade().rainOpacityMultiplier;
    this.addChild(...this.rainDrops.map(({ sprite }) => sprite));
  }

  update(dt: number): void {
    // Requested with each update rather than in the constructor, so building the layer alone
    // starts no sound.
    audioManager.setLoop('rain', true, RAIN_SOUND);
    // After a long frame the drops advance by the capped step and not by the whole time that has
    // passed.
    const step = Math.min(dt, LONGEST_RAIN_STEP);
    moveRainDrops(this.rainDrops, step, this.weatherMood.getCurrentGrade(), GAMEPLAY_VIEW_HEIGHT);
  }
}
