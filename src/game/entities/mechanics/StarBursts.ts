/*
 * Throws small rings of stars outwards and lets them shrink into nothing as they fade. `burst`
 * sets up the stars and hands them to a `MotionList`, which moves them with `moveStar`. Finished
 * stars are hidden and go to `spare`, from where the next burst takes them before it creates new
 * sprites. The owner has to call `update` every frame.
 */
import { Container, Sprite } from 'pixi.js';
import { easeOutCubic, swell } from '../../core/Easing.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import { MotionList } from '../../ui/motion/MotionList.ts';
import { popTextures } from '../../world/textures/EffectTextures.ts';

const STARS_PER_BURST = 7;
const FALL = 7;
const STAR_SCALE = 0.17;

interface Star {
  readonly view: Sprite;
  ageSeconds: number;
  seconds: number;
  size: number;
  startX: number;
  startY: number;
  endX: number;
  endY: number;
}

/** Small stars that burst out where an item arrives. */
export class StarBursts extends Container {
  private readonly flying = new MotionList<Star>(moveStar, (star) => {
    star.view.visible = false;
    this.spare.push(star);
  });
  private readonly spare: Star[] = [];

  burst(x: number, y: number, color: number): void {
    for (let i = 0; i < STARS_PER_BURST; i++) {
      const star = this.spare.pop() ?? this.createStar();
      // The stars are about 0.9 radians apart and stray by up to 0.4, so the ring looks uneven but
      // no star overtakes its neighbour.
      const angle = (2 * Math.PI * i) / STARS_PER_BURST + randomBetween(0, 0.4);
      const distance = randomBetween(10, 23);
      star.ageSeconds = 0;
      star.seconds = randomBetween(0.28, 0.36);
      star.size = randomBetween(0.8, 1.25);
      star.startX = x + randomBetween(-2, 2);
      star.startY = y + randomBetween(-2, 2);
      star.endX = star.startX + Math.cos(angle) * distance;
      star.endY = star.startY + Math.sin(angle) * distance;
      star.view.tint = color;
      star.view.rotation = angle;
      star.view.visible = true;
      this.flying.add(star);
    }
    // A step of zero seconds puts the new stars at their start without ageing those already in
    // flight. A reused star would otherwise still have the pose in which it ended.
    this.update(0);
  }

  update(dt: number): void {
    this.flying.update(dt);
  }

  private createStar(): Star {
    const view = this.addChild(new Sprite({ texture: popTextures().star, anchor: 0.5 }));
    return { view, ageSeconds: 0, seconds: 1, size: 1, startX: 0, startY: 0, endX: 0, endY: 0 };
  }
}

function moveStar(star: Star, dt: number): boolean {
  const { view } = star;
  star.ageSeconds += dt;
  const t = Math.min(1, star.ageSeconds / star.seconds);
  const eased = easeOutCubic(t);
  // The squared time makes the star sink slowly at first, up to 7 pixels below its end point.
  view.position.set(lerp(star.startX, star.endX, eased), lerp(star.startY, star.endY, eased) + FALL * t * t);
  view.scale.set(STAR_SCALE * star.size * (1 + 0.5 * swell(t)));
  view.alpha = 1 - t;
  // Exact comparison works because `t` is capped at 1.
  return t === 1;
}
