/*
 * Draws one line of a ranking: a feature row with name and progress, to which a progress bar and
 * the rank are added on top.
 */
import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import type { EventProgress } from '../../systems/LiveEventProgress.ts';
import { createFeatureDialogText } from './FeaturePanelStyle.ts';
import { createFeatureRow } from './FeatureRow.ts';

export interface Standing extends EventProgress {
  rank: number;
  name: string;
  self: boolean;
}

/**
 * The bar starts right of the rank and lies below the name.
 */
const TRACK = { x: 74, y: 24, width: 222, height: 7 };
const NAME_X = 46;
const SELF = { box: { fill: 0x365225, outline: 0xd6ec8b }, rank: 0xfff2a3, bar: 0xd5e85a };
const RIVAL = { box: { fill: 0x243426, outline: 0x6a8d62 }, rank: 0xbad4b3, bar: 0x72caa1 };

export function createStandingRow({ rank, name, progress, percent, self }: Standing, index: number): Container {
  const look = self ? SELF : RIVAL;
  const { x, y, width, height } = TRACK;
  const track = new Graphics().roundRect(x, y, width, height, 4).fill(0x111b12);
  // The percent is a fraction: 0.5 fills 111 of 222. The minimum of 6 keeps a rounded stub visible
  // at 0, where the bar would otherwise vanish.
  track.roundRect(x, y, Math.max(6, width * percent), height, 4).fill(look.bar);
  const row = createFeatureRow({ index, look: look.box, title: name, titleX: NAME_X, value: String(progress) });
  row.addChild(track, createFeatureDialogText(`#${rank}`, { x: 12, y: 12, size: 11, fill: look.rank }));
  return row;
}
