import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { createLogger } from '../../core/Logger.ts';
import { createWorkerSpine, FIRST_WORKER_SKIN } from '../../world/spine/SpineFactories.ts';

const ANIMATION = 'idle';
/** Position of the feet as a fraction of the slot's height, slightly below its lower edge. */
const FEET = 1.01;

/** Creates a worker who stands in a slot of the podium. Returns null if his skeleton cannot be shown. */
export function createPodiumWorkerSpine({ width, height }: { width: number; height: number }): Spine | null {
  const spine = createWorkerSpine();
  if (!spine) return null;
  try {
    spine.skeleton.setSkin(FIRST_WORKER_SKIN);
    spine.skeleton.setupPoseSlots();
    spine.state.setAnimation(0, ANIMATION, true);
    spine.update(0);
    const bounds = spine.skeleton.getBoundsRect();
    const scale = Math.min((width * 0.9) / bounds.width, (height * 0.95) / bounds.height);
    if (!(scale > 0 && Number.isFinite(scale))) throw new Error('The worker has no size.');
    spine.scale.set(scale);
    spine.position.set(
      width / 2 - (bounds.x + bounds.width / 2) * scale,
      height * FEET - (bounds.y + bounds.height) * scale,
    );
    return spine;
  } catch (error) {
    createLogger('Leaderboard').warn('The podium stays without its farmer.', error);
    spine.destroy();
    return null;
  }
}
