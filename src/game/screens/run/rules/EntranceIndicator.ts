/*
 * Works out the frame around a gate and the colour of its progress bar, as two independent
 * calculations without state.
 */
import { lerpColor } from '../../../core/Colors.ts';
import type { Rect } from '../../../core/Geometry.ts';
import { clamp01 } from '../../../core/Numbers.ts';

const FRAME_SCALE = 0.8;
const WARM_FROM = 0.68;

export interface EntranceFrameBox {
  centerX: number;
  centerY: number;
  width: number;
  height: number;
}

export function entranceFrameBox(gate: Readonly<Rect>, scale = 1): EntranceFrameBox {
  // Only the padding grows with `scale`, not the gate: 44 on each side, 38 above and 50 below. A
  // gate 100 wide at scale 1 gives 188, returned as 150.4.
  const width = gate.width + 2 * 44 * scale;
  const height = gate.height + (38 + 50) * scale;
  // The centre is that of the padded box, so shrinking by `FRAME_SCALE` does not move it.
  return {
    centerX: gate.x + gate.width / 2,
    centerY: gate.y - 38 * scale + height / 2,
    width: width * FRAME_SCALE,
    height: height * FRAME_SCALE,
  };
}

/** Returns the colour of the progress bar at an exit, from green through yellow to orange. */
export function extractionFillTint(progress: number): number {
  const p = clamp01(progress);
  // Both ranges meet at the same yellow, so the colour does not jump.
  if (p < WARM_FROM) return lerpColor(0x22ff63, 0xffe52e, p / WARM_FROM);
  return lerpColor(0xffe52e, 0xff7a18, (p - WARM_FROM) / (1 - WARM_FROM));
}
