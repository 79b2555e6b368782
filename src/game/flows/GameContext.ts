import type { MovementInput } from '../engine/input/MovementInput.ts';
import type { OpenPages } from '../engine/page/OpenPages.ts';
import type { LevelLibrary } from '../levels/LevelLibrary.ts';
import { appServices } from '../services/AppServices.ts';
import type { GameServices } from '../services/GameServices.ts';
import { InfiniteBoosterService } from '../systems/InfiniteBoosterService.ts';
import type { LiveSave } from '../systems/LiveSave.ts';
import { noteRunFind } from '../systems/OpenRuns.ts';
import type { SaveAccess, SaveData } from '../systems/SaveData.ts';
import type { TimedEventFinds } from '../systems/timedEvents/TimedEventProgress.ts';
import { TimedEventService } from '../systems/timedEvents/TimedEventService.ts';
import { BackendSyncFlow } from './BackendSyncFlow.ts';
import { BoosterClaimFlow } from './BoosterClaimFlow.ts';
import { BoosterFlow } from './BoosterFlow.ts';
import { DailyRewardsFlow } from './DailyRewardsFlow.ts';
import { EnergyFlow } from './EnergyFlow.ts';
import type { GameStage } from './GameStage.ts';
import { HomeFlow } from './HomeFlow.ts';
import { HomeRewardFlow } from './HomeRewardFlow.ts';
import { InterstitialFlow } from './InterstitialFlow.ts';
import { NoAdsFlow } from './NoAdsFlow.ts';
import { PauseSettingsFlow } from './PauseSettingsFlow.ts';
import { PreLevelFlow } from './PreLevelFlow.ts';
import { ProfileFlow } from './ProfileFlow.ts';
import { PurchaseFlow } from './PurchaseFlow.ts';
import { RunFailureFlow } from './RunFailureFlow.ts';
import { RunFlow } from './RunFlow.ts';
import { RunResultFlow } from './RunResultFlow.ts';
import { ShopFlow } from './ShopFlow.ts';
import { TreasureHuntFlow } from './TreasureHuntFlow.ts';
import { TutorialFlow } from './TutorialFlow.ts';

/** Everything that must exist before the first flow is built. */
export interface GameParts {
  readonly liveSave: Pick<LiveSave, 'current' | 'isLasting'>;
  readonly pages: Pick<OpenPages, 'ownId' | 'list'>;
  readonly levels: LevelLibrary;
  readonly services: GameServices;
  readonly input: MovementInput;
  readonly stage: GameStage;
}

/** Holds the parts in a base class, because they must be set before the field initializers below create the flows. */
class GameFoundation implements Omit<GameParts, 'liveSave'> {
  readonly pages: GameParts['pages'];
  readonly levels: LevelLibrary;
  readonly services: GameServices;
  readonly input: MovementInput;
  readonly stage: GameStage;
  readonly infiniteBoosters: InfiniteBoosterService;
  readonly timedEvents: TimedEventService;
  private readonly liveSave: GameParts['liveSave'];

  constructor({ liveSave, pages, levels, services, input, stage }: GameParts) {
    this.liveSave = liveSave;
    this.pages = pages;
    this.levels = levels;
    this.services = services;
    this.input = input;
    this.stage = stage;
    const access: SaveAccess = {
      getSaveData: () => this.saveData,
      setSaveData: (save) => {
        this.saveData = save;
      },
    };
    this.infiniteBoosters = new InfiniteBoosterService(access);
    const noteFind = (save: SaveData, find: TimedEventFinds) => noteRunFind(save, pages.ownId, find);
    this.timedEvents = new TimedEventService({ ...access, noteFind });
  }

  /** The player's save, which must never be changed in place. Setting a new one stores it at once. */
  get saveData(): SaveData {
    return this.liveSave.current;
  }

  set saveData(save: SaveData) {
    this.liveSave.current = save;
  }

  /** Resolves to whether the current save would survive a sudden end of the app. May take a minute. */
  isSaveLasting(): Promise<boolean> {
    return this.liveSave.isLasting();
  }
}

/**
 * What all flows share. Flows reach each other only through it. A flow's constructor may only use the flows above it.
 */
export class GameContext extends GameFoundation {
  readonly home = new HomeFlow(this);
  readonly rewards = new HomeRewardFlow(this);
  readonly dailyRewards = new DailyRewardsFlow(this);
  readonly treasureHunt = new TreasureHuntFlow(this);
  readonly profile = new ProfileFlow(this);
  readonly energy = new EnergyFlow(this);
  readonly run = new RunFlow(this);
  readonly boosters = new BoosterFlow(this);
  readonly runFailure = new RunFailureFlow(this);
  readonly runResult = new RunResultFlow(this);
  readonly tutorials = new TutorialFlow(this);
  readonly pauseSettings = new PauseSettingsFlow(this);
  readonly preLevel = new PreLevelFlow(this);
  readonly boosterClaims = new BoosterClaimFlow(this);
  readonly shop = new ShopFlow(this);
  readonly purchases = new PurchaseFlow(this);
  readonly noAds = new NoAdsFlow(this);
  readonly interstitials = new InterstitialFlow(this);
  readonly backendSync = new BackendSyncFlow(this, appServices);

  /** Whether a reload of the page would interrupt nothing: no run, no dialog, no ad and no purchase. */
  get mayReload(): boolean {
    const { stage, purchases } = this;
    return !stage.isInRun && !stage.isCovered && !purchases.isBusy;
  }
}
