import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { Texture } from 'pixi.js';
import { inTime } from '../core/TimeLimit.ts';
import { loadSplashSpineAssets } from '../world/spine/SpineAssets.ts';
import { createSplashSpine } from '../world/spine/SpineFactories.ts';
import { loadGameFont } from './GameFont.ts';

export interface SplashParts {
  logoTexture: Texture | null;
  splash: Spine | null;
}

/** Never rejects. Also waits for the game's font, which the loading screen uses. */
export async function loadSplashParts(): Promise<SplashParts> {
  const [logoTexture, splash] = await Promise.all([
    inTime(loadLogo(), null),
    inTime(loadSplash(), null),
    inTime(loadGameFont(), null),
  ]);
  return { logoTexture, splash };
}

async function loadSplash(): Promise<Spine | null> {
  try {
    await loadSplashSpineAssets();
    return createSplashSpine();
  } catch (error) {
    console.warn('Splash Spine assets failed to load. Using fallback splash visual.', error);
    return null;
  }
}

/** Takes over the logo that the page already shows. If it fails to load, the page itself requests it again. */
function loadLogo(): Promise<Texture> {
  return new Promise((resolve) => {
    const image = document.querySelector<HTMLImageElement>('#first-screen img');
    const takeOver = (): void => {
      if (image?.naturalWidth) resolve(Texture.from(image));
    };
    image?.addEventListener('load', takeOver);
    takeOver();
  });
}
