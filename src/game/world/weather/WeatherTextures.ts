import { Preloaded } from '../Preloaded.ts';
import type { TextureTable } from '../textures/TextureTables.ts';
import { loadAtlasTextures } from '../textures/TextureTables.ts';

const WEATHER_PATHS = {
  rain: '/assets/weather/rain.png',
  rainShockwave: '/assets/weather/rain-shockwave.png',
};

export type WeatherTextures = TextureTable<keyof typeof WEATHER_PATHS>;

const weatherTextures = new Preloaded<WeatherTextures>(() => loadAtlasTextures(WEATHER_PATHS));

export const loadWeatherTextures = weatherTextures.load;

/** Null before loading. */
export function getWeatherTextures(): WeatherTextures | null {
  return weatherTextures.get();
}
