import type { Application, Container } from 'pixi.js';
import { Text } from 'pixi.js';
import type { Point } from '../core/Geometry.ts';
import { rectCenter } from '../core/Geometry.ts';
import { isTouchedAt } from '../engine/input/TouchTest.ts';
import type { ItemType } from '../levels/CropCatalog.ts';
import type { EnemyKind } from '../levels/LevelDefinition.ts';
import type { RunScreen } from '../screens/RunScreen.ts';
import type { RunPhase } from '../screens/run/RunState.ts';
import type { GoalProgressRow, RunResult } from '../systems/RunResult.ts';
import { tapRest } from '../ui/widgets/TapRest.ts';

/** URL parameter that enables the report in a built game. The developer server always provides the report. */
const PLAY_REPORT_PARAM = 'playReport';

export interface RunReport {
  levelId: string;
  phase: RunPhase;
  worker: Point & { health: number; isInGate: boolean };
  gate: Point;
  secondsRemaining: number;
  awakening: number;
  goals: GoalProgressRow[];
  tutorialMessage: string | null;
  /** Only crops that can still be harvested. */
  crops: (Point & { id: string; itemType: ItemType })[];
  enemies: (Point & { kind: EnemyKind })[];
  /** Gnomes of the running events that are hidden in this level and not found yet. */
  finds: Point[];
}

/** `x` and `y` are the node's centre in design pixels. */
export interface NodeReport extends Point {
  text: string;
  /** Whether a tap there reaches the node or the button around it: nothing covers it, and taps are not paused. */
  takesTaps: boolean;
}

export interface PlayReport {
  /** Null while no run is active. */
  readonly run: RunReport | null;
  readonly lastResult: RunResult | null;
  /** False for a moment after each change of the screen, while taps are ignored. */
  readonly takesTaps: boolean;
  /** All texts that are visible now. */
  readonly words: string[];
  /** Returns the visible node with this label or text. */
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

/**
 * Publishes the state of the game as `window.burrowlark`, read-only, for tests and for developers in the console.
 * Returns a function that removes it.
 */
export function publishPlayReport({ application, getRun, getLastResult, ui }: PlayReportSources): () => void {
  const isAskedFor = new URLSearchParams(window.location.search).has(PLAY_REPORT_PARAM);
  if (!import.meta.env.DEV && !isAskedFor) return () => {};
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
  return () => {
    delete window.burrowlark;
  };
}

/** Returns the topmost match; later children are drawn above earlier ones. */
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

function listWords(node: Container): string[] {
  if (!node.visible) return [];
  return node instanceof Text ? [node.text] : node.children.flatMap(listWords);
}

function describeRun({ parts }: RunScreen): RunReport {
  const { level, state, worker, health, extraction, awakening, goals, crops, hazards, finds, tutorials } = parts;
  return {
    levelId: level.id,
    phase: state.phase,
    worker: { x: worker.x, y: worker.y, health: health.playerHealth, isInGate: extraction.isPlayerInGate() },
    gate: rectCenter(level.gate),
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
