import type { PointData, Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { clamp01 } from '../core/Numbers.ts';
import type { SafeAreaRect } from '../engine/page/SafeArea.ts';
import { shiftAboveSystemBar, shiftBelowNotch } from '../engine/page/SafeArea.ts';
import { safeArea } from '../engine/page/SafeAreaTracker.ts';
import { audioManager } from '../engine/sound/AudioManager.ts';
import type { LevelDefinition } from '../levels/LevelDefinition.ts';
import { MENU_LEVEL } from '../levels/MenuLevel.ts';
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
import type { HomeSideOfferOptions } from '../ui/home/HomeSideOfferButtons.ts';
import { HomeSideOfferButtons } from '../ui/home/HomeSideOfferButtons.ts';
import { HomeStartButton, START_BUTTON_HEIGHT, START_BUTTON_WIDTH } from '../ui/home/HomeStartButton.ts';
import { HomeTopPanel } from '../ui/home/HomeTopPanel.ts';
import { LevelMapView } from '../ui/home/LevelMapView.ts';
import { MainMenuSpineBackground } from '../ui/home/MainMenuSpineBackground.ts';
import { MarkerManager } from '../ui/home/MarkerManager.ts';
import { PlainHomeDisplays } from '../ui/home/PlainHomeDisplays.ts';
import type { ShopAssortment } from '../ui/shop/ShopCounter.ts';
import { createGameText } from '../ui/widgets/GameText.ts';
import type { MenuRunHandoff } from './run/RunOptions.ts';

const START_BUTTON_Y = DESIGN_HEIGHT - 136 - START_BUTTON_HEIGHT;
const LEVEL_TITLE_Y = 562;
/** Distance that the tab bar may rise for the safe area before the start button has to move up too. */
const START_BUTTON_ROOM = 12;
const TOP_ROW_Y = 36;
const TAB_CAPTIONS_BOTTOM = DESIGN_HEIGHT - 16;

const START_TRANSITION_FADE_S = 0.32;
const RUN_INTRO_SECONDS = 1.02;

export interface MainMenuScreenOptions extends HomePageOptions, HomeSideOfferOptions {
  currentLevelNumber: number;
  currentLevelUnlocked: number;
  profile: Pick<PlayerProfile, 'avatarId' | 'frameId'>;
  /** Whether the player has yet to open the daily rewards. */
  dailyRewardsNeedsAttention: boolean;
  timedEvents: HomeTimedEventsPanelOptions;
  /** The callback must check whether there is enough energy for a run. */
  onStartRun: () => void;
  onOpenSettings: () => void;
  onOpenProfile: () => void;
  isProfileOpen: () => boolean;
  onResetSave?: () => void;
  onAddBoosters?: () => void;
  boosterCount?: number;
}

/** The home screen, shown between runs. It displays the state of the game but does not own any of it. */
export class MainMenuScreen extends PlainHomeDisplays implements BalanceDisplay {
  private readonly spineBackground = new MainMenuSpineBackground();
  private readonly pageLayer = new Container({ label: 'main-menu-page-layer' });
  private readonly homeChromeLayer = new Container({ label: 'main-menu-home-chrome' });
  private readonly levelSubtitle: Text;
  private readonly startButton: HomeStartButton;
  private readonly sideOfferButtons: HomeSideOfferButtons;
  private readonly topPanel: HomeTopPanel;
  private readonly bottomTabBar: HomeBottomTabBar;
  private readonly timedEventsPanel: HomeTimedEventsPanel;
  private readonly pages: ReadonlyMap<HomeTabId, HomePage>;
  private readonly markerManager = new MarkerManager(createHomeMarkerProviders());
  /** Gives the run its first camera. Created after the first frame, and not shown. */
  private mapView: LevelMapView | null = null;
  private openPage: HomePage | null = null;
  private isFirstFrame = true;
  private dailyRewardsMarkerCleared = false;
  private isNoAdsOffered: boolean;
  /** Time since the transition to a run began; null before. */
  private transitionSeconds: number | null = null;

  constructor(
    private readonly options: MainMenuScreenOptions,
    pageTable: HomePageTable = HOME_PAGES,
  ) {
    super('main-menu-screen', options);
    const { currentLevelNumber, currentLevelUnlocked, profile, onShowLockedFeatureFeedback } = options;
    this.isNoAdsOffered = options.noAdsOfferUnlocked;
    this.pages = createPages(pageTable, options);
    this.levelSubtitle = createLevelTitle(currentLevelNumber);
    this.startButton = new HomeStartButton(options.onStartRun);
    this.startButton.position.set((DESIGN_WIDTH - START_BUTTON_WIDTH) / 2, START_BUTTON_Y);
    this.sideOfferButtons = new HomeSideOfferButtons({
      ...options,
      onOpenDailyRewards: () => this.openDailyRewardsFromMarker(),
    });
    this.topPanel = new HomeTopPanel(options);
    this.topPanel.setProfileAppearance(profile);
    this.timedEventsPanel = new HomeTimedEventsPanel({
      ...options.timedEvents,
      onDialogVisibilityChanged: (isVisible) => this.setHomeOfferButtonsVisible(!isVisible),
    });
    this.bottomTabBar = new HomeBottomTabBar({
      currentLevelUnlocked,
      onTabSelected: (id) => this.selectHomeTab(id),
      onLockedTabPressed: (_id, message, button) => onShowLockedFeatureFeedback(message, button),
    });

    this.homeChromeLayer.addChild(this.levelSubtitle, this.startButton, this.sideOfferButtons);
    // `timedEventsPanel` comes last, because its tutorial dims everything else.
    this.chromeLayer.addChild(this.homeChromeLayer, this.topPanel, this.bottomTabBar, this.timedEventsPanel);
    for (const page of this.pages.values()) this.pageLayer.addChild(page);
    this.addChild(this.spineBackground, this.pageLayer, this.chromeLayer);
    this.selectHomeTab('home');
    this.updateMarkers(Date.now());
    safeArea.follow(this, (area) => this.applySafeArea(area));
  }

  override destroy(): void {
    audioManager.setLoop('rain', false);
    this.mapView?.destroy({ children: true });
    super.destroy({ children: true });
  }

  /** The background must be updated last, because the end of its transition may destroy this screen. */
  update(dt: number): void {
    const now = Date.now();
    if (!this.isFirstFrame) this.requireMapView().update(dt);
    this.isFirstFrame = false;
    this.openPage?.tick(now, dt);
    if (this.transitionSeconds === null) {
      this.topPanel.balance.tick(now);
      const hasProgressed = this.timedEventsPanel.update(dt);
      if (hasProgressed || this.markerManager.isDue(now)) this.updateMarkers(now);
    } else {
      this.transitionSeconds += dt;
      this.chromeLayer.alpha = 1 - clamp01(this.transitionSeconds / START_TRANSITION_FADE_S);
    }
    this.spineBackground.update(dt);
  }

  get isStartingRun(): boolean {
    return this.transitionSeconds !== null;
  }

  /**
   * Plays the closing animation and then calls `onHandoff`, which may destroy this screen. Returns false if a run is
   * already starting. The animation is the same for every level.
   */
  startRunTransition(_level: Readonly<LevelDefinition>, onHandoff: (handoff: MenuRunHandoff) => void): boolean {
    if (this.isStartingRun) return false;
    this.transitionSeconds = 0;
    // The player may have opened another tab while the level was loading.
    if (this.openPage) this.selectTab('home');
    this.chromeLayer.eventMode = 'none';
    this.chromeLayer.interactiveChildren = false;
    this.spineBackground.playTransition(() => {
      const { runCameraOffsetY: cameraOffsetY, runCameraZoom: cameraZoom } = this.requireMapView();
      onHandoff({
        cameraOffsetY,
        cameraZoom,
        keepEntranceAligned: true,
        durationSeconds: RUN_INTRO_SECONDS,
        carriedEntrance: null,
      });
    });
    return true;
  }

  selectTab(id: HomeTabId): void {
    this.bottomTabBar.selectTab(id);
  }

  /** Opens even a locked tab, and leaves the tab bar as it is. */
  selectHomeTabForDebug(id: HomeTabId): void {
    this.selectHomeTab(id);
  }

  /** Called after a purchase. Removes offers that can no longer be bought. */
  refreshOffers(hasNoAds: boolean): void {
    this.pages.get('shop')?.refresh?.();
    if (!hasNoAds || !this.isNoAdsOffered) return;
    this.isNoAdsOffered = false;
    this.sideOfferButtons.removeNoAds();
    this.updateMarkers(Date.now());
  }

  setShopOffers(bundleOffers: ShopAssortment['bundleOffers'], coinPackOffers: ShopAssortment['coinPackOffers']): void {
    this.pages.get('shop')?.setOffers?.({ bundleOffers, coinPackOffers });
  }

  setProfileAppearance(profile: MainMenuScreenOptions['profile']): void {
    this.topPanel.setProfileAppearance(profile);
    for (const page of this.pages.values()) page.refresh?.();
  }

  /** Dims everything except the bar of the treasure hunt until the player taps it. */
  showTreasureHuntTutorial(tutorial: TreasureHuntTutorialRequest): void {
    this.requireTimedEventsPanel('tutorial').showTreasureHuntTutorial(tutorial);
  }

  isTreasureHuntTutorialActive(): boolean {
    return this.timedEventsPanel.isTreasureHuntTutorialActive();
  }

  /** Whether the player sees the home tab. Only the profile's dialogs are taken into account. */
  canShowHomeTutorial(): boolean {
    return this.openPage === null && !this.isStartingRun && !this.options.isProfileOpen();
  }

  /** Returns false if the bar does not offer this milestone. */
  claimTreasureHuntHomeReward(eventId: string, milestoneIndex: number): boolean {
    return this.requireTimedEventsPanel('reward autoclaim').claimHomeBarMilestoneById(eventId, milestoneIndex);
  }

  override setCurrency(amount: number): void {
    super.setCurrency(amount);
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
    return this.levelSubtitle.getGlobalPosition();
  }

  /** While another tab is open, returns the centre of the home tab's own button instead. */
  getStartButtonGlobalCenter(): PointData {
    return this.openPage ? this.bottomTabBar.getTabGlobalCenter('home') : this.startButton.getGlobalCenter();
  }

  playStartButtonRewardImpact(): void {
    if (this.openPage) this.bottomTabBar.bounceTab('home');
    else this.startButton.playRewardImpact();
  }

  /** The panel is empty until the treasure hunt is unlocked. */
  private requireTimedEventsPanel(purpose: string): HomeTimedEventsPanel {
    if (this.options.timedEvents.getState().active) return this.timedEventsPanel;
    throw new Error(`Treasure Hunt ${purpose} requires an unlocked timed-events panel.`);
  }

  private requireMapView(): LevelMapView {
    this.mapView ??= new LevelMapView(MENU_LEVEL);
    return this.mapView;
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
    this.spineBackground.visible = isHome;
    this.homeChromeLayer.visible = isHome;
    this.topPanel.visible = isHome || this.openPage?.keepsTopPanel === true;
    this.timedEventsPanel.visible = isHome;
    for (const page of this.pages.values()) page.visible = page === this.openPage;
    this.openPage?.open();
  }

  private applySafeArea(area: Readonly<SafeAreaRect>): void {
    const shift = shiftBelowNotch(area, TOP_ROW_Y);
    const foot = shiftAboveSystemBar(area, TAB_CAPTIONS_BOTTOM);
    this.topPanel.y = shift;
    this.sideOfferButtons.y = shift;
    this.timedEventsPanel.shiftBar(shift);
    this.spineBackground.lowerMill(shift);
    this.bottomTabBar.setFoot(foot);
    const lift = Math.max(0, foot - START_BUTTON_ROOM);
    this.startButton.y = START_BUTTON_Y - lift;
    this.levelSubtitle.y = LEVEL_TITLE_Y - lift;
    const pageArea = { ...area, height: DESIGN_HEIGHT - foot - area.y };
    for (const page of this.pages.values()) page.setSafeArea(pageArea);
  }

  private openDailyRewardsFromMarker(): void {
    this.dailyRewardsMarkerCleared = true;
    this.updateMarkers(Date.now());
    this.options.onOpenDailyRewards();
  }

  /** The offers would shine through the dimmed screen behind the dialog of the treasure hunt. */
  private setHomeOfferButtonsVisible(isVisible: boolean): void {
    this.sideOfferButtons.visible = isVisible;
  }

  private updateMarkers(now: number): void {
    const { dailyRewardsNeedsAttention, timedEvents } = this.options;
    const flags = this.markerManager.refresh({
      dailyRewardsNeedsAttention: dailyRewardsNeedsAttention && !this.dailyRewardsMarkerCleared,
      noAdsOfferNeedsAttention: this.isNoAdsOffered,
      ...readTimedEventMarkers(timedEvents.getState(), now),
    });
    this.sideOfferButtons.setMarkers(flags);
    this.bottomTabBar.setMarkerCounts({ home: flags.count('home') });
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
