export interface Reminder {
  id: number;
  title: string;
  body: string;
  extra: { kind: string; screen: string; eventKind?: string };
  /** Whether browsers skip the reminder, because there it lasts only as long as the page. */
  onPhoneOnly?: boolean;
}

export const REMINDERS = {
  afk: {
    id: 1620000001,
    title: 'Your run is waiting',
    body: 'Come back to spend energy and collect more rewards.',
    extra: { kind: 'afk-reminder', screen: 'home' },
  },
  energyFull: {
    id: 1620000002,
    title: 'Energy refilled',
    body: 'Your energy is full. Jump back in for another harvest run.',
    extra: { kind: 'energy-full-reminder', screen: 'home' },
    onPhoneOnly: true,
  },
  race: {
    id: 1620000099,
    title: 'Race ending soon',
    body: "Open Burrowlark to push for the finish before today's race closes.",
    extra: { kind: 'event-reminder', screen: 'race', eventKind: 'race' },
  },
  challenge: {
    id: 1620000100,
    title: 'Challenge ending soon',
    body: 'Open Burrowlark to finish your challenge before the timer runs out.',
    extra: { kind: 'event-reminder', screen: 'challenge', eventKind: 'challenge' },
  },
} satisfies Readonly<Record<string, Reminder>>;

export type ReminderKind = keyof typeof REMINDERS;
