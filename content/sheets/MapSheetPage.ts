import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../src/game/core/GameConstants.ts';
import { MovementInput } from '../../src/game/engine/input/MovementInput.ts';
import { MENU_LEVEL } from '../../src/game/levels/MenuLevel.ts';
import { RunScreen } from '../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../src/game/systems/Upgrades.ts';
import { LevelMapView } from '../../src/game/ui/home/LevelMapView.ts';
import { MotionClock } from '../../src/game/ui/motion/MotionClock.ts';
import { createSheetApplication } from './SheetApplication.ts';

/** Browser page of the map sheet. */

const FRAME_SECONDS = 1 / 60;
/** Time for the worker to arrive. */
const RUN_FRAMES = 120;

const app = await createSheetApplication(2 * DESIGN_WIDTH);
await preloadGameAssets();

const map = new LevelMapView(MENU_LEVEL);
map.update(FRAME_SECONDS);
const run = new RunScreen({
  input: new MovementInput(),
  level: structuredClone({ ...MENU_LEVEL }),
  modifiers: getRunModifiers(createDefaultSaveData()),
  onRunComplete: () => {},
});
const { camera, hud } = run.parts;
for (let frame = 0; frame < RUN_FRAMES; frame++) run.update(FRAME_SECONDS);
camera.zoom = map.runCameraZoom;
camera.offsetY = map.runCameraOffsetY;
camera.updateCamera(0, true);
hud.visible = false;
const clock = new MotionClock(app.stage);
show(map, 0);
show(run, DESIGN_WIDTH);
// Poses the map's burrow.
clock.update(FRAME_SECONDS);
app.render();
document.body.title = 'map';

function show(view: Container, x: number): void {
  const window = new Graphics().rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill(0xffffff);
  view.x = x;
  view.addChild(window);
  view.mask = window;
  app.stage.addChild(view);
}
