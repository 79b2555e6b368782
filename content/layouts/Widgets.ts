import type { LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import type { ButtonColour } from '../art/Palette.ts';
import { BUTTONS } from '../art/Palette.ts';
import type { Box } from '../drawings/UiKit.ts';
import type { LayoutGroup, Pieces } from './Layout.ts';
import { button, deco, group, hidden, image, label, text } from './Layout.ts';
import { CLOCK } from './pictures/IconPictures.ts';
import { buttonSkin, CLOSE, PANEL, PILL, RIBBON, ROW, SHEET, SPRIG_LEFT, SPRIG_RIGHT } from './pictures/KitPictures.ts';
import type { UiPicture } from './UiPicture.ts';

/** Widgets that dialogs share. Boxes are [x, y, width, height] in the parent. */

/** Space between a sheet and the edges of its panel, where the wooden frame is visible. */
const FRAME = { side: 52, bottom: 58 } as const;

export const panel = (box: Box, name = ''): LayoutNode => image(name, box, PANEL);

/** The cream content area of a panel, from `top` down to the panel's frame. */
export const sheetIn = ([x, y, w, h]: Box, top: number): LayoutNode =>
  deco([x + FRAME.side, top, w - 2 * FRAME.side, y + h - FRAME.bottom - top], SHEET);

export const ribbon = (box: Box): LayoutNode => deco(box, RIBBON);

/** A red ribbon with leaves behind its ends. `name` belongs to its text. */
export function banner([x, y, w, h]: Box, words: string, { name = '', size = 84 } = {}): LayoutNode[] {
  return [
    deco([x - 14, y - 27, 130, 100], SPRIG_LEFT),
    deco([x + w - 116, y - 27, 130, 100], SPRIG_RIGHT),
    ribbon([x, y, w, h]),
    text(name, [x + 100, y + 26, w - 200, h - 58], words, { size, ink: BUTTONS.red.ink }),
  ];
}

/** The title banner of a panel, across its upper edge. */
export const title = ([x, y, w]: Box, words: string, { name = '', width = 700 } = {}): LayoutNode[] =>
  banner([x + (w - width) / 2, y - 76, width, 176], words, { name });

/** Text on cream, which needs no outline. */
export const ON_CREAM = { colour: '#634934', ink: null } as const;

export const skin = (box: Box, colour: ButtonColour): LayoutNode => deco(box, buttonSkin(colour, box[3]));

export const wordButton = (name: string, box: Box, colour: ButtonColour, words: string, size = 86): LayoutNode =>
  skinnedButton(name, box, colour, faceWords('', box, words, { colour, size }));

export const skinnedButton = (name: string, box: Box, colour: ButtonColour, ...content: Pieces): LayoutNode =>
  button(name, box, skin([0, 0, box[2], box[3]], colour), ...content);

/** A group that looks like a button, for places where code needs a plain group. */
export const skinnedGroup = (name: string, box: Box, colour: ButtonColour, ...content: Pieces): LayoutGroup =>
  group(name, box, skin([0, 0, box[2], box[3]], colour), ...content);

export const tab = (box: Box, picture: UiPicture, words: string, ...extras: Pieces): LayoutNode =>
  group(
    '',
    box,
    deco([0, 0, box[2], box[3]], picture),
    label([20, box[3] / 2 - 36, box[2] - 40, 62], words, { size: 50 }),
    ...extras,
  );

interface FaceWords {
  colour: ButtonColour;
  size: number;
  /** Vertical centre of the text; by default the middle of the button's face. */
  middle?: number;
}

/** Middle of a button's face as a fraction of the button's height. Lip and shadow are below the face. */
const FACE_MIDDLE = 0.415;

/** Text on a button's face, outlined in the button's ink. */
export function faceWords(name: string, [, , w, h]: Box, words: string, look: FaceWords): LayoutNode {
  const { colour, size, middle = h * FACE_MIDDLE } = look;
  return text(name, [30, middle - size / 2, w - 60, size], words, { size, ink: BUTTONS[colour].ink });
}

/** The close button under a panel that ends at `bottom`. */
export const closeBelow = (name: string, bottom: number): LayoutNode =>
  image(name, [469, bottom + 44, 142, 142], CLOSE);

/** A clock with a countdown; `name` belongs to the whole group. */
export const timeLeft = (name: string, x: number, y: number): LayoutNode =>
  group(
    name,
    [x, y, 200, 57],
    image('timer-bg', [0, 0, 200, 57], PILL),
    deco([14, 5, 37, 47], CLOCK),
    text('timer', [54, 3, 134, 50], '3d 4h', { size: 40, colour: '#FFE27A' }),
  );

/** Message in place of content that is loading or has failed to load. Code shows the button if a retry may help. */
export const notice = ([x, y]: readonly [x: number, y: number]): LayoutNode =>
  hidden(
    group(
      'notice',
      [x, y, 780, 120],
      image('notice-plate', [0, 0, 780, 120], ROW),
      text('notice-text', [30, 22, 720, 70], 'Loading ranks...', { size: 56, colour: '#FFF5E8' }),
      hidden(wordButton('retry-button', [185, 116, 410, 170], 'green', 'Try again', 60)),
    ),
  );
