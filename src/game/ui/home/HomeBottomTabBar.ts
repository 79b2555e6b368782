/*
 * Builds the row of home tabs, keeps track of the selected one and reports taps to the owner
 * through callbacks. `createHomeTabButtons` decides once, from the unlocked level, which tabs are
 * open, and the bar keeps that result for its lifetime. Taps and calls from code both go through
 * `selectTab`, which either moves the highlight or passes on the message of a locked tab. `layout`
 * sets the widths and horizontal positions, `setFoot` the height on the screen.
 */
import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { featureUnlockMessage, getFeatureUnlockLevel } from '../../systems/PreLevelFeatureUnlocks.ts';
import { playClick } from '../widgets/ButtonPress.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import { HOME_TAB_BAR_HEIGHT, HOME_TAB_CONTENT_SCALE, HOME_TAB_COUNT, HOME_TAB_GAP } from './HomeTabLayout.ts';
import { HudTabButton } from './HudTabButton.ts';

export type HomeTabId = 'shop' | 'packs' | 'home' | 'team' | 'rank';

interface TabDefinition {
  id: HomeTabId;
  label: string;
  icon: PictureName;
  /** The tab opens at the unlock level of this feature, or never if the feature has none. */
  lockedFeature?: string;
}

/**
 * The order here is the order on screen. `layout` divides the width by `HOME_TAB_COUNT`, which
 * therefore has to match the number of entries, or the row would not end at the right edge.
 */
const TABS: readonly TabDefinition[] = [
  { id: 'shop', label: 'Shop', icon: 'bottom_tab_shop_icon' },
  { id: 'packs', label: 'Packs', icon: 'bottom_tab_packs_icon', lockedFeature: 'packs' },
  { id: 'home', label: 'Home', icon: 'bottom_tab_home_icon' },
  { id: 'team', label: 'Team', icon: 'bottom_tab_team_icon', lockedFeature: 'team' },
  { id: 'rank', label: 'Rank', icon: 'bottom_tab_rank_icon', lockedFeature: 'leaderboard' },
];

export type HomeTabMarkerCounts = Partial<Record<HomeTabId, number>>;

export interface HomeTab {
  readonly id: HomeTabId;
  readonly enabled: boolean;
  /** Message for a tap on the locked tab. */
  readonly lockedMessage?: string;
  readonly button: HudTabButton;
}

/** Creates the tabs in the order of the bar. */
export function createHomeTabButtons(unlockedLevel: number, markerCounts: HomeTabMarkerCounts = {}): HomeTab[] {
  if (!(Number.isSafeInteger(unlockedLevel) && unlockedLevel >= 1)) {
    throw new Error('Home bottom tab bar requires a positive safe integer unlocked level.');
  }
  return TABS.map(({ id, label, icon, lockedFeature }) => {
    // A tab without `lockedFeature` gets level 1 and is open at each level that passes the check
    // above. A feature without an unlock level gives null, which keeps its tab locked at any
    // level.
    const unlockLevel = lockedFeature ? getFeatureUnlockLevel(lockedFeature) : 1;
    const enabled = unlockLevel !== null && unlockedLevel >= unlockLevel;
    const button = new HudTabButton({
      activeTexture: getPicture('bottom_tab_active'),
      inactiveTexture: getPicture('bottom_tab_inactive'),
      iconTexture: getPicture(enabled ? icon : 'lock'),
      notificationTexture: getPicture('notification_badge'),
      badgeCount: markerCounts[id],
      contentScale: HOME_TAB_CONTENT_SCALE,
      label,
      enabled,
    });
    return {
      id,
      enabled,
      button,
      ...(lockedFeature && !enabled && { lockedMessage: featureUnlockMessage(lockedFeature) }),
    };
  });
}

export interface HomeBottomTabBarOptions {
  currentLevelUnlocked: number;
  markerCounts?: HomeTabMarkerCounts;
  onTabSelected: (id: HomeTabId) => void;
  onLockedTabPressed: (id: HomeTabId, message: string, button: HudTabButton) => void;
}

/** The row of tabs at the bottom of the home screen. */
export class HomeBottomTabBar extends Container {
  readonly heightPixels = HOME_TAB_BAR_HEIGHT;
  private selectedTab: HomeTabId = 'home';
  private readonly tabs: readonly HomeTab[];

  constructor(private readonly options: HomeBottomTabBarOptions) {
    // Neighbouring tabs overlap, and `sortableChildren` lets the `zIndex` of the buttons decide
    // which one lies on top.
    super({ label: 'main-menu-bottom-tab-bar', sortableChildren: true });
    this.tabs = createHomeTabButtons(options.currentLevelUnlocked, options.markerCounts);
    for (const { id, button } of this.tabs) {
      button.on('pointertap', () => {
        // The click belongs to the tap and is heard on locked tabs too. Calls of `selectTab` from
        // code stay silent.
        playClick();
        this.selectTab(id);
      });
      this.addChild(button);
    }
    // The home tab has no `lockedFeature`, so this selection cannot be refused. It does not
    // notify, because the owner's callback would otherwise run before the constructor has returned
    // the bar.
    this.selectTab('home', false);
    this.layout(DESIGN_WIDTH);
  }

  get activeTab(): HomeTabId {
    return this.selectedTab;
  }

  /** Spreads the tabs over the width. Neighbours overlap a little. */
  layout(width: number): void {
    // The overlaps are added to the width before it is divided, so that the last tab ends exactly
    // at `width`. For example, 5 tabs with a gap of 10 on a width of 1080 are 224 wide and start
    // 214 apart: the last one begins at 856 and ends at 1080.
    const tabWidth = (width + HOME_TAB_GAP * (HOME_TAB_COUNT - 1)) / HOME_TAB_COUNT;
    for (const [index, { button }] of this.tabs.entries()) {
      button.applyLayout(tabWidth, HOME_TAB_BAR_HEIGHT);
      button.x = index * (tabWidth - HOME_TAB_GAP);
    }
  }

  /** Has the same effect as a tap on the tab. Without `notify`, only the highlight moves. */
  selectTab(id: HomeTabId, notify = true): void {
    const tab = this.findTab(id);
    if (!tab.enabled) {
      if (tab.lockedMessage) this.options.onLockedTabPressed(id, tab.lockedMessage, tab.button);
      return;
    }
    // The new tab is stored before the callback runs, so `activeTab` is already up to date there.
    // Selecting the current tab again also notifies, which lets a page react to each tap on its
    // tab.
    this.selectedTab = id;
    for (const { id: other, button } of this.tabs) button.setSelected(other === id);
    if (notify) this.options.onTabSelected(id);
  }

  getTabGlobalCenter(id: HomeTabId): PointData {
    return getGlobalCenter(this.findTab(id).button);
  }

  bounceTab(id: HomeTabId): void {
    this.findTab(id).button.bounce();
  }

  setMarkerCounts(counts: HomeTabMarkerCounts): void {
    // The counts replace the earlier ones and are not merged with them: a tab that is missing from
    // `counts` loses its badge.
    for (const { id, button } of this.tabs) button.setBadgeCount(counts[id] ?? 0);
  }

  /** Raises the bar above the system bar, and extends the tabs down to the edge of the screen. */
  setFoot(height: number): void {
    // The constructor does not set `y`, so the bar stays at the top of its parent until this is
    // called, also when the height is 0.
    this.y = DESIGN_HEIGHT - HOME_TAB_BAR_HEIGHT - height;
    for (const { button } of this.tabs) button.setFoot(height);
  }

  private findTab(id: HomeTabId): HomeTab {
    const tab = this.tabs.find((known) => known.id === id);
    if (!tab) throw new Error(`Unknown home tab "${id}".`);
    return tab;
  }
}
