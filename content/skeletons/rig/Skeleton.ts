import type { Frame } from '../../art/Raster.ts';
import type { Key } from './Motion.ts';

/** A figure in the numbered form that its file holds. */
export interface Skeleton {
  /** Lower left corner and size of the setup pose. */
  header: Frame;
  bones: Bone[];
  slots: Slot[];
  /** The first one is "default". */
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
  attachment: string | null;
  glows: boolean;
}

export interface Skin {
  name: string;
  attachments: Attachment[];
}

export interface Attachment {
  slot: number;
  name: string;
  region: string;
  /** Lower left corner and size, round the slot's bone. */
  box: Frame;
  bending: Mesh | null;
}

/** A strip of triangles whose corners follow several bones at once. */
export interface Mesh {
  /** Round the outline. */
  corners: { u: number; v: number; pulls: Pull[] }[];
  triangles: number[];
}

/** A corner's place round one bone, and how much that bone has to say. */
export interface Pull {
  bone: number;
  x: number;
  y: number;
  weight: number;
}

export interface Timelines {
  name: string;
  bones: { bone: number; channel: Channel; keys: Key[] }[];
  fades: { slot: number; keys: Key[] }[];
  shows: { slot: number; keys: { time: number; attachment: string | null }[] }[];
  events: { time: number; event: number }[];
}

/** The channels of a bone by their number in the file. */
export const CHANNELS = { turn: 0, x: 2, y: 3, width: 5, height: 6, lean: 8 } as const;
export type Channel = (typeof CHANNELS)[keyof typeof CHANNELS];
