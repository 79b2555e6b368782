/*
 * Offers rewarded and interstitial ads through the native AppLovin MAX plugin. The constructor
 * builds one `FullscreenAd` per format and binds it to that format's ad unit. The public methods
 * that check, load or show an ad first make sure that its unit is configured and that the network
 * has started; otherwise they answer that nothing is ready or shown. That check starts the network
 * itself if necessary, so calling `initialize` beforehand is not required. Impressions that carry
 * revenue are passed on to AppsFlyer.
 */
import { loadOnce } from '../../core/LoadOnce.ts';
import type { Logger } from '../../core/Logger.ts';
import { answerWithin } from '../../core/TimeLimit.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import type { AdImpression, GameAds } from '../GameServices.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { isConfiguredValue, isWebPlatform } from '../RuntimeConfig.ts';
import type { AppsFlyerService } from './AppsFlyerService.ts';
import { FullscreenAd } from './FullscreenAd.ts';

interface AdUnit {
  adUnitId: string;
}

type Shown<Answer> = Answer & { ad?: AdImpression };

/** The app's own plugin for AppLovin MAX. */
interface AppLovinMaxPlugin {
  /** An empty id stands for a missing unit. */
  initialize(units: { rewardedAdUnitId: string; interstitialAdUnitId: string }): Promise<void>;
  loadRewarded(unit: AdUnit): Promise<void>;
  loadInterstitial(unit: AdUnit): Promise<void>;
  isRewardedReady(unit: AdUnit): Promise<{ ready: boolean }>;
  isInterstitialReady(unit: AdUnit): Promise<{ ready: boolean }>;
  showRewarded(unit: AdUnit & { placement: string }): Promise<Shown<{ rewarded: boolean }>>;
  showInterstitial(unit: AdUnit & { placement: string }): Promise<Shown<{ shown: boolean }>>;
}

export interface AdsServiceNeeds {
  config: RuntimeConfig['integrations']['appLovin'];
  appsFlyer: AppsFlyerService;
  logger: Logger;
}

/**
 * Registration and the availability check in `canRun` have to use the same name.
 */
const APP_LOVIN_MAX_PLUGIN = 'VantorelAppLovinMax';
/** An ad network that takes longer to start counts as having no ads yet. */
const START_LIMIT_MS = 5000;
const REWARDED_READY_TIMEOUT_MS = 8000;
const INTERSTITIAL_READY_TIMEOUT_MS = 3000;

const appLovinMaxPlugin = phoneBridge.registerPlugin<AppLovinMaxPlugin>(APP_LOVIN_MAX_PLUGIN);

/** Shows ads on phones. Never rejects: in a browser, without configuration or after a failure it has no ads. */
export class AdsService implements GameAds {
  /**
   * An empty string means that this format has no unit; `isOffered` then turns down its requests
   * without starting the network.
   */
  private readonly rewardedUnit: string;
  private readonly interstitialUnit: string;
  private readonly rewarded;
  private readonly interstitial;
  private hasToldWhyOff = false;

  constructor(private readonly needs: AdsServiceNeeds) {
    const { config, appsFlyer, logger } = needs;
    this.rewardedUnit = chooseAdUnit(config.androidRewardedAdUnitId, config.rewardedAdUnitId);
    this.interstitialUnit = chooseAdUnit(config.androidInterstitialAdUnitId, config.interstitialAdUnitId);
    // Zero or missing revenue is not reported. An impression with revenue 0.02 and no network name
    // is logged as 0.02 USD from "applovin_max"; the remaining fields of the impression go along
    // unchanged.
    const onImpression = ({ revenue, networkName = 'applovin_max', ...place }: AdImpression) => {
      if (revenue)
        void appsFlyer.logAdRevenue({ monetizationNetwork: networkName, revenue, currency: 'USD', ...place });
    };
    const rewarded = { adUnitId: this.rewardedUnit };
    const interstitial = { adUnitId: this.interstitialUnit };
    this.rewarded = new FullscreenAd<Shown<{ rewarded: boolean }>>({
      name: 'rewarded',
      readyTimeoutMs: REWARDED_READY_TIMEOUT_MS,
      // Wrapped in a function, like the calls below, so that building the service does not touch
      // the plugin before it is initialized.
      load: () => appLovinMaxPlugin.loadRewarded(rewarded),
      isReady: () => appLovinMaxPlugin.isRewardedReady(rewarded),
      show: (placement) => appLovinMaxPlugin.showRewarded({ ...rewarded, placement }),
      nothingShown: { rewarded: false },
      isPreloaded: true,
      onImpression,
      logger,
    });
    this.interstitial = new FullscreenAd<Shown<{ shown: boolean }>>({
      name: 'interstitial',
      readyTimeoutMs: INTERSTITIAL_READY_TIMEOUT_MS,
      load: () => appLovinMaxPlugin.loadInterstitial(interstitial),
      isReady: () => appLovinMaxPlugin.isInterstitialReady(interstitial),
      show: (placement) => appLovinMaxPlugin.showInterstitial({ ...interstitial, placement }),
      nothingShown: { shown: false },
      isPreloaded: false,
      onImpression,
      logger,
    });
  }

  /** Also loads the first ads. After a failed start, the next call tries again. */
  async initialize(): Promise<boolean> {
    if (!this.canRun()) return false;
    try {
      // Running out of time yields false but does not stop the start, which can still complete for
      // a later call. The `await` is needed: without it, a rejection would bypass the `catch`
      // below.
      return await answerWithin(START_LIMIT_MS, this.start(), false);
    } catch (error) {
      this.needs.logger.warn('Failed to initialize AppLovin MAX.', error);
      return false;
    }
  }

  async isRewardedReady(): Promise<boolean> {
    // The order matters: the plugin is asked about the ad only once the unit is known to exist and
    // the network has started.
    return (await this.isOffered(this.rewardedUnit)) && this.rewarded.isReady();
  }

  async showRewarded(placement: string): Promise<Shown<{ rewarded: boolean }>> {
    this.tellIfInBrowser('rewarded', placement);
    // The fallback has the shape of a real answer, so callers handle "no ad" and "ad not watched
    // to the end" alike.
    return (await this.isOffered(this.rewardedUnit)) ? this.rewarded.show(placement) : { rewarded: false };
  }

  async loadInterstitial(): Promise<boolean> {
    return (await this.isOffered(this.interstitialUnit)) && this.interstitial.fetch();
  }

  async isInterstitialReady(): Promise<boolean> {
    return (await this.isOffered(this.interstitialUnit)) && this.interstitial.isReady();
  }

  async showInterstitial(placement: string): Promise<Shown<{ shown: boolean }>> {
    this.tellIfInBrowser('interstitial', placement);
    return (await this.isOffered(this.interstitialUnit)) ? this.interstitial.show(placement) : { shown: false };
  }

  /**
   * This field is set up before the constructor body has chosen the units. That works because the
   * function reads them when it is called, not when it is created.
   */
  private readonly start = loadOnce(async () => {
    const { rewardedUnit, interstitialUnit } = this;
    // Has to finish before the loads below, which depend on a started network.
    await appLovinMaxPlugin.initialize({ rewardedAdUnitId: rewardedUnit, interstitialAdUnitId: interstitialUnit });
    this.needs.logger.info('AppLovin MAX initialized.');
    // The loads are not awaited, so a slow ad does not hold up the start or use up its time limit.
    // A format without a unit is skipped.
    if (rewardedUnit) void this.rewarded.fetch();
    if (interstitialUnit) void this.interstitial.fetch();
    return true;
  });

  private tellIfInBrowser(name: string, placement: string): void {
    // Browsers get this message at each attempt to show an ad, whereas `canRun` stays silent for
    // them.
    if (!isWebPlatform()) return;
    this.needs.logger.info(`AppLovin ${name} ads require native mobile runtime.`, { placement });
  }

  private async isOffered(unit: string): Promise<boolean> {
    // The unit is tested first because it costs nothing. Going through `initialize` on each
    // request is also what gives a failed start another chance.
    return unit !== '' && (await this.initialize());
  }

  private canRun(): boolean {
    // Ads that are switched off, or a browser, are expected cases and leave no log entry here.
    if (!this.needs.config.enabled || isWebPlatform()) return false;
    // One configured format is enough to start; the other then stays off by itself.
    const hasUnit = this.rewardedUnit !== '' || this.interstitialUnit !== '';
    if (hasUnit && phoneBridge.isPluginAvailable(APP_LOVIN_MAX_PLUGIN)) return true;
    if (!this.hasToldWhyOff) {
      // This check runs on every ad request, so the flag limits the explanation to one log entry
      // per service.
      this.hasToldWhyOff = true;
      this.needs.logger.info(
        'AppLovin MAX ads are disabled until native runtime and an AppLovin ad unit id are configured.',
      );
    }
    return false;
  }
}

/** Prefers Android's own unit on Android. Returns an empty string if no unit is configured. */
function chooseAdUnit(androidUnit: string, generalUnit: string): string {
  // On Android, an unconfigured Android unit falls back to the general one. On other platforms the
  // Android unit is not even a candidate, so having just that one configured gives an empty
  // string.
  const units = phoneBridge.platform === 'android' ? [androidUnit, generalUnit] : [generalUnit];
  return units.find(isConfiguredValue) ?? '';
}
