import { Assets } from 'pixi.js';

/** One lost request stops nobody. A file that stays missing fails with an error that names it. */
const PATIENCE = { strategy: 'retry', retryCount: 3, retryDelay: 400 } as const;

// Safari's engine draws a picture black that a worker has decoded. Browsers decode pictures beside the page anyway.
Assets.setPreferences({ preferWorkers: false });

/** Loads a file of the game by its address on the page's own host, such as "/assets/layouts.json". */
export function loadFile<T>(address: string): Promise<T> {
  // The renderer finds the host only of web addresses. An iPhone app's pages lie at "capacitor://localhost".
  Assets.resolver.rootPath = window.location.origin;
  return Assets.load<T>(address, PATIENCE);
}
