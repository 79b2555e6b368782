import { Container } from 'pixi.js';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { getPicture, loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import { MENU_LEVEL } from '../../../src/game/levels/MenuLevel.ts';
import type { MainMenuScreenOptions } from '../../../src/game/screens/MainMenuScreen.ts';
import { MainMenuScreen } from '../../../src/game/screens/MainMenuScreen.ts';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import type { EnergyView } from '../../../src/game/systems/Energy.ts';
import { INACTIVE_TIMED_EVENTS_STATE } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import { EnergyGatingPopup } from '../../../src/game/ui/dialogs/EnergyGatingPopup.ts';
import { SettingsDialog } from '../../../src/game/ui/dialogs/SettingsDialog.ts';
import { FloatingFeedbackTextManager } from '../../../src/game/ui/feedback/FloatingFeedbackTextManager.ts';
import { RewardFlyoutLayer } from '../../../src/game/ui/feedback/RewardFlyoutLayer.ts';
import { loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';
import { MotionClock } from '../../../src/game/ui/motion/MotionClock.ts';
import { FULL_ENERGY, SAMPLE_HOME } from '../../SampleHome.ts';
import type { TestStage } from './TestStage.ts';
import { coverScreen, createTestStage, findNode, findTightButtons, shownTexts } from './TestStage.ts';

let stage: TestStage;
let open: Container;

const energy = (change: Partial<EnergyView>): EnergyView => ({ ...FULL_ENERGY, ...change });

/** Skeletons are not loaded here, because the home screen opens without them. */
function openHome(change: Partial<MainMenuScreenOptions> = {}, pages = {}) {
  const told = vi.fn();
  const home = new MainMenuScreen(
    {
      ...SAMPLE_HOME,
      totalCurrency: 2450.9,
      onStartRun: () => told('start'),
      onOpenEnergyPopup: () => told('energy'),
      onOpenSettings: () => told('settings'),
      onOpenProfile: () => told('profile'),
      onOpenDailyRewards: () => told('rewards'),
      onOpenNoAds: () => told('no ads'),
      timedEvents: { getState: () => INACTIVE_TIMED_EVENTS_STATE, onClaimMilestone: told, showDialog: told },
      leaderboard: { getMainLeaderboard: told },
      onShowLockedFeatureFeedback: told,
      ...change,
    },
    pages,
  );
  open = stage.app.stage.addChild(home);
  return { home, told };
}

const node = (label: string) => findNode(open, label);
const text = (words: string) => {
  const shown = shownTexts(open).find((candidate) => candidate.text === words);
  if (!shown) throw new Error(`Nothing reads "${words}".`);
  return shown;
};

beforeAll(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  stage = await createTestStage();
  await Promise.all([loadPictures(), loadLayouts()]);
});

afterEach(() => {
  vi.useRealTimers();
  if (open.destroyed) return;
  stage.app.render();
  expect(findTightButtons(open)).toEqual([]);
  open.destroy({ children: true });
});

it('reports every tap, and says why something is still shut', () => {
  const { home, told } = openHome({ currentLevelUnlocked: 9, dailyRewardsNeedsAttention: true });
  text('Level 12');
  const rewardsDot = findNode(node('main-menu-side-offer-rewards'), 'game-marker-badge');
  expect(rewardsDot.visible).toBe(true);
  const buttons = ['main-menu-start-button', 'settings-icon', 'player-avatar'].map(node);
  for (const button of [...buttons, text('Rewards'), text('No Ads')]) stage.tap(button);
  expect(rewardsDot.visible, 'the player has seen them now').toBe(false);
  for (const tab of ['Packs', 'Team', 'Rank', 'Home']) stage.tap(text(tab));
  // The energy popup stays closed while energy is full.
  stage.tap(node('energy-bg'));
  const said = ['Packs coming soon', 'Team coming soon', 'Unlocks at level 10'];
  expect(told.mock.calls.map(([what]) => what)).toEqual(['start', 'settings', 'profile', 'rewards', 'no ads', ...said]);

  // The selected tab is the last child, above the others.
  const homeTab = open.getChildrenByLabel('hud-tab-button', true).at(-1);
  const homeDot = findNode(homeTab ?? open, 'game-marker-badge');
  expect(homeDot.visible).toBe(true);
  home.refreshOffers(true);
  expect(homeDot.visible).toBe(false);
  expect(() => text('No Ads')).toThrow();
});

it('shows the energy and the time to the next one', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: 0 });
  const { home, told } = openHome({ energy: energy({ count: 2, nextRegenAt: 61_000 }) });
  text('2450');
  text('2/5');
  stage.tap(text('1:01'));
  expect(told).toHaveBeenCalledExactlyOnceWith('energy');

  home.setEnergyView(energy({ count: 0, infiniteEndsAt: 5_400_000 }));
  text('90:00');
  expect(node('home-energy-infinity-icon').visible).toBe(true);
  expect(() => text('0/5')).toThrow();
  vi.setSystemTime(5_400_000);
  home.update(0.1);
  text('0/5');
  text('--:--');
});

it('has no place for a tutorial under the profile, nor for the treasure hunt before it is unlocked', () => {
  let isProfileOpen = false;
  const { home } = openHome({ isProfileOpen: () => isProfileOpen });
  expect(home.canShowHomeTutorial()).toBe(true);
  isProfileOpen = true;
  expect(home.canShowHomeTutorial()).toBe(false);
  expect(() => home.claimTreasureHuntHomeReward('treasure-hunt-gnome', 0)).toThrow('requires an unlocked');
});

it('hands over to the run once, when its picture has closed, and leaves nothing behind that moves', () => {
  const { home, told } = openHome();
  stage.press(node('main-menu-start-button'));
  stage.release(node('main-menu-start-button'));
  const onHandoff = vi.fn(() => home.destroy());
  expect(home.startRunTransition(MENU_LEVEL, onHandoff)).toBe(true);
  expect(home.startRunTransition(MENU_LEVEL, onHandoff)).toBe(false);
  home.update(0.16);
  expect(node('main-menu-chrome').alpha).toBeCloseTo(0.5);
  stage.tap(node('main-menu-start-button'));
  expect(told).toHaveBeenCalledTimes(1);
  home.update(0.3);
  const camera = { cameraOffsetY: 110, cameraZoom: 1.22 };
  expect(onHandoff.mock.calls).toEqual([
    [{ ...camera, keepEntranceAligned: true, durationSeconds: 1.02, carriedEntrance: null }],
  ]);
  stage.clock.update(0.1);
});

it('keeps clear of a notch and a system bar', () => {
  openHome();
  coverScreen({ top: 59, bottom: 48 });
  for (const label of ['player-avatar', 'settings-icon']) expect(node(label).getBounds().y).toBeGreaterThan(59);
  const tabCaption = text('Shop').getBounds();
  expect(tabCaption.bottom).toBeLessThan(844 - 48);
  expect(node('main-menu-start-button').getBounds().bottom).toBeLessThan(
    node('main-menu-bottom-tab-bar').getBounds().y,
  );
  coverScreen({ top: 0, bottom: 0 });
});

it('opens the page of a tab, to which rewards fly from then on', () => {
  const balance = { setCurrency: vi.fn(), playCurrencyRewardImpact: vi.fn() };
  const page = Object.assign(new Container(), { open: vi.fn(), tick: vi.fn(), setSafeArea: vi.fn(), balance });
  const { home } = openHome({}, { shop: () => page });
  home.playCurrencyRewardImpact();
  expect(page.visible).toBe(false);
  stage.tap(text('Shop'));
  home.playCurrencyRewardImpact();
  home.setCurrency(7);
  expect([page.visible, node('home-top-panel').visible]).toEqual([true, false]);
  expect(page.open).toHaveBeenCalledOnce();
  expect(balance.playCurrencyRewardImpact).toHaveBeenCalledOnce();
  expect(balance.setCurrency).toHaveBeenCalledExactlyOnceWith(7);
  stage.tap(text('Home'));
  text('7');
  stage.tap(text('Shop'));
  home.startRunTransition(MENU_LEVEL, () => {});
  expect(page.visible, 'a run opens out of the home tab').toBe(false);
});

it('refills energy where that helps, and else tells why not', async () => {
  const state = { energy: energy({ count: 1, nextRegenAt: Date.now() + 61_000 }), hasAd: true };
  const isAdRewardAvailable = vi.fn(async () => state.hasAd);
  const told = vi.fn();
  const onPurchaseRefill = vi.fn((): boolean | Promise<boolean> => {
    told('refill');
    return false;
  });
  const popup = new EnergyGatingPopup({
    getEnergyView: () => state.energy,
    hasNoAds: () => false,
    getAdRewardButtonLabel: () => 'Watch AD',
    isAdRewardAvailable,
    onPurchaseRefill,
    onAdReward: async () => {
      told('ad');
      return false;
    },
    onRefused: told,
  });
  open = stage.app.stage.addChild(popup);
  const tapBoth = async () => {
    told.mockClear();
    isAdRewardAvailable.mockClear();
    popup.show();
    await new Promise((resolve) => setTimeout(resolve));
    popup.update();
    stage.tap(node('green-button'));
    stage.tap(node('blue-button'));
    popup.hide();
    return told.mock.calls.flat();
  };
  expect(await tapBoth()).toEqual(['refill', 'ad']);
  state.hasAd = false;
  expect(await tapBoth()).toEqual(['refill', 'There is no ad right now']);
  state.energy = energy({ count: 1, adsRemainingToday: 0 });
  expect(await tapBoth()).toEqual(['refill', 'No more ads today']);
  expect(isAdRewardAvailable).not.toHaveBeenCalled();
  state.energy = energy({ count: 0, infiniteEndsAt: Date.now() + 60_000 });
  expect(await tapBoth()).toEqual(Array(2).fill('Your energy is endless right now'));
  state.energy = FULL_ENERGY;
  expect(await tapBoth()).toEqual(Array(2).fill('Your hearts are full'));

  state.energy = energy({ count: 1 });
  let answer = (_isBought: boolean): void => {};
  onPurchaseRefill.mockImplementation(() => new Promise<boolean>((resolve) => (answer = resolve)));
  onPurchaseRefill.mockClear();
  popup.show();
  for (const _tap of [1, 2]) stage.tap(node('green-button'));
  expect(onPurchaseRefill).toHaveBeenCalledOnce();
  answer(true);
  await new Promise((resolve) => setTimeout(resolve));
  expect(popup.visible).toBe(false);
});

it('switches sounds, music and vibration, and closes only where it should', () => {
  const told = vi.fn();
  const dialog = new SettingsDialog({
    sfxEnabled: true,
    musicEnabled: false,
    hapticsEnabled: true,
    clientVersion: '0.1.4',
    userId: 'a3f0c4e2-99aa-4b1c-8d77-0f12ab34cd56',
    firebaseAuth: NO_SERVICES.signIn,
    onSfxChange: (isOn) => told('sfx', isOn),
    onMusicChange: (isOn) => told('music', isOn),
    onHapticsChange: (isOn) => told('haptics', isOn),
    onSupport: () => told('support'),
    onClose: () => told('close'),
  });
  open = stage.app.stage.addChild(dialog);
  text('v 0.1.4');
  text('a3f0c4e2-99a...ab34cd56');
  text('NOT CONFIGURED');
  dialog.setUserId('  ');
  text('Unavailable');
  for (const toggle of ['sound-switch', 'music-switch', 'vibration-switch']) stage.tap(node(toggle));
  stage.tap(node('support-button'));
  stage.tap(node('game-version'));
  stage.tap(node('close-icon'));
  expect(told.mock.calls).toEqual([['sfx', false], ['music', true], ['haptics', false], ['support'], ['close']]);
});

it('refreshes a repeated message, puts others above it, and forgets those whose place is gone', () => {
  open = new Container();
  const clock = new MotionClock(open);
  stage.app.stage.addChild(open);
  const messages = new FloatingFeedbackTextManager({ container: open });
  messages.showFloatingText('Locked', { x: 100, y: 300 });
  clock.update(0.6);
  messages.showFloatingText(' Locked ', { x: 103, y: 300 });
  clock.update(0.6);
  expect(messages.activeCount).toBe(1);
  messages.showFloatingText('Packs coming soon', { x: 100, y: 300 });
  messages.showFloatingText('First line\nSecond line', { x: 100, y: 300 });
  expect(open.children.map(({ y }) => y)).toEqual([expect.any(Number), 272, 235]);
  open.destroy({ children: true });
  clock.update(0.05);
  expect(messages.activeCount).toBe(0);
});

it('flies each icon to its target once', () => {
  open = stage.app.stage.addChild(new Container());
  const layer = new RewardFlyoutLayer();
  const onArrive = vi.fn();
  const places = { sourceGlobal: { x: 195, y: 560 }, targetGlobal: { x: 60, y: 60 } };
  const request = { ...places, texture: getPicture('coin_currency'), count: 3.9, onArrive };
  expect(layer.spawnTextureFlyoutsFromGlobal(request)).toBe(0);
  open.addChild(layer.root);
  expect(layer.spawnTextureFlyoutsFromGlobal(request)).toBe(3);
  // Burst and hovering take 360 ms and the flight 719 ms. The last icon starts 90 ms late.
  layer.update(1070);
  expect(onArrive).toHaveBeenCalledTimes(0);
  layer.update(200);
  expect(onArrive).toHaveBeenCalledTimes(3);
  expect(layer.hasActiveFlyouts()).toBe(true);
  layer.update(320);
  expect(layer.hasActiveFlyouts()).toBe(false);
  expect(layer.root.children).toEqual([]);

  layer.spawnTextureFlyoutsFromGlobal(request);
  layer.update(1200);
  const landed = onArrive.mock.calls.length;
  layer.destroy();
  expect(layer.hasActiveFlyouts()).toBe(false);
  expect(onArrive).toHaveBeenCalledTimes(landed);
  expect(open.children).toEqual([]);
});
