import type { LiveUpdatePlugin } from '@capawesome/capacitor-live-update';
import type { Logger } from '../core/Logger.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import { answerWithin } from '../core/TimeLimit.ts';
import { phoneBridge } from '../engine/page/PhoneBridge.ts';
import { isConfiguredValue } from '../services/RuntimeConfig.ts';

export interface LiveUpdateOptions {
  onStatus?: (status: { message: string; progress: number }) => void;
  /** Called once the new files are downloaded. If it returns false, the next start applies them. */
  mayReload?: () => boolean;
}

export interface LiveUpdateResult {
  checked: boolean;
  /** Whether the page is about to reload, so that nothing more may be started. */
  reloading: boolean;
}

/** Set by builds for measurements, "vite build --mode perf", in which nothing may delay the start or replace files. */
export const isLiveUpdateDisabledForPerf = import.meta.env.MODE === 'perf';

const LIVE_UPDATE_PLUGIN = 'LiveUpdate';
const LIVE_UPDATE_RECHECK_INTERVAL_MS = 900_000;
/** Maximum delay of the start by the check. A later update is applied at the next start. */
const STARTUP_PATIENCE_MS = 10_000;
const REJECTED_BUNDLE_KEY = 'burrowlark.liveUpdate.rejectedBundle';

/** Lets the phone app replace the page's own files. One such set of files is called a bundle. */
const liveUpdatePlugin = phoneBridge.registerPlugin<LiveUpdatePlugin>(LIVE_UPDATE_PLUGIN);
const storage = createSafeLocalStorage();
let rejectedBundleId = storage.get(REJECTED_BUNDLE_KEY);
let liveUpdateSyncInFlight = false;
let lastLiveUpdateCheckAtMs = 0;

/**
 * Never rejects and never delays the player for long: if anything goes wrong, the game starts with its current files.
 */
export async function checkLiveUpdateOnStartup(
  logger: Logger,
  clientVersion: string,
  { onStatus }: Pick<LiveUpdateOptions, 'onStatus'> = {},
): Promise<LiveUpdateResult> {
  if (isLiveUpdateDisabledForPerf) return { checked: false, reloading: false };
  let isWaiting = true;
  const check = checkLiveUpdate(logger, clientVersion, {
    onStatus: (status) => {
      if (isWaiting) onStatus?.(status);
    },
    mayReload: () => isWaiting,
  });
  const result = await answerWithin(STARTUP_PATIENCE_MS, check, { checked: true, reloading: false });
  isWaiting = false;
  return result;
}

async function checkLiveUpdate(
  logger: Logger,
  clientVersion: string,
  options: LiveUpdateOptions,
): Promise<LiveUpdateResult> {
  const report = createReporter(options);
  if (!phoneBridge.isPluginAvailable(LIVE_UPDATE_PLUGIN)) {
    report('unavailable', 0.2);
    return { checked: false, reloading: false };
  }
  try {
    report('checking config', 0.16);
    const { appId } = await liveUpdatePlugin.getConfig();
    if (!isConfiguredValue(appId)) {
      logger.warn('Live updates are off until LIVE_UPDATE_APP_ID is set in the build of the phone app.');
      report('not configured', 0.24);
      return { checked: false, reloading: false };
    }
    report('preparing', 0.18);
    // Without this call, the app rolls back to the files it was installed with.
    const { rollback, previousBundleId, currentBundleId } = await liveUpdatePlugin.ready();
    if (rollback) {
      logger.warn('A live update did not start and was rolled back.', { previousBundleId, currentBundleId });
      rejectBundle(previousBundleId);
      report('rollback handled', 0.2);
    }
    if (await resetStaleLiveUpdateBundle(logger, clientVersion, options)) return { checked: true, reloading: true };
    return { checked: true, ...(await syncLiveUpdateBundle(logger, clientVersion, options)) };
  } catch (error) {
    logger.warn('The live-update check at start-up failed.', error);
    report('check failed', 0.3);
    return { checked: false, reloading: false };
  }
}

/** Resets a live update that is older than the files of a store update. Returns whether the page is reloading. */
export async function resetStaleLiveUpdateBundle(
  logger: Logger,
  clientVersion: string,
  options: LiveUpdateOptions,
): Promise<boolean> {
  const [{ bundleId }, { versionName: nativeVersion }] = await Promise.all([
    liveUpdatePlugin.getCurrentBundle(),
    liveUpdatePlugin.getVersionName(),
  ]);
  if (!bundleId || compareVersions(clientVersion, nativeVersion) >= 0) return false;
  const report = createReporter(options);
  logger.warn('The app is newer than its live update, which is reset.', { bundleId, clientVersion, nativeVersion });
  report('resetting stale bundle', 0.28);
  rejectBundle(bundleId);
  await liveUpdatePlugin.reset();
  if (options.mayReload?.() === false) return false;
  report('applying native update', 0.34);
  await liveUpdatePlugin.reload();
  return true;
}

/** Looks for a newer bundle and reloads the page with it. May be called at any time; never rejects. */
export async function syncLiveUpdateBundle(
  logger: Logger,
  clientVersion: string,
  options: LiveUpdateOptions,
): Promise<{ reloading: boolean }> {
  const report = createReporter(options);
  if (liveUpdateSyncInFlight) {
    report('already checking', 0.24);
    return { reloading: false };
  }
  liveUpdateSyncInFlight = true;
  try {
    report('checking for bundle', 0.22);
    const refusal = await findReasonToStay(logger, clientVersion);
    if (refusal) {
      lastLiveUpdateCheckAtMs = Date.now();
      report(refusal, 0.3);
      return { reloading: false };
    }
    report('downloading', 0.27);
    const { nextBundleId } = await liveUpdatePlugin.sync();
    lastLiveUpdateCheckAtMs = Date.now();
    if (!nextBundleId) {
      report('ready', 0.3);
      return { reloading: false };
    }
    logger.info('A live update was downloaded.', { nextBundleId });
    if (options.mayReload?.() === false) return { reloading: false };
    report('applying update', 0.34);
    await liveUpdatePlugin.reload();
    return { reloading: true };
  } catch (error) {
    logger.warn('Looking for a live update failed.', error);
    report('sync failed', 0.3);
    return { reloading: false };
  } finally {
    liveUpdateSyncInFlight = false;
  }
}

/**
 * Returns the status to show if the latest bundle must not be installed, else null. Such a bundle would be reset or
 * rolled back once it runs, then found again, and the page would reload forever.
 */
async function findReasonToStay(logger: Logger, clientVersion: string): Promise<string | null> {
  const [latest, { versionName: nativeVersion }] = await Promise.all([
    liveUpdatePlugin.fetchLatestBundle(),
    liveUpdatePlugin.getVersionName(),
  ]);
  const { bundleId } = latest;
  if (!bundleId) return 'up to date';
  const latestClientVersion = latest.customProperties?.clientVersion;
  if (!latestClientVersion) {
    logger.warn('A live update was skipped: it does not name its "clientVersion".', { bundleId });
    return 'skipped';
  }
  const versions = { bundleId, latestClientVersion, clientVersion, nativeVersion };
  if ([clientVersion, nativeVersion].some((version) => compareVersions(latestClientVersion, version) < 0)) {
    logger.warn('A live update was skipped: it is older than the game or the app.', versions);
    return 'skipped older bundle';
  }
  if (bundleId === rejectedBundleId) {
    logger.warn('A live update was skipped: it had to be taken back before.', versions);
    return 'skipped';
  }
  return null;
}

function rejectBundle(bundleId: string | null | undefined): void {
  if (!bundleId) return;
  rejectedBundleId = bundleId;
  storage.set(REJECTED_BUNDLE_KEY, bundleId);
}

/** Checks again when the player returns after a while, unless a reload would interrupt them. */
export function installLiveUpdateRecheck(logger: Logger, clientVersion: string, mayReload: () => boolean): void {
  if (isLiveUpdateDisabledForPerf || !phoneBridge.isPluginAvailable(LIVE_UPDATE_PLUGIN)) return;
  document.addEventListener('visibilitychange', () => {
    const isDue = Date.now() - lastLiveUpdateCheckAtMs >= LIVE_UPDATE_RECHECK_INTERVAL_MS;
    if (document.visibilityState !== 'visible' || !isDue || !mayReload()) return;
    void syncLiveUpdateBundle(logger, clientVersion, { mayReload });
  });
}

/** Returns a negative number if `a` is older. Missing parts and parts that are not numbers count as 0. */
export function compareVersions(a: string, b: string): number {
  const left = parseVersionParts(a);
  const right = parseVersionParts(b);
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}

function parseVersionParts(version: string): number[] {
  return version.split('.').map((part) => Math.max(0, Number.parseInt(part, 10) || 0));
}

function createReporter({ onStatus }: LiveUpdateOptions): (step: string, progress: number) => void {
  return (step, progress) => onStatus?.({ message: `Live update: ${step}`, progress });
}
