import { Assets } from 'pixi.js';

/** Retries cover a single lost request; a file that stays missing fails with an error that names it. */
const PATIENCE = { strategy: 'retry', retryCount: 3, retryDelay: 400 } as const;

// Safari's engine draws pictures black that were decoded in a worker. Browsers decode off the main thread anyway.
Assets.setPreferences({ preferWorkers: false });

const requestedFiles = new Set<string>();
const loadedFiles = new Set<string>();

/** Loads a file by its path on the page's own host, such as "/assets/layouts.json". The renderer knows it as `alias`. */
export async function loadFile<T>(address: string, alias = address): Promise<T> {
  // The renderer finds the host of web addresses only, but pages of the iPhone app are at "capacitor://localhost".
  Assets.resolver.rootPath = window.location.origin;
  requestedFiles.add(address);
  const file = await Assets.load<T>({ alias, src: address }, PATIENCE);
  loadedFiles.add(address);
  return file;
}

/** Returns the share of all requested files that have arrived. */
export function loadedFileShare(): number {
  return loadedFiles.size / Math.max(1, requestedFiles.size);
}
