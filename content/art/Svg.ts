import { createHash } from 'node:crypto';
import { roundToHundredths } from '../../src/game/core/Numbers.ts';

/**
 * Small functions that write pieces of SVG.
 *
 * Gradients, filters, clips and pictures are registered under ids made from their content, so a drawing is plain text
 * that can be placed anywhere. The rasteriser adds the definitions that a drawing refers to.
 */

export type Stops = readonly (string | readonly [colour: string, offset: number, opacity?: number])[];

const definitions = new Map<string, string>();

/** Registers an SVG element and returns its id. */
function register(svg: string): string {
  const id = `id-${createHash('sha1').update(svg).digest('hex')}`;
  definitions.set(id, svg.replace(/^<\w+/, `$& id="${id}"`));
  return id;
}

/** Registers a gradient, filter or clip, and returns the value of attributes that use it. */
export const define = (svg: string): string => `url(#${register(svg)})`;

/** Registers a picture and returns a reference to it, so that its data stands only once in a drawing. */
export const reuse = (svg: string): string => `<use href="#${register(svg)}"/>`;

/** Returns all definitions that a drawing refers to, directly or through other definitions. */
export function definitionsFor(svg: string): string {
  const needed = new Set<string>();
  const queue = [svg];
  for (let text = queue.pop(); text !== undefined; text = queue.pop()) {
    for (const [, viaUrl, viaUse] of text.matchAll(/url\(#([\w-]+)\)|href="#([\w-]+)"/g)) {
      const id = viaUrl ?? viaUse ?? '';
      const definition = definitions.get(id);
      if (definition === undefined) throw new Error(`Drawing refers to "${id}", which nobody defined.`);
      if (needed.has(id)) continue;
      needed.add(id);
      queue.push(definition);
    }
  }
  return [...needed].map((id) => definitions.get(id)).join('');
}

/** Formats a number with at most two decimals, to keep the SVG short. */
export const num = (value: number): string => String(roundToHundredths(value));

/** Gradient direction of the sunlight, from the upper right to the lower left. */
const LIGHT = [0.8, 0.05, 0.2, 0.95] as const;
const DIRECTIONS = { light: LIGHT, down: [0, 0, 0, 1], across: [0, 0, 1, 0] } as const;

function stopTags(stops: Stops): string {
  return stops
    .map((stop, index) => {
      const [colour, offset, opacity = 1] =
        typeof stop === 'string' ? [stop, index / Math.max(1, stops.length - 1)] : stop;
      return `<stop offset="${num(offset)}" stop-color="${colour}" stop-opacity="${opacity}"/>`;
    })
    .join('');
}

/** Returns a linear gradient as a fill, by default in the direction of the light. */
export function linear(stops: Stops, direction: keyof typeof DIRECTIONS = 'light'): string {
  const [x1, y1, x2, y2] = DIRECTIONS[direction];
  return define(`<linearGradient x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stopTags(stops)}</linearGradient>`);
}

/** Returns a radial gradient as a fill; centre and radius are fractions of the shape's box. */
export function radial(stops: Stops, cx = 0.64, cy = 0.3, r = 0.75): string {
  return define(`<radialGradient cx="${cx}" cy="${cy}" r="${r}">${stopTags(stops)}</radialGradient>`);
}

/** Returns a radial gradient that spreads evenly from the centre of the shape to its edge. */
export const fromMiddle = (stops: Stops): string => radial(stops, 0.5, 0.5, 0.5);

export interface ClayOptions {
  shade?: string;
  shadeOpacity?: number;
  light?: string;
  lightOpacity?: number;
  rim?: number;
  halo?: number;
  haloColour?: string;
}

/**
 * Returns a filter that gives a flat shape soft volume, a thin rim light and a faint dark halo. `softness` is about a
 * seventh of the part's thickness, in the drawing's units.
 */
export function clay(softness: number, options: ClayOptions = {}): string {
  const {
    shade = '#a85cc4',
    shadeOpacity = 0.62,
    light = '#8a7f66',
    lightOpacity = 0.75,
    rim = 0.22,
    halo = 0.3,
    haloColour = '#2a1430',
  } = options;
  const t = softness;
  return define(`<filter x="-40%" y="-40%" width="180%" height="180%" color-interpolation-filters="sRGB">
<feGaussianBlur in="SourceAlpha" stdDeviation="${num(t)}" result="soft"/>
<feOffset in="soft" dx="${num(t * 0.75)}" dy="${num(-t * 1.05)}" result="towardsLight"/>
<feComposite in="SourceAlpha" in2="towardsLight" operator="out" result="shadeArea"/>
<feFlood flood-color="${shade}" flood-opacity="${shadeOpacity}"/><feComposite in2="shadeArea" operator="in" result="shade"/>
<feOffset in="soft" dx="${num(-t * 0.55)}" dy="${num(t * 0.8)}" result="towardsShade"/>
<feComposite in="SourceAlpha" in2="towardsShade" operator="out" result="lightArea"/>
<feFlood flood-color="${light}" flood-opacity="${lightOpacity}"/><feComposite in2="lightArea" operator="in" result="light"/>
<feBlend in="shade" in2="SourceGraphic" mode="multiply" result="shaded"/>
<feBlend in="light" in2="shaded" mode="color-dodge" result="lit"/>
<feGaussianBlur in="SourceAlpha" stdDeviation="${num(Math.max(0.5, t * 0.22))}"/><feOffset dx="${num(-t * 0.16)}" dy="${num(t * 0.2)}" result="edge"/>
<feComposite in="SourceAlpha" in2="edge" operator="out" result="rimArea"/>
<feFlood flood-color="#fff6dc" flood-opacity="${rim}"/><feComposite in2="rimArea" operator="in" result="rim"/>
<feMerge result="all"><feMergeNode in="lit"/><feMergeNode in="rim"/></feMerge>
<feComposite in="all" in2="SourceAlpha" operator="in" result="body"/>
<feGaussianBlur in="SourceAlpha" stdDeviation="${num(Math.max(0.6, t * 0.28))}"/><feOffset dx="${num(-t * 0.1)}" dy="${num(t * 0.18)}" result="around"/>
<feFlood flood-color="${haloColour}" flood-opacity="${halo}"/><feComposite in2="around" operator="in" result="halo"/>
<feMerge><feMergeNode in="halo"/><feMergeNode in="body"/></feMerge></filter>`);
}

/** Returns a filter with a soft dark halo, which sets a finished picture (an emoji) off from the ground. */
export function halo(blurRadius = 1, opacity = 0.35, colour = '#23300f'): string {
  return define(`<filter x="-25%" y="-25%" width="150%" height="150%" color-interpolation-filters="sRGB">
<feGaussianBlur in="SourceAlpha" stdDeviation="${blurRadius}"/><feOffset dx="${num(-blurRadius * 0.3)}" dy="${num(blurRadius * 0.8)}" result="around"/>
<feFlood flood-color="${colour}" flood-opacity="${opacity}"/><feComposite in2="around" operator="in" result="halo"/>
<feMerge><feMergeNode in="halo"/><feMergeNode in="SourceGraphic"/></feMerge></filter>`);
}

export function blur(radius: number): string {
  return define(
    `<filter x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="${radius}"/></filter>`,
  );
}

/** Returns a filter that recolours a finished picture by its brightness, such as the rock emoji as coal. */
export function colourRamp(dark: string, middle: string, light: string): string {
  const channel = (colour: string, at: number): string => num(Number.parseInt(colour.slice(at, at + 2), 16) / 255);
  const curves = ['R', 'G', 'B'].map((name, index) => {
    const values = [dark, middle, light].map((colour) => channel(colour, 1 + index * 2)).join(' ');
    return `<feFunc${name} type="table" tableValues="${values}"/>`;
  });
  const brightness = '.75 1.25 .5 0 -1.4';
  return define(
    `<filter x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feColorMatrix values="${brightness}  ${brightness}  ${brightness}  0 0 0 1 0"/><feComponentTransfer>${curves.join('')}</feComponentTransfer></filter>`,
  );
}

/**
 * Returns an invisible rectangle for groups of stroked paths. A filter's region ignores strokes, so it would cut them
 * off.
 */
export const reach = (x = -60, y = -60, w = 1100, h = 1100): string =>
  `<rect x="${num(x)}" y="${num(y)}" width="${num(w)}" height="${num(h)}" fill="#000" fill-opacity="0"/>`;

export const path = (d: string, fill: string, extra = ''): string => `<path d="${d}" fill="${fill}" ${extra}/>`;

/** Returns a line with round caps and joins. */
export const stroke = (d: string, colour: string, width: number, extra = ''): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${num(width)}" stroke-linecap="round" stroke-linejoin="round" ${extra}/>`;

export const ellipse = (cx: number, cy: number, rx: number, ry: number, fill: string, extra = ''): string =>
  `<ellipse cx="${num(cx)}" cy="${num(cy)}" rx="${num(rx)}" ry="${num(ry)}" fill="${fill}" ${extra}/>`;

/** Returns an ellipse whose colours spread evenly from its centre to its edge. */
export const glow = (cx: number, cy: number, rx: number, ry: number, stops: Stops, extra = ''): string =>
  ellipse(cx, cy, rx, ry, fromMiddle(stops), extra);

export const box = (x: number, y: number, w: number, h: number, radius: number, fill: string, extra = ''): string =>
  `<rect x="${num(x)}" y="${num(y)}" width="${num(w)}" height="${num(h)}" rx="${num(radius)}" fill="${fill}" ${extra}/>`;

/** Puts pieces under one filter. Each part of a figure gets its own filter, never the whole figure. */
export const group = (filter: string, ...pieces: readonly string[]): string =>
  `<g${filter ? ` filter="${filter}"` : ''}>${pieces.join('')}</g>`;

/** Returns a path with soft volume, the usual part of a figure. `fill` is a colour, a gradient, or the stops of one. */
export const clayPath = (d: string, fill: string | Stops, softness: number, options?: ClayOptions): string =>
  group(clay(softness, options), path(d, typeof fill === 'string' ? fill : linear(fill)));

export interface Placing {
  rotate?: number;
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  opacity?: number;
  filter?: string;
}

export function place(x: number, y: number, svg: string, placing: Placing = {}): string {
  const { rotate = 0, scale = 1, scaleX = scale, scaleY = scale, opacity = 1, filter = '' } = placing;
  const turn = rotate ? ` rotate(${num(rotate)})` : '';
  const inner = `<g transform="translate(${num(x)} ${num(y)})${turn} scale(${scaleX} ${scaleY})">${svg}</g>`;
  if (!filter && opacity === 1) return inner;
  return `<g${filter ? ` filter="${filter}"` : ''} opacity="${opacity}">${inner}</g>`;
}

export function clip(shape: string, svg: string): string {
  return `<g clip-path="${define(`<clipPath>${shape}</clipPath>`)}">${svg}</g>`;
}

/** Returns a soft shadow for a standing object, shifted a little to the left. */
export function contactShadow(
  x: number,
  y: number,
  rx: number,
  ry = rx * 0.34,
  opacity = 0.42,
  colour = '#2c3a14',
): string {
  const stops: Stops = [colour, [colour, 0.45, 0.8], [colour, 1, 0]];
  return glow(x - rx * 0.12, y, rx * 1.15, ry * 1.15, stops, `opacity="${opacity}"`);
}

/** Returns white text in the game's font, with a round dark outline that is thicker at the bottom. */
export function words(text: string, x: number, y: number, size: number, ink: string): string {
  const shared = `x="${num(x)}" text-anchor="middle" font-family="Lilita One" font-size="${num(size)}"`;
  const safe = text.replace(/&/g, '&amp;').replace(/</g, '&lt;');
  const outline = `fill="${ink}" stroke="${ink}" stroke-width="${num(size * 0.2)}" stroke-linejoin="round"`;
  const behind = [y + size * 0.07, y].map((top) => `<text ${shared} y="${num(top)}" ${outline}>${safe}</text>`);
  return `${behind.join('')}<text ${shared} y="${num(y)}" fill="#fff">${safe}</text>`;
}
