import { createLogger } from '../core/Logger.ts';
import { createRuntimeConfig } from './RuntimeConfig.ts';

/** Builds every service once; each line may use the ones above it. */
export function createAppServices() {
  const runtime = createRuntimeConfig();
  const logger = createLogger('app');
  return { logger, runtime };
}

export type AppServices = Readonly<ReturnType<typeof createAppServices>>;

/** The game's one registry of services. */
export const appServices: AppServices = createAppServices();
