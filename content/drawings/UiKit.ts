/**
 * Shared parts of all screens and dialogs.
 *
 * All boxes are in design pixels (a phone is 390 wide). UI parts are lit from straight above, unlike the game's world.
 */

import type { ButtonColour } from '../art/Palette.ts';
import { BUTTONS } from '../art/Palette.ts';
import { blur, box, clay, clayPath, clip, ellipse, group, linear, path, stroke } from '../art/Svg.ts';

export type Box = readonly [x: number, y: number, w: number, h: number];

export const WOOD_FRAME = ['#FBD096', '#DE9A5C', '#B26C42'] as const;
const WOOD_RIM = ['#FBD096', '#D99458', '#AE6940'] as const;
const SEAM = '#5A2F25';
const SHADOW = '#20100F';
const GLOSS = [
  ['#FFFFFF', 0, 0.62],
  ['#FFFFFF', 1, 0.08],
] as const;

export function dropShadow([x, y, w, h]: Box, radius: number, depth = 2, opacity = 0.42): string {
  return box(x, y + depth, w, h, radius, SHADOW, `opacity="${opacity}" filter="${blur(depth * 0.8)}"`);
}

export interface ButtonShape {
  radius?: number;
  /** Height of the dark lip below the face. */
  lip?: number;
}

export function button(
  [x, y, w, h]: Box,
  colour: ButtonColour,
  { radius = Math.min(h * 0.34, 24), lip = Math.max(3, h * 0.09) }: ButtonShape = {},
): string {
  const { face, lip: lipColour } = BUTTONS[colour];
  const faceHeight = h - lip;
  const volume = clay(Math.max(1.5, faceHeight * 0.07), {
    halo: 0,
    shade: '#9a6ad0',
    shadeOpacity: 0.5,
    lightOpacity: 0.8,
    rim: 0.5,
  });
  return (
    dropShadow([x, y, w, h], radius) +
    box(x, y, w, h, radius, lipColour) +
    group(volume, box(x, y, w, faceHeight, radius, linear(face, 'down'))) +
    box(
      x + radius * 0.42,
      y + faceHeight * 0.085,
      w - radius * 0.84,
      faceHeight * 0.36,
      Math.min(radius * 0.7, faceHeight * 0.18),
      linear(GLOSS, 'down'),
    )
  );
}

/** A wooden frame with a plain brown body. It has no details between its corners, so it can be stretched. */
export function panel([x, y, w, h]: Box): string {
  const radius = 32;
  const frame = 10;
  const inner = radius - frame;
  return (
    dropShadow([x, y, w, h], radius, 3.5, 0.5) +
    group(clay(frame * 0.42, { halo: 0, rim: 0.4 }), box(x, y, w, h, radius, WOOD_FRAME[1])) +
    box(x + frame - 1.5, y + frame - 1.5, w - 2 * frame + 3, h - 2 * frame + 3, inner + 2, SEAM) +
    box(x + frame, y + frame, w - 2 * frame, h - 2 * frame, inner + 1, '#A0613F') +
    `<rect x="${x + frame + 1}" y="${y + frame + 1.5}" width="${w - 2 * frame - 2}" height="${h - 2 * frame - 2}" rx="${inner}" fill="none" stroke="#4A2320" stroke-width="3" opacity=".28"/>`
  );
}

export interface SunkenLook {
  radius?: number;
  fill?: readonly string[];
  shade?: string;
  /** Colour of the bright lower edge. */
  edge?: string;
}

/** A recessed field: cream for content, dark for values. */
export function sunken(
  [x, y, w, h]: Box,
  { radius = 20, fill = ['#FFEFD2', '#FDE6C2'], shade = '#9A5A3A', edge = '#FFD9A0' }: SunkenLook = {},
): string {
  const rim = `<rect x="${x - 3}" y="${y - 3}" width="${w + 6}" height="${h + 6}" rx="${radius + 2}" fill="none" stroke="${shade}" stroke-width="8" opacity=".55" filter="${blur(2)}" transform="translate(0 1.5)"/>`;
  return (
    box(x, y + 1.5, w, h, radius, edge, 'opacity=".45"') +
    box(x, y, w, h, radius, linear(fill, 'down')) +
    clip(box(x, y, w, h, radius, '#000'), rim)
  );
}

export function slot([x, y, w, h]: Box): string {
  return (
    box(x, y + 2.5, w, h, 15, '#D29A66') +
    group(
      clay(2, { halo: 0, shadeOpacity: 0.3, lightOpacity: 0.7 }),
      box(x, y, w, h, 15, linear(['#FFFBEF', '#FFEBCB'], 'down')),
    )
  );
}

export function selection([x, y, w, h]: Box): string {
  const line = (width: number, colour: string): string =>
    `<rect x="${x + 2}" y="${y + 2}" width="${w - 4}" height="${h - 4}" rx="13.5" fill="none" stroke="${colour}" stroke-width="${width}"/>`;
  return line(4, '#E2862A') + line(2.6, '#FFD24A');
}

/** A dark plate with a wooden rim, as background for values. */
export function plate(
  [x, y, w, h]: Box,
  {
    radius = h / 2,
    fill = ['#7A4A36', '#53302A'],
    rim = 3,
  }: { radius?: number; fill?: readonly string[]; rim?: number } = {},
): string {
  return (
    dropShadow([x, y, w, h - 1], radius) +
    group(clay(1.6, { halo: 0, rim: 0.5 }), box(x, y, w, h, radius, linear(WOOD_RIM, 'down'))) +
    box(x + rim, y + rim, w - 2 * rim, h - 2 * rim, Math.max(radius - rim, 2), linear(fill, 'down')) +
    `<rect x="${x + rim + 0.8}" y="${y + rim + 0.5}" width="${w - 2 * rim - 1.6}" height="${h - 2 * rim - 1}" rx="${Math.max(radius - rim - 0.5, 2)}" fill="none" stroke="#2A1218" stroke-width="1.5" opacity=".35"/>`
  );
}

export function badge(cx: number, cy: number, radius: number, face: readonly string[] = BUTTONS.red.face): string {
  return (
    dropShadow([cx - radius, cy - radius, 2 * radius, 2 * radius - 1], radius, 1.2) +
    ellipse(cx, cy, radius, radius, '#FFF6E2') +
    group(clay(radius * 0.14, { halo: 0 }), ellipse(cx, cy, radius - 1.8, radius - 1.8, linear(face, 'down')))
  );
}

export function barFill([x, y, w, h]: Box): string {
  return (
    group(clay(1.2, { halo: 0 }), box(x, y, w, h, h / 2, linear(['#C8F560', '#5CC83E'], 'down'))) +
    box(x + h * 0.3, y + h * 0.12, w - h * 0.6, h * 0.3, h * 0.15, '#fff', 'opacity=".5"')
  );
}

export function barTrack([x, y, w, h]: Box): string {
  return box(x, y + 1, w, h, h / 2, '#FFE3B8', 'opacity=".5"') + box(x, y, w, h, h / 2, '#2B1418');
}

/** A title ribbon. Its notched tails take `h * 0.3` at either end. */
export function ribbon([x, y, w, h]: Box): string {
  const { face, lip, ink } = BUTTONS.red;
  const tail = h * 0.3;
  const bandHeight = h * 0.86;
  const fold = 12;
  const left = x + tail;
  const side = (mirror: 1 | -1): string => {
    const at = (dx: number): number => (mirror === 1 ? left + dx : x + w - tail - dx);
    const top = y + h * 0.16;
    const bottom = y + h;
    const middle = (top + bottom) / 2;
    return (
      clayPath(
        `M${at(fold)} ${top} L${at(-tail)} ${top} L${at(-tail * 0.4)} ${middle} L${at(-tail)} ${bottom} L${at(fold)} ${bottom}Z`,
        linear([face[1], face[2], lip], 'down'),
        2,
        { halo: 0.4 },
      ) + path(`M${at(1)} ${y + bandHeight - 4} L${at(fold)} ${y + bandHeight - 4} L${at(fold)} ${bottom}Z`, ink)
    );
  };
  const band: Box = [left, y, w - 2 * tail, bandHeight];
  return (
    side(1) +
    side(-1) +
    dropShadow(band, 12, 2.5, 0.45) +
    group(clay(3, { halo: 0.35, rim: 0.45 }), box(...band, 12, linear(face, 'down'))) +
    box(
      left + 8,
      y + bandHeight * 0.08,
      band[2] - 16,
      bandHeight * 0.34,
      7,
      linear(
        [
          ['#FFFFFF', 0, 0.5],
          ['#FFFFFF', 1, 0.05],
        ],
        'down',
      ),
    )
  );
}

/** Three young leaves that grow up from the origin. */
export function sprig(): string {
  const leaves = [
    [-16, 26],
    [18, 30],
    [52, 26],
  ] as const;
  const fill = linear(['#D2F06A', '#7CC043', '#2F8A4A']);
  return group(
    clay(2.6, { halo: 0.4 }),
    ...leaves.map(([turn, length]) =>
      path(
        `M-4 2 C-12 ${-length * 0.4} -9 ${-length * 0.9} 0 ${-length - 6} C10 ${-length * 0.8} 10 ${-length * 0.3} 4 2Z`,
        fill,
        `transform="rotate(${turn})"`,
      ),
    ),
  );
}

/** A white symbol for a button, outlined in the button's ink. */
export function glyph(d: string, width: number, colour: ButtonColour): string {
  return stroke(d, BUTTONS[colour].ink, width * 1.65, 'opacity=".9"') + stroke(d, '#fff', width);
}

export function closeButton(cx: number, cy: number, radius: number): string {
  const arm = radius * 0.33;
  const y = cy - radius * 0.09;
  const cross = `M${cx - arm} ${y - arm} L${cx + arm} ${y + arm} M${cx + arm} ${y - arm} L${cx - arm} ${y + arm}`;
  return (
    button([cx - radius, cy - radius, 2 * radius, 2 * radius], 'red', { radius: radius * 0.8 }) +
    glyph(cross, radius * 0.27, 'red')
  );
}

export function pauseBars(cx: number, cy: number, scale: number): string {
  const bars = (inset: number, fill: string): string =>
    [-6, 6]
      .map((dx) =>
        box(
          cx + (dx - 4 + inset) * scale,
          cy + (inset - 10) * scale,
          (8 - 2 * inset) * scale,
          (20 - 2 * inset) * scale,
          (3.2 - inset * 0.6) * scale,
          fill,
        ),
      )
      .join('');
  return bars(0, BUTTONS.blue.ink) + bars(1.3, '#fff');
}
