import { clayPath, ellipse, glow, linear, num, path, place, stroke } from '../art/Svg.ts';

/** Stars of a run's result, about 200 units wide and centred on the origin. */

const POINTS = 5;

/** Returns the outline of a star with rounded corners. */
function star(outer: number, inner: number): string {
  const corners = Array.from({ length: POINTS * 2 }, (_, index) => {
    const angle = (index * Math.PI) / POINTS - Math.PI / 2;
    const r = index % 2 === 0 ? outer : inner;
    return [Math.cos(angle) * r, Math.sin(angle) * r] as const;
  });
  const between = (from: readonly [number, number], to: readonly [number, number], part: number): string =>
    `${num(from[0] + (to[0] - from[0]) * part)} ${num(from[1] + (to[1] - from[1]) * part)}`;
  const steps = corners.map((corner, index) => {
    const before = corners.at(index - 1) ?? corner;
    const after = corners[(index + 1) % corners.length] ?? corner;
    const softness = index % 2 === 0 ? 0.3 : 0.16;
    return `${index === 0 ? 'M' : 'L'}${between(corner, before, softness)} Q${num(corner[0])} ${num(corner[1])} ${between(corner, after, softness)}`;
  });
  return `${steps.join(' ')}Z`;
}

export const emptyStar = (): string =>
  clayPath(star(112, 62), linear(['#8A5B8F', '#6A3F74', '#4A2958'], 'down'), 3, { halo: 0.35 }) +
  path(star(98, 53), linear(['#2C1638', '#43264F'], 'down')) +
  place(0, 4, path(star(96, 52), '#563463', 'opacity=".55"'));

export const goldStar = (): string =>
  place(0, 6, clayPath(star(110, 61), linear(['#E08A2B', '#A8521F'], 'down'), 3, { halo: 0.45 })) +
  clayPath(star(108, 60), ['#FFF29A', '#FFCB3D', '#F58F26'], 10, { halo: 0, shade: '#d0603a' }) +
  path(star(76, 42), '#FFF6B8', 'opacity=".38"') +
  stroke('M-14 -66 Q-6 -84 2 -88', '#fff', 9, 'opacity=".8"') +
  ellipse(22, -58, 5.5, 7, '#fff', 'opacity=".75"');

export const starRays = (): string =>
  Array.from({ length: 10 }, (_, index) =>
    place(0, 0, path('M-7 -112 Q0 -168 7 -112 Q0 -104 -7 -112Z', linear(['#FFFFFF', '#FFE27A'], 'down')), {
      rotate: index * 36 + 18,
    }),
  ).join('');

export const starFlash = (): string => glow(0, 0, 130, 130, ['#FFF3B0', ['#FFC844', 0.4, 0.55], ['#FF9A2E', 1, 0]]);

export const glint = (): string =>
  glow(0, 0, 26, 26, [
    ['#FFFFFF', 0, 0.75],
    ['#FFF3B0', 1, 0],
  ]) + path('M0 -30 Q4 -4 30 0 Q4 4 0 30 Q-4 4 -30 0 Q-4 -4 0 -30Z', '#fff');
