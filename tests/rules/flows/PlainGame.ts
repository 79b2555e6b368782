import type { Container } from 'pixi.js';
import { vi } from 'vitest';
import type { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import { GameContext } from '../../../src/game/flows/GameContext.ts';
import type { GameOverlay, GameStage } from '../../../src/game/flows/GameStage.ts';
import type { CatalogLevel } from '../../../src/game/levels/LevelDefinition.ts';
import { FIRST_LEVEL_ID, formatLevelId } from '../../../src/game/levels/LevelIds.ts';
import { LevelLibrary } from '../../../src/game/levels/LevelLibrary.ts';
import type { MainMenuScreenOptions } from '../../../src/game/screens/MainMenuScreen.ts';
import { MainMenuScreen } from '../../../src/game/screens/MainMenuScreen.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import type { GameServices } from '../../../src/game/services/GameServices.ts';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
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
import { sampleRunResult } from '../ui/SampleRunResult.ts';

const { Home, Run, Overlay, Dialog, Shop, RENDERER } = vi.hoisted(() => {
  /** Stand-in for anything visible. It keeps the options it was created with, and any method may be called. */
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
  /** A stand-in that can be destroyed and then calls its listeners. */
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
  const Drawn = new Proxy(class {}, { get: (target, name) => Reflect.get(target, name) ?? vi.fn() });
  const RENDERER = new Proxy({}, { has: () => true, get: (_, name) => (name === 'then' ? undefined : Drawn) });
  const [Home, Run, Overlay] = [class extends Seen {}, class extends Seen {}, class extends Seen {}];
  return { Home, Run, Overlay, Dialog, Shop, RENDERER };
});
vi.mock('../../../src/game/screens/MainMenuScreen.ts', () => ({ MainMenuScreen: Home }));
vi.mock('../../../src/game/screens/RunScreen.ts', () => ({ RunScreen: Run }));
vi.mock('../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts', () => ({ DailyRewardsDialog: Overlay }));
vi.mock('../../../src/game/ui/dialogs/EnergyGatingPopup.ts', () => ({ EnergyGatingPopup: Overlay }));
vi.mock('../../../src/game/ui/dialogs/BoosterActionDialog.ts', () => ({ BoosterActionDialog: Dialog }));
vi.mock('../../../src/game/ui/dialogs/ClaimBoosterDialog.ts', () => ({ ClaimBoosterDialog: Dialog }));
vi.mock('../../../src/game/ui/dialogs/GetBoosterDialog.ts', () => ({ GetBoosterDialog: Dialog }));
vi.mock('../../../src/game/ui/noAds/AdsDialog.ts', () => ({ AdsDialog: Dialog }));
vi.mock('../../../src/game/ui/noAds/NoAdsOfferDialog.ts', () => ({ NoAdsOfferDialog: Dialog }));
vi.mock('../../../src/game/ui/preLevel/PreLevelBoosterDialog.ts', () => ({ PreLevelBoosterDialog: Dialog }));
vi.mock('../../../src/game/ui/shop/ShopModalOverlay.ts', () => ({ ShopModalOverlay: Shop }));
vi.mock('../../../src/game/ui/profile/ProfileDialog.ts', () => ({ ProfileDialog: Overlay }));
vi.mock('../../../src/game/ui/feedback/RewardFlyoutLayer.ts', () => ({ RewardFlyoutLayer: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts', () => ({ RunCompleteResultsOverlay: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunEarlyExitOverlay.ts', () => ({ RunEarlyExitOverlay: Overlay }));
vi.mock('../../../src/game/ui/overlays/RunFailureOverlay.ts', () => ({ RunFailureOverlay: Overlay }));
vi.mock('../../../src/game/engine/pictures/Pictures.ts', () => ({ getPicture: vi.fn() }));
// Plain Node cannot load the renderer. For a dialog that no line above replaces, classes that do nothing are enough, until
// a test opens it.
vi.mock('pixi.js', () => RENDERER);
vi.mock('@esotericsoftware/spine-pixi-v8', () => RENDERER);

/** Callbacks of the home screen and of everything above it, through which tests press the buttons. */
type Buttons = MainMenuScreenOptions &
  DailyRewardsDialogOptions &
  RunCompleteResultsOverlayOptions &
  RunEarlyExitOverlayOptions &
  RunFailureOverlayOptions &
  EnergyGatingPopupOptions;

/** Callbacks of the dialog that was opened last. */
type DialogButtons = BoosterActionDialogOptions &
  ClaimBoosterDialogOptions &
  GetBoosterDialogOptions &
  AdsDialogOptions &
  NoAdsOfferDialogOptions &
  PreLevelBoosterDialogOptions;

const LEVEL_COUNT = 12;

/** Levels that consist only of their ids. Those in `unread` must be loaded first, which fails if `isLineDead`. */
export class PlainLevels extends LevelLibrary {
  override readonly numbered = Array.from({ length: LEVEL_COUNT }, (_, index) => ({ id: formatLevelId(index + 1) }));
  readonly unread = new Set<string>();
  isLineDead = false;

  override has(id: string): boolean {
    return !this.unread.has(id);
  }

  override loadRequiredLevel(id: string): CatalogLevel {
    if (!this.has(id)) throw new Error(`${id} was not read.`);
    return { id, isTutorial: id === FIRST_LEVEL_ID } as CatalogLevel;
  }

  override async read(id: string): Promise<CatalogLevel> {
    await Promise.resolve();
    if (this.isLineDead) throw new Error('Failed to fetch');
    this.unread.delete(id);
    return this.loadRequiredLevel(id);
  }
}

/** The real flows with a save of their own, without anything to see. */
export class PlainGame extends GameContext {
  declare readonly levels: PlainLevels;
  declare readonly pages: { ownId: string; list: () => Promise<Set<string>> };
  readonly said: string[];
  readonly buttons: Buttons;
  /** All dialogs that were opened since the screen last changed. */
  readonly dialogs: Container[];
  private readonly overlays: GameOverlay[];

  constructor(save: Partial<SaveData> = {}, services: Partial<GameServices> = {}) {
    const { stage, ...seen } = createPlainStage();
    super({
      liveSave: { current: { ...createDefaultSaveData(), ...save }, isLasting: async () => true },
      pages: { ownId: 'this', list: async () => new Set(['this']) },
      levels: new PlainLevels(),
      services: { ...NO_SERVICES, trustedTime: { getNowMs: vi.fn(NO_SERVICES.trustedTime.getNowMs) }, ...services },
      input: {} as MovementInput,
      stage,
    });
    this.said = seen.said;
    this.buttons = seen.buttons;
    this.dialogs = seen.dialogs;
    this.overlays = seen.overlays;
  }

  /** Arguments with which the results of an escape were last shown. */
  get shownResults(): readonly unknown[] | undefined {
    const results = this.overlays.find((overlay) => Reflect.get(overlay, 'options').onContinue);
    return results && vi.mocked<(...told: unknown[]) => void>(Reflect.get(results, 'show')).mock.lastCall;
  }

  /** The mode in which the shop was last opened over the game. */
  get openedShop(): unknown {
    const modal = this.overlays.find((overlay) => overlay instanceof ShopModalOverlay);
    return modal && vi.mocked(modal.setMode).mock.lastCall?.[0];
  }

  get dialog(): DialogButtons | null {
    const dialog = this.dialogs.findLast(({ destroyed }) => !destroyed);
    return dialog ? Reflect.get(dialog, 'options') : null;
  }

  /** Starts the level and ends the run with this result. */
  play(result: Partial<RunResult>): RunScreen {
    const { levelId = 'level-3' } = result;
    this.run.showRunScreen(levelId);
    const { run } = this.stage;
    if (!run) throw new Error('No run was started.');
    run.options.onRunComplete(sampleRunResult({ ...result, levelId }));
    return run;
  }

  breakOverlays(): void {
    const fail = () => {
      throw new Error('No layout.');
    };
    for (const overlay of this.overlays) Object.assign(overlay, { show: fail, showIncident: fail, showFinal: fail });
  }
}

/** Creates a stage that draws nothing and records everything that it should show. */
function createPlainStage() {
  const said: string[] = [];
  const buttons = {} as Buttons;
  const dialogs: Container[] = [];
  const overlays: GameOverlay[] = [];
  const noteButtons = (shown: object): void => {
    Object.assign(buttons, Reflect.get(shown, 'options'));
  };
  const stage = {
    home: null as MainMenuScreen | null,
    run: null as RunScreen | null,
    blocksTaps: false,
    get isCovered() {
      return dialogs.some(({ destroyed }) => !destroyed);
    },
    ui: { addChild: () => {} },
    setScreen: (screen: MainMenuScreen | RunScreen) => {
      for (const dialog of dialogs.splice(0)) if (!dialog.destroyed) dialog.destroy();
      stage.home = screen instanceof MainMenuScreen ? screen : null;
      stage.run = screen instanceof RunScreen ? screen : null;
      if (!stage.home) return;
      noteButtons(stage.home);
      // The bar of the treasure hunt claims for the game as if the player had tapped it.
      vi.mocked(stage.home.claimTreasureHuntHomeReward).mockImplementation((eventId, milestoneIndex) =>
        buttons.timedEvents.onClaimMilestone(eventId, milestoneIndex, { sourceGlobal: { x: 0, y: 0 } }),
      );
    },
    addOverlay: <Overlay extends GameOverlay>(overlay: Overlay): Overlay => {
      noteButtons(overlay);
      overlays.push(overlay);
      return overlay;
    },
    openDialog: <Dialog extends Container>(dialog: Dialog): Dialog => {
      noteButtons(dialog);
      dialogs.push(dialog);
      return dialog;
    },
    say: (message: string) => {
      said.push(message);
    },
  };
  return { stage: stage as GameStage, said, buttons, dialogs, overlays };
}
