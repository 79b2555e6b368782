import type { Frame } from '../../art/Raster.ts';
import type { Timing, Track } from './Motion.ts';

/**
 * A figure is a list of pieces, drawn from back to front. Positions are units with y pointing up and angles run
 * against the clock, as in the skeleton file; only inside its own drawing a piece has y pointing down.
 */
export interface Figure {
  /** Path of the files in the folder of all skeletons, without ending. */
  file: string;
  /** Picture pixels a unit. */
  density: number;
  pieces: Readonly<Record<string, Piece>>;
  animations: Readonly<Record<string, Animation>>;
  /** The lower left corner and the size told in the file's header; measured from the setup pose when left out. */
  header?: Frame;
}

export interface Drawing {
  svg: string;
  /** What of the drawing is taken, in its own space; needed only where it runs out of the picture. */
  frame?: Frame;
  density?: number;
}

export interface Piece {
  /** The piece it hangs on. */
  on?: string;
  /** Where its joint sits on that piece. Without one the picture lies on the other piece's joint. */
  at?: readonly [x: number, y: number];
  turn?: number;
  size?: number | readonly [width: number, height: number];
  /** Its picture, drawn round the joint. */
  draw?: string | Drawing;
  /** Several pictures by name, of which one shows at a time; the first one in the setup pose. */
  looks?: Readonly<Record<string, string | Drawing>>;
  /** The only skin that has the picture. */
  skin?: string;
  /** Names of joints, from the root of the piece to its tip, that bend the picture softly between them. */
  bend?: readonly string[];
  /** Shows only when an animation says so. */
  hidden?: boolean;
  alpha?: number;
  /** Adds its light to what lies behind. */
  glows?: boolean;
}

/** What moves in one piece. Angles and distances are added to the setup pose, sizes are factors of it. */
export interface Movement {
  /** Seconds by which all of it runs behind: one movement serves several pieces in turn. */
  late?: number;
  turn?: Track;
  x?: Track;
  y?: Track;
  width?: Track;
  height?: Track;
  /** Width and height together. */
  size?: Track;
  /** Flattens when above 0 and stretches when below: what the height loses the width gains. */
  squash?: Track;
  lean?: Track;
  alpha?: Track;
  /** Which of its pictures shows from when on; null shows none. */
  show?: Readonly<Record<number, string | null>>;
}

export interface Animation extends Timing {
  moves: Readonly<Record<string, Movement>>;
  /** Events by name and the moment they fire. */
  events: Readonly<Record<string, number>>;
}

export const loop = (length: number, moves: Animation['moves'], events: Animation['events'] = {}): Animation => ({
  length,
  loops: true,
  moves,
  events,
});

export const once = (length: number, moves: Animation['moves'], events: Animation['events'] = {}): Animation => ({
  length,
  loops: false,
  moves,
  events,
});
