/*
 * Fills a prebuilt row layout from one leaderboard entry. `show` can run again on the same row for
 * another entry, which is how `RankList` reuses rows while scrolling, and the podium shares the
 * level text.
 */
import type { LeaderboardEntry, LeaderboardPeriod } from '../../systems/LeaderboardSource.ts';
import { createLayout } from '../layout/Layouts.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { profileAvatarTexture } from '../profile/ProfileCatalog.ts';
import { showPlayerName } from './PlayerName.ts';

// Sizes are in layout units.
const RANK_MAX_WIDTH = 96;
/**
 * At 370 units, a name wider than about 528 at full scale (370 / 0.7) is broken into two lines by
 * `showPlayerName`.
 */
const NAME_MAX_WIDTH = 370;
const LEVEL_MAX_WIDTH = 176;
const CURRENT_PLAYER_ROW_TINT = 0xd8f39a;

/** Returns a text such as "Level 12" for the total, or "+3" for this week. */
export function leaderboardLevelText(period: LeaderboardPeriod, levelsPassed: number): string {
  // Fractions are dropped and negative counts become zero: 3.7 gives 3, -2 gives 0.
  const levels = Math.max(0, Math.floor(levelsPassed));
  if (period === 'total') return `Level ${levels}`;
  return levels === 0 ? '0' : `+${levels}`;
}

/** One player's row in the leaderboard. */
export class RankRow {
  readonly view = createLayout('leaderboard-row');

  show(entry: Readonly<LeaderboardEntry>, period: LeaderboardPeriod): void {
    const { view } = this;
    // White must be set explicitly, or a reused row would keep the current player's tint.
    view.get('row').tint = entry.isCurrentPlayer ? CURRENT_PLAYER_ROW_TINT : 0xffffff;
    setTextFittedToWidth(view.get('player-rank'), String(entry.rank), RANK_MAX_WIDTH);
    showPlayerName(view.get('player-name'), entry.displayName, NAME_MAX_WIDTH);
    setTextFittedToWidth(view.get('level'), leaderboardLevelText(period, entry.levelsPassed), LEVEL_MAX_WIDTH);
    replaceSpriteTextureKeepingSize(view.get('avatar-icon'), profileAvatarTexture(entry.avatar.profileAvatarId));
  }
}
