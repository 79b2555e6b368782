import { Container, Graphics, GraphicsContext } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';

const STARS_PER_BURST = 7;
const FALL = 7;

interface Star {
  readonly view: Graphics;
  ageSeconds: number;
  seconds: number;
  size: number;
  startX: number;
  startY: number;
  endX: number;
  endY: number;
}

/** Little stars that burst out where something arrives. */
export class StarBursts extends Container {
  private readonly shape = new GraphicsContext().star(0, 0, 5, 4, 1.4).fill({ color: 0xffffff, alpha: 0.9 });
  private readonly flying: Star[] = [];
  private readonly spare: Star[] = [];

  burst(x: number, y: number, color: number): void {
    for (let i = 0; i < STARS_PER_BURST; i++) {
      const star = this.spare.pop() ?? this.createStar();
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
      this.flying.push(star);
    }
    this.update(0);
  }

  update(dt: number): void {
    for (let i = this.flying.length - 1; i >= 0; i--) {
      const star = this.flying[i];
      if (!star) continue;
      star.ageSeconds += dt;
      const t = Math.min(1, star.ageSeconds / star.seconds);
      const eased = easeOutCubic(t);
      const { view } = star;
      view.position.set(lerp(star.startX, star.endX, eased), lerp(star.startY, star.endY, eased) + FALL * t * t);
      view.scale.set(star.size * (1 + 0.5 * Math.sin(Math.PI * t)));
      view.alpha = 1 - t;
      if (t < 1) continue;
      view.visible = false;
      this.flying.splice(i, 1);
      this.spare.push(star);
    }
  }

  override destroy(): void {
    super.destroy({ children: true });
    this.shape.destroy();
  }

  private createStar(): Star {
    const view = this.addChild(new Graphics(this.shape));
    return { view, ageSeconds: 0, seconds: 1, size: 1, startX: 0, startY: 0, endX: 0, endY: 0 };
  }
}
