import type { Container } from 'pixi.js';
import { Application } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../../src/game/core/GameConstants.ts';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { rectCenter } from '../../../src/game/core/Geometry.ts';
import { releaseLostTouches } from '../../../src/game/engine/input/PointerMemory.ts';
import type { GameContext } from '../../../src/game/flows/GameContext.ts';
import type { GameFrame } from '../../../src/game/flows/GameFrame.ts';
import { Game } from '../../../src/game/Game.ts';
import { LevelLibrary } from '../../../src/game/levels/LevelLibrary.ts';
import type { RunParts } from '../../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';

const FRAME_MS = 50;
/** Low, because nobody looks at the picture. */
const RESOLUTION = 0.1;
/** Longer than the time for which the game ignores taps after something has opened, changed or closed. */
const SECONDS_BETWEEN_TOUCHES = 0.4;

/**
 * Runs the whole game on a clock of its own, so that minutes pass in a moment. Touches arrive as real pointer events.
 * The game is drawn only for them, because the renderer finds the touched object in the last drawn frame.
 */
export class SteppedGame {
  /** Called after each frame with its length in seconds. */
  onFrame = (_dt: number): void => {};

  private constructor(
    private readonly app: Application,
    readonly game: GameContext,
    private readonly frame: GameFrame,
  ) {}

  static async start(): Promise<SteppedGame> {
    const app = new Application();
    const size = { width: DESIGN_WIDTH, height: DESIGN_HEIGHT, resolution: RESOLUTION };
    await app.init({ ...size, preference: 'webgl', autoStart: false });
    document.body.replaceChildren(app.canvas);
    releaseLostTouches(app);
    await preloadGameAssets();
    const game = new Game(app, { levels: new LevelLibrary(), firstLevelId: null, saveRepair: Promise.resolve() });
    app.ticker.stop();
    return new SteppedGame(app, game.context, Reflect.get(game, 'frame'));
  }

  /** Starts the level with a new player's save and plenty of coins. */
  async play(levelId: string): Promise<void> {
    const { game } = this;
    game.saveData = { ...createDefaultSaveData(), totalCurrency: 90_000 };
    await game.levels.read(levelId);
    game.run.showRunScreen(levelId);
  }

  get run(): RunParts {
    const { run } = this.game.stage;
    if (!run) throw new Error('There is no run.');
    return run.parts;
  }

  pass(seconds: number): void {
    for (let ms = seconds * 1000; ms > 0; ms -= FRAME_MS) {
      this.frame.update({ deltaMS: FRAME_MS });
      this.onFrame(FRAME_MS / 1000);
    }
  }

  /** Returns the label of what a tap in the middle of this object hits, which may be something that covers it. */
  whatIsOver(label: string): string {
    this.draw();
    const place = this.find(label);
    return (place && this.findTouched(place)?.label) ?? '';
  }

  /** Returns all objects that a tap in their middle would hit, with that position. */
  findTappable(): Map<Container, Point> {
    this.draw();
    const found = new Map<Container, Point>();
    const visit = (node: Container): void => {
      if (!node.visible) return;
      const place = rectCenter(node.getBounds());
      if (node.isInteractive() && this.findTouched(place) === node) found.set(node, place);
      for (const child of node.children) visit(child);
    };
    visit(this.game.stage.ui);
    return found;
  }

  /** Taps the middle of the object, even if something covers it. Does nothing if the object is not visible. */
  tap(label: string): void {
    const place = this.find(label);
    if (place) this.swipe(place, place);
  }

  /** Moves a finger in a few steps, then waits until the game accepts the next tap. */
  swipe(from: Readonly<Point>, to: Readonly<Point>): void {
    this.touch('pointerdown', from);
    for (const share of [0.3, 0.6, 1]) {
      this.touch('pointermove', { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share });
      if (from !== to) this.pass(0.05);
    }
    this.touch('pointerup', to);
    this.pass(SECONDS_BETWEEN_TOUCHES);
  }

  touch(type: string, { x, y }: Readonly<Point>, pointerId = 1): void {
    this.draw();
    const { canvas } = this.app;
    const { left, top, width } = canvas.getBoundingClientRect();
    const scale = width / DESIGN_WIDTH;
    const place = { clientX: left + x * scale, clientY: top + y * scale };
    const finger = { pointerId, pointerType: 'touch', button: 0, bubbles: true, isPrimary: pointerId === 1 };
    canvas.dispatchEvent(new PointerEvent(type, { ...place, ...finger }));
  }

  private find(label: string): Point | null {
    const node = findShown(this.game.stage.ui, label);
    return node && rectCenter(node.getBounds());
  }

  /** Searches the last drawn frame. */
  private findTouched({ x, y }: Readonly<Point>): Container | null {
    const { rootBoundary } = this.app.renderer.events;
    rootBoundary.rootTarget = this.app.stage;
    return rootBoundary.hitTest(x, y);
  }

  /** Draws a frame, during which game time passes too. */
  private draw(): void {
    const { ticker } = this.app;
    ticker.update(ticker.lastTime + FRAME_MS);
    this.onFrame(FRAME_MS / 1000);
  }
}

/** Returns the topmost visible object with this label. */
function findShown(parent: Container, label: string): Container | null {
  for (const child of parent.children.toReversed()) {
    if (!child.visible) continue;
    const found = findShown(child, label) ?? (child.label === label ? child : null);
    if (found) return found;
  }
  return null;
}
