import type { Container } from 'pixi.js';
import { vi } from 'vitest';
import type { MovementInput } from '../../../src/game/engine/MovementInput.ts';
import { BackendSyncFlow } from '../../../src/game/flows/BackendSyncFlow.ts';
import { BoosterFlow } from '../../../src/game/flows/BoosterFlow.ts';
import { DailyRewardsFlow } from '../../../src/game/flows/DailyRewardsFlow.ts';
import { EnergyFlow } from '../../../src/game/flows/EnergyFlow.ts';
import type { GameContext } from '../../../src/game/flows/GameContext.ts';
import type { GameOverlay, GameStage } from '../../../src/game/flows/GameStage.ts';
import { HomeFlow } from '../../../src/game/flows/HomeFlow.ts';
import { HomeRewardFlow } from '../../../src/game/flows/HomeRewardFlow.ts';
import { MissingPages } from '../../../src/game/flows/MissingPages.ts';
import type { PauseSettingsFlow } from '../../../src/game/flows/PauseSettingsFlow.ts';
import { ProfileFlow } from '../../../src/game/flows/ProfileFlow.ts';
import { RunFailureFlow } from '../../../src/game/flows/RunFailureFlow.ts';
import { RunFlow } from '../../../src/game/flows/RunFlow.ts';
import { RunResultFlow } from '../../../src/game/flows/RunResultFlow.ts';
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
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import { InfiniteBoosterService } from '../../../src/game/systems/InfiniteBoosterService.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { TimedEventService } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import type { DailyRewardsDialogOptions } from '../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts';
import type { EnergyGatingPopupOptions } from '../../../src/game/ui/dialogs/EnergyGatingPopup.ts';
import type { RunCompleteResultsOverlayOptions } from '../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts';
import type { RunEarlyExitOverlayOptions } from '../../../src/game/ui/overlays/RunEarlyExitOverlay.ts';
import type { RunFailureOverlayOptions } from '../../../src/game/ui/overlays/RunFailureOverlay.ts';

const { Home, Run, Overlay } = vi.hoisted(() => {
  /** Stands for something seen: it keeps the options it was made with, and any method may be called. */
  class Seen {
    [member: string]: unknown;
    destroyed = false;
    constructor(readonly options: unknown) {
      // biome-ignore lint/correctness/noConstructorReturn: the proxy is what callers get.
      return new Proxy(this, { get: (target, name: string) => (target[name] ??= vi.fn()) });
    }
  }
  return { Home: class extends Seen {}, Run: class extends Seen {}, Overlay: class extends Seen {} };
});
vi.mock('../../../src/game/screens/MainMenuScreen.ts', () => ({ MainMenuScreen: Home }));
vi.mock('../../../src/game/screens/RunScreen.ts', () => ({ RunScreen: Run }));
vi.mock('../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts', () => ({ DailyRewardsDialog: Overlay }));
vi.mock('../../../src/game/ui/dialogs/EnergyGatingPopup.ts', () => ({ EnergyGatingPopup: Overlay }));
vi.mock('../../../src/game/ui/events/TimedEventDialog.ts', () => ({ TimedEventDialog: Overlay }));
vi.mock('../../../src/game/ui/profile/EditProfileDialog.ts', () => ({ EditProfileDialog: Overlay }));
vi.mock('../../../src/game/ui/profile/ProfileDialog.ts', () => ({ ProfileDialog: Overlay }));
vi.mock('../../../src/game/ui/feedback/RewardFlyoutLayer.ts', () => ({ RewardFlyoutLayer: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts', () => ({ RunCompleteResultsOverlay: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunEarlyExitOverlay.ts', () => ({ RunEarlyExitOverlay: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunFailureOverlay.ts', () => ({ RunFailureOverlay: Overlay }));
vi.mock('../../../src/game/engine/Pictures.ts', () => ({ getPicture: vi.fn() }));

/** The callbacks of the home screen and all overlays, by which tests press their buttons. */
type Buttons = MainMenuScreenOptions &
  DailyRewardsDialogOptions &
  RunCompleteResultsOverlayOptions &
  RunEarlyExitOverlayOptions &
  RunFailureOverlayOptions &
  EnergyGatingPopupOptions;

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
  readonly runFailure = new RunFailureFlow(this);
  readonly runResult = new RunResultFlow(this);
  readonly boosters = new BoosterFlow(this);
  readonly tutorials = new TutorialFlow(this);
  readonly pauseSettings = {} as PauseSettingsFlow;
  readonly backendSync = new BackendSyncFlow(this, appServices);
  readonly missingPages = new MissingPages(this);

  constructor(save: Partial<SaveData> = {}) {
    this.save = { ...createDefaultSaveData(), ...save };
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
    const stage = {
      home: null as MainMenuScreen | null,
      run: null as RunScreen | null,
      blocksTaps: false,
      ui: { addChild: () => {} },
      show: (screen: MainMenuScreen | RunScreen) => {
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
        this.dialogs.push(dialog);
        return dialog;
      },
      say: (message: string) => {
        this.said.push(message);
      },
    };
    return stage as GameStage;
  }
}
