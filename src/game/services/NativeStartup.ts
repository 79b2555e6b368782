import { appServices } from './AppServices.ts';

/** Integrations that need nothing of each other. */
const STARTUP_TASKS: readonly (() => Promise<unknown>)[] = [];

/** Brings the phone's integrations to life behind the splash screen. One that fails is told and left out. */
export async function startNativeIntegrations(): Promise<void> {
  const results = await Promise.allSettled(STARTUP_TASKS.map((start) => start()));
  for (const result of results) {
    if (result.status === 'rejected') appServices.logger.warn('Native integration startup task failed.', result.reason);
  }
}
