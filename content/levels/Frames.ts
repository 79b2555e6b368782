import type { StrokePath, StrokePoint } from '../../src/game/levels/LevelDefinition.ts';

/** Points as text, like those of an SVG polyline: "28,31 216,25". */
export function parsePoints(text: string): StrokePoint[] {
  return text.split(' ').map((pair) => {
    const [x = Number.NaN, y = Number.NaN] = pair.split(',').map(Number);
    return { x, y };
  });
}

interface Sides<Side> {
  top: Side;
  right: Side;
  bottom: Side;
  left: Side;
}

/** The lines along which the trees round a field stand. */
export function frame(prefix: string, density: number, { top, right, bottom, left }: Sides<StrokePoint[]>) {
  return Object.entries({ top, right, bottom, left }).map(
    ([side, points]): StrokePath => ({ id: `${prefix}-boundary-${side}`, points, density }),
  );
}

/** Four straight lines just inside the world, clockwise from its top left corner. */
export function closedFrame(prefix: string, width: number, height: number): StrokePath[] {
  const inset = 28;
  const topLeft = { x: inset, y: inset };
  const topRight = { x: width - inset, y: inset };
  const bottomRight = { x: width - inset, y: height - inset };
  const bottomLeft = { x: inset, y: height - inset };
  return frame(prefix, 5, {
    top: [topLeft, topRight],
    right: [topRight, bottomRight],
    bottom: [bottomRight, bottomLeft],
    left: [bottomLeft, topLeft],
  });
}

/** Four straight lines from edge to edge of a 1200 by 1800 world, with looser trees. */
export function openFrame(prefix: string): StrokePath[] {
  return frame(prefix, 4, {
    top: parsePoints('0,35 1200,35'),
    right: parsePoints('1165,0 1165,1800'),
    bottom: parsePoints('0,1765 1200,1765'),
    left: parsePoints('35,0 35,1800'),
  });
}

/** How far inside their edge the nine points of a hand-drawn frame stand, clockwise. */
const WOBBLE: Sides<readonly number[]> = {
  top: [31, 25, 33, 24, 30, 27, 35, 26, 32],
  right: [26, 33, 22, 31, 24, 34, 23, 32, 28],
  bottom: [30, 22, 32, 24, 31, 22, 33, 25, 30],
  left: [28, 35, 25, 34, 27, 36, 24, 33, 28],
};

interface DrawnFrame {
  height: number;
  /** Where along their edge the points stand: nine a side, or eight in a smaller field. */
  stops: Sides<readonly number[]>;
}

const TALL_SIDES = {
  right: [32, 246, 486, 724, 962, 1204, 1442, 1770],
  left: [1770, 1446, 1206, 964, 724, 486, 246, 31],
};

/** The hand-drawn frames by the width of their world. */
const DRAWN_FRAMES = {
  1200: {
    height: 1800,
    stops: {
      ...TALL_SIDES,
      top: [28, 176, 344, 514, 686, 856, 1024, 1172],
      bottom: [1172, 1022, 854, 684, 512, 342, 174, 28],
    },
  },
  1500: {
    height: 1800,
    stops: {
      ...TALL_SIDES,
      top: [28, 216, 428, 642, 858, 1072, 1284, 1472],
      bottom: [1472, 1282, 1070, 856, 640, 426, 214, 28],
    },
  },
  2500: {
    height: 2500,
    stops: {
      top: [28, 318, 642, 972, 1286, 1608, 1924, 2228, 2472],
      right: [32, 326, 646, 968, 1288, 1604, 1928, 2228, 2470],
      bottom: [2472, 2220, 1918, 1606, 1290, 970, 642, 318, 28],
      left: [2470, 2224, 1918, 1602, 1284, 964, 642, 318, 31],
    },
  },
} satisfies Record<number, DrawnFrame>;

/** A frame drawn by hand: it follows the world's edges, but never quite. */
export function drawnFrame(prefix: string, width: keyof typeof DRAWN_FRAMES): StrokePath[] {
  const { height, stops } = DRAWN_FRAMES[width];
  const course = (side: keyof Sides<never>, place: (along: number, inside: number) => StrokePoint): StrokePoint[] => {
    const wobble = stops[side].length === 9 ? WOBBLE[side] : WOBBLE[side].toSpliced(7, 1);
    return stops[side].map((along, index) => place(along, wobble[index] ?? 0));
  };
  return frame(prefix, 5, {
    top: course('top', (x, inside) => ({ x, y: inside })),
    right: course('right', (y, inside) => ({ x: width - inside, y })),
    bottom: course('bottom', (x, inside) => ({ x, y: height - inside })),
    left: course('left', (y, inside) => ({ x: inside, y })),
  });
}
