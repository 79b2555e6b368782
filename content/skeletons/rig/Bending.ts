import { smoothStep } from '../../art/PixelPainter.ts';
import type { Frame } from '../../art/Raster.ts';
import type { Place, Point } from './Joints.ts';
import { into, outOf } from './Joints.ts';
import type { Mesh } from './Skeleton.ts';

const STEPS = 8;

export interface Bender {
  bone: number;
  place: Place;
}

/**
 * Returns a mesh that bends a picture softly from joint to joint. `box` is the frame of the picture relative to `base`.
 */
export function bendPicture(box: Frame, base: Place, benders: readonly Bender[]): Mesh {
  const joints = benders.map(({ place }) => into(base, [place.tx, place.ty]));
  const [first = [0, 0], last = first] = [joints[0], joints.at(-1)];
  const upright = Math.abs(last[1] - first[1]) >= Math.abs(last[0] - first[0]);
  const along = (point: Point): number => (upright ? point[1] : point[0]);
  const forward = along(last) >= along(first) ? 1 : -1;
  const stations = joints.map((joint) => along(joint) * forward);
  const rows = Array.from({ length: STEPS + 1 }, (_, row) => row / STEPS);
  // The corners follow the outline: up one edge and down the other.
  const outline = [...rows.map((t) => [0, t] as const), ...rows.toReversed().map((t) => [1, t] as const)];
  return {
    corners: outline.map(([across, t]) => {
      const [u, up] = upright ? [across, t] : [t, across];
      const point: Point = [box.x + box.w * u, box.y + box.h * up];
      const shares = sharesAt(along(point) * forward, stations);
      const pulls = benders.flatMap(({ bone, place }, index) => {
        const weight = shares[index] ?? 0;
        if (weight < 0.001) return [];
        const [x, y] = into(place, outOf(base, point));
        return [{ bone, x, y, weight }];
      });
      return { u, v: 1 - up, pulls };
    }),
    triangles: rows.slice(1).flatMap((_, row) => {
      const [near, far] = [row, 2 * STEPS + 1 - row];
      return [near, near + 1, far, near + 1, far - 1, far];
    }),
  };
}

/** Returns the weight of each joint at a point of the strip. Around its station, a joint takes over from the last. */
function sharesAt(at: number, stations: readonly number[]): number[] {
  const reach = stations.map((station, index) => {
    const next = stations[index + 1] ?? Number.POSITIVE_INFINITY;
    const before = stations[index - 1] ?? Number.NEGATIVE_INFINITY;
    return Math.min(next - station, station - before) / 2;
  });
  const taken = stations.map((station, index) =>
    index === 0 ? 1 : smoothStep(-1, 1, (at - station) / (reach[index] ?? 1)),
  );
  return taken.map((share, index) => share - (taken[index + 1] ?? 0));
}
