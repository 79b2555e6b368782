import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { cssColor } from '../../core/Colors.ts';
import { createLogger } from '../../core/Logger.ts';
import { createWorkerSpine, FIRST_WORKER_SKIN } from '../../world/spine/SpineFactories.ts';

const ANIMATION = 'idle';
/** Position of the feet as a fraction of the slot's height, slightly below its lower edge. */
const FEET = 1.01;

export interface PodiumWorkerOptions {
  /** Size of the slot, in layout units. */
  width: number;
  height: number;
  /** Tint of the hat, by which the winners differ. */
  hat: number;
  facesRight?: boolean;
  /** Time in the idle animation at which he starts, so that the winners do not move in step. */
  startSeconds: number;
}

/** Creates a worker who stands in a slot of the podium. Returns null if his skeleton cannot be shown. */
export function createPodiumWorkerSpine(options: PodiumWorkerOptions): Spine | null {
  const { width, height, hat, facesRight, startSeconds } = options;
  const spine = createWorkerSpine();
  if (!spine) return null;
  try {
    spine.skeleton.setSkin(FIRST_WORKER_SKIN);
    spine.skeleton.setupPoseSlots();
    spine.skeleton.findSlot('hat')?.pose.color.setFromString(cssColor(hat));
    spine.state.setAnimation(0, ANIMATION, true);
    spine.update(0);
    const bounds = spine.skeleton.getBoundsRect();
    const scale = Math.min((width * 0.9) / bounds.width, (height * 0.95) / bounds.height);
    if (!(scale > 0 && Number.isFinite(scale))) throw new Error('The worker has no size.');
    const scaleX = facesRight ? -scale : scale;
    spine.scale.set(scaleX, scale);
    spine.position.set(
      width / 2 - (bounds.x + bounds.width / 2) * scaleX,
      height * FEET - (bounds.y + bounds.height) * scale,
    );
    spine.update(startSeconds);
    return spine;
  } catch (error) {
    createLogger('Leaderboard').warn('The podium stays without its farmer.', error);
    spine.destroy();
    return null;
  }
}
