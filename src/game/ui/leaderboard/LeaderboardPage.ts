import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp, clamp01 } from '../../core/Numbers.ts';
import { formatResetCountdown } from '../../core/TimeTexts.ts';
import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import { fullDesignRect, shiftBelowNotch } from '../../engine/page/SafeArea.ts';
import type {
  LeaderboardEntry,
  LeaderboardPeriod,
  LeaderboardView,
  RankSource,
} from '../../systems/LeaderboardSource.ts';
import type { HomePage } from '../home/HomePage.ts';
import { HOME_TAB_BAR_HEIGHT } from '../home/HomeTabLayout.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { Notice } from '../widgets/Notice.ts';
import { showPlayerName } from './PlayerName.ts';
import { createPodiumWorkerSpine } from './PodiumWorker.ts';
import { RankList } from './RankList.ts';
import { leaderboardLevelText, RankRow } from './RankRow.ts';

const PERIODS = ['weekly', 'total'] as const;
/** The places on the podium, each with its worker. The second one turns towards the winner, as the third one does. */
const PLACES = [
  { name: 'first-place', worker: { width: 198, height: 258, hat: 0xffffff, startSeconds: 0 } },
  { name: 'second-place', worker: { width: 194, height: 234, hat: 0xa9e07a, startSeconds: 0.5, facesRight: true } },
  { name: 'third-place', worker: { width: 211, height: 235, hat: 0xd98a7a, startSeconds: 1.1 } },
] as const;
const RANK_MAX_WIDTH = 50;
/** Width between the golden seams of a winner's flag. */
const NAME_MAX_WIDTH = 262;
const LEVEL_MAX_WIDTH = 178;
const PERIOD_MAX_WIDTH = 236;
const ALL_TIME = Number.POSITIVE_INFINITY;
/** The band with the player's own row reaches slightly below the page. */
const OWN_ROW = { height: 315, overhang: 12, lowestY: 1876 };
/** Upper edge of the list, which ends slightly behind that band. */
const LIST_Y = 864;
const LEADERBOARD_MIN_VIEWPORT_HEIGHT = 520;
/** Scroll offset at which the fade at the top of the list is fully visible. */
const FULL_FADE_OFFSET = 40;
/** Upper edge of the title, in design pixels. */
const TITLE_Y = 38;

export interface LeaderboardPageOptions {
  leaderboard: RankSource;
  /** Size of the page in design pixels. */
  width?: number;
  height?: number;
}

/** Shows who has passed the most levels, this week or in total: a podium, a list, and the player's own row. */
export class LeaderboardPage extends Container implements HomePage {
  private readonly screen = createLayout('leaderboard', LAYOUT_SCALE);
  private readonly notice = new Notice(this.screen, () => this.load());
  private readonly list = new RankList();
  private readonly ownRow = new RankRow();
  private period: LeaderboardPeriod = 'weekly';
  private board: LeaderboardView | null = null;
  /** The request whose answer is pending. Answers to older requests are ignored. */
  private question: Promise<LeaderboardView> | null = null;
  private minutesLeft = Number.NaN;
  private readonly source: RankSource;
  /** Upper edge of the band with the player's own row. */
  private readonly ownRowY: number;

  constructor(options: LeaderboardPageOptions) {
    super({ label: 'leaderboard-page', eventMode: 'static' });
    const { leaderboard, width = DESIGN_WIDTH, height = DESIGN_HEIGHT - HOME_TAB_BAR_HEIGHT } = options;
    const { screen } = this;
    const scale = width / DESIGN_WIDTH;
    const bottom = (height + OWN_ROW.overhang) / (scale * LAYOUT_SCALE);
    this.source = leaderboard;
    this.ownRowY = clamp(Math.floor(bottom - OWN_ROW.height), 0, OWN_ROW.lowestY);
    this.addChild(screen);
    screen.scale.set(scale);
    screen.get('list').addChild(this.list);
    screen.get('own-row').addChild(this.ownRow.view);
    for (const { name, worker } of PLACES) {
      const farmer = createPodiumWorkerSpine(worker);
      if (farmer) screen.get(`${name}/character-spine`).addChild(farmer);
    }
    for (const period of PERIODS) onPress(screen.get(`tab-${period}`), () => this.select(period));
    this.draw();
    this.setSafeArea(fullDesignRect());
    this.notice.show('Tap a period');
  }

  open(): void {
    if (!this.board && !this.question) void this.load();
  }

  tick(now: number, dt: number): void {
    this.list.update(dt);
    this.screen.get('list-fade').alpha = clamp01(this.list.offset / FULL_FADE_OFFSET);
    this.showPeriodEnd(now);
  }

  /** Moves the title below a notch, and the player's own row up with the tab bar. The list gets the space between. */
  setSafeArea(safeArea: Readonly<SafeAreaRect>): void {
    const { screen } = this;
    const shift = shiftBelowNotch(safeArea, TITLE_Y) / LAYOUT_SCALE;
    const lift = (DESIGN_HEIGHT - safeArea.y - safeArea.height) / LAYOUT_SCALE;
    screen.get('page').y = shift;
    screen.get('your-rank').y = this.ownRowY - lift;
    this.list.setWindowHeight(Math.max(LEADERBOARD_MIN_VIEWPORT_HEIGHT, this.ownRowY - LIST_Y - shift - lift));
  }

  /** Loads the ranks again, because the player may have changed their name. A hidden page does that when it opens. */
  refresh(): void {
    if (this.visible) void this.load();
    else {
      this.board = null;
      this.question = null;
    }
  }

  private select(period: LeaderboardPeriod): void {
    if (period === this.period) return;
    this.period = period;
    void this.load();
  }

  private async load(): Promise<void> {
    const question = this.source.getMainLeaderboard(this.period);
    this.question = question;
    this.board = null;
    this.draw();
    this.notice.show('Loading ranks...');
    const board = await question.catch(() => null);
    if (this.question !== question || this.destroyed) return;
    this.question = null;
    this.board = board;
    this.draw();
    if (!board) this.notice.show('Ranks unavailable', { canRetry: true });
  }

  private draw(): void {
    const { screen, board, period } = this;
    const entries = board?.entries ?? [];
    for (const each of PERIODS) screen.get(`tab-${each}/active`).visible = each === period;
    for (const [index, { name }] of PLACES.entries()) this.showWinner(name, entries[index]);
    this.list.show(entries.slice(PLACES.length), period);
    const own = board?.currentPlayer;
    this.ownRow.view.visible = Boolean(own);
    if (own) this.ownRow.show(own, period);
    screen.get('no-rank').visible = Boolean(board) && !own;
    if (board && entries.length === 0) this.notice.show('No ranks yet');
    else this.notice.hide();
  }

  private showWinner(place: (typeof PLACES)[number]['name'], entry?: Readonly<LeaderboardEntry>): void {
    const { screen, period } = this;
    screen.get(place).visible = entry !== undefined;
    if (!entry) return;
    setTextFittedToWidth(screen.get(`${place}/rank`), String(entry.rank), RANK_MAX_WIDTH);
    showPlayerName(screen.get(`${place}/player-name`), entry.displayName, NAME_MAX_WIDTH);
    setTextFittedToWidth(
      screen.get(`${place}/level`),
      leaderboardLevelText(period, entry.levelsPassed),
      LEVEL_MAX_WIDTH,
    );
  }

  private showPeriodEnd(now: number): void {
    const { board } = this;
    this.screen.get('period').visible = board !== null;
    const minutesLeft = board?.endsAtMs ? Math.floor((board.endsAtMs - now) / 60_000) : ALL_TIME;
    if (!board || minutesLeft === this.minutesLeft) return;
    this.minutesLeft = minutesLeft;
    const words = minutesLeft === ALL_TIME ? 'All time' : `Resets ${formatResetCountdown(minutesLeft * 60_000)}`;
    setTextFittedToWidth(this.screen.get('period-ends'), words, PERIOD_MAX_WIDTH);
  }
}
