import type { Frame } from '../../art/Raster.ts';
import type { Key } from './Motion.ts';

/** A figure in the numbered form of the skeleton file. */
export interface Skeleton {
  /** Lower left corner and size of the setup pose. */
  header: Frame;
  bones: Bone[];
  slots: Slot[];
  /** The first skin is always "default". */
  skins: Skin[];
  events: string[];
  animations: Timelines[];
}

export interface Bone {
  name: string;
  parent: number;
  x: number;
  y: number;
  turn: number;
  width: number;
  height: number;
}

export interface Slot {
  name: string;
  bone: number;
  alpha: number;
  /** Names of the slot's pictures; `shows` is the one that is visible in the setup pose. */
  looks: readonly string[];
  shows: string | null;
  glows: boolean;
}

export interface Skin {
  name: string;
  attachments: Attachment[];
}

export interface Attachment {
  slot: number;
  look: string;
  region: string;
  /** Lower left corner and size, relative to the slot's bone. */
  box: Frame;
  bending: Mesh | null;
}

/** A strip of triangles whose corners follow several bones at once. */
export interface Mesh {
  /** Corners in the order of the outline. */
  corners: { u: number; v: number; pulls: Pull[] }[];
  triangles: number[];
}

/** Position of a corner relative to one bone, and the weight of that bone. */
export interface Pull {
  bone: number;
  x: number;
  y: number;
  weight: number;
}

export interface Timelines {
  name: string;
  bones: { bone: number; channel: number; keys: Key[] }[];
  fades: { slot: number; keys: Key[] }[];
  shows: { slot: number; keys: { time: number; look: string | null }[] }[];
  events: { time: number; event: number }[];
}

/** Properties of a bone that can be animated, with their number in the file and their value in the setup pose. */
export const CHANNELS = [
  { name: 'turn', id: 0, rest: 0 },
  { name: 'x', id: 2, rest: 0 },
  { name: 'y', id: 3, rest: 0 },
  { name: 'width', id: 5, rest: 1 },
  { name: 'height', id: 6, rest: 1 },
  { name: 'lean', id: 8, rest: 0 },
] as const;
export type ChannelName = (typeof CHANNELS)[number]['name'];
