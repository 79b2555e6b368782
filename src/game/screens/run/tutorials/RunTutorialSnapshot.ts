/*
 * Gives tutorials a read-only picture of the run, as one object whose properties are getters. Each
 * getter calls a small function that reads the run's parts at that moment, so nothing is cached
 * and two reads may differ. Places in the world go through the camera and come out as screen
 * positions, while the player's world position is also offered unconverted. The helpers below the
 * factory search the crop list, measure the carrots and judge whether a hazard is in clear view.
 */
import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../../core/GameConstants.ts';
import type { Point, Rect } from '../../../core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../../core/Geometry.ts';
import { keysOf, tableOf } from '../../../core/Tables.ts';
import { isBackpackFull } from '../../../entities/backpack/Backpack.ts';
import type { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import type { Hazard } from '../../../entities/hazards/Hazard.ts';
import type { CropType } from '../../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../../systems/RunResult.ts';
import type { TutorialSnapshot } from '../../../tutorials/RunTutorial.ts';
import type { BackpackMenu } from '../harvest/BackpackMenu.ts';
import type { CropSpawns } from '../harvest/CropSpawns.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { RunExtraction } from '../RunExtraction.ts';
import { findBackpackDroppingCandidate } from '../rules/SpareItems.ts';
import type { RunHazards } from '../threats/RunHazards.ts';

/** Distance from the view's edges, as a share of its size, at which an enemy counts as clearly visible. */
const VIEW_MARGIN = 0.075;
/** Distance from the outermost carrots to the circle around all of them. */
const CLUSTER_MARGIN = 70;
/** Place of the first quest card while it is hidden. */
const HIDDEN_CARD: Readonly<Rect> = { x: DESIGN_WIDTH / 2 - 48, y: 96 - 32, width: 96, height: 64 };

export interface RunTutorialSnapshotNeeds extends RunBasics {
  crops: CropSpawns;
  menu: BackpackMenu;
  hazards: RunHazards;
  extraction: RunExtraction;
}

/** Functions that compute the values of the snapshot. */
type SnapshotFields = { readonly [Field in keyof TutorialSnapshot]: () => TutorialSnapshot[Field] };

/** Creates a live view of the run: every value is read when a tutorial asks for it. */
export function createTutorialSnapshot(run: RunTutorialSnapshotNeeds): TutorialSnapshot {
  const { options, level, facts, state, worker, backpack, hud, goals, camera, menu, hazards, extraction } = run;
  const { pendingTutorials = [] } = options;
  // Computed once, so the snapshot relies on the gate staying in place; only its screen position
  // is worked out again on each read.
  const gate = rectCenter(level.gate);
  // Lets a search that found nothing pass its null through instead of converting it.
  const toScreen = (place: Readonly<Point> | null): Point | null => place && camera.worldToScreen(place);
  // With the first card hidden, the fallback gives a centre 96 below the top in the middle of the
  // width, with half sizes of 48 and 32.
  const getGoalCard = (): Rect => hud.getTaskCardScreenBounds(0) ?? HIDDEN_CARD;
  const fields: SnapshotFields = {
    levelId: () => level.id,
    isLevel1Ftue: () => facts.useLevel1Ftue,
    legacyFtueActive: () => facts.legacyFtueActive,
    level2TutorialEnabled: () => pendingTutorials.includes('level-2-run'),
    level3TutorialEnabled: () => pendingTutorials.includes('level-3-compass'),
    level4TutorialEnabled: () => pendingTutorials.includes('level-4-freeze'),
    level5TutorialEnabled: () => pendingTutorials.includes('level-5-speed'),
    level6TutorialEnabled: () => pendingTutorials.includes('level-6-scarecrow'),
    // Hands out the worker itself, not a copy, so a caller that keeps the value sees it move.
    playerWorldPos: () => worker,
    isRunFinished: () => state.end !== null,
    secondsRemaining: () => state.secondsRemaining,
    joystickActive: () => state.movementVector.x !== 0 || state.movementVector.y !== 0,
    playerScreenPos: () => camera.worldToScreen(worker),
    nearestCropScreenPos: () => toScreen(findNearestRemainingCropByType(run, 'Carrot')),
    potatoCropScreenPos: () => toScreen(findNearestRemainingCropByType(run, 'Potato')),
    nearestUnmetGoalCropScreenPos: () => toScreen(findNearestRemainingUnmetGoalCrop(run)),
    cropClusterScreenBounds: () => computeCarrotClusterScreenBounds(run),
    gateScreenPos: () => camera.worldToScreen(gate),
    goalCardCenter: () => rectCenter(getGoalCard()),
    goalCardHalfWidth: () => getGoalCard().width / 2,
    goalCardHalfHeight: () => getGoalCard().height / 2,
    // Only the first goal counts here and in goalRequired; both are 0 if the level has no goals.
    goalHeld: () => goals.computeGoalProgress()[0]?.held ?? 0,
    goalRequired: () => goals.computeGoalProgress()[0]?.required ?? 0,
    goalSummary: () => describeGoals(goals.computeGoalProgress()),
    goalsMet: () => goals.areGoalsMet(),
    cropsHarvested: () => state.cropsHarvested,
    ftueRareFound: () => state.ftueRareFound,
    carriedValue: () => backpack.getTotalValue(),
    // True from the moment the player stands in the gate, even before any extraction time has
    // built up.
    inExtraction: () => extraction.extractionSeconds > 0 || extraction.isPlayerInGate(),
    enemySpawned: () => hazards.list.some(isOnTheMove),
    enemyInVisibleZone: () =>
      hazards.list.some((hazard) => isOnTheMove(hazard) && isSeenWell(camera.worldToScreen(hazard))),
    backpackItemCount: () => backpack.getLiveState().items.length,
    backpackFull: () => isBackpackFull(backpack.getLiveState()),
    backpackOverlayOpen: () => hud.isBackpackOverlayVisible(),
    backpackDialogReady: () => hud.isBackpackDialogReady(),
    selectedBackpackItemId: () => menu.selectedItem?.id ?? null,
    backpackDroppingCandidateItemId: () =>
      findBackpackDroppingCandidate(backpack.getLiveState().items, goals.computeGoalProgress()),
  };
  // Getters without setters make an assignment throw in strict mode. Properties defined this way
  // are also not enumerable, so spreading the snapshot or listing its keys yields nothing; read
  // the fields by name.
  return Object.defineProperties(
    {},
    tableOf(keysOf(fields), (field) => ({ get: fields[field] })),
  ) as TutorialSnapshot;
}

/**
 * Two goals with 1 of 3 and 2 of 2 held become "1/3  2/2", in the order of the rows.
 */
function describeGoals(rows: readonly Readonly<GoalProgressRow>[]): string {
  return rows.map(({ held, required }) => `${held}/${required}`).join('  ');
}

/**
 * Compares the type of the crop as planted, not the type of item it yields when harvested.
 */
function findNearestRemainingCropByType(run: RunTutorialSnapshotNeeds, cropType: CropType): CropPoolNode | null {
  return findNearest(run, (node) => node.spawn.crop.type === cropType);
}

/**
 * Compares the item a crop yields, since that is what a goal counts. The unmet goals are gathered
 * once before the search rather than for each crop. When all goals are met, no crop matches and
 * the result is null.
 */
function findNearestRemainingUnmetGoalCrop(run: RunTutorialSnapshotNeeds): CropPoolNode | null {
  const unmet = run.goals.computeGoalProgress().filter(({ met }) => !met);
  return findNearest(run, (node) => {
    const itemType = run.crops.getHarvestedItemType(node);
    return unmet.some(({ cropType }) => cropType === itemType);
  });
}

/**
 * Walks the whole list and measures from the worker in world units. At equal distances the crop
 * that comes first in the list wins, because only a strictly smaller distance replaces it. Returns
 * null if no crop is wanted.
 */
function findNearest(
  { crops, worker }: RunTutorialSnapshotNeeds,
  isWanted: (node: CropPoolNode) => boolean,
): CropPoolNode | null {
  let nearest: CropPoolNode | null = null;
  for (const node of crops.list) {
    if (!isWanted(node)) continue;
    if (!nearest || distanceBetween(node, worker) < distanceBetween(nearest, worker)) nearest = node;
  }
  return nearest;
}

function computeCarrotClusterScreenBounds({
  crops,
  camera,
}: RunTutorialSnapshotNeeds): TutorialSnapshot['cropClusterScreenBounds'] {
  const carrots = crops.list.filter(({ spawn }) => spawn.crop.type === 'Carrot');
  // Must come before the minimum and maximum, which would be infinite for an empty list.
  if (carrots.length === 0) return null;
  const xs = carrots.map(({ x }) => x);
  const ys = carrots.map(({ y }) => y);
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  // The circle is centred on the box around the carrots, and its radius is half the longer side.
  // Zoom applies to that half only, so the margin stays the same on screen: a box of 200 by 120 at
  // zoom 1.5 gives 100 * 1.5 + 70 = 220.
  return {
    center: camera.worldToScreen({ x: (left + right) / 2, y: (top + bottom) / 2 }),
    radius: (Math.max(right - left, bottom - top) / 2) * camera.zoom + CLUSTER_MARGIN,
  };
}

function isOnTheMove({ isRooted, visible }: Hazard): boolean {
  return !isRooted && visible;
}

function isSeenWell({ x, y }: Readonly<Point>): boolean {
  // The smaller value is the distance to the nearer edge, and it is negative outside the view, so
  // a place beyond either edge fails as well. If the width were 400, x would have to lie between
  // 30 and 370.
  const insideX = Math.min(x, DESIGN_WIDTH - x) >= VIEW_MARGIN * DESIGN_WIDTH;
  return insideX && Math.min(y, GAMEPLAY_VIEW_HEIGHT - y) >= VIEW_MARGIN * GAMEPLAY_VIEW_HEIGHT;
}
