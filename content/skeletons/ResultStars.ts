import { emptyStar, glint, goldStar, starFlash, starRays } from '../drawings/Stars.ts';
import type { Animation, Figure, Moves, Pieces } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import { hit, shake, wave } from './rig/Motion.ts';

const PLACES = [
  { at: [-207, -26], turn: 10, size: 0.84 },
  { at: [0, 12], turn: 0, size: 1.06 },
  { at: [207, -26], turn: -10, size: 0.84 },
] as const;

const NUMBERS = [1, 2, 3] as const;

const each = (moves: (number: (typeof NUMBERS)[number]) => Moves): Moves => Object.assign({}, ...NUMBERS.map(moves));

function piecesOf(number: (typeof NUMBERS)[number]): Pieces {
  const place = PLACES[number - 1] ?? PLACES[0];
  return {
    [`place-${number}`]: place,
    [`flash-${number}`]: { on: `place-${number}`, at: [0, 0], hidden: true, glows: true, draw: starFlash() },
    [`socket-${number}`]: { on: `place-${number}`, at: [0, 0], draw: emptyStar() },
    [`rays-${number}`]: { on: `place-${number}`, at: [0, 0], hidden: true, draw: { svg: starRays(), density: 0.6 } },
    [`star-${number}`]: { on: `place-${number}`, at: [0, 0], hidden: true, draw: goldStar() },
    [`glint-${number}`]: { on: `star-${number}`, at: [-50, 20], hidden: true, draw: glint() },
  };
}

/** Hides a star that was not earned. */
const empty = (number: number): Moves => ({ [`star-${number}`]: { show: { 0: null } } });

/** Hides the slot of an earned star, because its edge would show whenever the star tilts. */
const withoutSocket = (number: number): Moves => ({ [`socket-${number}`]: { show: { 0: null } } });

/** Moves of a star that lands in its slot at the given moment; a higher `force` makes the landing stronger. */
function lands(number: number, moment: number, force: number): Moves {
  const [star, rays, socket] = [`star-${number}`, `rays-${number}`, `socket-${number}`];
  const starts = Math.max(0, moment - 0.09);
  return {
    [star]: {
      show: starts > 0 ? { 0: null, [starts]: star } : { 0: star },
      size: {
        [starts]: 1.5 + force * 0.5,
        [moment]: hit(0.86),
        [moment + 0.1]: 1.1 + force * 0.05,
        [moment + 0.2]: 0.97,
        [moment + 0.3]: 1,
      },
      turn: { [starts]: -25, [moment]: 0, [moment + 0.08]: 6, [moment + 0.18]: -3, [moment + 0.28]: 0 },
    },
    [socket]: { size: { [moment]: 1, [moment + 0.05]: 0.9 }, show: { 0: socket, [moment + 0.05]: null } },
    [`flash-${number}`]: {
      show: { 0: `flash-${number}`, [moment + 0.3]: null },
      alpha: { 0: 0, [moment - 0.01]: 0, [moment + 0.03]: 1, [moment + 0.3]: 0 },
      size: { [moment]: 0.7, [moment + 0.3]: 1.1 + force * 0.3 },
    },
    [rays]: {
      show: { 0: null, [moment]: rays, [moment + 0.34]: null },
      size: { [moment]: 0.55, [moment + 0.34]: 1 + force * 0.22 },
      alpha: { [moment]: 1, [moment + 0.12]: 1, [moment + 0.34]: 0 },
    },
  };
}

/** Idle loop of the earned stars, over which a glint runs from the first to the last. */
const rests = (earned: number): Animation =>
  loop(
    2,
    each((number) => {
      if (number > earned) return empty(number);
      const [star, glintName, starts] = [`star-${number}`, `glint-${number}`, 0.3 + number * 0.2];
      return {
        ...withoutSocket(number),
        [star]: {
          show: { 0: star },
          size: { 0: 1, [starts]: 1, [starts + 0.2]: 1.03, [starts + 0.45]: 1 },
          turn: wave(1.2, number * 0.2),
        },
        [glintName]: {
          show: { 0: null, [starts]: glintName, [starts + 0.5]: null },
          x: { [starts]: 0, [starts + 0.5]: 92 },
          y: { [starts]: 0, [starts + 0.5]: 30 },
          size: { 0: 0, [starts]: 0, [starts + 0.25]: 1.1, [starts + 0.5]: 0 },
          turn: { 0: 0, [starts]: 0, [starts + 0.5]: 60, 1.99: 60 },
        },
      };
    }),
  );

/**
 * The three stars of a run's result. `stars-1` to `stars-3` start with empty slots, and their stars land in time with
 * the sounds.
 */
export const RESULT_STARS: Figure = {
  file: 'stars/burrowlark-stars',
  density: 0.8,
  pieces: Object.assign({}, ...NUMBERS.map(piecesOf)),
  animations: {
    'empty-appears': once(
      0.8,
      each((number) => {
        const starts = (number - 1) * 0.16;
        return {
          ...empty(number),
          [`socket-${number}`]: {
            size: { 0: 0, [starts]: 0, [starts + 0.16]: 1.18, [starts + 0.27]: 0.93, [starts + 0.38]: 1 },
            turn: shake(12, starts + 0.12, starts + 0.46, 3),
          },
        };
      }),
    ),
    'stars-1': once(0.45, { ...lands(1, 0.04, 0), ...empty(2), ...empty(3) }),
    'stars-2': once(0.65, { ...lands(1, 0.04, 0), ...lands(2, 0.31, 0.5), ...empty(3) }),
    'stars-3': once(0.95, { ...lands(1, 0.04, 0), ...lands(2, 0.31, 0.5), ...lands(3, 0.58, 1) }),
    'stars-3-bounce': once(
      0.6,
      each((number) => {
        const starts = (number - 1) * 0.06;
        return {
          ...withoutSocket(number),
          [`star-${number}`]: { show: { 0: `star-${number}` } },
          [`place-${number}`]: {
            y: {
              0: 0,
              [starts]: 0,
              [starts + 0.16]: 30,
              [starts + 0.3]: hit(0),
              [starts + 0.37]: 7,
              [starts + 0.44]: hit(0),
            },
            squash: {
              0: 0,
              [starts + 0.03]: 0.1,
              [starts + 0.14]: -0.08,
              [starts + 0.3]: hit(0.14),
              [starts + 0.4]: -0.04,
              [starts + 0.48]: 0,
            },
          },
        };
      }),
    ),
    'stars-1-idle': rests(1),
    'stars-2-idle': rests(2),
    'stars-3-idle': rests(3),
  },
};
