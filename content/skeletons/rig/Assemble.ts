import type { Frame } from '../../art/Raster.ts';
import { bendPicture } from './Bending.ts';
import type { Animation, Drawing, Figure, Movement, Piece } from './Figure.ts';
import type { Key, Track } from './Motion.ts';
import { resolveTrack } from './Motion.ts';
import type { Joint, Place } from './Place.ts';
import { ORIGIN, outOf, placeOn } from './Place.ts';
import type { Attachment, Channel, Skeleton, Skin, Timelines } from './Skeleton.ts';
import { CHANNELS } from './Skeleton.ts';

/** A picture on the page: its region's name and its place round the joint, y pointing up. */
export interface PlacedPicture {
  region: string;
  box: Frame;
}

/** The placed pictures of every piece, by piece and by the name under which they show. */
export type PlacedPictures = ReadonlyMap<string, ReadonlyMap<string, PlacedPicture>>;

const ROOT = 'root';
const DEFAULT_SKIN = 'default';

/** The drawings of a piece by the name under which they show; a single one bears the piece's own name. */
export function looksOf(name: string, { draw, looks }: Piece): [look: string, drawing: Drawing][] {
  const all = looks ?? (draw === undefined ? {} : { [name]: draw });
  return Object.entries(all).map(([look, drawing]) => [look, typeof drawing === 'string' ? { svg: drawing } : drawing]);
}

interface PlacedJoint extends Joint {
  name: string;
  parent: number;
  place: Place;
}

/** Numbers the joints, slots and keys of a figure. Errors name the piece or the animation that is wrong. */
export function assemble(figure: Figure, pictures: PlacedPictures): Skeleton {
  const joints = orderJoints(figure.pieces);
  const numberOf = new Map(joints.map(({ name }, index) => [name, index]));
  const boneOf = (name: string): number => {
    const bone = numberOf.get(name);
    if (bone === undefined) throw new Error(`There is no joint "${name}".`);
    return bone;
  };

  const drawn = Object.entries(figure.pieces).filter(([name]) => pictures.has(name));
  const slots = drawn.map(([name, piece]) => ({
    name,
    bone: boneOf(piece.at ? name : (piece.on ?? ROOT)),
    alpha: piece.alpha ?? 1,
    attachment: piece.hidden ? null : (looksOf(name, piece)[0]?.[0] ?? null),
    glows: piece.glows ?? false,
  }));

  const skins: Skin[] = [{ name: DEFAULT_SKIN, attachments: [] }];
  for (const [slot, [name, piece]] of drawn.entries()) {
    const skinName = piece.skin ?? DEFAULT_SKIN;
    const skin = skins.find((one) => one.name === skinName) ?? { name: skinName, attachments: [] };
    if (!skins.includes(skin)) skins.push(skin);
    const base = joints[slots[slot]?.bone ?? 0]?.place ?? ORIGIN;
    const benders = piece.bend?.map((joint) => {
      const bone = boneOf(joint);
      return { bone, place: joints[bone]?.place ?? ORIGIN };
    });
    for (const [look, { region, box }] of pictures.get(name) ?? [])
      skin.attachments.push({
        slot,
        name: look,
        region,
        box,
        bending: benders ? bendPicture(box, base, benders) : null,
      });
  }

  const events = [...new Set(Object.values(figure.animations).flatMap((animation) => Object.keys(animation.events)))];
  const slotNumbers = new Map(slots.map(({ name }, index) => [name, index]));
  const animations = Object.entries(figure.animations).map(([name, animation]) => {
    try {
      return { name, ...timelines(animation, { bones: numberOf, slots: slotNumbers, events }) };
    } catch (error) {
      throw new Error(`Animation "${name}": ${error instanceof Error ? error.message : error}`);
    }
  });

  const visible = [skins[0], skins[1]]
    .flatMap((skin) => skin?.attachments ?? [])
    .filter(({ slot, name }) => slots[slot]?.attachment === name);
  const header =
    figure.header ?? measure(visible.map((one) => [one, joints[slots[one.slot]?.bone ?? 0]?.place ?? ORIGIN]));
  return { header, bones: joints, slots, skins, events, animations };
}

/** Every joint after the one it hangs on. */
function orderJoints(pieces: Figure['pieces']): PlacedJoint[] {
  const root = { name: ROOT, parent: -1, x: 0, y: 0, turn: 0, width: 1, height: 1, place: ORIGIN };
  const joints: PlacedJoint[] = [root];
  let waiting = Object.entries(pieces).filter(([, piece]) => piece.at);
  while (waiting.length > 0) {
    const later: typeof waiting = [];
    for (const [name, piece] of waiting) {
      const parent = joints.findIndex((joint) => joint.name === (piece.on ?? ROOT));
      const holder = joints[parent];
      if (!holder) {
        later.push([name, piece]);
        continue;
      }
      const { at: [x, y] = [0, 0], turn = 0, size = 1 } = piece;
      const [width, height] = typeof size === 'number' ? [size, size] : size;
      const joint = { x, y, turn, width, height };
      joints.push({ name, parent, ...joint, place: placeOn(holder.place, joint) });
    }
    if (later.length === waiting.length)
      throw new Error(
        `These pieces hang on nothing: ${later.map(([name, { on }]) => `"${name}" on "${on}"`).join(', ')}.`,
      );
    waiting = later;
  }
  return joints;
}

/** What each movement does to the channels of a joint: value = base + factor x movement. */
const MOVEMENTS = [
  { kind: 'turn', rest: 0, on: [[CHANNELS.turn, 0, 1]] },
  { kind: 'x', rest: 0, on: [[CHANNELS.x, 0, 1]] },
  { kind: 'y', rest: 0, on: [[CHANNELS.y, 0, 1]] },
  { kind: 'width', rest: 1, on: [[CHANNELS.width, 0, 1]] },
  { kind: 'height', rest: 1, on: [[CHANNELS.height, 0, 1]] },
  {
    kind: 'size',
    rest: 1,
    on: [
      [CHANNELS.width, 0, 1],
      [CHANNELS.height, 0, 1],
    ],
  },
  {
    kind: 'squash',
    rest: 0,
    on: [
      [CHANNELS.width, 1, 1],
      [CHANNELS.height, 1, -1],
    ],
  },
  { kind: 'lean', rest: 0, on: [[CHANNELS.lean, 0, 1]] },
] as const satisfies readonly {
  kind: keyof Movement;
  rest: number;
  on: readonly (readonly [Channel, number, number])[];
}[];

const rescale = (keys: readonly Key[], base: number, factor: number): Key[] =>
  keys.map(({ time, value, slopeIn, slopeOut }) => ({
    time,
    value: base + factor * value,
    slopeIn: factor * slopeIn,
    slopeOut: factor * slopeOut,
  }));

interface Numbers {
  bones: ReadonlyMap<string, number>;
  slots: ReadonlyMap<string, number>;
  events: readonly string[];
}

function timelines(animation: Animation, { bones, slots, events }: Numbers): Omit<Timelines, 'name'> {
  const result: Omit<Timelines, 'name'> = { bones: [], fades: [], shows: [], events: [] };
  for (const [name, movement] of Object.entries(animation.moves)) {
    const bone = bones.get(name);
    const slot = slots.get(name);
    const resolve = (track: Track, rest: number): Key[] => resolveTrack(track, animation, rest);
    for (const { kind, rest, on } of MOVEMENTS) {
      const track = movement[kind];
      if (!track) continue;
      if (bone === undefined) throw new Error(`"${name}" has no joint to move.`);
      const keys = resolve(track, rest);
      for (const [channel, base, factor] of on) result.bones.push({ bone, channel, keys: rescale(keys, base, factor) });
    }
    if (!movement.alpha && !movement.show) continue;
    if (slot === undefined) throw new Error(`"${name}" has no picture to show.`);
    if (movement.alpha) result.fades.push({ slot, keys: resolve(movement.alpha, 1) });
    if (movement.show)
      result.shows.push({
        slot,
        keys: Object.entries(movement.show)
          .map(([time, attachment]) => ({ time: Number(time), attachment }))
          .sort((a, b) => a.time - b.time),
      });
  }
  result.events = Object.entries(animation.events).map(([event, time]) => ({ time, event: events.indexOf(event) }));
  return result;
}

function measure(visible: readonly (readonly [Attachment, Place])[]): Frame {
  const corners = visible.flatMap(([{ box }, place]) =>
    [
      [box.x, box.y],
      [box.x + box.w, box.y],
      [box.x, box.y + box.h],
      [box.x + box.w, box.y + box.h],
    ].map(([x = 0, y = 0]) => outOf(place, [x, y])),
  );
  const xs = corners.map(([x]) => x);
  const ys = corners.map(([, y]) => y);
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, w: Math.max(...xs) - x, h: Math.max(...ys) - y };
}
