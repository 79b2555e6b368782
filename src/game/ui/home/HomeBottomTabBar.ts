import { Container } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { featureUnlockMessage, getFeatureUnlockLevel } from '../../systems/PreLevelFeatureUnlocks.ts';
import { requireFound } from '../layout/NodeLookup.ts';
import type { UiTextureKey } from '../widgets/UiTextures.ts';
import { requireUiTexture } from '../widgets/UiTextures.ts';
import { HOME_TAB_GAP, HOME_TAB_WIDTH } from './HomeTabLayout.ts';
import { HudTabButton } from './HudTabButton.ts';

export type HomeTabId = 'shop' | 'packs' | 'home' | 'team' | 'rank';

interface TabDefinition {
  id: HomeTabId;
  label: string;
  icon: UiTextureKey;
  /** Opens at this feature's level. */
  feature?: string;
}

const TABS: readonly TabDefinition[] = [
  { id: 'shop', label: 'Shop', icon: 'bottom_tab_shop_icon' },
  { id: 'packs', label: 'Packs', icon: 'bottom_tab_packs_icon' },
  { id: 'home', label: 'Home', icon: 'bottom_tab_home_icon' },
  { id: 'team', label: 'Team', icon: 'bottom_tab_team_icon' },
  { id: 'rank', label: 'Rank', icon: 'bottom_tab_rank_icon', feature: 'leaderboard' },
];

export interface HomeTab {
  id: HomeTabId;
  button: HudTabButton;
  /** What a tap tells the player while the tab is locked. */
  lockedMessage: string | null;
}

/** In the order of the bar. A tab is open once its page exists and the player has reached its level. */
function createHomeTabButtons(unlockedLevel: number, pages: ReadonlySet<HomeTabId>): HomeTab[] {
  return TABS.map(({ id, label, icon, feature }) => {
    const isReached = !feature || unlockedLevel >= (getFeatureUnlockLevel(feature) ?? 1);
    const comingMessage = pages.has(id) ? null : `${label} coming soon`;
    const lockedMessage = feature && !isReached ? featureUnlockMessage(feature) : comingMessage;
    const isLocked = lockedMessage !== null;
    const texture = requireUiTexture(isLocked ? 'tab_lock_icon' : icon);
    return { id, lockedMessage, button: new HudTabButton({ caption: label, icon: texture, isLocked }) };
  });
}

export interface HomeBottomTabBarOptions {
  currentLevelUnlocked: number;
  /** The tabs that lead somewhere. */
  pages: ReadonlySet<HomeTabId>;
  onTabSelected: (id: HomeTabId) => void;
  onLockedTabPressed: (message: string, button: Container) => void;
}

/** The row of tabs at the foot of the home screen. It begins on "home". */
export class HomeBottomTabBar extends Container {
  private readonly tabs: readonly HomeTab[];

  constructor(private readonly options: HomeBottomTabBarOptions) {
    super({ label: 'main-menu-bottom-tab-bar', sortableChildren: true });
    this.tabs = createHomeTabButtons(options.currentLevelUnlocked, options.pages);
    for (const [index, { id, button }] of this.tabs.entries()) {
      button.x = index * (HOME_TAB_WIDTH - HOME_TAB_GAP);
      button.on('pointertap', () => {
        audioManager.play('button-click');
        this.selectTab(id);
      });
      this.addChild(button);
    }
    this.highlight('home');
  }

  /** As if the player had tapped it. */
  selectTab(id: HomeTabId): void {
    const { button, lockedMessage } = requireFound(
      this.tabs.find((tab) => tab.id === id),
      `Unknown home tab "${id}".`,
    );
    if (lockedMessage !== null) {
      this.options.onLockedTabPressed(lockedMessage, button);
      return;
    }
    this.highlight(id);
    this.options.onTabSelected(id);
  }

  setMarkerCounts(counts: Partial<Record<HomeTabId, number>>): void {
    for (const { id, button } of this.tabs) button.setBadgeCount(counts[id] ?? 0);
  }

  private highlight(selected: HomeTabId): void {
    for (const { id, button } of this.tabs) button.setSelected(id === selected);
  }
}
