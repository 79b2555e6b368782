/** How a run that begins from the home screen looks at the gate at first; there the worker comes out. */
export const LEVEL_MAP_RUN_CAMERA = { offsetY: 110, zoom: 1.22 } as const;
