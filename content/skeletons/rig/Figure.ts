import type { Frame } from '../../art/Raster.ts';
import type { Timing, Track } from './Motion.ts';

/**
 * The source of a skeleton: a list of pieces, drawn from back to front.
 *
 * As in the skeleton file, y points up and positive angles are counterclockwise. Only in the drawing of a piece does y
 * point down.
 */
export interface Figure {
  /** Path in the folder of all skeletons, without extension. */
  file: string;
  /** Picture pixels per unit. */
  density: number;
  pieces: Readonly<Pieces>;
  animations: Readonly<Record<string, Animation>>;
  /** Pictures for the atlas page that belong to no piece: the game itself cuts them out, by these names. */
  cutouts?: Readonly<Record<string, Drawing & { frame: Frame }>>;
  /** Lower left corner and size in the file's header; by default measured from the setup pose. */
  header?: Frame;
}

export interface Drawing {
  svg: string;
  /** Part of the drawing that is rendered, in its own coordinates. Only needed to cut a drawing off. */
  frame?: Frame;
  density?: number;
}

export interface Piece {
  /** Name of the parent piece; the root by default. */
  on?: string;
  /** Position of the piece's joint on its parent. Without it, the picture belongs to the parent's joint. */
  at?: readonly [x: number, y: number];
  turn?: number;
  size?: number | readonly [width: number, height: number];
  /** The picture, with the joint as origin. */
  draw?: string | Drawing;
  /** Alternative pictures by name, of which one is visible at a time. The setup pose shows the first. */
  looks?: Readonly<Record<string, string | Drawing>>;
  /** The only skin with this picture; by default all skins have it. */
  skin?: string;
  /** Joints that bend the picture softly, from its base to its tip. */
  bend?: readonly string[];
  /** Whether the piece is invisible until an animation shows it. */
  hidden?: boolean;
  alpha?: number;
  /** Whether the picture uses additive blending. */
  glows?: boolean;
}

export type Pieces = Record<string, Piece>;

/** The movement of one piece. Angles and distances are added to the setup pose, sizes are factors of it. */
export interface Movement {
  /** Delay of all tracks in seconds, so that several pieces can share one movement. */
  late?: number;
  turn?: Track;
  x?: Track;
  y?: Track;
  width?: Track;
  height?: Track;
  /** Width and height together. */
  size?: Track;
  /** Positive values flatten the piece, negative ones stretch it. Width and height change in opposite directions. */
  squash?: Track;
  lean?: Track;
  alpha?: Track;
  /** The visible picture from each time on; null hides the piece. */
  show?: Readonly<Record<number, string | null>>;
}

/** Movements by the names of their pieces. */
export type Moves = Record<string, Movement>;

export interface Animation extends Timing {
  moves: Readonly<Moves>;
  /** Times of events in seconds, by name. */
  events: Readonly<Record<string, number>>;
}

export const loop = (length: number, moves: Animation['moves'], events: Animation['events'] = {}): Animation => ({
  length,
  loops: true,
  moves,
  events,
});

export const once = (length: number, moves: Animation['moves']): Animation => ({
  length,
  loops: false,
  moves,
  events: {},
});
