import { seededRandom } from '../art/Random.ts';
import { blur, clay, define, ellipse, group, reach, stroke } from '../art/Svg.ts';

/** Grass and roads seen from above, for whole scenes. */

export const grassTick = (colour: string, opacity: number): string =>
  stroke('M0 0 q-2.5 -3 -3.5 -5.5 M0 0 q0 -4 .8 -7 M0 0 q2.5 -2.5 4.5 -4.5', colour, 1.5, `opacity="${opacity}"`);

const ROAD_WIDTH = 58;
const ROUGH_EDGE = define(
  '<filter x="-10%" y="-10%" width="120%" height="120%"><feTurbulence type="fractalNoise" baseFrequency="0.035" numOctaves="2" seed="3"/><feDisplacementMap in="SourceGraphic" scale="11" xChannelSelector="R" yChannelSelector="G"/></filter>',
);
/** Replaces a drawing with fine brown speckles. */
const GRAIN = define(
  '<filter x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" baseFrequency="0.34" numOctaves="2" seed="7" result="noise"/><feColorMatrix in="noise" values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 9 0 0 -5.5" result="specks"/><feFlood flood-color="#8A5A36"/><feComposite in2="specks" operator="in"/><feComposite in2="SourceAlpha" operator="in"/></filter>',
);

/** A dirt road along an SVG path, with a darker strip of grass along its edges. */
export function road(d: string, pebbles: readonly (readonly [x: number, y: number])[]): string {
  const random = seededRandom(3);
  const stones = pebbles.map(([x, y]) => {
    const size = 1.5 + random() * 2.5;
    const fill = random() < 0.5 ? '#F3DDB8' : '#C3946A';
    return group(clay(1, { halo: 0.3, haloColour: '#5a3a1c' }), ellipse(x, y, size * 1.5, size, fill));
  });
  const bank = clay(2.6, { halo: 0.2, haloColour: '#3b3a14', shadeOpacity: 0.5, shade: '#b06a50' });
  return (
    group(ROUGH_EDGE, reach(), stroke(d, '#5F7538', ROAD_WIDTH + 9, 'opacity=".35"')) +
    group(bank, reach(), group(ROUGH_EDGE, reach(), stroke(d, '#DDB27C', ROAD_WIDTH))) +
    `<g opacity=".55">${group(blur(4), reach(), stroke(d, '#F3D3A2', ROAD_WIDTH * 0.5))}</g>` +
    `<g opacity=".3">${group(GRAIN, reach(), stroke(d, '#000', ROAD_WIDTH - 10))}</g>` +
    stones.join('')
  );
}
