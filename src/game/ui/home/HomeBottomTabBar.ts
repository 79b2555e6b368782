import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { featureUnlockMessage, getFeatureUnlockLevel } from '../../systems/PreLevelFeatureUnlocks.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import { HOME_TAB_BAR_HEIGHT, HOME_TAB_GAP, HOME_TAB_WIDTH } from './HomeTabLayout.ts';
import { HudTabButton } from './HudTabButton.ts';

export type HomeTabId = 'shop' | 'packs' | 'home' | 'team' | 'rank';

interface TabDefinition {
  id: HomeTabId;
  label: string;
  /** Not needed for tabs without a page, which show a padlock. */
  icon?: PictureName;
  /** The tab opens at the unlock level of this feature. */
  feature?: string;
}

const TABS: readonly TabDefinition[] = [
  { id: 'shop', label: 'Shop', icon: 'bottom_tab_shop_icon' },
  { id: 'packs', label: 'Packs' },
  { id: 'home', label: 'Home', icon: 'bottom_tab_home_icon' },
  { id: 'team', label: 'Team' },
  { id: 'rank', label: 'Rank', icon: 'bottom_tab_rank_icon', feature: 'leaderboard' },
];

export interface HomeTab {
  id: HomeTabId;
  button: HudTabButton;
  /** Message for a tap on the locked tab; null if the tab is open. */
  lockedMessage: string | null;
}

/** Creates the tabs in the order of the bar. A tab is open if its page exists and the player has reached its level. */
function createHomeTabButtons(
  { currentLevelUnlocked: unlockedLevel, pages }: HomeBottomTabBarOptions,
  onTap: (id: HomeTabId) => void,
): HomeTab[] {
  return TABS.map(({ id, label, icon = 'lock', feature }) => {
    const isReached = !feature || unlockedLevel >= (getFeatureUnlockLevel(feature) ?? 1);
    const comingMessage = pages.has(id) ? null : `${label} coming soon`;
    const lockedMessage = feature && !isReached ? featureUnlockMessage(feature) : comingMessage;
    const isLocked = lockedMessage !== null;
    const texture = getPicture(isLocked ? 'lock' : icon);
    return {
      id,
      lockedMessage,
      button: new HudTabButton({ label, iconTexture: texture, isLocked, onTap: () => onTap(id) }),
    };
  });
}

export interface HomeBottomTabBarOptions {
  currentLevelUnlocked: number;
  /** Tabs that have a page. */
  pages: ReadonlySet<HomeTabId>;
  onTabSelected: (id: HomeTabId) => void;
  onLockedTabPressed: (message: string) => void;
}

/** The row of tabs at the bottom of the home screen. */
export class HomeBottomTabBar extends Container {
  private readonly tabs: readonly HomeTab[];

  constructor(private readonly options: HomeBottomTabBarOptions) {
    super({ label: 'main-menu-bottom-tab-bar', sortableChildren: true });
    this.tabs = createHomeTabButtons(options, (id) => this.selectTab(id));
    for (const [index, { button }] of this.tabs.entries()) {
      button.x = index * (HOME_TAB_WIDTH - HOME_TAB_GAP);
      this.addChild(button);
    }
    this.highlight('home');
  }

  /** Has the same effect as a tap on the tab. */
  selectTab(id: HomeTabId): void {
    const { lockedMessage } = this.findTab(id);
    if (lockedMessage !== null) {
      this.options.onLockedTabPressed(lockedMessage);
      return;
    }
    this.highlight(id);
    this.options.onTabSelected(id);
  }

  getTabGlobalCenter(id: HomeTabId): PointData {
    return getGlobalCenter(this.findTab(id).button);
  }

  bounceTab(id: HomeTabId): void {
    this.findTab(id).button.bounce();
  }

  setMarkerCounts(counts: Partial<Record<HomeTabId, number>>): void {
    for (const { id, button } of this.tabs) button.setBadgeCount(counts[id] ?? 0);
  }

  /** Raises the bar above the system bar, and extends the tabs down to the edge of the screen. */
  setFoot(height: number): void {
    this.y = DESIGN_HEIGHT - HOME_TAB_BAR_HEIGHT - height;
    for (const { button } of this.tabs) button.setFoot(height);
  }

  private findTab(id: HomeTabId): HomeTab {
    const tab = this.tabs.find((known) => known.id === id);
    if (!tab) throw new Error(`Unknown home tab "${id}".`);
    return tab;
  }

  private highlight(selected: HomeTabId): void {
    for (const { id, button } of this.tabs) button.setSelected(id === selected);
  }
}
