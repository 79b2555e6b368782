import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';

const CURRENCY_IMPACT_DURATION_S = 0.34;
/** The pulse does not restart within this time, because many coins land almost at once. */
const CURRENCY_IMPACT_RESTART_GUARD_S = 0.12;
const CURRENCY_IMPACT_PEAK_SCALE = 1.075;
const CURRENCY_IMPACT_DIP_SCALE = 0.985;

const PEAK_AT = 0.34;
const DIP_AT = 0.66;
const OVERSHOOT = 1.28;

/** Makes a currency counter pulse about its own origin when a reward lands on it. */
export class CurrencyImpact {
  private readonly motion: TimedMotion;

  constructor(private readonly target: Container) {
    this.motion = new TimedMotion(target);
  }

  play(): void {
    const { motion, target } = this;
    if (motion.isPlaying && motion.ageSeconds < CURRENCY_IMPACT_RESTART_GUARD_S) return;
    motion.play({
      seconds: CURRENCY_IMPACT_DURATION_S,
      onStep: (t) => target.scale.set(currencyImpactScaleAt(t)),
    });
  }
}

function currencyImpactScaleAt(t: number): number {
  if (t < PEAK_AT) return lerp(1, CURRENCY_IMPACT_PEAK_SCALE, easeOutBack(t / PEAK_AT, OVERSHOOT));
  if (t < DIP_AT) {
    const falling = easeOutCubic((t - PEAK_AT) / (DIP_AT - PEAK_AT));
    return lerp(CURRENCY_IMPACT_PEAK_SCALE, CURRENCY_IMPACT_DIP_SCALE, falling);
  }
  return lerp(CURRENCY_IMPACT_DIP_SCALE, 1, easeOutCubic((t - DIP_AT) / (1 - DIP_AT)));
}

export interface CurrencyImpactGroup {
  label: string;
  /** Must all have the same parent. */
  nodes: readonly Container[];
  /** In the coordinates of that parent. */
  center: PointData;
}

/** Moves the nodes of a counter into one container that can pulse about `center`. Nothing moves on the screen. */
export function groupCurrencyImpactNodes({ label, nodes, center }: CurrencyImpactGroup): CurrencyImpact {
  const parent = nodes[0]?.parent;
  if (!parent) throw new Error(`Currency impact group "${label}" requires parented nodes.`);
  if (nodes.some((node) => node.parent !== parent)) {
    throw new Error(`Currency impact group "${label}" requires sibling nodes.`);
  }
  const ordered = parent.children.filter((child) => nodes.includes(child));
  const group = new Container({ label, position: center });
  const lowest = ordered[0];
  if (lowest) parent.addChildAt(group, parent.getChildIndex(lowest));
  for (const node of ordered) {
    node.position.set(node.x - center.x, node.y - center.y);
    group.addChild(node);
  }
  return new CurrencyImpact(group);
}
