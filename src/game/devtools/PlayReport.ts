import type { Application, Container } from 'pixi.js';
import { Text } from 'pixi.js';
import type { Point } from '../core/Geometry.ts';
import { rectCenter } from '../core/Geometry.ts';
import type { ItemType } from '../levels/CropCatalog.ts';
import type { EnemyKind } from '../levels/LevelDefinition.ts';
import type { RunScreen } from '../screens/RunScreen.ts';
import type { RunResult } from '../screens/run/RunResult.ts';
import type { RunPhase } from '../screens/run/RunState.ts';
import type { GoalProgressRow } from '../ui/hud/GameplayHudState.ts';
import { tapRest } from '../ui/widgets/TapRest.ts';

/** The page parameter that asks a built game for its report; while it is developed it always gives one. */
const PLAY_REPORT_PARAM = 'playReport';

/** How the run that is on stands now. */
export interface RunReport {
  levelId: string;
  phase: RunPhase;
  worker: Point & { health: number; isInGate: boolean };
  gate: Point;
  secondsRemaining: number;
  awakening: number;
  goals: GoalProgressRow[];
  /** What a tutorial tells the player to do. */
  tutorialMessage: string | null;
  /** Those that can still be harvested. */
  crops: (Point & { id: string; itemType: ItemType })[];
  enemies: (Point & { kind: EnemyKind })[];
  /** What the running events have hidden here and nobody has found yet. */
  finds: Point[];
}

/** Its middle in design pixels. */
export interface NodeReport extends Point {
  text: string;
  /** Whether a tap there reaches it, or the button under these words: nothing covers it, and taps do not rest. */
  takesTaps: boolean;
}

export interface PlayReport {
  /** Null while none is on. */
  readonly run: RunReport | null;
  readonly lastResult: RunResult | null;
  /** False for a moment after every change of what is seen. */
  readonly takesTaps: boolean;
  /** All that the player can read now. */
  readonly words: string[];
  /** What the player sees of this label or with these words. */
  find(name: string): NodeReport | null;
}

interface PlayReportSources {
  application: Application;
  getRun: () => RunScreen | null;
  getLastResult: () => RunResult | null;
  ui: Container;
}

declare global {
  interface Window {
    burrowlark?: PlayReport;
  }
}

/** Lets tests and curious developers read, in the page's console, how the game stands. Nothing can be changed here. */
export function publishPlayReport({ application, getRun, getLastResult, ui }: PlayReportSources): void {
  const isAskedFor = new URLSearchParams(window.location.search).has(PLAY_REPORT_PARAM);
  if (!import.meta.env.DEV && !isAskedFor) return;
  window.burrowlark = {
    get run() {
      const run = getRun();
      return run && describeRun(run);
    },
    get lastResult() {
      return getLastResult();
    },
    get takesTaps() {
      return !tapRest.isOn;
    },
    get words() {
      return listWords(ui);
    },
    find(name) {
      const node = findVisible(ui, name);
      if (!node) return null;
      const place = rectCenter(node.getBounds());
      const button = node instanceof Text ? findButtonOf(node) : node;
      const takesTaps = Boolean(button?.isInteractive() && isTouchedAt(place, button, application));
      return { ...place, text: node instanceof Text ? node.text : '', takesTaps };
    },
  };
}

/** The topmost of them: what is drawn later lies above. */
function findVisible(parent: Container, name: string): Container | null {
  for (const child of [...parent.children].reverse()) {
    if (!child.visible) continue;
    const isMeant = child.label === name || (child instanceof Text && child.text === name);
    const found = findVisible(child, name) ?? (isMeant ? child : null);
    if (found) return found;
  }
  return null;
}

function findButtonOf(words: Text): Container | null {
  let node: Container | null = words;
  while (node && !node.isInteractive()) node = node.parent;
  return node;
}

function isTouchedAt({ x, y }: Point, button: Container, { renderer, stage }: Application): boolean {
  const { rootBoundary } = renderer.events;
  rootBoundary.rootTarget = stage;
  let touched: Container | null = rootBoundary.hitTest(x, y);
  while (touched && touched !== button) touched = touched.parent;
  return touched !== null;
}

function listWords(node: Container): string[] {
  if (!node.visible) return [];
  return node instanceof Text ? [node.text] : node.children.flatMap(listWords);
}

function describeRun({ parts }: RunScreen): RunReport {
  const { level, state, worker, health, extraction, awakening, goals, crops, hazards, finds, tutorials } = parts;
  return {
    levelId: level.id,
    phase: state.phase,
    worker: { x: worker.x, y: worker.y, health: health.current, isInGate: extraction.isPlayerInGate() },
    gate: { x: level.gate.x + level.gate.width / 2, y: level.gate.y + level.gate.height / 2 },
    secondsRemaining: state.secondsRemaining,
    awakening: awakening.getPoints(),
    goals: goals.createGoalProgressSnapshot(),
    tutorialMessage: tutorials.overlay.shownMessage,
    crops: crops.list
      .filter((node) => !node.isFullyHarvested())
      .map((node) => ({ ...node.getPoolCenter(), id: node.spawn.id, itemType: crops.getHarvestedItemType(node) })),
    enemies: hazards.list.map(({ x, y, kind }) => ({ x, y, kind })),
    finds: finds.list.map(({ x, y }) => ({ x, y })),
  };
}
