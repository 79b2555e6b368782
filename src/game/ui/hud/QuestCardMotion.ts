import { easeInCubic, easeInOutCubic, easeOutBack, easeOutQuint } from '../../core/Easing.ts';
import { clamp01, lerpClamped } from '../../core/Numbers.ts';

/** How a quest card is drawn in one frame. Scales are about its middle, offsets are in design units. */
export interface CardPose {
  alpha: number;
  scaleX: number;
  scaleY: number;
  offsetY: number;
  /** Alpha of the two counts. `textScale` is their scale. */
  textAlpha: number;
  textScale: number;
  /** Alpha of the check mark. With null, only a met goal shows it. */
  checkAlpha: number | null;
  checkScale: number;
  /** Alpha of the glow behind the card. `glowGrowth` is the share by which it is enlarged. */
  glowAlpha: number;
  glowGrowth: number;
}

export function createCardPose(): CardPose {
  return {
    alpha: 1,
    scaleX: 1,
    scaleY: 1,
    offsetY: 0,
    textAlpha: 1,
    textScale: 1,
    checkAlpha: null,
    checkScale: 1,
    glowAlpha: 0,
    glowGrowth: 0,
  };
}

export const REST_POSE: Readonly<CardPose> = createCardPose();

interface BounceStep {
  until: number;
  ease: (t: number) => number;
  scaleX: number;
  scaleY: number;
  offsetY: number;
}

/** Anticipation, stretch, squash and settling. Each step eases from the end of the one before it. */
const BOUNCE_STEPS: readonly BounceStep[] = [
  { until: 0, ease: easeInOutCubic, scaleX: 1, scaleY: 1, offsetY: 0 },
  { until: 0.12, ease: easeInOutCubic, scaleX: 1.035, scaleY: 0.965, offsetY: 1.5 },
  { until: 0.42, ease: easeOutQuint, scaleX: 1.16, scaleY: 1.18, offsetY: -5 },
  { until: 0.72, ease: easeInOutCubic, scaleX: 0.94, scaleY: 0.94, offsetY: 1.5 },
  { until: 1, ease: easeOutQuint, scaleX: 1, scaleY: 1, offsetY: 0 },
];

/** Writes the pose of a bouncing card. `t` is the elapsed share of the bounce. */
export function questCardBounceCurve(t: number, out: CardPose): CardPose {
  Object.assign(out, REST_POSE);
  for (let i = 1; i < BOUNCE_STEPS.length; i++) {
    const from = BOUNCE_STEPS[i - 1];
    const to = BOUNCE_STEPS[i];
    if (!from || !to || t >= to.until) continue;
    const eased = to.ease((t - from.until) / (to.until - from.until));
    out.scaleX = lerpClamped(from.scaleX, to.scaleX, eased);
    out.scaleY = lerpClamped(from.scaleY, to.scaleY, eased);
    out.offsetY = lerpClamped(from.offsetY, to.offsetY, eased);
    return out;
  }
  return out;
}

const POP_END = 0.26;
const FLIP_END = 0.6;
export const COMPLETION_SECONDS = 0.96;

/** Writes the pose of a card whose goal is met: a check mark replaces the counts, the card flips and disappears. */
export function completionPose(seconds: number, out: CardPose): CardPose {
  Object.assign(out, REST_POSE);
  if (seconds <= POP_END) {
    const a = easeOutQuint(seconds / POP_END);
    const swell = Math.sin(Math.PI * a);
    const check = easeOutQuint((a - 0.12) / 0.88);
    out.textAlpha = 1 - a;
    out.textScale = Math.max(0.62, 1 + 0.34 * swell - 0.18 * a);
    out.checkAlpha = check;
    out.checkScale = 0.58 + 0.5 * check;
    out.glowAlpha = glow(0.42 * swell);
    return out;
  }
  out.textAlpha = 0;
  if (seconds <= FLIP_END) {
    const a = easeInOutCubic((seconds - POP_END) / (FLIP_END - POP_END));
    const swell = Math.sin(Math.PI * a);
    out.scaleX = Math.max(0.08, Math.abs(1 - 2 * a));
    out.scaleY = 1 + 0.06 * swell;
    out.checkAlpha = 1;
    out.checkScale = 1.08;
    out.glowAlpha = glow(0.28 + 0.18 * swell);
    return out;
  }
  const a = easeInCubic((seconds - FLIP_END) / (COMPLETION_SECONDS - FLIP_END));
  out.alpha = 1 - a;
  out.scaleX = 1 - a;
  out.scaleY = 1 - a;
  out.offsetY = -12 * a;
  out.checkAlpha = 1 - a;
  out.glowAlpha = glow(0.3 * (1 - a));
  return out;
}

function glow(strength: number): number {
  return Math.min(1, 2.2 * strength);
}

const INTRO_START_SCALE = 0.54;
const INTRO_RISE = 20;

/** Writes the pose of a card that enters its slot at the start of a run. */
export function introPose(progress: number, out: CardPose): CardPose {
  const t = clamp01(progress);
  const arrival = easeOutBack(t, 1.35);
  const swell = Math.sin(Math.PI * t);
  const scale = lerpClamped(INTRO_START_SCALE, 1, arrival);
  Object.assign(out, REST_POSE);
  out.alpha = easeOutQuint(t);
  out.scaleX = scale + 0.045 * swell;
  out.scaleY = Math.max(0.01, scale - 0.02 * swell);
  out.offsetY = (1 - arrival) * INTRO_RISE;
  out.glowAlpha = 0.42 * swell;
  out.glowGrowth = 0.045 * swell;
  return out;
}
