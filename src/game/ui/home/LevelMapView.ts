/** Camera at the start of a run from the home screen. It shows the gate, where the worker comes out. */
export const LEVEL_MAP_RUN_CAMERA = { offsetY: 110, zoom: 1.22 } as const;
