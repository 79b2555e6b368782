/** A drawn node that lies wholly or partly outside the screen; sizes are in screen pixels. */
export interface OffscreenOffender {
  label: string;
  path: string;
  className: string;
  pipe: string;
  cullable: boolean;
  fullOutside: boolean;
  /**
   * The box's area minus its visible part; offenders are ranked by it.
   */
  areaOutside: number;
  x: number;
  y: number;
  width: number;
  height: number;
}

/**
 * Counts the drawn nodes that share an owner and a pipe. Nodes wholly on screen raise `count`
 * alone, so `outsideCount` plus `partialCount` can be less than `count`.
 */
export interface RenderableOwnerCount {
  owner: string;
  path: string;
  pipe: string;
  count: number;
  outsideCount: number;
  partialCount: number;
}

export interface OffscreenScanResult {
  renderableNodes: number;
  outsideNodes: number;
  unculledOutsideNodes: number;
  partialOutsideNodes: number;
  unculledPartialOutsideNodes: number;
  topOffenders: OffscreenOffender[];
  topRenderableOwners: RenderableOwnerCount[];
}

/**
 * Builds new arrays on each call, because the scanner fills the result in place.
 */
export function createEmptyOffscreenScan(): OffscreenScanResult {
  return {
    renderableNodes: 0,
    outsideNodes: 0,
    unculledOutsideNodes: 0,
    partialOutsideNodes: 0,
    unculledPartialOutsideNodes: 0,
    topOffenders: [],
    topRenderableOwners: [],
  };
}
