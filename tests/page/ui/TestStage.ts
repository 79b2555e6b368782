import type { Container, PointData } from 'pixi.js';
import { Application, Text } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../../src/game/core/GameConstants.ts';
import { rectCenter } from '../../../src/game/core/Geometry.ts';
import { releaseLostTouches } from '../../../src/game/engine/input/PointerMemory.ts';
import { UI_ROOT_LABEL } from '../../../src/game/engine/rendering/RenderPipeline.ts';
import { MotionClock } from '../../../src/game/ui/motion/MotionClock.ts';

export interface TestStage {
  app: Application;
  /** Runs by itself, as in the game, unless the application's ticker is stopped. */
  clock: MotionClock;
  press: (node: Container) => void;
  release: (node: Container) => void;
  moveTo: (place: PointData) => void;
  tap: (node: Container) => void;
  /** Presses the node, moves over it in steps of these lengths, and lifts the finger there. */
  stroke: (node: Container, ...lengths: number[]) => void;
}

/** Smallest allowed size of a tap area in design pixels: 44, less a small tolerance. */
const FINGERTIP = 42;

/** Creates a stage in design units that is really drawn and receives real pointer events. */
export async function createTestStage(): Promise<TestStage> {
  const app = new Application();
  await app.init({ width: DESIGN_WIDTH, height: DESIGN_HEIGHT, preference: 'webgl', background: 0x94a862 });
  document.body.style.margin = '0';
  document.body.replaceChildren(app.canvas);
  releaseLostTouches(app);
  app.stage.label = UI_ROOT_LABEL;
  app.stage.sortableChildren = true;
  const clock = new MotionClock(app.stage);
  app.ticker.add(({ deltaMS }) => clock.update(deltaMS / 1000));

  const point = (type: string, { x, y }: PointData, pointerId = 1) => {
    app.render();
    const { left, top } = app.canvas.getBoundingClientRect();
    const place = { clientX: left + x, clientY: top + y };
    const options = { ...place, pointerId, pointerType: 'touch', button: 0, bubbles: true, isPrimary: true };
    app.canvas.dispatchEvent(new PointerEvent(type, options));
  };
  const press = (node: Container) => point('pointerdown', rectCenter(node.getBounds()));
  const release = (node: Container) => point('pointerup', rectCenter(node.getBounds()));
  const moveTo = (place: PointData) => point('pointermove', place);
  const tap = (node: Container) => {
    press(node);
    release(node);
  };
  const stroke = (node: Container, ...lengths: number[]) => {
    const place = rectCenter(node.getBounds());
    point('pointerdown', place);
    // Another finger comes down meanwhile.
    point('pointerdown', { x: 1, y: 1 }, 2);
    for (const length of lengths) {
      place.x += length;
      point('pointermove', place);
    }
    point('pointerup', place);
  };
  return { app, clock, press, release, moveTo, tap, stroke };
}

export function findNode(root: Container, label: string): Container {
  const node = root.getChildByLabel(label, true);
  if (!node) throw new Error(`Nothing is called "${label}".`);
  return node;
}

export function shownTexts(root: Container): Text[] {
  if (!root.visible) return [];
  return root instanceof Text ? [root] : root.children.flatMap(shownTexts);
}

/** Simulates a notch and a system bar of these heights from now on. */
export function coverScreen(insets: { top: number; bottom: number }): void {
  const inDevicePixels = (length: number) => length * window.devicePixelRatio;
  const detail = { top: inDevicePixels(insets.top), bottom: inDevicePixels(insets.bottom) };
  window.dispatchEvent(new CustomEvent('vantorel-safe-area-change', { detail }));
}

/** Returns all visible buttons whose tap area is smaller than a fingertip, with its size. */
export function findTightButtons(root: Container): string[] {
  if (!root.visible) return [];
  const tight = root.children.flatMap(findTightButtons);
  if (!root.isInteractive() || root.listenerCount('pointertap') === 0) return tight;
  const size = measureTapArea(root);
  return Math.min(...size) < FINGERTIP ? [...tight, `${root.label} ${size.join(' x ')}`] : tight;
}

/** Measures the tap area from the middle of the button, up to `FINGERTIP` in each direction. */
function measureTapArea(button: Container): [width: number, height: number] {
  const { hitArea } = button;
  const { x, y, width, height } = button.getBounds();
  if (!hitArea) return [width, height];
  const countHits = (dx: number, dy: number): number =>
    Array.from({ length: 2 * FINGERTIP }, (_, step) => step - FINGERTIP).filter((step) => {
      const place = button.toLocal({ x: x + width / 2 + step * dx, y: y + height / 2 + step * dy });
      return hitArea.contains(place.x, place.y);
    }).length;
  return [countHits(1, 0), countHits(0, 1)];
}
