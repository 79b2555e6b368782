import type { Logger } from '../../core/Logger.ts';
import { answerWithin } from '../../core/TimeLimit.ts';
import type { AdImpression } from '../GameServices.ts';
import type { AdErrorKind } from './AdErrors.ts';
import { classifyAdError } from './AdErrors.ts';

const AD_READY_POLL_MS = 250;
/** Time limit for answers of the ad network. Showing an ad has no limit. */
const ANSWER_LIMIT_MS = 3000;

export interface FullscreenAdOptions<Result> {
  name: string;
  /** How long a player may wait for an ad that is still loading. */
  readyTimeoutMs: number;
  load: () => Promise<void>;
  isReady: () => Promise<{ ready: boolean }>;
  show: (placement: string) => Promise<Result>;
  nothingShown: Result;
  /**
   * Whether an ad should always be ready: if the network says that this one was not ready after all, the next is fetched
   * at once.
   */
  isPreloaded: boolean;
  onImpression: (ad: AdImpression) => void;
  logger: Logger;
}

/** One kind of fullscreen ad, loaded in advance and shown on request. Never rejects. */
export class FullscreenAd<Result extends { ad?: AdImpression }> {
  private fetching: Promise<boolean> | null = null;

  constructor(private readonly options: FullscreenAdOptions<Result>) {}

  /** Starts loading an ad if none is ready. */
  async isReady(): Promise<boolean> {
    const isReady = await this.isReadyNow();
    if (!isReady) void this.fetch();
    return isReady;
  }

  /** Resolves to true once an ad is ready. Concurrent calls share one request. */
  fetch(): Promise<boolean> {
    const timeLimitMs = this.options.readyTimeoutMs + ANSWER_LIMIT_MS;
    this.fetching ??= answerWithin(timeLimitMs, this.fetchUntilReady(), false).finally(() => {
      this.fetching = null;
    });
    return this.fetching;
  }

  async show(placement: string): Promise<Result> {
    const { show, nothingShown, onImpression } = this.options;
    if (!(await this.isReadyNow()) && !(await this.fetch())) {
      this.warnOfFailure('not-ready', { placement });
      return nothingShown;
    }
    try {
      const result = await show(placement);
      if (result.ad) onImpression({ ...result.ad, placement: result.ad.placement ?? placement });
      return result;
    } catch (error) {
      const kind = classifyAdError(error);
      this.warnOfFailure(kind, { placement, error });
      if (kind === 'not-ready' && this.options.isPreloaded) void this.fetch();
      return nothingShown;
    }
  }

  private warnOfFailure(kind: AdErrorKind, details: { placement: string; error?: unknown }): void {
    const { name, logger } = this.options;
    const messages: Record<AdErrorKind, string> = {
      'not-ready': `AppLovin ${name} ad is not ready yet.`,
      'already-showing': `AppLovin ${name} ad could not be shown because another fullscreen ad is active.`,
      other: `Failed to show AppLovin ${name} ad.`,
    };
    logger.warn(messages[kind], details);
  }

  private async isReadyNow(): Promise<boolean> {
    try {
      return (await answerWithin(ANSWER_LIMIT_MS, this.options.isReady(), { ready: false })).ready;
    } catch (error) {
      this.options.logger.warn(`Failed to check AppLovin ${this.options.name} ad readiness.`, error);
      return false;
    }
  }

  private async fetchUntilReady(): Promise<boolean> {
    const { name, isPreloaded, readyTimeoutMs, load, isReady, logger } = this.options;
    try {
      await load();
      const end = Date.now() + readyTimeoutMs;
      while (!(await isReady()).ready) {
        const leftMs = end - Date.now();
        if (leftMs <= 0) return false;
        await new Promise((resolve) => setTimeout(resolve, Math.min(AD_READY_POLL_MS, leftMs)));
      }
      return true;
    } catch (error) {
      logger.warn(`Failed to ${isPreloaded ? 'preload' : 'load'} AppLovin ${name} ad.`, error);
      return false;
    }
  }
}
