/*
 * Puts the daily rewards, the treasure hunt, the leaderboard and the profile editor on a test
 * stage, and judges them by the texts they show and the callbacks they make. A test hands its view
 * to `show`, which adds it to the stage and remembers it in `open`; `tap` and `texts` then search
 * inside that view. Tests advance the clock themselves, so a waiting state can be held and
 * examined. Pictures and layouts are loaded once beforehand. After each test, the view left in
 * `open` is checked for tight buttons and destroyed.
 */
import type { Container } from 'pixi.js';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { rectCenter } from '../../../src/game/core/Geometry.ts';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import type { DailyRewardState } from '../../../src/game/systems/dailyRewards/DailyLoginRewards.ts';
import type { LeaderboardEntry, LeaderboardView } from '../../../src/game/systems/LeaderboardSource.ts';
import { createDefaultSaveData, DEFAULT_PROFILE } from '../../../src/game/systems/SaveData.ts';
import { TimedEventService } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import { DailyRewardsDialog } from '../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts';
import { createDailyRewardVisual } from '../../../src/game/ui/dailyRewards/DailyRewardVisual.ts';
import { HomeTimedEventsPanel } from '../../../src/game/ui/HomeTimedEventsPanel.ts';
import { loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';
import { LeaderboardPage } from '../../../src/game/ui/leaderboard/LeaderboardPage.ts';
import { EditProfileDialog } from '../../../src/game/ui/profile/EditProfileDialog.ts';
import { SAMPLE_HUNT } from '../../SampleHunt.ts';
import type { TestStage } from './TestStage.ts';
import { createTestStage, findNode, findTightButtons, shownTexts } from './TestStage.ts';

let stage: TestStage;
let open: Container;

const show = <Shown extends Container>(shown: Shown): Shown => {
  open = stage.app.stage.addChild(shown);
  return shown;
};
const tap = (label: string) => stage.tap(findNode(open, label));
const texts = () => shownTexts(open).map(({ text }) => text);

beforeAll(async () => {
  // Skeletons are not loaded here, which causes warnings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  stage = await createTestStage();
  await Promise.all([loadPictures(), loadLayouts()]);
});

afterEach(() => {
  // A view that was destroyed during the test has no buttons left to measure. Others are rendered
  // first, so that their bounds are current.
  if (open.destroyed) return;
  stage.app.render();
  expect(findTightButtons(open)).toEqual([]);
  open.destroy({ children: true });
});

it('opens only the present that is due, takes one tap for it, and tells when the others open', () => {
  const told = vi.fn();
  const dialog = show(
    new DailyRewardsDialog({
      onClaim: (day) => told('claim', day),
      onRefresh: () => told('refresh'),
      onClose: () => told('close'),
    }),
  );
  // Hands the dialog a new state: days up to `claimed` are claimed, `currentDay` is due and the
  // rest are locked. Amounts are 111 per day, so 222 belongs to day 2. The default wait of
  // 7,530,000 ms is 2 h 5 min 30 s and reads '2h 5m'.
  const answer = (claimed: number, currentDay: number | null, nextDateInMs = 7_530_000) => {
    const rewards = [1, 2, 3, 4, 5, 6, 7].map((day): DailyRewardState => {
      const status = day <= claimed ? 'claimed' : day === currentDay ? 'current' : 'locked';
      return { day, status, reward: { type: 'coins', amount: day * 111 } };
    });
    dialog.setRewards(rewards, { nextDay: claimed + 1, nextDateInMs });
    stage.clock.update(0.1);
  };
  // No rewards have arrived yet, so this tap must claim nothing: the expected calls at the end
  // hold a single claim.
  tap('day-2');
  answer(1, 2);
  // Day 1 is claimed already, the second tap on day 2 comes while its claim is under way, and day
  // 3 is locked. One of the four taps may claim.
  for (const card of ['day-1', 'day-2', 'day-2', 'day-3']) tap(card);
  expect(texts()).toContain('Day 2 comes first');
  stage.clock.update(1);
  // Kept for later: the next answer leaves day 1 as it was, so its reward must not be rebuilt.
  const firstReward = findNode(findNode(open, 'day-1'), 'dynamic-reward-visual-root');
  const present = findNode(findNode(open, 'day-2'), 'reward-box');
  expect([present.rotation, texts().includes('Opening')], 'while the answer is on its way').toEqual([0, true]);
  answer(2, null);
  expect(texts()).toEqual(expect.arrayContaining(['111', '222', '2h 5m']));
  expect(texts()).not.toContain('333');
  expect(firstReward.destroyed, 'a reward that looks as before').toBe(false);
  tap('day-3');
  expect(texts()).toContain('Opens in 2h 5m');
  // With no time left the dialog asks for a refresh by itself. The retry button below adds the
  // second one in the expected calls.
  answer(2, null, 0);

  dialog.setError('Rewards unavailable');
  expect(texts()).toContain('Rewards unavailable');
  expect(texts()).not.toContain('111');
  tap('retry-button');
  tap('close-button');
  expect(told.mock.calls).toEqual([['claim', 2], ['refresh'], ['refresh'], ['close']]);
});

it('refuses a daily reward of more boosters than its card can show', () => {
  const boosters = Array.from({ length: 5 }, () => ({ boosterId: 'freeze', amount: 1 }) as const);
  expect(() => createDailyRewardVisual({ type: 'inGameBoosterBundle', boosters }, 100)).toThrow('more icons');
});

it('shows how the hunt stands, on the bar and on its page, and offers what is ready', () => {
  // Shared with the service, which replaces it through `setSaveData`. The test lowers the unlocked
  // level in it near the end.
  let save = { ...createDefaultSaveData(), currentLevelUnlocked: 9 };
  const hunt = new TimedEventService({
    config: SAMPLE_HUNT,
    // Time stands still for the hunt, so '3d 0h' holds while the stage clock moves on.
    now: () => 0,
    getSaveData: () => save,
    setSaveData: (next) => {
      save = next;
    },
  });
  // Finds in one level differ by their slot, so slots 0, 1 and 2 count as three.
  const collect = (slotIndex: number) => hunt.registerCollect({ spawnableId: 'gnome', levelId: 'level-9', slotIndex });
  const getState = () => hunt.getState();
  const told = vi.fn();

  const panel = show(
    new HomeTimedEventsPanel({
      getState,
      onClaimMilestone: (eventId, milestoneIndex) => {
        told('claim', milestoneIndex);
        return hunt.claimMilestone(eventId, milestoneIndex) !== null;
      },
      // Bypasses `show`, so `open` remains the panel until the test switches to the dialog.
      showDialog: (dialog) => void stage.app.stage.addChild(dialog),
      onDialogVisibilityChanged: (isVisible) => told(isVisible ? 'open' : 'close'),
    }),
  );
  collect(0);
  panel.update(0.1);
  expect(texts()).toEqual(expect.arrayContaining(['1/3', '3d 0h', 'x1']));
  expect(() => panel.showTreasureHuntTutorial({ message: ' ', onComplete: () => {} })).toThrow('non-empty');
  // The tap on the bar ends the tutorial and then opens the page: 'learned' precedes 'open' in the
  // expected calls.
  panel.showTreasureHuntTutorial({ message: 'Look!', onComplete: () => told('learned') });
  tap('treasure-hunt-event');
  expect(texts()).not.toContain('Look!');
  // `tap` and `texts` have to search the dialog for a while. The panel is put back at the end, so
  // that `afterEach` checks and destroys it instead of the dialog, which is gone by then.
  const bar = open;
  open = findNode(stage.app.stage, 'treasure-hunt');
  stage.clock.update(0.5);
  expect(texts()).toContain('Current Objective: 1/3');
  // At 1 of 3 nothing is ready, so this tap must not claim. After two more finds the same tap
  // does.
  tap('event-progress');
  collect(1);
  collect(2);
  stage.clock.update(0.1);
  tap('event-progress');
  expect(panel.claimHomeBarMilestoneById('treasure-hunt-gnome', 0)).toBe(false);
  // Makes 3, 6 and 10 finds in levels 20, 21 and 22. The claims go straight to the service, so
  // `told` does not record them.
  for (const [index, count] of [3, 6, 10].entries()) {
    const find = { spawnableId: 'gnome', levelId: `level-${20 + index}`, slotCountOverride: count };
    for (let slotIndex = 0; slotIndex < count; slotIndex++) hunt.registerCollect({ ...find, slotIndex });
    hunt.claimMilestone('treasure-hunt-gnome', index);
  }
  stage.clock.update(0.1);
  expect(texts()).toEqual(expect.arrayContaining(['All found!', 'Next hunt in 3d 0h']));
  expect(texts().join()).not.toContain('/10');
  // Going back from level 9 to 7 takes the hunt away, and the open page must close and destroy
  // itself on the next update.
  save = { ...save, currentLevelUnlocked: 7 };
  stage.clock.update(0.1);
  expect(told.mock.calls.flat()).toEqual(['learned', 'open', 'claim', 0, 'close']);
  expect(open.destroyed).toBe(true);
  open = bar;
});

it('lists the ranks of the chosen period, and says why there are none', async () => {
  // Passed levels fall with the rank: rank 4 has 100 - 4 = 96, which reads 'Level 96' for all time
  // and '+96' for the week.
  const entry = (rank: number): LeaderboardEntry => ({
    rank,
    playerId: `player-${rank}`,
    displayName: `Farmer ${rank}`,
    avatar: { backgroundColor: 0, faceColor: 0, accentColor: 0, profileAvatarId: 'avatar-icon-2' },
    levelsPassed: 100 - rank,
    updatedAtMs: 0,
    isCurrentPlayer: rank === 9,
  });
  const entries = Array.from({ length: 30 }, (_, index) => entry(index + 1));
  const board = (change: Partial<LeaderboardView> = {}) =>
    ({ entries, currentPlayer: entry(9), endsAtMs: null, ...change }) as LeaderboardView;
  // Holds one function per request, in the order of asking, so that the test decides when each is
  // answered. A null makes the request fail.
  const answers: ((view: LeaderboardView | null) => void)[] = [];
  const ask = vi.fn(
    () =>
      new Promise<LeaderboardView>((resolve, reject) => {
        answers.push((view) => (view ? resolve(view) : reject(new Error('nobody'))));
      }),
  );
  const page = show(new LeaderboardPage({ leaderboard: { getMainLeaderboard: ask } }));
  const answer = async (index: number, view: LeaderboardView | null) => {
    answers[index]?.(view);
    // The timer fires after the pending promise callbacks, so the page has received the answer
    // before it is ticked.
    await new Promise((resolve) => setTimeout(resolve));
    page.tick(0, 0.1);
    return texts();
  };

  expect(texts()).toContain('Tap a period');
  page.open();
  page.open();
  expect(texts()).toContain('Loading ranks...');
  expect(await answer(0, null)).toContain('Ranks unavailable');
  tap('retry-button');
  tap('tab-total');
  // Answers the weekly request after the total tab was chosen. The page must ignore it and keep
  // waiting for the answer with index 2.
  expect(await answer(1, board({ endsAtMs: 90_061_000 }))).toContain('Loading ranks...');
  expect(await answer(2, board())).toEqual(
    expect.arrayContaining(['All time', 'Farmer 1', 'Farmer 3', 'Farmer 4', 'Level 96']),
  );
  expect(texts().filter((text) => text === 'Farmer 9')).toHaveLength(1);

  tap('tab-weekly');
  // 90,061,000 ms is 1 day, 1 hour, 1 minute and 1 second, of which the two largest units are
  // shown.
  expect(await answer(3, board({ endsAtMs: 90_061_000, currentPlayer: null }))).toEqual(
    expect.arrayContaining(['Resets 1d 1h', '+96', 'No personal rank yet']),
  );
  tap('tab-total');
  expect(await answer(4, board({ entries: [] }))).toContain('No ranks yet');
  expect(ask.mock.calls.flat()).toEqual(['weekly', 'weekly', 'total', 'weekly', 'total']);
});

it('takes a name and a portrait, above a keyboard that would hide them', () => {
  const onSave = vi.fn();
  const profile = { ...DEFAULT_PROFILE, frameId: 'gold' };
  const dialog = show(new EditProfileDialog({ profile, onSave, onClose: () => {} }));
  stage.clock.update(0.5);
  stage.app.render();
  const field = document.querySelector<HTMLInputElement>('#edit-profile-player-name-input');
  const save = findNode(open, 'green-button');
  const openKeyboard = (height: number) => {
    window.dispatchEvent(new CustomEvent('vantorel-keyboard-inset-change', { detail: { height } }));
    stage.clock.update(0.5);
  };
  const restingBottom = save.getBounds().bottom;
  // Without focus in the field, the keyboard height must not move the dialog.
  openKeyboard(400);
  expect(save.getBounds().bottom).toBeCloseTo(restingBottom);
  field?.focus();
  stage.clock.update(0.5);
  // The button stays 16 above the keyboard: in a view 844 high its lower edge is at 428 or less.
  expect(save.getBounds().bottom).toBeLessThanOrEqual(window.innerHeight - 400 - 16);
  // Outer spaces are dropped and the rest is cut to 16 characters, which gives 'A name that is f'.
  if (field) field.value = '  A name that is far too long ';
  field?.blur();
  stage.clock.update(0.5);
  expect(save.getBounds().bottom).toBeCloseTo(restingBottom);

  const other = findNode(open, 'edit-profile-avatar-avatar-icon-4');
  const { x, y } = other.getBounds();
  for (const slip of [60, 5]) {
    stage.press(other);
    stage.moveTo({ x, y: rectCenter(other.getBounds()).y + slip });
    stage.release(other);
    expect(other.getBounds().y, 'a list without more to show').toBe(y);
  }
  tap('green-button');
  // A name of nothing but spaces is saved as 'Username'.
  if (field) field.value = '   ';
  tap('green-button');
  expect(onSave.mock.calls.flat()).toEqual([
    { username: 'A name that is f', title: 'Title', avatarId: 'avatar-icon-4', frameId: 'classic' },
    { username: 'Username', title: 'Title', avatarId: 'avatar-icon-4', frameId: 'classic' },
  ]);
  // The name field is an element of the page, not of the stage, so destroying the dialog has to
  // remove it as well.
  dialog.destroy();
  stage.app.render();
  expect(document.querySelector('input')).toBeNull();
});
