/*
 * Translates the movements of an animation, which are given by name, into timelines that refer to
 * bones, slots and events by their position in the cast. Movements of a joint become keys for one
 * or two bone channels; alpha and show become timelines of the slot with the same name. The cast
 * lists therefore need the same order as the lists that are written to the file.
 */
import type { Animation, Movement } from './Figure.ts';
import type { Key, Timing } from './Motion.ts';
import { resolveTrack } from './Motion.ts';
import type { Bone, ChannelName, Slot, Timelines } from './Skeleton.ts';
import { CHANNELS } from './Skeleton.ts';

interface JointMovement {
  kind: Exclude<keyof Movement, 'late' | 'alpha' | 'show'>;
  /** Value that changes nothing. */
  rest: number;
  /** Channels that it changes, each with a factor. */
  changes: Partial<Record<ChannelName, number>>;
}

/**
 * A movement can drive two channels. A squash of 0.2 gives a width of 1 + 0.2 = 1.2 and a height
 * of 1 - 0.2 = 0.8.
 */
const JOINT_MOVEMENTS: readonly JointMovement[] = [
  { kind: 'turn', rest: 0, changes: { turn: 1 } },
  { kind: 'x', rest: 0, changes: { x: 1 } },
  { kind: 'y', rest: 0, changes: { y: 1 } },
  { kind: 'width', rest: 1, changes: { width: 1 } },
  { kind: 'height', rest: 1, changes: { height: 1 } },
  { kind: 'size', rest: 1, changes: { width: 1, height: 1 } },
  { kind: 'squash', rest: 0, changes: { width: 1, height: -1 } },
  { kind: 'lean', rest: 0, changes: { lean: 1 } },
];

/** Bones, slots and events that an animation can use, in the order of the file. */
export interface Cast {
  bones: readonly Bone[];
  slots: readonly Slot[];
  events: readonly string[];
}

export function timelinesOf(animation: Animation, { bones, slots, events }: Cast): Omit<Timelines, 'name'> {
  const result: Omit<Timelines, 'name'> = { bones: [], fades: [], shows: [], events: [] };
  for (const [name, movement] of Object.entries(animation.moves)) {
    const { late = 0, alpha, show } = movement;
    for (const { kind, rest, changes } of JOINT_MOVEMENTS) {
      const track = movement[kind];
      if (!track) continue;
      // Searched only when there is a track, so a name with nothing but `alpha` or `show` needs no
      // bone.
      const bone = bones.findIndex((one) => one.name === name);
      if (bone < 0) throw new Error(`"${name}" has no joint to move.`);
      const keys = resolveTrack(track, animation, rest, late);
      for (const channel of CHANNELS) {
        const strength = changes[channel.name];
        if (strength)
          result.bones.push({ bone, channel: channel.id, keys: changeBy(keys, strength, rest, channel.rest) });
      }
    }
    if (!alpha && !show) continue;
    const slot = slots.findIndex((one) => one.name === name);
    // A failed search gives -1, and `slots[-1]` is undefined, so the check below also catches
    // names without a slot.
    const looks = slots[slot]?.looks;
    if (!looks) throw new Error(`"${name}" has no picture to show.`);
    if (alpha) result.fades.push({ slot, keys: resolveTrack(alpha, animation, 1, late) });
    if (show) {
      const keys = showsOf(show, animation, late);
      // A look of null passes, as it stands for no picture.
      const unknown = keys.find(({ look }) => look !== null && !looks.includes(look));
      if (unknown) throw new Error(`"${name}" has no look "${unknown.look}".`);
      result.shows.push({ slot, keys });
    }
  }
  result.events = Object.entries(animation.events).map(([event, time]) => ({ time, event: events.indexOf(event) }));
  return result;
}

/** Converts keys of a movement to keys of a channel, whose rest value may differ. */
const changeBy = (keys: readonly Key[], strength: number, from: number, to: number): Key[] =>
  keys.map(({ time, value, slopeIn, slopeOut }) => ({
    time,
    value: to + strength * (value - from),
    slopeIn: strength * slopeIn,
    slopeOut: strength * slopeOut,
  }));

function showsOf(
  show: NonNullable<Movement['show']>,
  { length, loops }: Timing,
  late: number,
): Timelines['shows'][number]['keys'] {
  // Delayed keys of a loop wrap around: with a length of 2 and a delay of 0.5, a key at 1.8 moves
  // to 0.3. Sorting has to come afterwards. It is needed even without a delay, because JavaScript
  // lists a key such as "1" before "0.5".
  const keys = Object.entries(show)
    .map(([time, look]) => ({ time: loops ? (Number(time) + late) % length : Number(time) + late, look }))
    .sort((a, b) => a.time - b.time);
  // A loop starts with the look that it ended with.
  const last = keys.at(-1);
  // Keys at 0.5 and 1.5 get a third one at 0 with the look of 1.5. An animation that doesn't loop
  // gets no such key.
  return loops && last && keys[0]?.time !== 0 ? [{ ...last, time: 0 }, ...keys] : keys;
}
