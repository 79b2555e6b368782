/**
 * Holds the fixed content of the reminders in one table, whose keys also define which kinds exist.
 * Schedulers pass a kind around, and the notification services look up its id, texts and extra
 * data here when they schedule or cancel. Nothing in the table changes at run time.
 */
export interface Reminder {
  /**
   * Must differ between kinds: phone notifications are cancelled by this number, so a shared one
   * would make two reminders remove each other.
   */
  id: number;
  /** Name in log messages. */
  label: string;
  title: string;
  body: string;
  extra: { kind: string; screen: string; eventKind?: string };
  /** Whether browsers skip the reminder, because there it lasts only as long as the page. */
  onPhoneOnly?: boolean;
}

const EVENT_REMINDER = 'event reminder';

/**
 * `satisfies` checks the entries against `Reminder` but keeps their exact keys, from which
 * `ReminderKind` is derived.
 */
export const REMINDERS = {
  afk: {
    id: 1620000001,
    label: 'AFK reminder',
    title: 'Your run is waiting',
    body: 'Come back to spend energy and collect more rewards.',
    extra: { kind: 'afk-reminder', screen: 'home' },
  },
  energyFull: {
    id: 1620000002,
    label: 'energy full reminder',
    title: 'Energy refilled',
    body: 'Your energy is full. Jump back in for another harvest run.',
    extra: { kind: 'energy-full-reminder', screen: 'home' },
    onPhoneOnly: true,
  },
  race: {
    id: 1620000099,
    label: EVENT_REMINDER,
    title: 'Race ending soon',
    body: "Open Burrowlark to push for the finish before today's race closes.",
    extra: { kind: 'event-reminder', screen: 'race', eventKind: 'race' },
  },
  challenge: {
    id: 1620000100,
    label: EVENT_REMINDER,
    title: 'Challenge ending soon',
    body: 'Open Burrowlark to finish your challenge before the timer runs out.',
    extra: { kind: 'event-reminder', screen: 'challenge', eventKind: 'challenge' },
  },
  treasureHunt: {
    id: 1620000101,
    label: EVENT_REMINDER,
    title: 'Treasure Hunt is active',
    body: 'Open Burrowlark to claim event progress before it resets.',
    extra: { kind: 'event-reminder', screen: 'treasure-hunt', eventKind: 'treasureHunt' },
  },
  dailyReward: {
    id: 1620000102,
    label: EVENT_REMINDER,
    title: 'Daily reward is ready',
    body: "Open Burrowlark to claim today's reward.",
    extra: { kind: 'event-reminder', screen: 'daily-rewards', eventKind: 'dailyReward' },
  },
} satisfies Readonly<Record<string, Reminder>>;

export type ReminderKind = keyof typeof REMINDERS;

/**
 * Maintained by hand. An event reminder missing here would stay on the phone when the delivered
 * ones are cleared.
 */
export const ALL_EVENT_REMINDER_IDS = [
  REMINDERS.race.id,
  REMINDERS.challenge.id,
  REMINDERS.treasureHunt.id,
  REMINDERS.dailyReward.id,
];
