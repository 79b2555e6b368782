import type { Application, Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_COLORS } from './core/GameConstants.ts';
import { RenderPipeline } from './engine/RenderPipeline.ts';
import type { SafeAreaRect } from './engine/SafeArea.ts';

export interface GameOptions {
  safeArea: SafeAreaRect;
}

/** Owns the screens and the frame. For now that is an empty field. */
export class Game {
  safeArea: SafeAreaRect;
  private readonly renderPipeline: RenderPipeline;

  constructor(application: Application, { safeArea }: GameOptions) {
    this.safeArea = safeArea;
    this.renderPipeline = new RenderPipeline(application);
    this.renderPipeline.install();
    this.renderPipeline.worldRoot.addChild(
      new Graphics().rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill(GAME_COLORS.field),
    );
  }

  /** Only the pipeline's roots are drawn, so the loading screen must stand in one of them to stay seen. */
  attachStartupOverlay(overlay: Container): void {
    this.renderPipeline.uiRoot.addChild(overlay);
  }

  setSafeArea(safeArea: SafeAreaRect): void {
    this.safeArea = safeArea;
  }
}
