import type { Bone } from '@esotericsoftware/spine-pixi-v8';
import { Container } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import {
  createWindmillSpine,
  WINDMILL_BLADE_BONE,
  WINDMILL_IDLE_ANIMATION,
  WINDMILL_WORKING_ANIMATION,
} from '../../world/spine/SpineFactories.ts';
import { ProductionRing } from './ProductionRing.ts';
import { standSpineOnFoot } from './SpineFoot.ts';
import type { WindmillProductionStep } from './WindmillProduction.ts';

const FOOT_Y = 48;
const WINDMILL_BLADE_SPIN_DEGREES_PER_SECOND = 560;
const SPEED_UP_SECONDS = 0.46;
const SLOW_DOWN_SECONDS = 0.42;
/** Below this speed the blades stop. All speeds here are in degrees per second. */
const LEAST_SPEED = 10;

/** The windmill: its blades turn while it grinds, and a ring on its door shows the progress of the next flour. */
export class WindmillFigure extends Container {
  private readonly spine = createWindmillSpine();
  private readonly ring = new ProductionRing();
  private bladeSpeed = 0;
  private bladeDegrees = 0;
  private isWorking = false;

  constructor(x: number, y: number) {
    super({ label: 'test-level-55-windmill', x, y });
    standSpineOnFoot(this.spine, FOOT_Y, 'Windmill');
    const blades = this.spine.skeleton.findBone(WINDMILL_BLADE_BONE);
    if (!blades) {
      throw new Error(
        `Windmill Spine "${WINDMILL_BLADE_BONE}" bone was required during asset validation but is missing.`,
      );
    }
    this.addSpinTo(blades);
    this.addChild(this.spine, this.ring);
  }

  update(dt: number, { wasProcessing, isProcessing, progress }: Readonly<WindmillProductionStep>): void {
    const targetSpeed = wasProcessing ? WINDMILL_BLADE_SPIN_DEGREES_PER_SECOND : 0;
    const seconds = wasProcessing ? SPEED_UP_SECONDS : SLOW_DOWN_SECONDS;
    this.bladeSpeed += (targetSpeed - this.bladeSpeed) * followShare(1 / seconds, dt);
    if (!wasProcessing && this.bladeSpeed < LEAST_SPEED) this.bladeSpeed = 0;
    this.bladeDegrees = (this.bladeDegrees + this.bladeSpeed * dt) % 360;

    const isWorking = isProcessing || this.bladeSpeed > 0;
    if (isWorking !== this.isWorking) {
      this.isWorking = isWorking;
      this.spine.state.setAnimation(0, isWorking ? WINDMILL_WORKING_ANIMATION : WINDMILL_IDLE_ANIMATION, true);
    }
    if (isProcessing) this.ring.show(progress);
    else this.ring.visible = false;
  }

  /** The spin is added to the rotation that the animation gives the blades, only while the figure takes its pose. */
  private addSpinTo({ pose }: Bone): void {
    let animatedDegrees = 0;
    this.spine.beforeUpdateWorldTransforms = () => {
      animatedDegrees = pose.rotation;
      pose.rotation += this.bladeDegrees;
    };
    this.spine.afterUpdateWorldTransforms = () => {
      pose.rotation = animatedDegrees;
    };
  }
}
