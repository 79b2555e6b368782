/*
 * Turns what happens in the game into named events with flat parameters, and brings numbers into
 * the range that is reported. Runs share `trackProgression` and both currencies share
 * `trackCurrency`, so their events keep one shape. Nothing is stored here; events are handed
 * straight to the analytics service.
 */
import { parseLevelNumber } from '../../levels/LevelIds.ts';
import { isRunWon } from '../../systems/RunEconomy.ts';
import type { RunResult } from '../../systems/RunResult.ts';
import type { CompletedPurchase, CurrencyOrigin, GameReports } from '../GameServices.ts';
import type { AnalyticsService } from './AnalyticsService.ts';

/** Translates the game's reports into events of the analytics service. */
export class GameAnalyticsTracker implements GameReports {
  constructor(private readonly analytics: AnalyticsService) {}

  updateActiveTime(seconds: number, now: number): void {
    this.analytics.updateActiveTime(seconds, now);
  }

  trackRunStart(levelId: string): void {
    this.trackProgression('start', levelId, null);
  }

  trackRunResult(result: Readonly<RunResult>): void {
    const status = isRunWon(result) ? 'complete' : 'fail';
    // The score is a whole number from 0 up: 12.7 becomes 12 and -3 becomes 0. A run start sends
    // null instead, as it has no score yet.
    this.trackProgression(status, result.levelId, Math.max(0, Math.floor(result.storedValue)));
  }

  trackTutorialStep(step: number, name: string): void {
    // Step numbers start at 1, so step 0 is reported as 1 and 2.9 as 2.
    this.analytics.track('tutorial', { step_number: Math.max(1, Math.floor(step)), step_name: name });
  }

  trackAdWatch(placement: string, revenue = 0): void {
    // `ad_revenue` is left out, not sent as 0, when no positive revenue is known.
    this.analytics.track('ad_watch', { placement, ...(revenue > 0 ? { ad_revenue: revenue } : {}) });
  }

  trackPurchase(sku: string, purchase: Readonly<CompletedPurchase>): void {
    const { transactionId, price = 0, currency = 'USD', isTest = false } = purchase;
    // The service expects US dollars. Prices in other currencies go only to AppsFlyer, together with their currency.
    const value = currency === 'USD' ? Math.max(0, price) : 0;
    // `track` also forwards `purchase` to AppsFlyer, which therefore gets two events for one sale.
    // For 4.99 EUR, `value_usd` is 0 here, while `af_purchase` carries 4.99 and EUR.
    this.analytics.track('purchase', { sku, order_id: transactionId, value_usd: value, test: isTest });
    this.analytics.attribute('af_purchase', { af_content_id: sku, af_revenue: price, af_currency: currency });
  }

  trackRewardClaim(type: string, name: string, value: number | null): void {
    this.analytics.track('reward_claim', { reward_type: type, reward_name: name, value });
  }

  trackCoinDelta(before: number, after: number, origin: CurrencyOrigin): void {
    this.trackCurrency('coins', after - before, after, origin);
  }

  trackEnergyDelta(before: number, after: number, origin: CurrencyOrigin): void {
    this.trackCurrency('energy', after - before, after, origin);
  }

  private trackProgression(status: string, levelId: string, score: number | null): void {
    const level = { level_name: levelId, level_number: parseLevelNumber(levelId) };
    this.analytics.track('progression', { status, ...level, score });
  }

  /**
   * The direction goes into `trans_type` and the size into `value`: coins falling from 100 to 70
   * give "sink", value 30 and balance 70.
   */
  private trackCurrency(type: string, change: number, balance: number, { originType, origin }: CurrencyOrigin): void {
    // An unchanged balance sends no event, nor does a NaN or infinite difference.
    if (change === 0 || !Number.isFinite(change)) return;
    this.analytics.track('currency', {
      currency_type: type,
      trans_type: change > 0 ? 'source' : 'sink',
      origin_type: originType,
      origin,
      value: Math.abs(change),
      balance: Math.max(0, balance),
    });
  }
}
