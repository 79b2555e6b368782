import type { Bone } from '@esotericsoftware/spine-pixi-v8';
import { Container, Sprite } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { WINDMILL_LEVEL_LAYOUT } from '../../levels/WindmillLayout.ts';
import {
  createWindmillSpine,
  WINDMILL_BLADE_BONE,
  WINDMILL_IDLE_ANIMATION,
  WINDMILL_WORKING_ANIMATION,
} from '../../world/spine/SpineFactories.ts';
import { getCropIndicatorTexture, getCropProgressTexture } from '../crops/CropTextures.ts';

const FOOT_Y = 48;
const WINDMILL_BLADE_SPIN_DEGREES_PER_SECOND = 560;
const SPEED_UP_SECONDS = 0.46;
const SLOW_DOWN_SECONDS = 0.42;
/** Below this speed the blades stop. All speeds here are in degrees per second. */
const LEAST_SPEED = 10;
const PROGRESS_COLOR = 0xffd96b;

/** The windmill: its blades turn while it grinds, and a ring on its door shows the progress of the next flour. */
export class WindmillFigure extends Container {
  private readonly spine = createWindmillSpine();
  private readonly blades: Bone;
  private readonly ring = new Container({ visible: false });
  private readonly ringFill: Sprite;
  private bladeSpeed = 0;
  private isWorking = false;

  constructor(x: number, y: number) {
    super({ label: 'windmill', x, y });
    this.spine.y = FOOT_Y;
    const blades = this.spine.skeleton.findBone(WINDMILL_BLADE_BONE);
    if (!blades) throw new Error(`The windmill has no "${WINDMILL_BLADE_BONE}" bone.`);
    this.blades = blades;
    const { offsetX, offsetY } = WINDMILL_LEVEL_LAYOUT.windmill.productionProgress;
    this.ring.position.set(offsetX, offsetY);
    this.ringFill = new Sprite({ texture: getCropProgressTexture(0), anchor: 0.5, tint: PROGRESS_COLOR });
    this.ring.addChild(new Sprite({ texture: getCropIndicatorTexture('progressFrame'), anchor: 0.5 }), this.ringFill);
    this.addChild(this.spine, this.ring);
  }

  update(dt: number, isProcessing: boolean, progress: number): void {
    const targetSpeed = isProcessing ? WINDMILL_BLADE_SPIN_DEGREES_PER_SECOND : 0;
    const seconds = isProcessing ? SPEED_UP_SECONDS : SLOW_DOWN_SECONDS;
    this.bladeSpeed += (targetSpeed - this.bladeSpeed) * followShare(1 / seconds, dt);
    if (!isProcessing && this.bladeSpeed < LEAST_SPEED) this.bladeSpeed = 0;
    // No animation of the windmill moves this bone.
    this.blades.pose.rotation = (this.blades.pose.rotation + this.bladeSpeed * dt) % 360;

    const isWorking = this.bladeSpeed > 0;
    if (isWorking !== this.isWorking) {
      this.isWorking = isWorking;
      this.spine.state.setAnimation(0, isWorking ? WINDMILL_WORKING_ANIMATION : WINDMILL_IDLE_ANIMATION, true);
    }
    this.ring.visible = isProcessing;
    if (isProcessing) this.ringFill.texture = getCropProgressTexture(clamp01(progress));
  }
}
