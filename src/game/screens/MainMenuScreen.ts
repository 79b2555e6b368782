import type { PointData, Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { clamp01 } from '../core/Numbers.ts';
import type { SafeAreaRect } from '../engine/SafeArea.ts';
import { shiftAboveSystemBar, shiftBelowNotch } from '../engine/SafeArea.ts';
import { safeArea } from '../engine/SafeAreaTracker.ts';
import type { EnergyView } from '../systems/Energy.ts';
import type { PlayerProfile } from '../systems/SaveData.ts';
import type { HomeTimedEventsPanelOptions, TreasureHuntTutorialRequest } from '../ui/HomeTimedEventsPanel.ts';
import { HomeTimedEventsPanel } from '../ui/HomeTimedEventsPanel.ts';
import type { HomeTabId } from '../ui/home/HomeBottomTabBar.ts';
import { HomeBottomTabBar } from '../ui/home/HomeBottomTabBar.ts';
import { createHomeMarkerProviders, readTimedEventMarkers } from '../ui/home/HomeMarkers.ts';
import type { BalanceDisplay, HomePage, HomePageOptions } from '../ui/home/HomePage.ts';
import type { HomePageTable } from '../ui/home/HomePages.ts';
import { HOME_PAGES } from '../ui/home/HomePages.ts';
import { HomeSideOfferButtons } from '../ui/home/HomeSideOfferButtons.ts';
import { HomeStartButton, START_BUTTON_HEIGHT, START_BUTTON_WIDTH } from '../ui/home/HomeStartButton.ts';
import { HomeTopPanel } from '../ui/home/HomeTopPanel.ts';
import { LEVEL_MAP_RUN_CAMERA } from '../ui/home/LevelMapView.ts';
import { MainMenuSpineBackground } from '../ui/home/MainMenuSpineBackground.ts';
import { MarkerManager } from '../ui/home/MarkerManager.ts';
import { createGameText } from '../ui/widgets/GameText.ts';
import type { RunIntroOptions } from './run/RunOptions.ts';

const START_BUTTON_Y = DESIGN_HEIGHT - 136 - START_BUTTON_HEIGHT;
const LEVEL_TITLE_Y = 562;
/** Distance that the tab bar may rise for the safe area before the start button has to move up too. */
const START_BUTTON_ROOM = 12;
const TOP_ROW_Y = 36;
const TAB_CAPTIONS_BOTTOM = DESIGN_HEIGHT - 16;

const START_TRANSITION_FADE_S = 0.32;
const RUN_INTRO_SECONDS = 1.02;

export interface MainMenuScreenOptions extends HomePageOptions {
  currentLevelNumber: number;
  currentLevelUnlocked: number;
  profile: Pick<PlayerProfile, 'avatarId' | 'frameId'>;
  dailyRewardsUnlocked: boolean;
  /** Asked every frame, because a new day may begin while the game is open. */
  dailyRewardsNeedsAttention: () => boolean;
  noAdsOfferUnlocked: boolean;
  timedEvents: HomeTimedEventsPanelOptions;
  /** The callback must check whether there is enough energy for a run. */
  onStartRun: () => void;
  onOpenSettings: () => void;
  onOpenProfile: () => void;
  onOpenDailyRewards: () => void;
  onOpenNoAds: () => void;
  onShowLockedFeatureFeedback: (message: string) => void;
}

/** The home screen, shown between runs. It displays the state of the game but does not own any of it. */
export class MainMenuScreen extends Container implements BalanceDisplay {
  private readonly background = new MainMenuSpineBackground();
  private readonly homeChrome = new Container({ label: 'main-menu-home-chrome' });
  private readonly chrome = new Container({ label: 'main-menu-chrome' });
  private readonly levelTitle: Text;
  private readonly startButton: HomeStartButton;
  private readonly sideOffers: HomeSideOfferButtons;
  private readonly topPanel: HomeTopPanel;
  private readonly tabBar: HomeBottomTabBar;
  private readonly timedEvents: HomeTimedEventsPanel;
  private readonly pages: ReadonlyMap<HomeTabId, HomePage>;
  private readonly markers = new MarkerManager(createHomeMarkerProviders());
  private openPage: HomePage | null = null;
  private isPresentMarked = false;
  private isNoAdsOffered: boolean;
  /** Time since the transition to a run began; null before. */
  private transitionSeconds: number | null = null;

  constructor(
    private readonly options: MainMenuScreenOptions,
    pageTable: HomePageTable = HOME_PAGES,
  ) {
    super({ label: 'main-menu-screen' });
    const { currentLevelNumber, currentLevelUnlocked, profile, onShowLockedFeatureFeedback } = options;
    this.isNoAdsOffered = options.noAdsOfferUnlocked;
    this.pages = createPages(pageTable, options);
    this.levelTitle = createLevelTitle(currentLevelNumber);
    this.startButton = new HomeStartButton(options.onStartRun);
    this.startButton.position.set((DESIGN_WIDTH - START_BUTTON_WIDTH) / 2, START_BUTTON_Y);
    this.sideOffers = new HomeSideOfferButtons({
      ...options,
      onShowLockedFeatureFeedback: onShowLockedFeatureFeedback,
    });
    this.topPanel = new HomeTopPanel(options);
    this.topPanel.setProfileAppearance(profile);
    this.timedEvents = new HomeTimedEventsPanel(options.timedEvents);
    this.tabBar = new HomeBottomTabBar({
      currentLevelUnlocked,
      pages: new Set(['home', ...this.pages.keys()]),
      onTabSelected: (id) => this.selectHomeTab(id),
      onLockedTabPressed: onShowLockedFeatureFeedback,
    });

    this.homeChrome.addChild(this.levelTitle, this.startButton, this.sideOffers);
    // `timedEvents` comes last, because its tutorial dims everything else.
    this.chrome.addChild(this.homeChrome, this.topPanel, this.tabBar, this.timedEvents);
    this.addChild(this.background, ...this.pages.values(), this.chrome);
    this.selectHomeTab('home');
    this.updateMarkers(Date.now());
    safeArea.follow(this, (area) => this.applySafeArea(area));
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  /** The background must be updated last, because the end of its transition may destroy this screen. */
  update(dt: number): void {
    const now = Date.now();
    this.openPage?.tick(now, dt);
    if (this.transitionSeconds === null) {
      this.topPanel.balance.tick(now);
      const hasProgressed = this.timedEvents.update(dt);
      const isPresentMarked = this.options.dailyRewardsNeedsAttention();
      const isOutdated = hasProgressed || isPresentMarked !== this.isPresentMarked || this.markers.isDue(now);
      if (isOutdated) this.updateMarkers(now);
    } else {
      this.transitionSeconds += dt;
      this.chrome.alpha = 1 - clamp01(this.transitionSeconds / START_TRANSITION_FADE_S);
    }
    this.background.update(dt);
  }

  get isStartingRun(): boolean {
    return this.transitionSeconds !== null;
  }

  /**
   * Plays the closing animation and then calls `onHandoff`, which may destroy this screen. Returns false if a run is
   * already starting.
   */
  startRunTransition(onHandoff: (intro: RunIntroOptions) => void): boolean {
    if (this.isStartingRun) return false;
    this.transitionSeconds = 0;
    // The player may have opened another tab while the level was loading.
    if (this.openPage) this.selectTab('home');
    this.chrome.eventMode = 'none';
    this.chrome.interactiveChildren = false;
    this.background.playTransition(() =>
      onHandoff({
        cameraOffsetY: LEVEL_MAP_RUN_CAMERA.offsetY,
        cameraZoom: LEVEL_MAP_RUN_CAMERA.zoom,
        keepEntranceAligned: true,
        durationSeconds: RUN_INTRO_SECONDS,
      }),
    );
    return true;
  }

  selectTab(id: HomeTabId): void {
    this.tabBar.selectTab(id);
  }

  /** Called after a purchase. Removes offers that can no longer be bought. */
  refreshOffers(hasNoAds: boolean): void {
    this.pages.get('shop')?.refresh?.();
    if (!hasNoAds || !this.isNoAdsOffered) return;
    this.isNoAdsOffered = false;
    this.sideOffers.removeNoAds();
    this.updateMarkers(Date.now());
  }

  setProfileAppearance(profile: MainMenuScreenOptions['profile']): void {
    this.topPanel.setProfileAppearance(profile);
    for (const page of this.pages.values()) page.refresh?.();
  }

  /** Dims everything except the bar of the treasure hunt until the player taps it. */
  showTreasureHuntTutorial(tutorial: TreasureHuntTutorialRequest): void {
    this.timedEvents.showTreasureHuntTutorial(tutorial);
  }

  setCurrency(amount: number): void {
    for (const display of this.balanceDisplays()) display.setCurrency(amount);
  }

  setEnergyView(view: EnergyView, now = Date.now()): void {
    for (const display of this.balanceDisplays()) display.setEnergyView(view, now);
  }

  // Rewards fly to the counters and buttons of the open tab.

  getCurrencyIconGlobalCenter(): PointData {
    return this.shownBalance.getCurrencyIconGlobalCenter();
  }

  getEnergyCounterGlobalCenter(): PointData {
    return this.shownBalance.getEnergyCounterGlobalCenter();
  }

  playCurrencyRewardImpact(): void {
    this.shownBalance.playCurrencyRewardImpact();
  }

  playEnergyRewardImpact(): void {
    this.shownBalance.playEnergyRewardImpact();
  }

  getLevelDisplayGlobalCenter(): PointData {
    return this.levelTitle.getGlobalPosition();
  }

  getTreasureHuntRewardGlobalCenter(): PointData {
    return this.timedEvents.getRewardGlobalCenter();
  }

  /** While another tab is open, returns the centre of the home tab's own button instead. */
  getStartButtonGlobalCenter(): PointData {
    return this.openPage ? this.tabBar.getTabGlobalCenter('home') : this.startButton.getGlobalCenter();
  }

  playStartButtonRewardImpact(): void {
    if (this.openPage) this.tabBar.bounceTab('home');
    else this.startButton.playRewardImpact();
  }

  private get shownBalance(): BalanceDisplay {
    return this.openPage?.balance ?? this.topPanel.balance;
  }

  private balanceDisplays(): BalanceDisplay[] {
    return [this.topPanel.balance, ...[...this.pages.values()].flatMap(({ balance }) => balance ?? [])];
  }

  private selectHomeTab(id: HomeTabId): void {
    this.openPage = this.pages.get(id) ?? null;
    const isHome = this.openPage === null;
    this.background.visible = isHome;
    this.homeChrome.visible = isHome;
    this.topPanel.visible = isHome;
    this.timedEvents.visible = isHome;
    for (const page of this.pages.values()) page.visible = page === this.openPage;
    this.openPage?.open();
  }

  private applySafeArea(area: Readonly<SafeAreaRect>): void {
    const shift = shiftBelowNotch(area, TOP_ROW_Y);
    const foot = shiftAboveSystemBar(area, TAB_CAPTIONS_BOTTOM);
    this.topPanel.y = shift;
    this.sideOffers.y = shift;
    this.timedEvents.shiftBar(shift);
    this.background.lowerMill(shift);
    this.tabBar.setFoot(foot);
    const lift = Math.max(0, foot - START_BUTTON_ROOM);
    this.startButton.y = START_BUTTON_Y - lift;
    this.levelTitle.y = LEVEL_TITLE_Y - lift;
    const pageArea = { ...area, height: DESIGN_HEIGHT - foot - area.y };
    for (const page of this.pages.values()) page.setSafeArea(pageArea);
  }

  private updateMarkers(now: number): void {
    const { dailyRewardsNeedsAttention, timedEvents } = this.options;
    this.isPresentMarked = dailyRewardsNeedsAttention();
    const flags = this.markers.refresh({
      dailyRewardsNeedsAttention: this.isPresentMarked,
      noAdsOfferNeedsAttention: this.isNoAdsOffered,
      ...readTimedEventMarkers(timedEvents.getState(), now),
    });
    this.sideOffers.setMarkers(flags);
    this.tabBar.setMarkerCounts({ home: flags.count('home') });
  }
}

function createPages(table: HomePageTable, options: MainMenuScreenOptions): Map<HomeTabId, HomePage> {
  const pages = new Map<HomeTabId, HomePage>();
  for (const [id, create] of Object.entries(table)) pages.set(id as HomeTabId, create(options));
  return pages;
}

function createLevelTitle(levelNumber: number): Text {
  const title = createGameText(`Level ${levelNumber}`, {
    size: 30,
    outline: { color: 0x3b2216, width: 5 },
    letterSpacing: 1.2,
    anchor: 0.5,
  });
  title.position.set(DESIGN_WIDTH / 2, LEVEL_TITLE_Y);
  return title;
}
