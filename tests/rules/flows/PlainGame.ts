import type { Container } from 'pixi.js';
import { vi } from 'vitest';
import type { MovementInput } from '../../../src/game/engine/MovementInput.ts';
import { BackendSyncFlow } from '../../../src/game/flows/BackendSyncFlow.ts';
import { BoosterClaimFlow } from '../../../src/game/flows/BoosterClaimFlow.ts';
import { BoosterFlow } from '../../../src/game/flows/BoosterFlow.ts';
import { DailyRewardsFlow } from '../../../src/game/flows/DailyRewardsFlow.ts';
import { EnergyFlow } from '../../../src/game/flows/EnergyFlow.ts';
import type { GameContext } from '../../../src/game/flows/GameContext.ts';
import type { GameOverlay, GameStage } from '../../../src/game/flows/GameStage.ts';
import { HomeFlow } from '../../../src/game/flows/HomeFlow.ts';
import { HomeRewardFlow } from '../../../src/game/flows/HomeRewardFlow.ts';
import { InterstitialFlow } from '../../../src/game/flows/InterstitialFlow.ts';
import { NoAdsFlow } from '../../../src/game/flows/NoAdsFlow.ts';
import type { PauseSettingsFlow } from '../../../src/game/flows/PauseSettingsFlow.ts';
import { PreLevelFlow } from '../../../src/game/flows/PreLevelFlow.ts';
import { ProfileFlow } from '../../../src/game/flows/ProfileFlow.ts';
import { PurchaseFlow } from '../../../src/game/flows/PurchaseFlow.ts';
import { RunFailureFlow } from '../../../src/game/flows/RunFailureFlow.ts';
import { RunFlow } from '../../../src/game/flows/RunFlow.ts';
import { RunResultFlow } from '../../../src/game/flows/RunResultFlow.ts';
import { ShopFlow } from '../../../src/game/flows/ShopFlow.ts';
import { TreasureHuntFlow } from '../../../src/game/flows/TreasureHuntFlow.ts';
import { TutorialFlow } from '../../../src/game/flows/TutorialFlow.ts';
import type { CatalogLevel } from '../../../src/game/levels/LevelDefinition.ts';
import { FIRST_LEVEL_ID, formatLevelId } from '../../../src/game/levels/LevelIds.ts';
import { LevelLibrary } from '../../../src/game/levels/LevelLibrary.ts';
import type { MainMenuScreenOptions } from '../../../src/game/screens/MainMenuScreen.ts';
import { MainMenuScreen } from '../../../src/game/screens/MainMenuScreen.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import type { RunResult } from '../../../src/game/screens/run/RunResult.ts';
import { appServices } from '../../../src/game/services/AppServices.ts';
import type { GameServices } from '../../../src/game/services/GameServices.ts';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import { InfiniteBoosterService } from '../../../src/game/systems/InfiniteBoosterService.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { TimedEventService } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import type { DailyRewardsDialogOptions } from '../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts';
import type { BoosterActionDialogOptions } from '../../../src/game/ui/dialogs/BoosterActionDialog.ts';
import type { ClaimBoosterDialogOptions } from '../../../src/game/ui/dialogs/ClaimBoosterDialog.ts';
import type { EnergyGatingPopupOptions } from '../../../src/game/ui/dialogs/EnergyGatingPopup.ts';
import type { GetBoosterDialogOptions } from '../../../src/game/ui/dialogs/GetBoosterDialog.ts';
import type { AdsDialogOptions } from '../../../src/game/ui/noAds/AdsDialog.ts';
import type { NoAdsOfferDialogOptions } from '../../../src/game/ui/noAds/NoAdsOfferDialog.ts';
import type { RunCompleteResultsOverlayOptions } from '../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts';
import type { RunEarlyExitOverlayOptions } from '../../../src/game/ui/overlays/RunEarlyExitOverlay.ts';
import type { RunFailureOverlayOptions } from '../../../src/game/ui/overlays/RunFailureOverlay.ts';
import type { PreLevelBoosterDialogOptions } from '../../../src/game/ui/preLevel/PreLevelBoosterDialog.ts';
import { ShopModalOverlay } from '../../../src/game/ui/shop/ShopModalOverlay.ts';

const { Home, Run, Overlay, Dialog, Shop } = vi.hoisted(() => {
  /** Stands for something seen: it keeps the options it was made with, and any method may be called. */
  class Seen {
    [member: string]: unknown;
    destroyed = false;
    constructor(readonly options: unknown) {
      // biome-ignore lint/correctness/noConstructorReturn: the proxy is what callers get.
      return new Proxy(this, {
        get: (target, name: string) => {
          if (!(name in target)) target[name] = vi.fn();
          return target[name];
        },
      });
    }
  }
  /** Can be destroyed, and tells of it. */
  class Dialog extends Seen {
    private readonly listeners: (() => void)[] = [];
    once(_event: 'destroyed', listener: () => void): void {
      this.listeners.push(listener);
    }
    destroy(): void {
      this.destroyed = true;
      for (const listener of this.listeners) listener();
    }
  }
  class Shop extends Seen {
    counters = null;
  }
  return { Home: class extends Seen {}, Run: class extends Seen {}, Overlay: class extends Seen {}, Dialog, Shop };
});
vi.mock('../../../src/game/screens/MainMenuScreen.ts', () => ({ MainMenuScreen: Home }));
vi.mock('../../../src/game/screens/RunScreen.ts', () => ({ RunScreen: Run }));
vi.mock('../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts', () => ({ DailyRewardsDialog: Overlay }));
vi.mock('../../../src/game/ui/dialogs/EnergyGatingPopup.ts', () => ({ EnergyGatingPopup: Overlay }));
vi.mock('../../../src/game/ui/dialogs/BoosterActionDialog.ts', () => ({ BoosterActionDialog: Dialog }));
vi.mock('../../../src/game/ui/dialogs/ClaimBoosterDialog.ts', () => ({ ClaimBoosterDialog: Dialog }));
vi.mock('../../../src/game/ui/dialogs/GetBoosterDialog.ts', () => ({ GetBoosterDialog: Dialog }));
vi.mock('../../../src/game/ui/feedback/BoosterClaimTokenAnimation.ts', () => ({ BoosterClaimTokenAnimation: Dialog }));
vi.mock('../../../src/game/ui/noAds/AdsDialog.ts', () => ({ AdsDialog: Dialog }));
vi.mock('../../../src/game/ui/noAds/NoAdsOfferDialog.ts', () => ({ NoAdsOfferDialog: Dialog }));
vi.mock('../../../src/game/ui/preLevel/PreLevelBoosterDialog.ts', () => ({ PreLevelBoosterDialog: Dialog }));
vi.mock('../../../src/game/ui/shop/ShopModalOverlay.ts', () => ({ ShopModalOverlay: Shop }));
vi.mock('../../../src/game/ui/events/TimedEventDialog.ts', () => ({ TimedEventDialog: Overlay }));
vi.mock('../../../src/game/ui/profile/EditProfileDialog.ts', () => ({ EditProfileDialog: Overlay }));
vi.mock('../../../src/game/ui/profile/ProfileDialog.ts', () => ({ ProfileDialog: Overlay }));
vi.mock('../../../src/game/ui/feedback/RewardFlyoutLayer.ts', () => ({ RewardFlyoutLayer: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts', () => ({ RunCompleteResultsOverlay: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunEarlyExitOverlay.ts', () => ({ RunEarlyExitOverlay: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunFailureOverlay.ts', () => ({ RunFailureOverlay: Overlay }));
vi.mock('../../../src/game/engine/Pictures.ts', () => ({ getPicture: vi.fn() }));
// Plain Node can draw nothing.
vi.mock('pixi.js', () => {
  throw new Error('A flow shows something new. Stand in for its file in PlainGame.ts, as for all others there.');
});

/** The callbacks of the home screen and of all that lies over it, by which tests press their buttons. */
type Buttons = MainMenuScreenOptions &
  DailyRewardsDialogOptions &
  RunCompleteResultsOverlayOptions &
  RunEarlyExitOverlayOptions &
  RunFailureOverlayOptions &
  EnergyGatingPopupOptions;

/** Those of the dialog that was opened last. */
type DialogButtons = BoosterActionDialogOptions &
  ClaimBoosterDialogOptions &
  GetBoosterDialogOptions &
  AdsDialogOptions &
  NoAdsOfferDialogOptions &
  PreLevelBoosterDialogOptions;

const LEVEL_COUNT = 12;

/** Levels of which nothing but their names is known; those that were not read can be had or not. */
export class PlainLevels extends LevelLibrary {
  override readonly numbered = Array.from({ length: LEVEL_COUNT }, (_, index) => ({ id: formatLevelId(index + 1) }));
  readonly unread = new Set<string>();
  isLineDead = false;

  override has(id: string): boolean {
    return !this.unread.has(id);
  }

  override require(id: string): CatalogLevel {
    if (!this.has(id)) throw new Error(`${id} was not read.`);
    return { id, isTutorial: id === FIRST_LEVEL_ID } as CatalogLevel;
  }

  override async read(id: string): Promise<CatalogLevel> {
    await Promise.resolve();
    if (this.isLineDead) throw new Error('Failed to fetch');
    this.unread.delete(id);
    return this.require(id);
  }
}

/** The real flows over a save of their own, with nothing to be seen. */
export class PlainGame implements GameContext {
  save: SaveData;
  isSaveSafe = async () => true;
  readonly pages = { ownId: 'this', list: async () => new Set(['this']) };
  readonly levels = new PlainLevels();
  readonly services = { ...NO_SERVICES, trustedTime: { getNowMs: vi.fn(NO_SERVICES.trustedTime.getNowMs) } };
  readonly input = {} as MovementInput;
  readonly buttons = {} as Buttons;
  readonly said: string[] = [];
  private readonly overlays: GameOverlay[] = [];
  /** Every one that was opened. */
  readonly dialogs: Container[] = [];
  readonly stage = this.createStage();

  private readonly access = {
    getSaveData: () => this.save,
    setSaveData: (save: SaveData) => {
      this.save = save;
    },
  };
  readonly infiniteBoosters = new InfiniteBoosterService(this.access);
  readonly timedEvents = new TimedEventService(this.access);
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
  readonly pauseSettings = {} as PauseSettingsFlow;
  readonly preLevel = new PreLevelFlow(this);
  readonly boosterClaims = new BoosterClaimFlow(this);
  readonly shop = new ShopFlow(this);
  readonly purchases = new PurchaseFlow(this);
  readonly noAds = new NoAdsFlow(this);
  readonly interstitials = new InterstitialFlow(this);
  readonly backendSync = new BackendSyncFlow(this, appServices);

  constructor(save: Partial<SaveData> = {}, services: Partial<GameServices> = {}) {
    this.save = { ...createDefaultSaveData(), ...save };
    Object.assign(this.services, services);
  }

  /** What the results of the last escape were told. */
  get shownResults(): readonly unknown[] | undefined {
    const results = this.overlays.find((overlay) => Reflect.get(overlay, 'options').onContinue);
    return results && vi.mocked<(...told: unknown[]) => void>(Reflect.get(results, 'show')).mock.lastCall;
  }

  /** In which way the shop was opened last over all else. */
  get openedShop(): unknown {
    const modal = this.overlays.find((overlay) => overlay instanceof ShopModalOverlay);
    return modal && vi.mocked(modal.show).mock.lastCall?.[0];
  }

  /** Null when none is open. */
  get dialog(): DialogButtons | null {
    const dialog = this.dialogs.findLast(({ destroyed }) => !destroyed);
    return dialog ? Reflect.get(dialog, 'options') : null;
  }

  /** Starts the level and ends it so. */
  play(result: Partial<RunResult>): RunScreen {
    const { levelId = 'level-3' } = result;
    this.run.showRunScreen(levelId);
    const { run } = this.stage;
    if (!run) throw new Error('No run was started.');
    run.options.onRunComplete({ levelId, timedEventCollections: [], ...result } as RunResult);
    return run;
  }

  /** From now on nothing that is laid over the game can be shown. */
  breakOverlays(): void {
    const fail = () => {
      throw new Error('No layout.');
    };
    for (const overlay of this.overlays) Object.assign(overlay, { show: fail, showIncident: fail, showFinal: fail });
  }

  private createStage(): GameStage {
    const { dialogs } = this;
    const stage = {
      home: null as MainMenuScreen | null,
      run: null as RunScreen | null,
      blocksTaps: false,
      get isCovered() {
        return dialogs.some(({ destroyed }) => !destroyed);
      },
      ui: { addChild: () => {} },
      show: (screen: MainMenuScreen | RunScreen) => {
        for (const dialog of dialogs.splice(0)) if (!dialog.destroyed) dialog.destroy();
        stage.home = screen instanceof MainMenuScreen ? screen : null;
        stage.run = screen instanceof RunScreen ? screen : null;
        if (stage.home) Object.assign(this.buttons, Reflect.get(screen, 'options'));
      },
      addOverlay: <Overlay extends GameOverlay>(overlay: Overlay): Overlay => {
        Object.assign(this.buttons, Reflect.get(overlay, 'options'));
        this.overlays.push(overlay);
        return overlay;
      },
      openDialog: <Dialog extends Container>(dialog: Dialog): Dialog => {
        Object.assign(this.buttons, Reflect.get(dialog, 'options'));
        dialogs.push(dialog);
        return dialog;
      },
      say: (message: string) => {
        this.said.push(message);
      },
    };
    return stage as GameStage;
  }
}
