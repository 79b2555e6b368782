/*
 * Turns the state of the home screen's offers and events into marker counts.
 * `readTimedEventMarkers` prepares the event fields of `HomeMarkerInput`, from which the providers
 * then derive their counts.
 */
import { clamp } from '../../core/Numbers.ts';
import type { TimedEventsState } from '../../systems/timedEvents/TimedEventService.ts';
import type { MarkerProvider } from './MarkerManager.ts';

const SHORTEST_RECHECK_MS = 1000;
const LONGEST_RECHECK_MS = 60_000;

export interface HomeMarkerInput {
  dailyRewardsNeedsAttention: boolean;
  noAdsOfferNeedsAttention: boolean;
  timedEventsClaimableCount: number;
  nextTimedEventRecheckAtMs: number | null;
}

/** Returns everything on the home screen that can need the player's attention. The home tab shows the sum. */
export function createHomeMarkerProviders(): MarkerProvider<HomeMarkerInput>[] {
  return [
    {
      id: 'home',
      children: ['home:daily-rewards', 'home:no-ads-offer', 'home:timed-events'],
      // The home tab has no count of its own, only those of its children.
      evaluate: () => ({}),
    },
    {
      id: 'home:daily-rewards',
      evaluate: ({ dailyRewardsNeedsAttention }) => ({ count: dailyRewardsNeedsAttention ? 1 : 0 }),
    },
    {
      id: 'home:no-ads-offer',
      evaluate: ({ noAdsOfferNeedsAttention }) => ({ count: noAdsOfferNeedsAttention ? 1 : 0 }),
    },
    {
      id: 'home:timed-events',
      evaluate: ({ timedEventsClaimableCount, nextTimedEventRecheckAtMs }) => ({
        count: timedEventsClaimableCount,
        nextRecheckAtMs: nextTimedEventRecheckAtMs,
      }),
    },
  ];
}

export function readTimedEventMarkers(
  { active, events }: TimedEventsState,
  now: number,
): Pick<HomeMarkerInput, 'timedEventsClaimableCount' | 'nextTimedEventRecheckAtMs'> {
  const milestones = events.flatMap((event) => event.milestones);
  // Events that have run out are dropped, as they would otherwise hold the delay at its minimum.
  const remaining = events.map((event) => event.timeRemainingMs).filter((time) => time > 0);
  // 500 ms become 1000, and five minutes become 60,000. With no time remaining anywhere,
  // `Math.min()` gives Infinity, which ends up at 60,000 too.
  const soonest = clamp(Math.min(...remaining), SHORTEST_RECHECK_MS, LONGEST_RECHECK_MS);
  return {
    timedEventsClaimableCount: milestones.filter(({ unlocked, claimed }) => unlocked && !claimed).length,
    nextTimedEventRecheckAtMs: active ? now + soonest : null,
  };
}
