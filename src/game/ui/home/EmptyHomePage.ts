import { Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { HomePage } from './HomePage.ts';
import { HOME_TAB_BAR_HEIGHT } from './HomeTabLayout.ts';

/** Page of a tab whose content is still to come. The tab is locked until then. */
export class EmptyHomePage extends Container implements HomePage {
  readonly keepsTopPanel = true;

  constructor(id: string) {
    super({ label: `home-${id}-page`, eventMode: 'static' });
    const background = new Graphics({ label: `home-${id}-page-background` });
    background.rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT - HOME_TAB_BAR_HEIGHT).fill({ color: 0x241a13, alpha: 0.96 });
    this.addChild(background);
  }

  open(): void {}

  tick(): void {}

  setSafeArea(): void {}
}
