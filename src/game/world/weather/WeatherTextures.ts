import { pictureTable } from '../../engine/pictures/Pictures.ts';

export type WeatherTextures = ReturnType<typeof getWeatherTextures>;

export const getWeatherTextures = pictureTable({ rain: 'weather/rain', rainShockwave: 'weather/rain-shockwave' });
