/*
 * Wraps the native AppsFlyer plugin so that trouble with analytics does not disturb the game.
 * `initialize` checks the configuration, starts the SDK and sets a flag that the other public
 * methods test first; what they are given before that is dropped, not queued. Calls to the plugin
 * run inside `warnOnFailure`, which turns a rejection into a log entry and null.
 */
import type { AppsFlyerPlugin, MediationNetwork } from 'appsflyer-capacitor-plugin';
import type { Logger } from '../../core/Logger.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { isConfiguredValue } from '../RuntimeConfig.ts';

/** Revenue of one shown ad. */
export interface AdRevenue {
  /** The network that has paid for the ad. */
  monetizationNetwork: string;
  revenue: number;
  /** ISO 4217 code. */
  currency: string;
  adUnitId?: string;
  placement?: string;
}

const APPS_FLYER_PLUGIN = 'AppsFlyerPlugin';
/**
 * The enum is imported as a type and does not exist at run time, so its value is written as text
 * and cast.
 */
const MEDIATION_NETWORK = 'applovin_max' as MediationNetwork.APPLOVIN_MAX;

const appsFlyerPlugin = phoneBridge.registerPlugin<AppsFlyerPlugin>(APPS_FLYER_PLUGIN);

/**
 * Reports installations, events and ad revenue to AppsFlyer. Never rejects, and does nothing until it is initialized.
 */
export class AppsFlyerService {
  private isInitialized = false;
  private hasToldWhyOff = false;

  constructor(
    private readonly config: RuntimeConfig['integrations']['appsFlyer'],
    private readonly logger: Logger,
  ) {}

  async initialize(customerUserId: string): Promise<void> {
    if (!this.canRun()) return;
    const { devKey, iosAppId, debug } = this.config;
    await this.warnOnFailure('initialize AppsFlyer', async () => {
      // The app id is passed on iOS only; other platforms send an empty string.
      await appsFlyerPlugin.initSDK({
        devKey,
        appID: phoneBridge.platform === 'ios' ? iosAppId : '',
        isDebug: debug,
        registerConversionListener: true,
        registerOnDeepLink: true,
      });
      // Set only after the SDK has started, and before the next line, because `setCustomerUserId`
      // returns at once while the flag is false. If setting the id fails, that is logged
      // separately and the service still counts as initialized.
      this.isInitialized = true;
      await this.setCustomerUserId(customerUserId);
      this.logger.info('AppsFlyer initialized.');
    });
  }

  async setCustomerUserId(id: string): Promise<void> {
    if (!this.isInitialized) return;
    await this.warnOnFailure('set AppsFlyer customer user id', () => appsFlyerPlugin.setCustomerUserId({ cuid: id }));
  }

  async trackEvent(eventName: string, eventValue: Record<string, unknown> = {}): Promise<void> {
    if (!this.isInitialized) return;
    await this.warnOnFailure(`send AppsFlyer event "${eventName}"`, () =>
      appsFlyerPlugin.logEvent({ eventName, eventValue }),
    );
  }

  async logAdRevenue({ monetizationNetwork, revenue, currency, adUnitId, placement }: AdRevenue): Promise<void> {
    // Zero and negative amounts are dropped without a log entry.
    if (!this.isInitialized || revenue <= 0) return;
    // Unknown details are left out instead of being sent empty: with the unit "u1" and no
    // placement this gives `{ ad_unit_id: 'u1' }`.
    const additionalParameters = {
      ...(adUnitId ? { ad_unit_id: adUnitId } : {}),
      ...(placement ? { placement } : {}),
    };
    await this.warnOnFailure('send AppsFlyer ad revenue', () =>
      appsFlyerPlugin.logAdRevenue({
        monetizationNetwork,
        mediationNetwork: MEDIATION_NETWORK,
        currencyIso4217Code: currency,
        revenue,
        additionalParameters,
      }),
    );
  }

  /** Returns AppsFlyer's id of this device; null while AppsFlyer is off. */
  async getUid(): Promise<string | null> {
    if (!this.isInitialized) return null;
    const answer = await this.warnOnFailure('read AppsFlyer UID', () => appsFlyerPlugin.getAppsFlyerUID());
    // Null also covers a failed call, for which `warnOnFailure` has already logged the reason.
    return answer?.uid ?? null;
  }

  /** Lets AppsFlyer notice when the game is uninstalled. */
  async updateServerUninstallToken(token: string): Promise<void> {
    if (!this.isInitialized) return;
    await this.warnOnFailure('send AppsFlyer uninstall token', () =>
      appsFlyerPlugin.updateServerUninstallToken({ token }),
    );
  }

  /**
   * Takes a function instead of a promise, so that an error thrown while making the call is caught
   * as well.
   */
  private async warnOnFailure<T>(what: string, call: () => Promise<T>): Promise<T | null> {
    try {
      return await call();
    } catch (error) {
      this.logger.warn(`Failed to ${what}.`, error);
      return null;
    }
  }

  private canRun(): boolean {
    const { enabled, devKey, iosAppId } = this.config;
    if (!enabled) return false;
    // A missing app id blocks the start on iOS only.
    const isAppIdMissing = phoneBridge.platform === 'ios' && !isConfiguredIosAppId(iosAppId);
    if (phoneBridge.isPluginAvailable(APPS_FLYER_PLUGIN) && isConfiguredValue(devKey) && !isAppIdMissing) return true;
    if (this.hasToldWhyOff) return false;
    // Later calls return false without repeating the message.
    this.hasToldWhyOff = true;
    this.logger.info(
      'AppsFlyer is disabled until native runtime, AppsFlyer plugin, APPSFLYER_DEV_KEY, ' +
        'and iOS APPSFLYER_IOS_APP_ID are configured.',
    );
    return false;
  }
}

export function isConfiguredIosAppId(id: string): boolean {
  // An id made up of zeros counts as not configured: " 000 " is refused after trimming, while
  // "1000" passes this test.
  return isConfiguredValue(id) && !/^0+$/.test(id.trim());
}
