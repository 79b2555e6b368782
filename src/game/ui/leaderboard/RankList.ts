import type { LeaderboardEntry, LeaderboardPeriod } from '../../systems/LeaderboardSource.ts';
import { ScrollArea } from '../widgets/ScrollArea.ts';
import { RankRow } from './RankRow.ts';

// Sizes are in layout units.
const LEADERBOARD_ROWS_WIDTH = 1000;
/** Also the space below the last row. */
const LEADERBOARD_FIRST_ROW_Y = 13;
const LEADERBOARD_ROW_PITCH = 227;
const ROW = { x: 20, height: 214 };
/** Maximum number of rows that are visible at once, in part or completely. */
const ROW_COUNT = 6;
const LEADERBOARD_WHEEL_FACTOR = 0.65;

/** The list of places after the podium. It reuses a few rows, because a leaderboard can be long. */
export class RankList extends ScrollArea {
  private readonly rows: { row: RankRow; index: number }[] = [];
  private entries: readonly LeaderboardEntry[] = [];
  private period: LeaderboardPeriod = 'total';
  private windowHeight = 0;

  constructor() {
    super({ wheelFactor: LEADERBOARD_WHEEL_FACTOR });
  }

  show(entries: readonly LeaderboardEntry[], period: LeaderboardPeriod): void {
    this.entries = entries;
    this.period = period;
    for (const slot of this.rows) {
      slot.index = -1;
      slot.row.view.visible = false;
    }
    this.setWindowHeight(this.windowHeight);
    this.scrollToTop();
    this.update(0);
  }

  setWindowHeight(height: number): void {
    this.windowHeight = height;
    const contentHeight =
      2 * LEADERBOARD_FIRST_ROW_Y + this.entries.length * LEADERBOARD_ROW_PITCH - (LEADERBOARD_ROW_PITCH - ROW.height);
    this.layOut({ width: LEADERBOARD_ROWS_WIDTH, height, contentHeight });
  }

  override update(dt: number): void {
    super.update(dt);
    const top = this.offset - LEADERBOARD_FIRST_ROW_Y;
    const first = Math.max(0, Math.floor(top / LEADERBOARD_ROW_PITCH));
    const end = Math.min(this.entries.length, Math.ceil((top + this.windowHeight) / LEADERBOARD_ROW_PITCH));
    for (let index = first; index < end; index++) this.place(index);
  }

  /** Moves a reused row to this entry. The row is outside the visible area until then. */
  private place(index: number): void {
    this.rows[index % ROW_COUNT] ??= { row: new RankRow(), index: -1 };
    const slot = this.rows[index % ROW_COUNT];
    const entry = this.entries[index];
    if (!slot || slot.index === index || !entry) return;
    slot.index = index;
    const { row } = slot;
    this.content.addChild(row.view);
    row.view.visible = true;
    row.view.position.set(ROW.x, LEADERBOARD_FIRST_ROW_Y + index * LEADERBOARD_ROW_PITCH);
    row.show(entry, this.period);
  }
}
