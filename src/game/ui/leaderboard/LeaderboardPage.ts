import { Container } from 'pixi.js';
import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { formatEventDuration } from '../../core/TimeTexts.ts';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import { shiftBelowNotch } from '../../engine/SafeArea.ts';
import type { LeaderboardEntry, LeaderboardPeriod, LeaderboardView } from '../../services/GameServices.ts';
import type { RankSource } from '../../systems/LeaderboardSource.ts';
import type { HomePage } from '../home/HomePage.ts';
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
/** Upper edge of the band with the player's own row. The list ends slightly behind the band. */
const OWN_ROW_Y = 1764;
const LIST_HEIGHT = 900;
/** Scroll offset at which the fade at the top of the list is fully visible. */
const FULL_FADE_OFFSET = 40;
/** Upper edge of the title, in design pixels. */
const TITLE_Y = 38;

/** Shows who has passed the most levels, this week or in total: a podium, a list, and the player's own row. */
export class LeaderboardPage extends Container implements HomePage {
  private readonly screen = createLayout('leaderboard');
  private readonly notice = new Notice(this.screen, () => this.load());
  private readonly list = new RankList();
  private readonly ownRow = new RankRow();
  private period: LeaderboardPeriod = 'weekly';
  private board: LeaderboardView | null = null;
  /** The request whose answer is pending. Answers to older requests are ignored. */
  private question: Promise<LeaderboardView> | null = null;
  private secondsLeft = Number.NaN;

  constructor(private readonly source: RankSource) {
    super({ label: 'leaderboard-page', eventMode: 'static' });
    const { screen } = this;
    this.addChild(screen);
    screen.get('list').addChild(this.list);
    screen.get('own-row').addChild(this.ownRow.view);
    for (const { name, worker } of PLACES) {
      const farmer = createPodiumWorkerSpine(worker);
      if (farmer) screen.get(`${name}/character-spine`).addChild(farmer);
    }
    for (const period of PERIODS) onPress(screen.get(`tab-${period}`), () => this.select(period));
    this.draw();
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
    screen.get('your-rank').y = OWN_ROW_Y - lift;
    this.list.setWindowHeight(LIST_HEIGHT - shift - lift);
  }

  /** Forgets the loaded ranks, because the player may have changed his name. */
  refresh(): void {
    this.board = null;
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
    const secondsLeft = board?.endsAtMs ? Math.ceil((board.endsAtMs - now) / 1000) : ALL_TIME;
    if (!board || secondsLeft === this.secondsLeft) return;
    this.secondsLeft = secondsLeft;
    const words = secondsLeft === ALL_TIME ? 'All time' : `Resets ${formatEventDuration(secondsLeft * 1000)}`;
    setTextFittedToWidth(this.screen.get('period-ends'), words, PERIOD_MAX_WIDTH);
  }
}
