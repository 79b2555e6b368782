/*
 * Builds the slider groups with which a developer adjusts the gameplay HUD. Each call joins one
 * section of HUD_TUNING_TABLE, which supplies the ranges, to a table of labels and steps. The
 * resulting sliders read and write `values[group][field]` in a tuning record passed to them, and
 * hold no values themselves.
 */
import type { GameplayHudTuning } from '../../ui/hud/HudLayout.ts';
import { HUD_TUNING_TABLE } from '../../ui/hud/HudLayout.ts';
import type { TunerGroup } from './TunerSliders.ts';
import { createTunerSliders } from './TunerSliders.ts';

/**
 * These sections hold the limits of each field, so a range is changed in the table and not here.
 */
const { currency, awakening, timer, hearts, tasks, tools, pause, backpack, extractButton } = HUD_TUNING_TABLE;

/**
 * Groups and rows appear in the order written here. A plain label gives a step of 1, while `['Bar
 * Height', 0.1]` allows tenths. Title and label together form the slider's name, such as "Timer
 * X", so a label must not repeat within its group.
 */
export const GAMEPLAY_HUD_TUNER_SLIDERS: readonly TunerGroup<GameplayHudTuning>[] = [
  createTunerSliders('Currency', 'currency', currency, {
    x: 'X',
    y: 'Y',
    width: 'Width',
    iconSize: 'Icon Size',
    textX: 'Text X',
    textY: 'Text Y',
    fontSize: 'Font',
  }),
  createTunerSliders('Awakening', 'awakening', awakening, {
    centerX: 'Center X',
    y: 'Group Y',
    titleY: 'Title Y',
    titleFontSize: 'Title Font',
    barY: 'Bar Y',
    barWidth: 'Bar Width',
    barHeight: ['Bar Height', 0.1],
    barInsetX: ['Fill Inset X', 0.5],
    barInsetY: ['Fill Inset Y', 0.1],
    percentGap: 'Percent Gap',
    percentFontSize: 'Percent Font',
  }),
  createTunerSliders('Timer', 'timer', timer, {
    x: 'X',
    y: 'Y',
    width: 'Width',
    textX: 'Text X',
    textY: 'Text Y',
    fontSize: 'Font',
  }),
  createTunerSliders('Hearts', 'hearts', hearts, { y: 'Y', xOffset: 'X Offset', size: 'Size', gap: 'Gap' }),
  createTunerSliders('Tasks', 'tasks', tasks, {
    x: 'X',
    y: 'Y',
    cardWidth: 'Card Width',
    cardHeight: 'Card Height',
    gap: 'Gap',
    iconY: 'Icon Y',
    iconMaxWidth: 'Icon W',
    iconMaxHeight: 'Icon H',
    progressY: 'Text Y',
    progressFontSize: 'Text Font',
  }),
  createTunerSliders('Tools', 'tools', tools, {
    y: 'Y',
    buttonSize: 'Button Size',
    visualHeight: 'Visual Height',
    gap: 'Gap',
    iconMaxWidth: 'Icon W',
    iconMaxHeight: 'Icon H',
    iconY: 'Icon Y',
    badgeX: 'Badge X',
    badgeY: 'Badge Y',
    badgeRadius: 'Badge Size',
  }),
  createTunerSliders('Pause', 'pause', pause, {
    x: 'X',
    y: 'Y',
    width: 'Width',
    height: 'Height',
    iconWidth: 'Icon W',
    iconHeight: 'Icon H',
    iconOffsetY: 'Icon Y',
  }),
  createTunerSliders('Backpack', 'backpack', backpack, { x: 'X', y: 'Y', width: 'Width', height: 'Height' }),
  createTunerSliders('Extract Button', 'extractButton', extractButton, {
    y: 'Y',
    width: 'Width',
    height: 'Height',
    radius: 'Radius',
    fontSize: 'Font',
  }),
];
