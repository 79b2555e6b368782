/*
 * Describes three dialogs about a lost or abandoned run, and derives further states from the
 * first. `knockedOutDialog` holds the pieces of all its steps at once, with those of the first
 * step visible and the others hidden, so a step changes by showing and hiding and not by building
 * anew. `quitDialog` reuses its heading and list of losses but shows the losses at once.
 * `runFailedDialog` has the same structure 200 higher, which leaves room for the boosters. The
 * dialogs are built while the module loads, so the helpers must be defined above them.
 */
import type { RunEndReason } from '../../../src/game/systems/RunResult.ts';
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import type { FailureStep } from '../../../src/game/ui/overlays/RunFailureRules.ts';
import { FAILURE_BLOCKS, failureBlockSet, failureReasonTexts } from '../../../src/game/ui/overlays/RunFailureRules.ts';
import { BUTTONS } from '../../art/Palette.ts';
import type { LayoutTable, Pieces, UnnamedLayout } from '../Layout.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import { inState } from '../LayoutState.ts';
import { BACKPACK, COIN, GNOME, HEART, THREE_STARS } from '../pictures/IconPictures.ts';
import { CLOSE, PALE_ROW, STRIP } from '../pictures/KitPictures.ts';
import {
  DUSK_FIELD,
  EAGER_WORKER,
  GREAT_CHEST,
  KNOCKED_OUT_WORKER,
  LATE_WORKER,
  MORNING_FIELD,
  SUNSET_FIELD,
} from '../pictures/ScenePictures.ts';
import { CRY_BUBBLE } from '../pictures/SpeechPictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, ribbon, skinnedButton, skinnedGroup, wordButton } from '../Widgets.ts';

const LOSS = '#FF300B';
const SAND = '#FFE7C8';
const GOLD = '#FFDF6D';
/**
 * Centred on the page, as 277 + 526 + 277 = 1080.
 */
const PLAY_ON = [277, 1490, 526, 257] as const;
/**
 * Same size as `PLAY_ON`, but at 0, 0 because the group `ending` supplies the position. Moving
 * that group therefore moves this button and the close button together.
 */
const RETRY = [0, 0, 526, 257] as const;

/** Box of the scene in the upper part of a panel. */
const SCENE = [44, 713, 992, 718] as const;

/**
 * Has to come after the scene. The scene ends at 713 + 718 = 1431, and the strip, from 1394 to
 * 1467, covers that edge only if it is drawn later.
 */
const heading = (words: string): LayoutNode[] => [
  ribbon([130, 621, 820, 176]),
  text('title=knocked-out-title', [264, 654, 552, 110], words, { size: 92, ink: BUTTONS.red.ink }),
  image('=border-panel', [23, 1394, 1034, 73], STRIP),
];

/**
 * The height is a parameter because the sentence stands at 800 above a worker, at 840 above the
 * chest and at 889 above the rows of losses. Pass a name when one sentence must be told from the
 * others, as with `fall-info`.
 */
const info = (y: number, words: string, name = ''): LayoutNode =>
  text(`${name}=knocked-out-info`, [208, y, 662, 63], words, { size: 52, colour: SAND });

/**
 * `y` is measured on the page, but the icon and amounts are placed from the corner of the row. The
 * icon arrives as a finished piece because sizes differ and some are named. The rest parameter
 * lets the loot row add a coin beside its number; inside this function it hides the helper
 * `amount`.
 */
const lossRow = (name: string, y: number, caption: string, icon: LayoutNode, ...amount: Pieces): LayoutNode =>
  group(
    name,
    [205, y, 668, 90],
    image('=info-row-panel', [0, 0, 668, 90], PALE_ROW),
    icon,
    label([119, 15, 190, 55], caption, { size: 44, from: 'left', ...ON_CREAM }),
    ...amount,
  );

/**
 * One box for all amounts, from 480 to 640 in the row, keeps them in a column. The loot row's coin
 * ends at 412 + 58 = 470, just before it.
 */
const amount = (name: string, words: string): LayoutNode =>
  text(name, [480, 8, 160, 73], words, { size: 62, colour: LOSS, ink: null });

/**
 * A function and not a constant, so each of the two dialogs gets its own pieces. Rows are 90 high
 * and 100 apart, and the last ends at 1293 + 90 = 1383, just above the strip at 1394. A fifth row
 * would run over the strip.
 */
const losses = (): LayoutNode[] => [
  info(889, 'You will lose'),
  lossRow('energy-row=row-3', 993, 'Energy', deco([26, 7, 68, 71.9], HEART), amount('energy-amount', '-1')),
  lossRow(
    'loot-row=row-2',
    1093,
    'Loot',
    image('=bag-icon', [23, 13, 68, 63], BACKPACK),
    deco([412, 14, 58, 58], COIN),
    amount('loot-amount=coin-amount', '1250'),
  ),
  lossRow(
    'progress-row=row-1',
    1193,
    'Progress',
    deco([20, 15, 80, 56], THREE_STARS),
    amount('progress-amount=Reset', 'Reset'),
  ),
  lossRow('gnome-row', 1293, 'Gnomes', deco([36, 6, 49.7, 73], GNOME), amount('gnome-amount', '-2')),
];

/**
 * The groups of the steps cover the page from 0, 0, so their pieces keep page positions. That is
 * why `losses` fits both in such a group and directly in `quitDialog`.
 */
const WHOLE = [0, 0, 1080, 2400] as const;

/** Explains a failed run in steps. Code shows one scene at a time, and one of the groups below the heading. */
export const knockedOutDialog = layout(
  { kind: 'dialog' },
  panel([36, 705, 1008, 1086], '=dialog-back'),
  closeBelow('close-icon', 1791),
  skinnedGroup(
    'play-on-button=btn-primary',
    PLAY_ON,
    'green',
    faceWords('play-on', PLAY_ON, 'Play on', { colour: 'green', size: 64, middle: 74 }),
    image('=coin-icon', [137, 122, 80, 80], COIN),
    text('price=coin-amount', [231, 114, 170, 96], '900', { size: 80, ink: BUTTONS.green.ink, from: 'left' }),
  ),
  image('dusk=knocked-out-art', SCENE, DUSK_FIELD),
  hidden(image('sunset=knocked-out-art', SCENE, SUNSET_FIELD)),
  heading('Knocked Out!'),
  group(
    'fall',
    WHOLE,
    image('dizzy-worker=char-knocked', [242, 846, 593, 540], KNOCKED_OUT_WORKER),
    info(800, 'You took too much damage...', 'fall-info'),
  ),
  hidden(
    group(
      'delay',
      WHOLE,
      image('late-worker', [325, 842, 521, 552], LATE_WORKER),
      deco([109, 932, 352, 311], CRY_BUBBLE),
      text('=+30s', [144, 1051, 200, 87], '+30s', { size: 76, colour: '#D6EC3E' }),
      info(800, 'It took you too long...'),
    ),
  ),
  hidden(
    group(
      'streak',
      WHOLE,
      image('=streak-chest', [303, 987, 473, 419], GREAT_CHEST),
      text('=Chest progress', [387, 1321, 304, 55], 'Chest progress', { size: 48 }),
      info(840, 'You will lose'),
    ),
  ),
  hidden(group('losses=info-rows', WHOLE, losses())),
  // Explains on the wooden strip why a tap had no effect.
  hidden(text('status', [170, 1402, 740, 56], 'Need more coins', { size: 44, colour: GOLD })),
);

/** Returns the dialog in those of its steps that differ from the first. */
export function knockedOutStates(dialog: UnnamedLayout): LayoutTable {
  // The reason counts twice: together with the step it selects the visible blocks, and alone it
  // selects the title. Other texts stay as written in the dialog. Blocks and titles come from the
  // rules in the game's own source, so a change there changes these states too.
  const showing = (step: FailureStep, reason: RunEndReason): UnnamedLayout =>
    inState(dialog, {
      inTurn: FAILURE_BLOCKS,
      shown: failureBlockSet(step, reason),
      texts: { title: failureReasonTexts(reason).title },
    });
  // A knock-out in the step `incident` has no entry, as the dialog itself already shows it. The
  // two later steps are given for 'health' only.
  return {
    'time-is-up': showing('incident', 'timer'),
    'knocked-out-streak': showing('streak', 'health'),
    'knocked-out-info': showing('confirmation', 'health'),
  };
}

/**
 * Nothing is hidden here. The scene stands before the heading so that the strip covers its edge,
 * and the warning at 1459 fits between strip and buttons. The buttons leave 108 free on either
 * side, with 554 - 526 = 28 between them.
 */
export const quitDialog = layout(
  { kind: 'dialog' },
  panel([36, 705, 1008, 1086], '=dialog-back'),
  closeBelow('close-icon', 1791),
  deco(SCENE, DUSK_FIELD),
  heading('Quit Run?'),
  losses(),
  wordButton('continue-button', [108, 1524, 418, 196], 'green', 'Continue', 78),
  wordButton('quit-button', [554, 1524, 418, 196], 'red', 'Quit', 78),
  text('streak-warning', [150, 1459, 780, 56], 'You will lose your 3 win streak!', { size: 44, colour: GOLD }),
);

/** While no booster is unlocked, code hides `boosters` and moves `ending` up. */
export const runFailedDialog = layout(
  { kind: 'dialog' },
  panel([36, 505, 1008, 1386], 'panel'),
  deco([44, 513, 992, 718], MORNING_FIELD),
  image('worker', [420, 640, 480, 540], EAGER_WORKER),
  group(
    'energy',
    [170, 770, 240, 220],
    image('=energy-icon', [0, 0, 200, 211.6], HEART),
    text('lost-energy=minusone', [80, 100, 160, 120], '-1', { size: 110, colour: LOSS }),
  ),
  ribbon([130, 421, 820, 176]),
  label([264, 454, 552, 110], 'Run Failed', { size: 92, ink: BUTTONS.red.ink }),
  deco([23, 1194, 1034, 73], STRIP),
  group(
    'boosters=select-boosters',
    [270, 1282, 540, 270],
    label([0, 0, 540, 60], 'Select Boosters', { size: 50 }),
    group('backpack-slot=tool-1', [26, 72, 208, 186]),
    group('time-slot=tool-2', [306, 72, 208, 186]),
  ),
  group(
    'ending',
    [277, 1590, 526, 560],
    skinnedButton(
      'green-button',
      RETRY,
      'green',
      faceWords('retry=Start', RETRY, 'Retry', { colour: 'green', size: 86 }),
    ),
    image('close-button', [192, 345, 142, 142], CLOSE),
  ),
);
