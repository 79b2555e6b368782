import type { PointData } from 'pixi.js';
import { Container, Rectangle, Sprite } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { createGameText } from '../widgets/GameText.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';

export const START_BUTTON_WIDTH = 188;
export const START_BUTTON_HEIGHT = 93;
const CENTER = { x: START_BUTTON_WIDTH / 2, y: START_BUTTON_HEIGHT / 2 };
/** A finger may land a little below the picture. */
const HIT_MARGIN_BOTTOM = 6;

const IMPACT_SECONDS = 0.34;
/** A reward that lands during a bump only keeps it going. */
const SHORTEST_REST_SECONDS = 0.22;
const IMPACT_GROWTH = 0.08;

/** The big green button that starts the next run. Rewards for the run fly to it, and it bumps when they land. */
export class HomeStartButton extends Container {
  private readonly visual = new Container({ pivot: CENTER, position: CENTER });
  private impactSecondsLeft = 0;

  constructor(onTap: () => void) {
    super({ label: 'main-menu-start-button', eventMode: 'static', cursor: 'pointer' });
    this.hitArea = new Rectangle(0, 0, START_BUTTON_WIDTH, START_BUTTON_HEIGHT + HIT_MARGIN_BOTTOM);
    const background = createBackground();
    const caption = createGameText('Start', { size: 36, outline: { color: 0x17502a, width: 8 }, anchor: 0.5 });
    caption.position.set(CENTER.x, CENTER.y - 1);
    this.visual.addChild(background, caption);
    this.addChild(this.visual);

    attachPressFeedback(this, { center: CENTER });
    this.on('pointerover', () => {
      background.tint = 0xe9ffbb;
    });
    this.on('pointerout', () => {
      background.tint = 0xffffff;
    });
    this.on('pointertap', () => {
      audioManager.play('button-click');
      onTap();
    });
  }

  playRewardImpact(): void {
    this.impactSecondsLeft =
      this.impactSecondsLeft > 0 ? Math.max(this.impactSecondsLeft, SHORTEST_REST_SECONDS) : IMPACT_SECONDS;
  }

  update(dt: number): void {
    if (this.impactSecondsLeft <= 0) return;
    this.impactSecondsLeft = Math.max(0, this.impactSecondsLeft - dt);
    const progress = 1 - this.impactSecondsLeft / IMPACT_SECONDS;
    this.visual.scale.set(1 + IMPACT_GROWTH * Math.sin(Math.PI * progress));
  }

  getGlobalCenter(): PointData {
    return this.toGlobal(CENTER);
  }
}

function createBackground(): Sprite {
  const background = new Sprite(getPicture('main_menu_start_button'));
  background.setSize(START_BUTTON_WIDTH, START_BUTTON_HEIGHT);
  return background;
}
