/*
 * Runs one backend event, a race or a challenge, from the offer through the attempt to the reward.
 * Button actions call the events service, store the answer in the fields, and then `refresh`
 * redraws text, rows and buttons from those fields, the stored assignment and the current save.
 * Backend calls go through `runFeatureAction`, which allows one at a time and puts failures in the
 * status line. Claiming is synchronous and does not pass through it.
 */
import type { Container } from 'pixi.js';
import type { BackendEventsService } from '../../services/events/BackendEventsService.ts';
import type { EventResult } from '../../services/events/LiveEventsClient.ts';
import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import {
  buildEventStandings,
  formatEventCountdown,
  getEventProgressView,
  measureEventProgress,
} from '../../systems/LiveEventProgress.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import { FeatureDialog } from './FeatureDialog.ts';
import {
  createFeatureBox,
  createFeatureDialogText,
  FEATURE_CONTENT_WIDTH,
  shortenAttemptId,
} from './FeaturePanelStyle.ts';
import type { Standing } from './StandingRow.ts';
import { createStandingRow } from './StandingRow.ts';

const SHOWN_STANDINGS = 5;
const TITLES = {
  race: { title: 'Race', subtitle: 'Live backend standings' },
  challenge: { title: 'Challenge', subtitle: 'Backend matched challenge' },
};

/**
 * What the owner supplies. `getSaveData` is a function, so each redraw and request reads the save
 * as it is at that moment rather than a copy from when the dialog opened.
 */
export interface BackendEventOptions {
  kind: BackendEventKind;
  events: BackendEventsService;
  getSaveData: () => SaveData;
  onEventStarted: (kind: BackendEventKind, assignment: EventAssignment) => void;
  /** Called to pay out the reward, which is already marked as claimed. Returns whether the player has received it. */
  onClaimReward: (kind: BackendEventKind, result: EventResult) => boolean;
  onClose: () => void;
}

/** Starts a race or a challenge, shows its standings, and claims its reward. */
export class BackendEventFeatureDialog extends FeatureDialog {
  /**
   * Text for the race offer. It stays 'loading' until the window has been fetched, and also if
   * that request fails.
   */
  private raceWindow = 'loading';
  private lastReport = 'No progress report sent yet.';
  /**
   * Last result fetched by this dialog, or null before the first fetch and after a new start. It
   * is not restored when the dialog is reopened, so "Refresh result" has to be pressed again
   * before a reward can be claimed.
   */
  private result: EventResult | null = null;

  constructor(private readonly options: BackendEventOptions) {
    super({ ...TITLES[options.kind], onClose: options.onClose });
    // Draws from the stored assignment straight away, so the dialog is usable before any backend
    // answer arrives. It has to follow `super`, since the fields and `options` are set only after
    // that returns.
    this.refresh();
    // This load occupies the single action slot, so a press on Start or Refresh result while it
    // runs only shows the waiting message.
    if (options.kind === 'race') void this.loadRace();
  }

  /**
   * Rebuilds the whole dialog from current state. Call it after changing `result`, `lastReport` or
   * `raceWindow`; nothing on screen follows those fields by itself.
   */
  private refresh(): void {
    const { kind, events, getSaveData } = this.options;
    const { result } = this;
    const save = getSaveData();
    const assignment = events.getStoredAssignment(kind);
    this.setBody(assignment ? this.describeAttempt(assignment, save) : this.describeOffer(save));
    if (assignment) this.setRows(listStandings(assignment, result, save).map(createStandingRow));
    else this.setRows([createEmptyCard()]);
    this.setButtons([
      {
        label: `Start ${kind}`,
        tone: 'primary',
        disabled: assignment !== null && this.isOpen(assignment),
        // The promise can be dropped because `runFeatureAction` catches a failed request and shows
        // it in the status line.
        action: () => void this.start(),
      },
      { label: 'Refresh result', disabled: !assignment, action: () => void this.loadResult() },
      { label: 'Claim reward', tone: 'primary', disabled: !this.findReward(), action: () => this.claim() },
    ]);
  }

  private loadRace(): Promise<void> {
    const { events } = this.options;
    return this.runFeatureAction(
      'Load race',
      () => events.getRaceCurrent(),
      ({ dailyKey, opponentCount, endsAt }) => {
        // The countdown is turned into text once, here; later redraws repeat this string rather
        // than count on.
        this.raceWindow = `${dailyKey} - ${opponentCount} rivals - ${formatEventCountdown(endsAt)}`;
        this.refresh();
        return 'race window loaded';
      },
    );
  }

  /** Calls `onEventStarted` even if the dialog is closed before the backend answers. */
  private start(): Promise<void> {
    const { kind, events, getSaveData, onEventStarted } = this.options;
    // `onEventStarted` belongs inside the action because `runFeatureAction` skips the describing
    // callback below once the dialog is destroyed. Moved there, a started attempt would go
    // unannounced after an early close.
    const start = async () => {
      const assignment = await events.start(kind, getSaveData());
      onEventStarted(kind, assignment);
      return assignment;
    };
    return this.runFeatureAction('Start', start, ({ attemptId }) => {
      // The old result belongs to the previous attempt; keeping it would let `isOpen` and the
      // standings judge the new attempt by it.
      this.result = null;
      this.lastReport = 'Attempt started and saved locally.';
      this.refresh();
      return `saved ${shortenAttemptId(attemptId)}`;
    });
  }

  private loadResult(): Promise<void> {
    const { kind, events, getSaveData } = this.options;
    return this.runFeatureAction(
      'Result',
      () => events.fetchResult(kind, getSaveData()),
      (result) => {
        this.result = result;
        this.lastReport = `Result loaded: ${result.status}.`;
        this.refresh();
        return this.lastReport;
      },
    );
  }

  /**
   * Pays out the loaded result without a new request. The buttons show the state of the last
   * redraw, so the reward is checked again here.
   */
  private claim(): void {
    const { kind, events, onClaimReward } = this.options;
    const { result } = this;
    const reward = this.findReward();
    if (!result || !reward) {
      this.setStatus('Claim: no finished backend reward.');
      return;
    }
    // The mark comes before the payout because `findReward` consults it: a repeated press then
    // finds nothing left to pay.
    events.markRewardClaimed(kind, result);
    if (!onClaimReward(kind, result)) {
      this.setStatus('Claim: reward was not applied.');
      return;
    }
    this.lastReport = 'Backend event reward claimed.';
    this.setStatus(`Claim: +${reward.amount} coins`);
    this.refresh();
  }

  /** Returns the reward if it can be claimed now. */
  private findReward(): EventResult['reward'] | null {
    const { kind, events } = this.options;
    // Without a result, `status` is undefined, so `isDue` is false before the service is asked
    // about any attempt.
    const { attemptId = '', status, reward } = this.result ?? {};
    // An amount of 0 does not count as a reward, nor does a reward of another type.
    const isPayable = reward?.type === 'gems' && reward.amount >= 1;
    const isDue = status === 'finished' && isPayable && !events.hasClaimedReward(kind, attemptId);
    return isDue ? reward : null;
  }

  /** Whether the attempt can still bring a reward. While it can, no new attempt may start. */
  private isOpen({ attemptId, endsAt }: EventAssignment): boolean {
    const { kind, events } = this.options;
    if (events.hasClaimedReward(kind, attemptId)) return false;
    // A finished attempt blocks a new start only while its reward is unclaimed, even past
    // `endsAt`; with nothing to pay it frees the Start button early. Without a finished result the
    // clock decides, and an unreadable date counts as over because comparisons with NaN are false.
    return this.result?.status === 'finished' ? this.findReward() !== null : Date.now() < Date.parse(endsAt);
  }

  private describeOffer(save: SaveData): string[] {
    const isRace = this.options.kind === 'race';
    return [
      isRace ? `Today's race: ${this.raceWindow}` : 'Challenge creates a matched rival attempt.',
      `Current stage: ${save.currentLevelUnlocked}`,
      'Start the feature, then finish runs to update backend progress.',
      this.lastReport,
    ];
  }

  private describeAttempt(assignment: EventAssignment, save: SaveData): string[] {
    const { attemptId, goalStage, endsAt } = assignment;
    const { currentValue, currentProgress, goalProgress } = getEventProgressView(assignment, save);
    return [
      `Attempt: ${shortenAttemptId(attemptId)}`,
      `Goal: ${currentValue} / ${goalStage} stages`,
      `Progress: ${currentProgress} / ${goalProgress}`,
      `Ends in: ${formatEventCountdown(endsAt)}`,
      this.lastReport,
      ...this.describeResult(),
    ];
  }

  /**
   * Adds no lines until a result has been loaded.
   */
  private describeResult(): string[] {
    const { result } = this;
    if (!result) return [];
    const { kind, events } = this.options;
    const { attemptId, status, playerRank, reward } = result;
    const isClaimed = events.hasClaimedReward(kind, attemptId);
    const outlook = reward ? 'Reward ready to claim.' : 'Keep playing for a reward.';
    return [
      `Result: ${status} - rank ${playerRank ?? 'pending'}`,
      `Reward: ${reward ? `${reward.amount} coins` : 'none yet'}`,
      isClaimed ? 'Reward claimed.' : outlook,
    ];
  }
}

/** Returns the backend's standings, or estimates them from the rivals' known progress until there is a result. */
function listStandings(assignment: EventAssignment, result: EventResult | null, save: SaveData): Standing[] {
  if (!result) return buildEventStandings(assignment, save).slice(0, SHOWN_STANDINGS);
  // A missing player rank places the player behind all entries: with 3 entries it becomes 4.
  const { entries, playerRank = entries.length + 1, playerValue } = result;
  const racers = entries.map(({ rank, value, self, profile }) => {
    return { rank, value, self, name: self ? 'You' : profile.username };
  });
  // The backend may leave the player out of `entries`; this adds them exactly once. The push and
  // the sort work on the new array made by `map`, so the stored result keeps its order.
  if (!racers.some(({ self }) => self)) racers.push({ rank: playerRank, value: playerValue, self: true, name: 'You' });
  return racers
    .sort((a, b) => a.rank - b.rank)
    .slice(0, SHOWN_STANDINGS)
    .map((racer) => ({ ...racer, ...measureEventProgress(racer.value, result) }));
}

function createEmptyCard(): Container {
  const card = createFeatureBox({ width: FEATURE_CONTENT_WIDTH, height: 132 }, { fill: 0x20311f, outline: 0x658a5a });
  card.addChild(
    createFeatureDialogText('Start an attempt to create live standings.', { x: 16, y: 30, size: 14 }),
    createFeatureDialogText('The rows here will become your opponents and progress bars.', { x: 16, y: 62, size: 11 }),
  );
  return card;
}
