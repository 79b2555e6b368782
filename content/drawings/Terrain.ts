import { seededRandom } from '../art/Random.ts';
import { blur, clay, ellipse, grain, group, reach, roughEdge, stroke } from '../art/Svg.ts';

/** Grass and roads seen from above, for whole scenes. */

export const grassTick = (colour: string, opacity: number): string =>
  stroke('M0 0 q-2.5 -3 -3.5 -5.5 M0 0 q0 -4 .8 -7 M0 0 q2.5 -2.5 4.5 -4.5', colour, 1.5, `opacity="${opacity}"`);

/** A darker strip of grass along the edges of a road. */
const grassLip = (d: string, width: number, edge: string): string =>
  group(edge, reach(), stroke(d, '#5F7538', width, 'opacity=".35"'));

const bank = (softness: number, edge: string, svg: string): string =>
  group(
    clay(softness, { halo: 0.2, haloColour: '#3b3a14', shadeOpacity: 0.5, shade: '#b06a50' }),
    reach(),
    group(edge, reach(), svg),
  );

export interface RoadOptions {
  width?: number;
  seed?: number;
  pebbles?: readonly (readonly [x: number, y: number])[];
}

/** A dirt road along an SVG path. */
export function road(d: string, { width = 58, seed = 2, pebbles = [] }: RoadOptions = {}): string {
  const random = seededRandom(seed);
  const edge = roughEdge(11, 0.035);
  const stones = pebbles.map(([x, y]) => {
    const size = 1.5 + random() * 2.5;
    const fill = random() < 0.5 ? '#F3DDB8' : '#C3946A';
    return group(clay(1, { halo: 0.3, haloColour: '#5a3a1c' }), ellipse(x, y, size * 1.5, size, fill));
  });
  return (
    grassLip(d, width + 9, edge) +
    bank(2.6, edge, stroke(d, '#DDB27C', width)) +
    `<g opacity=".55">${group(blur(4), reach(), stroke(d, '#F3D3A2', width * 0.5))}</g>` +
    `<g opacity=".3">${group(grain('#8A5A36', 0.34), reach(), stroke(d, '#000', width - 10))}</g>` +
    stones.join('')
  );
}
