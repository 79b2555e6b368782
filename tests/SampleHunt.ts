import type { TimedEventsConfig } from '../src/game/systems/timedEvents/TimedEventsConfig.ts';

/** A treasure hunt for tests, which the game's own hunt and its rewards do not affect. */
export const SAMPLE_HUNT: TimedEventsConfig = {
  version: 1,
  events: [
    {
      id: 'treasure-hunt-gnome',
      subtype: 'treasure-hunt',
      displayName: 'Gnome Hunt',
      spawnableId: 'gnome',
      spawnableTint: { color: 0xff4d5f, alpha: 0.62 },
      durationSeconds: 72 * 3600,
      spawnPerLevel: 3,
      milestones: [
        { count: 3, reward: { type: 'inGameBooster', boosterId: 'freeze', amount: 1 } },
        { count: 6, reward: { type: 'inGameBooster', boosterId: 'speed', amount: 1 } },
        { count: 10, reward: { type: 'coins', amount: 50 } },
      ],
    },
  ],
};
