import type { Application, Container } from 'pixi.js';
import { publishPlayReport } from './devtools/PlayReport.ts';
import { BackButton } from './engine/BackButton.ts';
import { MovementInput } from './engine/MovementInput.ts';
import { OpenPages } from './engine/OpenPages.ts';
import { BackendSyncFlow } from './flows/BackendSyncFlow.ts';
import { BoosterClaimFlow } from './flows/BoosterClaimFlow.ts';
import { BoosterFlow } from './flows/BoosterFlow.ts';
import { DailyRewardsFlow } from './flows/DailyRewardsFlow.ts';
import { offerDeveloperTools } from './flows/DeveloperTools.ts';
import { EnergyFlow } from './flows/EnergyFlow.ts';
import type { GameContext } from './flows/GameContext.ts';
import { GameFrame } from './flows/GameFrame.ts';
import { GameStage } from './flows/GameStage.ts';
import { HomeFlow } from './flows/HomeFlow.ts';
import { HomeRewardFlow } from './flows/HomeRewardFlow.ts';
import { InterstitialFlow } from './flows/InterstitialFlow.ts';
import { NoAdsFlow } from './flows/NoAdsFlow.ts';
import { PauseSettingsFlow } from './flows/PauseSettingsFlow.ts';
import { PreLevelFlow } from './flows/PreLevelFlow.ts';
import { ProfileFlow } from './flows/ProfileFlow.ts';
import { PurchaseFlow } from './flows/PurchaseFlow.ts';
import { RunFailureFlow } from './flows/RunFailureFlow.ts';
import { RunFlow } from './flows/RunFlow.ts';
import { RunResultFlow } from './flows/RunResultFlow.ts';
import { ShopFlow } from './flows/ShopFlow.ts';
import { TreasureHuntFlow } from './flows/TreasureHuntFlow.ts';
import { TutorialFlow } from './flows/TutorialFlow.ts';
import type { LevelLibrary } from './levels/LevelLibrary.ts';
import { appServices, offerGameServices } from './services/AppServices.ts';
import { createRandomId } from './services/backend/InstallationIdStore.ts';
import { InfiniteBoosterService } from './systems/InfiniteBoosterService.ts';
import { LiveSave } from './systems/LiveSave.ts';
import type { SaveAccess, SaveData } from './systems/SaveData.ts';
import { TimedEventService } from './systems/timedEvents/TimedEventService.ts';

export interface GameOptions {
  levels: LevelLibrary;
  /** The level to open with, which was read; null for the home screen. */
  firstLevelId: string | null;
}

/** Owns the save, the stage and the frame. All that happens around the runs is told by the flows. */
export class Game implements GameContext {
  readonly levels: LevelLibrary;
  readonly services = offerGameServices(appServices);
  readonly input = new MovementInput();
  readonly pages = new OpenPages(createRandomId('page-'));
  readonly infiniteBoosters: InfiniteBoosterService;
  readonly timedEvents: TimedEventService;
  readonly stage: GameStage;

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

  private readonly liveSave = new LiveSave({
    onTakenOver: () => this.home.showNewerSave(),
    onRefused: () => this.home.warnOfLostProgress(),
  });
  private readonly backButton = new BackButton({
    isCaught: () => this.isInRun,
    onPress: () => this.stage.run?.requestPause(),
  });
  private readonly frame: GameFrame;

  constructor(
    private readonly application: Application,
    { levels, firstLevelId }: GameOptions,
  ) {
    this.levels = levels;
    const access: SaveAccess = {
      getSaveData: () => this.save,
      setSaveData: (save) => {
        this.save = save;
      },
    };
    this.infiniteBoosters = new InfiniteBoosterService(access);
    this.timedEvents = new TimedEventService(access);
    this.stage = new GameStage(application);

    this.home = new HomeFlow(this);
    this.rewards = new HomeRewardFlow(this);
    this.dailyRewards = new DailyRewardsFlow(this);
    this.treasureHunt = new TreasureHuntFlow(this);
    this.profile = new ProfileFlow(this);
    this.energy = new EnergyFlow(this);
    this.run = new RunFlow(this);
    this.boosters = new BoosterFlow(this);
    this.runFailure = new RunFailureFlow(this);
    this.runResult = new RunResultFlow(this);
    this.tutorials = new TutorialFlow(this);
    this.pauseSettings = new PauseSettingsFlow(this);
    this.preLevel = new PreLevelFlow(this);
    this.boosterClaims = new BoosterClaimFlow(this);
    this.shop = new ShopFlow(this);
    this.purchases = new PurchaseFlow(this);
    this.noAds = new NoAdsFlow(this);
    this.interstitials = new InterstitialFlow(this);
    this.backendSync = new BackendSyncFlow(this, appServices);

    const { energy, rewards, run, runFailure, shop, interstitials, stage, backButton } = this;
    const { reports } = this.services;
    const playTime = { update: (deltaMs: number, now: number) => reports.updateActiveTime(deltaMs / 1000, now) };
    this.frame = new GameFrame([playTime, energy, rewards, run, runFailure, shop, interstitials, stage, backButton]);
    publishPlayReport({ ui: this.stage.ui, getRun: () => this.stage.run, getLastResult: () => this.run.lastResult });
    this.energy.recomputeRegen();
    this.backendSync.start();
    if (firstLevelId) this.run.showRunScreen(firstLevelId);
    else this.home.showBaseScreen();
    void this.run.refundLostRuns();
    this.purchases.start();
    application.ticker.add(this.frame.update);
    offerDeveloperTools(this, application);
  }

  get save(): SaveData {
    return this.liveSave.current;
  }

  set save(save: SaveData) {
    this.liveSave.current = save;
  }

  isSaveSafe(): Promise<boolean> {
    return this.liveSave.isSafe();
  }

  /** A run is lost when the page goes. */
  get isInRun(): boolean {
    return this.stage.run !== null;
  }

  /** Only the pipeline's roots are drawn, so the loading screen must stand in one of them to stay seen. */
  attachStartupOverlay(overlay: Container): void {
    this.stage.ui.addChild(overlay);
  }

  destroy(): void {
    this.application.ticker.remove(this.frame.update);
    this.backButton.dispose();
    this.input.dispose();
    this.stage.destroy();
  }
}
