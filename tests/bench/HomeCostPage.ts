/*
 * Measures in the page what a home screen and its map cost to create and to update in each frame,
 * and offers this as `window.measureHome`. The setup starts as soon as the script loads, and a
 * measurement waits for it. The screen and the map go through the same loop, which creates,
 * updates and destroys 15 of each in turn.
 */
import { MENU_LEVEL } from '../../src/game/levels/MenuLevel.ts';
import { MainMenuScreen } from '../../src/game/screens/MainMenuScreen.ts';
import { loadGameFont } from '../../src/game/startup/GameFont.ts';
import { LevelMapView } from '../../src/game/ui/home/LevelMapView.ts';
import { SAMPLE_HOME } from '../SampleHome.ts';
import { FRAME_SECONDS } from './SettledRun.ts';
import { prepareSilentDrawing } from './SilentDrawing.ts';

/** Times in milliseconds: to create something once, and to update it in each frame. */
export interface CreationCost {
  createMs: number;
  frameMs: number;
}

export interface HomeCosts {
  /** Without the map. */
  screen: CreationCost;
  map: CreationCost;
}

declare global {
  interface Window {
    measureHome: () => Promise<HomeCosts>;
  }
}

const CREATIONS = 15;
const FRAMES = 3000;

const isReady = Promise.all([prepareSilentDrawing(), loadGameFont()]);

window.measureHome = async () => {
  const [{ pipeline }] = await isReady;
  const screen = measure(() => pipeline.uiRoot.addChild(new MainMenuScreen(SAMPLE_HOME)));
  const map = measure(() => new LevelMapView(MENU_LEVEL));
  // The screen's time includes its map: 0.5 ms minus 0.1 ms leaves 0.4 ms. Noise cannot push the
  // result below zero.
  screen.frameMs = Math.max(0, screen.frameMs - map.frameMs);
  return { screen, map };
};

function measure(create: () => MainMenuScreen | LevelMapView): CreationCost {
  const times: number[] = [];
  let frameMs = 0;
  for (let creation = 0; creation < CREATIONS; creation++) {
    let start = performance.now();
    const created = create();
    times.push(performance.now() - start);
    // The first frames create whatever can wait.
    for (let frame = 0; frame < 2; frame++) created.update(FRAME_SECONDS);
    start = performance.now();
    for (let frame = 0; frame < FRAMES; frame++) created.update(FRAME_SECONDS);
    frameMs = (performance.now() - start) / FRAMES;
    created.destroy({ children: true });
  }
  // Index 7 of the 15 sorted times is the median, so one slow creation hardly matters.
  return { createMs: times.toSorted((a, b) => a - b)[Math.floor(CREATIONS / 2)] ?? 0, frameMs };
}
