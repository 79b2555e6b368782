import type { MovementInput } from '../engine/MovementInput.ts';
import type { OpenPages } from '../engine/OpenPages.ts';
import type { LevelLibrary } from '../levels/LevelLibrary.ts';
import type { GameServices } from '../services/GameServices.ts';
import type { InfiniteBoosterService } from '../systems/InfiniteBoosterService.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { TimedEventService } from '../systems/timedEvents/TimedEventService.ts';
import type { BackendSyncFlow } from './BackendSyncFlow.ts';
import type { BoosterClaimFlow } from './BoosterClaimFlow.ts';
import type { BoosterFlow } from './BoosterFlow.ts';
import type { DailyRewardsFlow } from './DailyRewardsFlow.ts';
import type { EnergyFlow } from './EnergyFlow.ts';
import type { GameStage } from './GameStage.ts';
import type { HomeFlow } from './HomeFlow.ts';
import type { HomeRewardFlow } from './HomeRewardFlow.ts';
import type { InterstitialFlow } from './InterstitialFlow.ts';
import type { NoAdsFlow } from './NoAdsFlow.ts';
import type { PauseSettingsFlow } from './PauseSettingsFlow.ts';
import type { PreLevelFlow } from './PreLevelFlow.ts';
import type { ProfileFlow } from './ProfileFlow.ts';
import type { PurchaseFlow } from './PurchaseFlow.ts';
import type { RunFailureFlow } from './RunFailureFlow.ts';
import type { RunFlow } from './RunFlow.ts';
import type { RunResultFlow } from './RunResultFlow.ts';
import type { ShopFlow } from './ShopFlow.ts';
import type { TreasureHuntFlow } from './TreasureHuntFlow.ts';
import type { TutorialFlow } from './TutorialFlow.ts';

/**
 * What the flows share. The game fulfils it and builds every flow with it; a flow reaches another only through here and
 * imports nothing of it but its type.
 */
export interface GameContext {
  /** The player's save. It is never changed in place: setting a new one stores it at once. */
  save: SaveData;
  /** Resolves as soon as it is known whether the save as it stands now outlives a sudden end of the app. */
  isSaveSafe(): Promise<boolean>;
  readonly pages: Pick<OpenPages, 'ownId' | 'list'>;
  readonly levels: LevelLibrary;
  readonly services: GameServices;
  readonly input: MovementInput;
  readonly stage: GameStage;
  readonly infiniteBoosters: InfiniteBoosterService;
  readonly timedEvents: TimedEventService;

  readonly home: HomeFlow;
  readonly rewards: HomeRewardFlow;
  readonly dailyRewards: DailyRewardsFlow;
  readonly treasureHunt: TreasureHuntFlow;
  readonly profile: ProfileFlow;
  readonly energy: EnergyFlow;
  readonly run: RunFlow;
  readonly runFailure: RunFailureFlow;
  readonly runResult: RunResultFlow;
  readonly boosters: BoosterFlow;
  readonly tutorials: TutorialFlow;
  readonly pauseSettings: PauseSettingsFlow;
  readonly preLevel: PreLevelFlow;
  readonly boosterClaims: BoosterClaimFlow;
  readonly shop: ShopFlow;
  readonly purchases: PurchaseFlow;
  readonly noAds: NoAdsFlow;
  readonly interstitials: InterstitialFlow;
  readonly backendSync: BackendSyncFlow;
}
