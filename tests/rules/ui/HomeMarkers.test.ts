/*
 * Checks how rewards, offers and timed events turn into markers on the home tab. Plain input goes
 * into the manager, which evaluates a tree of places, sums the counts up to the parent and
 * remembers when it has to look again. That moment comes from a separate reading of the running
 * events, tested last. Places whose child links do not form a tree are refused on construction.
 */
import { expect, it } from 'vitest';
import type { TimedEventsState } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import type { HomeMarkerInput } from '../../../src/game/ui/home/HomeMarkers.ts';
import { createHomeMarkerProviders, readTimedEventMarkers } from '../../../src/game/ui/home/HomeMarkers.ts';
import type { MarkerProvider } from '../../../src/game/ui/home/MarkerManager.ts';
import { MarkerManager } from '../../../src/game/ui/home/MarkerManager.ts';

const QUIET: HomeMarkerInput = {
  dailyRewardsNeedsAttention: false,
  noAdsOfferNeedsAttention: false,
  timedEventsClaimableCount: 0,
  nextTimedEventRecheckAtMs: null,
};

it('adds up on the home tab whatever wants attention there', () => {
  const markers = new MarkerManager(createHomeMarkerProviders());
  const busy = { ...QUIET, dailyRewardsNeedsAttention: true, noAdsOfferNeedsAttention: true };
  const flags = markers.refresh({ ...busy, timedEventsClaimableCount: 2, nextTimedEventRecheckAtMs: 5000 });
  const places = ['home', 'home:daily-rewards', 'home:no-ads-offer', 'home:timed-events'];
  // The two flags count 1 each and the claimable events 2, so the tab above them shows 1 + 1 + 2 =
  // 4.
  expect(places.map((id) => flags.count(id))).toEqual([4, 1, 1, 2]);
  expect([markers.isDue(4999), markers.isDue(5000)]).toEqual([false, true]);

  const quiet = markers.refresh(QUIET);
  expect(quiet.get('home').active).toBe(false);
  // The null recheck time replaces the 5000 of the refresh before, so even the latest moment is
  // not due.
  expect(markers.isDue(Number.MAX_SAFE_INTEGER)).toBe(false);
  // A copy with equal values must give back the same object, so identity is enough to tell that
  // nothing changed.
  expect(markers.refresh({ ...QUIET })).toBe(quiet);
});

it('refuses places that do not make a tree', () => {
  const place = (id: string, ...children: string[]): MarkerProvider<null> => ({ id, children, evaluate: () => ({}) });
  const build =
    (...places: MarkerProvider<null>[]) =>
    () =>
      new MarkerManager(places);
  expect(build(place('a'), place('a'))).toThrow('Duplicate marker provider "a".');
  expect(build(place('a', 'b'))).toThrow('Marker provider "a" references missing child "b".');
  expect(build(place('a', 'b'), place('b', 'a'))).toThrow('contains a cycle at "a"');
});

it('looks again at running events when the first one ends, but neither all the time nor too late', () => {
  const state = (...remaining: number[]): TimedEventsState => ({
    active: true,
    events: remaining.map((timeRemainingMs) => ({
      eventId: 'gnomes',
      spawnableId: 'gnome',
      displayName: 'Gnome Hunt',
      subtype: '',
      collectedCount: 0,
      timeRemainingMs,
      spawnPerLevel: 3,
      tint: { color: 0, alpha: 0 },
      milestones: [],
      nextMilestoneCount: null,
      status: 'active',
      durationSeconds: 60,
      pendingEndScreen: null,
    })),
  });
  const recheck = (events: TimedEventsState) => readTimedEventMarkers(events, 0).nextTimedEventRecheckAtMs;
  // With the clock at 0, the result is the wait itself: the shortest remaining time, held between
  // 1000 and 60 000 ms. So 300 rises to 1000 and five hours shrink to a minute. An event with 0
  // left is not raised to 1000 but leaves the full minute.
  expect([[300], [90_000, 30_000], [18_000_000], [0]].map((remaining) => recheck(state(...remaining)))).toEqual([
    1000, 30_000, 60_000, 60_000,
  ]);
  expect(recheck({ active: false, events: [] })).toBeNull();
});
