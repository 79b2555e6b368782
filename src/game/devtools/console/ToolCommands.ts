/*
 * Defines console commands for profiling, reward previews, daily reward days and feature dialogs.
 * Each command pairs its help text and buttons with an `execute` that leaves the real work to
 * `context`, so no state is kept here. Commands that take words parse them before they touch the
 * context, and the text they return tells what was done or why it was not.
 */
import type { FeatureDialogKind, FeatureDialogMode } from '../features/FeatureDialogManager.ts';
import type { WordChoice } from './CommandLine.ts';
import { parseChoice, parseInteger } from './CommandLine.ts';
import type { DevConsoleCommand } from './DevConsoleCommand.ts';

export const fps: DevConsoleCommand = {
  name: 'fps',
  help: 'Toggles the live FPS, render submission, and draw-call panel.',
  buttons: [{ label: 'fps' }],
  execute: (_, context) => context.profiler.toggle(),
};

/**
 * Maps typed words to profiler actions. The values 'start', 'stop' and 'auto' double as method
 * names on `context.profiler`, so renaming one means renaming the method too.
 */
const PROFILER_MODES: WordChoice<'start' | 'stop' | 'auto' | 'phase'> = {
  expected: 'perf on, off, auto, or phase',
  words: {
    on: 'start',
    start: 'start',
    off: 'stop',
    stop: 'stop',
    auto: 'auto',
    audit: 'auto',
    phase: 'phase',
    mark: 'phase',
  },
};

export const perf: DevConsoleCommand = {
  name: 'perf',
  args: '[on|off|auto|phase <label>]',
  help: 'Toggles the Burrowlark performance overlay, or runs the menu/shop/gameplay audit.',
  buttons: [
    { label: 'perf on', args: 'on' },
    { label: 'perf auto', args: 'auto' },
  ],
  execute([word, ...labelWords], context) {
    const mode = parseChoice(word, PROFILER_MODES);
    // Every mode except 'phase' is called by its own name without arguments; 'phase' goes on
    // because it needs a label.
    if (mode !== 'phase') return context.profiler[mode]();
    // Labels may contain spaces: the words `phase`, `shop`, `open` give the label "shop open".
    const label = labelWords.join(' ').trim();
    if (!label) throw new Error('perf phase requires a label.');
    return context.profiler.phase(label);
  },
};

export const coinFlyout: DevConsoleCommand = {
  name: 'coin_flyout',
  args: '[count]',
  help: 'Plays the coin reward flyout animation without changing the save.',
  buttons: [{ label: 'coin fly', args: '10' }],
  execute([number], context) {
    const count = parseInteger(number, { byDefault: 10, min: 1, max: 40 });
    return context.playDebugCoinFlyout(count)
      ? `coin_flyout started (${count})`
      : 'coin_flyout failed: missing coin texture or invalid flyout points';
  },
};

export const adsDialog: DevConsoleCommand = {
  name: 'ads-dialog',
  help: 'Opens the ads dialog debug preview.',
  buttons: [{ label: 'ads dialog', closeAfterRun: true }],
  execute(_, context) {
    context.showAdsDialog();
    return 'ads dialog opened';
  },
};

export const setDailyRewardDay: DevConsoleCommand = {
  name: 'setDailyRewardDay',
  args: '<day>',
  help: 'Debug-only: sets the next pending daily reward day (1-7).',
  buttons: ['1', '4', '7'].map((args) => ({ label: `daily D${args}`, args })),
  execute([word], context) {
    if (!word) throw new Error('Expected a daily reward day from 1 to 7.');
    // Accepts one digit from 1 to 7, with spaces around it tolerated; "0", "8", "04" and "1.5" are
    // rejected before the conversion to a number.
    if (!/^[1-7]$/.test(word.trim())) throw new Error(`Daily reward day must be 1-7, got "${word}".`);
    const day = Number(word);
    // The context has the last word, so a day that passed the pattern can still be reported as
    // refused.
    return context.setDailyRewardDay(day) ? `daily reward day -> ${day}` : `daily reward day must be 1-7, got ${day}`;
  },
};

export const passDailyRewardDay: DevConsoleCommand = {
  name: 'dailyNextDay',
  help: 'Debug-only: makes the next pending daily reward claimable again.',
  buttons: [{ label: 'daily +1d' }],
  execute: (_, context) =>
    context.passDailyRewardDay() ? 'daily reward lock cleared' : 'daily reward day already claimable',
};

const PANEL_MODES: WordChoice<FeatureDialogMode> = {
  expected: 'feature UI mode open, close, or toggle',
  words: { toggle: 'toggle', open: 'open', show: 'open', close: 'close', hide: 'close' },
};

/**
 * One row per dialog command: `name` is what the developer types, while `kind` selects the dialog.
 */
const PANELS: readonly { name: string; kind: FeatureDialogKind; title: string; help: string }[] = [
  { name: 'features', kind: 'menu', title: 'feature menu', help: 'Opens the cheat-only feature UI menu.' },
  { name: 'race-ui', kind: 'race', title: 'race UI', help: 'Opens the cheat-only race feature UI.' },
  {
    name: 'challenge-ui',
    kind: 'challenge',
    title: 'challenge UI',
    help: 'Opens the cheat-only challenge feature UI.',
  },
  { name: 'ghost-ui', kind: 'ghost', title: 'ghost UI', help: 'Opens the cheat-only ghost feature UI.' },
  {
    name: 'event-bus-ui',
    kind: 'event-bus',
    title: 'event bus UI',
    help: 'Opens the cheat-only event bus feature UI.',
  },
];

/**
 * Builds one command per row of `PANELS`, so a new dialog needs only a new row. Button labels drop
 * the "-ui" ending and turn the first hyphen into a space: "event-bus-ui" becomes "event bus".
 */
export const featurePanels: readonly DevConsoleCommand[] = PANELS.map(({ name, kind, title, help }) => ({
  name,
  args: '[open|close|toggle]',
  help,
  buttons: [{ label: name.replace(/-ui$/, '').replace('-', ' '), args: 'toggle' }],
  execute([word], context) {
    const mode = parseChoice(word, PANEL_MODES);
    context.showFeatureDialog(kind, mode);
    // Echoes the requested mode, so a toggle reads "race UI -> toggle" whether the dialog opened
    // or closed.
    return `${title} -> ${mode}`;
  },
}));
