import { hatchGlow, hatchMound, hatchStones, hatchTuft, hatchWing } from '../drawings/Hatch.ts';
import { dustPuff } from '../drawings/Worker.ts';
import type { Figure, Movement, Moves } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import type { Keys } from './rig/Motion.ts';
import { hit, wave } from './rig/Motion.ts';

const FIRM: Moves = { dust: { alpha: { 0: 0 } }, 'dust-right': { alpha: { 0: 0 } } };

/**
 * Returns the moves of both wings. `angle` is in degrees: at 0 a wing covers the hole, at 90 it stands upright, and
 * beyond that its inner side is visible.
 */
function wings(angle: Keys, length: Keys, turnsOver: Movement['show']): Moves {
  const mirrored = Object.fromEntries(
    Object.entries(angle).map(([time, value]) => [time, typeof value === 'number' ? -value : hit(-value.hit)]),
  );
  return {
    'wing-left': { lean: angle, width: length, show: turnsOver },
    'wing-right': { lean: mirrored, width: length, show: turnsOver },
  };
}

const SHUT = wings({ 0: 0 }, { 0: 1 }, { 0: 'outside' });
const OPEN = wings({ 0: 122 }, { 0: 0.52 }, { 0: 'inside' });

const dustFrom = (start: number, end: number): Moves => {
  const puff = (drift: number): Movement => ({
    alpha: { 0: 0, [start]: 0.9, [end]: 0 },
    size: { [start]: 0.6, [end]: 1.7 },
    x: { [start]: 0, [end]: drift },
    y: { [start]: 0, [end]: 16 },
  });
  return { dust: puff(-16), 'dust-right': puff(16) };
};

export const ENTRANCE: Figure = {
  file: 'entrance/entrance',
  density: 1,
  pieces: {
    mound: { draw: hatchMound() },
    glow: { alpha: 0, draw: hatchGlow() },
    'wing-left': {
      at: [-128, 0],
      looks: { outside: hatchWing('left', 'outside'), inside: hatchWing('left', 'inside') },
    },
    'wing-right': {
      at: [128, 0],
      looks: { outside: hatchWing('right', 'outside'), inside: hatchWing('right', 'inside') },
    },
    stones: { draw: hatchStones() },
    'tuft-tip': { on: 'tuft', at: [0, 18] },
    tuft: { at: [136, -30], draw: hatchTuft(), bend: ['tuft', 'tuft-tip'] },
    dust: { at: [-132, 4], alpha: 0, draw: dustPuff() },
    'dust-right': { at: [132, 4], alpha: 0, draw: dustPuff() },
  },
  animations: {
    'idle-closed': loop(2, { ...SHUT, ...FIRM, glow: { alpha: { 0: 0 } }, 'tuft-tip': { turn: wave(12) } }),
    opening: once(0.4, {
      ...wings(
        { 0: 0, 0.06: -3, 0.26: 134, 0.34: 118, 0.4: 122 },
        { 0: 1, 0.06: 0.98, 0.16: 0.62, 0.4: 0.52 },
        { 0: 'outside', 0.17: 'inside' },
      ),
      ...dustFrom(0.05, 0.4),
      glow: { alpha: { 0: 0, 0.08: 0, 0.3: 1 } },
      'tuft-tip': { turn: { 0: 0, 0.12: -26, 0.26: 16, 0.4: 0 } },
    }),
    'open-idle': loop(2, {
      ...OPEN,
      ...FIRM,
      glow: { alpha: { 0: 1, 0.5: 0.86, 0.8: 0.97, 1.3: 0.84, 1.7: 0.95 } },
      'tuft-tip': { turn: wave(12) },
    }),
    closing: once(0.3, {
      ...wings(
        { 0: 122, 0.17: hit(0), 0.22: 9, 0.27: hit(0), 0.3: 0 },
        { 0: 0.52, 0.09: 0.6, 0.17: 1 },
        { 0: 'inside', 0.08: 'outside' },
      ),
      ...dustFrom(0.16, 0.3),
      glow: { alpha: { 0: 1, 0.17: 0 } },
      'tuft-tip': { turn: { 0: 0, 0.18: 0, 0.23: -20, 0.3: 0 } },
    }),
  },
};
