import type { AppsFlyerPlugin, MediationNetwork } from 'appsflyer-capacitor-plugin';
import type { Logger } from '../../core/Logger.ts';
import { phoneBridge } from '../../engine/PhoneBridge.ts';
import type { AdImpression } from '../GameServices.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { isConfiguredValue } from '../RuntimeConfig.ts';

const APPS_FLYER_PLUGIN = 'AppsFlyerPlugin';
const MEDIATION_NETWORK = 'applovin_max' as MediationNetwork.APPLOVIN_MAX;

const plugin = phoneBridge.registerPlugin<AppsFlyerPlugin>(APPS_FLYER_PLUGIN);

/**
 * Reports installations, events and ad revenue to AppsFlyer. Never rejects, and does nothing until it is initialized.
 */
export class AppsFlyerService {
  private isInitialized = false;

  constructor(
    private readonly config: RuntimeConfig['integrations']['appsFlyer'],
    private readonly logger: Logger,
  ) {}

  async initialize(customerUserId: string): Promise<void> {
    if (!this.canRun()) return;
    const { devKey, iosAppId, debug } = this.config;
    await this.warnOnFailure('initialize AppsFlyer', async () => {
      await plugin.initSDK({
        devKey,
        appID: phoneBridge.platform === 'ios' ? iosAppId : '',
        isDebug: debug,
        registerConversionListener: true,
        registerOnDeepLink: true,
      });
      this.isInitialized = true;
      await plugin.setCustomerUserId({ cuid: customerUserId });
      this.logger.info('AppsFlyer initialized.');
    });
  }

  async trackEvent(eventName: string, eventValue: Record<string, unknown>): Promise<void> {
    if (!this.isInitialized) return;
    await this.warnOnFailure(`send AppsFlyer event "${eventName}"`, () => plugin.logEvent({ eventName, eventValue }));
  }

  async logAdRevenue({ revenue = 0, networkName, adUnitId, placement }: AdImpression): Promise<void> {
    if (!this.isInitialized || revenue <= 0) return;
    const additionalParameters = {
      ...(adUnitId ? { ad_unit_id: adUnitId } : {}),
      ...(placement ? { placement } : {}),
    };
    await this.warnOnFailure('send AppsFlyer ad revenue', () =>
      plugin.logAdRevenue({
        monetizationNetwork: networkName ?? MEDIATION_NETWORK,
        mediationNetwork: MEDIATION_NETWORK,
        currencyIso4217Code: 'USD',
        revenue,
        additionalParameters,
      }),
    );
  }

  /** Returns AppsFlyer's id of this device; null while AppsFlyer is off. */
  async getUid(): Promise<string | null> {
    if (!this.isInitialized) return null;
    const answer = await this.warnOnFailure('read AppsFlyer UID', () => plugin.getAppsFlyerUID());
    return answer?.uid ?? null;
  }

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
    if (!enabled || !phoneBridge.isNative) return false;
    const isAppIdMissing = phoneBridge.platform === 'ios' && !isConfiguredIosAppId(iosAppId);
    if (phoneBridge.isPluginAvailable(APPS_FLYER_PLUGIN) && isConfiguredValue(devKey) && !isAppIdMissing) return true;
    this.logger.info(
      'AppsFlyer is disabled until native runtime, AppsFlyer plugin, APPSFLYER_DEV_KEY, ' +
        'and iOS APPSFLYER_IOS_APP_ID are configured.',
    );
    return false;
  }
}

function isConfiguredIosAppId(id: string): boolean {
  return isConfiguredValue(id) && !/^0+$/.test(id.trim());
}
