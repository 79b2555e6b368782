import { MENU_LEVEL } from '../../src/game/levels/MenuLevel.ts';
import { MainMenuScreen } from '../../src/game/screens/MainMenuScreen.ts';
import { loadGameFont } from '../../src/game/startup/GameFont.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { INACTIVE_TIMED_EVENTS_STATE } from '../../src/game/systems/timedEvents/TimedEventService.ts';
import { LevelMapView } from '../../src/game/ui/home/LevelMapView.ts';
import { FRAME_SECONDS } from './SettledRun.ts';
import { prepareSilentDrawing } from './SilentDrawing.ts';

/** Times in milliseconds: to create something once, and to update it in each frame. */
export interface CreationCost {
  createMs: number;
  frameMs: number;
}

export interface HomeCosts {
  /** Without the map. */
  screen: CreationCost;
  map: CreationCost;
}

declare global {
  interface Window {
    measureHome: () => Promise<HomeCosts>;
  }
}

const CREATIONS = 15;
const FRAMES = 3000;

const isReady = Promise.all([prepareSilentDrawing(), loadGameFont()]);

window.measureHome = async () => {
  const [{ pipeline }] = await isReady;
  const screen = measure(() => pipeline.uiRoot.addChild(createHomeScreen()));
  const map = measure(() => new LevelMapView(MENU_LEVEL));
  screen.frameMs = Math.max(0, screen.frameMs - map.frameMs);
  return { screen, map };
};

function measure(create: () => MainMenuScreen | LevelMapView): CreationCost {
  const times: number[] = [];
  let frameMs = 0;
  for (let creation = 0; creation < CREATIONS; creation++) {
    let start = performance.now();
    const created = create();
    times.push(performance.now() - start);
    // The first frames create whatever can wait.
    for (let frame = 0; frame < 2; frame++) created.update(FRAME_SECONDS);
    start = performance.now();
    for (let frame = 0; frame < FRAMES; frame++) created.update(FRAME_SECONDS);
    frameMs = (performance.now() - start) / FRAMES;
    created.destroy({ children: true });
  }
  return { createMs: times.toSorted((a, b) => a - b)[Math.floor(CREATIONS / 2)] ?? 0, frameMs };
}

function createHomeScreen(): MainMenuScreen {
  const ignore = () => {};
  const { profile } = createDefaultSaveData();
  return new MainMenuScreen({
    currentLevelNumber: 12,
    currentLevelUnlocked: 12,
    totalCurrency: 2450,
    energy: {
      count: 5,
      cap: 5,
      nextRegenAt: null,
      adsRemainingToday: 3,
      infiniteEndsAt: null,
      freeEnergyAvailableToday: false,
    },
    profile,
    dailyRewardsUnlocked: true,
    dailyRewardsNeedsAttention: false,
    noAdsOfferUnlocked: true,
    shop: {
      isBusy: false,
      listOffers: () => ({ bundleOffers: [], coinPackOffers: [], infiniteBoosters: [] }),
      getPriceLabel: () => '',
      isSoldOut: () => false,
      buy: async () => false,
      askForInfiniteBooster: ignore,
    },
    leaderboard: { getMainLeaderboard: () => Promise.reject(new Error('There are no ranks.')) },
    timedEvents: {
      getState: () => INACTIVE_TIMED_EVENTS_STATE,
      onClaimMilestone: () => false,
      showDialog: ignore,
    },
    onStartRun: ignore,
    onOpenEnergyPopup: ignore,
    onOpenSettings: ignore,
    onOpenProfile: ignore,
    onOpenDailyRewards: ignore,
    onOpenNoAds: ignore,
    onShowLockedFeatureFeedback: ignore,
  });
}
