/*
 * Plays the tutorials of a run on a stage, without a real screen. Each test steps the stage by
 * some seconds, with changes to the facts of the run that hold until they are changed again, and
 * emits run events where a tutorial waits for one. It then reads what is shown, whether the run is
 * paused, which effects were asked for and which tutorials completed. The tutorials come first,
 * one by one, and after them the rules of the manager that picks, pauses and ends them.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { PlacedBackpackItem } from '../../../src/game/entities/backpack/Backpack.ts';
import type { CropType, ItemType } from '../../../src/game/levels/CropCatalog.ts';
import { findBackpackDroppingCandidate } from '../../../src/game/screens/run/rules/SpareItems.ts';
import { BackpackDroppingTutorial } from '../../../src/game/tutorials/BackpackDroppingTutorial.ts';
import { Level1RunTutorial } from '../../../src/game/tutorials/Level1RunTutorial.ts';
import { Level2RunTutorial } from '../../../src/game/tutorials/Level2RunTutorial.ts';
import { Level3CompassTutorial } from '../../../src/game/tutorials/Level3CompassTutorial.ts';
import { Level4FreezeTutorial } from '../../../src/game/tutorials/Level4FreezeTutorial.ts';
import { Level6ScarecrowTutorial } from '../../../src/game/tutorials/Level6ScarecrowTutorial.ts';
import { sampleJoystickGestureFrame } from '../../../src/game/tutorials/TutorialJoystickGesture.ts';
import type { TutorialTargetShape } from '../../../src/game/ui/tutorial/TutorialTargetShape.ts';
import { TutorialStage } from './TutorialStage.ts';

const LEVEL = { levelId: 'level' };
/**
 * These facts together let the backpack tutorial start: the backpack is full, and there is an item
 * to spare.
 */
const FULL_BACKPACK = { backpackFull: true, backpackDroppingCandidateItemId: 'beet' };

// Some tests replace console.error and count its calls. A replacement left in place would carry
// over into the next test.
afterEach(() => {
  vi.restoreAllMocks();
});

describe('the first level', () => {
  const harvest = (stage: TutorialStage, cropType: CropType) =>
    stage.events.emit('run:crop-harvested', { ...LEVEL, cropId: 'crop', cropsHarvested: 1, cropType });

  it('leads from the joystick to the next level', () => {
    // A step of 0 seconds is enough to start the tutorial, and its first effects are there at
    // once.
    const stage = new TutorialStage(new Level1RunTutorial()).step(0);
    expect(stage.done).toEqual(['hud "less"', 'gesture {"directionX":0,"directionY":-1}', 'compass ["Potato"]']);

    // A walk of 40 is proof that the player has understood the joystick, and the highlight moves
    // on to the potato.
    stage
      .step(0.1)
      .step(0.1, { playerWorldPos: { x: 40, y: 0 } })
      .step(0.1);
    expect(stage.shown).toMatchObject({ targetShape: { center: stage.facts.potatoCropScreenPos } });

    harvest(stage, 'Potato');
    // The harvest brings the carrots and clears the compass. It points to them only once the next
    // message, with its count of 0/4, is up.
    expect(stage.done.slice(-2)).toEqual(['carrots', 'compass []']);
    expect(stage.step(1.5).message).toContain('0/4');
    expect(stage.done.at(-1)).toBe('compass ["Carrot"]');

    // The hint waits for about five seconds: there is none after 4.9, and it is there after 5.1. A
    // walk from 40 to 60 takes it away again.
    expect(stage.step(4.9).message).toBeUndefined();
    const hint = stage.step(0.2).message;
    expect(hint).toBeTruthy();
    expect(stage.step(0.1, { playerWorldPos: { x: 60, y: 0 } }).message).toBeUndefined();

    // With the goals met there has to be a message, and a different one from the hint. The list
    // holds both wrong outcomes.
    expect([undefined, hint]).not.toContain(stage.step(0.1, { goalsMet: true }).step(0.1).message);
    expect(stage.step(0.1, { inExtraction: true }).message).toBeUndefined();

    stage.end('run:completed');
    expect(stage.completed).toEqual(['level-1-run']);
    expect(stage.done).toContain('hud "all"');
    const continueAction = { kind: 'startLevelById', levelId: 'level-2' };
    expect(stage.manager.consumeRunCompleteOverride()).toEqual({ continueAction });
    // The override is handed out once. A second call gets null, so it can't send the player on
    // twice.
    expect(stage.manager.consumeRunCompleteOverride()).toBeNull();
  });

  it('can be won after a loss that was played on', () => {
    const stage = new TutorialStage(new Level1RunTutorial()).step(0);
    stage.end('run:failed');
    // The loss comes before the potato was harvested, yet the carrots are put out, so the goal can
    // still be met when the run is played on.
    expect(stage.done).toContain('carrots');
    expect(stage.manager.consumeRunCompleteOverride()).toBeNull();

    stage.playOn();
    // Half a second with the joystick in use counts as well as a walk does, and the lesson is at
    // the potato again.
    stage.step(0.5, { joystickActive: true }).step(0.1);
    expect(stage.shown).toMatchObject({ targetShape: { center: stage.facts.potatoCropScreenPos } });
    stage.end('run:completed');
    expect(stage.manager.consumeRunCompleteOverride()).not.toBeNull();
  });
});

describe('a booster gate', () => {
  const use = (stage: TutorialStage, boosterId: 'compass' | 'freeze' | 'scarecrow') =>
    stage.events.emit('run:booster-used', { ...LEVEL, boosterId });

  it('holds the run until its booster is used', () => {
    // The gate opens after 1.5 seconds. At 1.4 nothing has happened yet, not even the gift of the
    // booster.
    const stage = new TutorialStage(new Level3CompassTutorial()).step(0).step(1.4);
    expect(stage).toMatchObject({ shown: null, isPaused: false, done: [] });

    stage.step(0.1);
    // The booster is granted before the player is asked to use it, so nobody gets stuck at the
    // gate with none to use.
    expect(stage).toMatchObject({ isPaused: true, done: ['grant "compass" 1', 'release "compass" true'] });
    expect(stage.shown).toMatchObject({ targetId: 'compass-button', blockInput: true });

    // Another booster must not open the gate, although the event is of the same type.
    use(stage, 'freeze');
    expect(stage.completed).toEqual([]);
    use(stage, 'compass');
    expect(stage).toMatchObject({ shown: null, isPaused: false, completed: ['level-3-compass'] });
  });

  it('neither waits nor comes while the player looks into the backpack, and closes it once it is there', () => {
    // The ten seconds with the backpack open don't count. After it is closed, the wait still takes
    // its full 1 + 0.5 seconds.
    const stage = new TutorialStage(new Level3CompassTutorial()).step(0).step(1, { backpackOverlayOpen: true }).step(9);
    expect(stage).toMatchObject({ shown: null, isPaused: false, done: [] });
    stage.step(1, { backpackOverlayOpen: false }).step(0.5);
    expect(stage.shown).toMatchObject({ targetId: 'compass-button' });
    // The gate points at a button of the HUD, so it shuts a backpack that is opened over it. The
    // fact goes back to false within the same step.
    stage.step(0.1, { backpackOverlayOpen: true });
    expect(stage).toMatchObject({ isPaused: true, facts: { backpackOverlayOpen: false } });
    expect(stage.shown).not.toBeNull();
  });

  it('comes on the fourth level when time grows short, and at once', () => {
    // The mark is 80 seconds, inclusive. Unlike the compass gate, this one adds no wait of its
    // own.
    const stage = new TutorialStage(new Level4FreezeTutorial()).step(0.1, { secondsRemaining: 80.1 });
    expect(stage.isPaused).toBe(false);
    expect(stage.step(0.1, { secondsRemaining: 80 }).shown).toMatchObject({ targetId: 'freeze-button' });
  });

  it('waits on the sixth level until an enemy was in sight for a second', () => {
    const stage = new TutorialStage(new Level6ScarecrowTutorial()).step(5);
    expect(stage.shown).toBeNull();

    // The first enemy brings only a message with no target. It holds the run through this step and
    // lets it go 0.1 seconds later.
    stage.step(2.4, { enemySpawned: true });
    expect(stage).toMatchObject({ isPaused: true, message: expect.any(String) });
    expect(stage.shown?.targetId).toBeUndefined();
    expect(stage.step(0.1)).toMatchObject({ isPaused: false, shown: null });

    // The second in sight must be unbroken. 0.9 seconds before the enemy leaves the view are lost,
    // and the count starts anew: 0.9 is too short, and 0.1 more completes it.
    stage.step(0.9, { enemyInVisibleZone: true }).step(0.9, { enemyInVisibleZone: false });
    expect(stage.step(0.9, { enemyInVisibleZone: true }).isPaused).toBe(false);
    expect(stage.step(0.1)).toMatchObject({ isPaused: true, shown: { targetId: 'scarecrow-button' } });
    expect(stage.done).toEqual(['grant "scarecrow" 1', 'release "scarecrow" true', 'highlight "scarecrow" true']);

    use(stage, 'scarecrow');
    expect(stage).toMatchObject({ isPaused: false, completed: ['level-6-scarecrow'] });
    // The highlight was switched on by the gate, so its end has to switch it off.
    expect(stage.done.at(-1)).toBe('highlight "scarecrow" false');
  });
});

describe('the full backpack', () => {
  // The cases differ only in id, crop type and cell. All items are crops of one cell, so none
  // overlap.
  const item = (id: string, cropType: ItemType, gridX: number, gridY = 0): PlacedBackpackItem => ({
    id,
    name: cropType,
    cropType,
    category: 'crop',
    abbreviation: '',
    color: 0,
    value: 1,
    weight: 1,
    size: { columns: 1, rows: 1 },
    traits: [],
    gridX,
    gridY,
    extraCells: [],
    carriedSeconds: 0,
    livingElapsedSeconds: 0,
  });
  const goal = (cropType: ItemType, required: number) => ({ cropType, required, held: 0, met: false });

  // The order is that of the cells, not of the list: c in column 1 comes before b in column 2. Two
  // goals for one Carrot each add up to two, so of three carrots the last is spare, which is a in
  // the second row of the grid. With just two, none is.
  it.each([
    ['the first that no goal wants', [item('a', 'Carrot', 0), item('b', 'Corn', 2), item('c', 'Corn', 1)], 'c'],
    ['one more than a goal wants', [item('a', 'Carrot', 0, 1), item('b', 'Carrot', 1), item('c', 'Carrot', 0)], 'a'],
    ['none that the goals need', [item('a', 'Carrot', 0), item('b', 'Carrot', 1)], null],
  ])('offers %s', (_, items, id) => {
    expect(findBackpackDroppingCandidate(items, [goal('Carrot', 1), goal('Carrot', 1), goal('Tomato', 3)])).toBe(id);
  });

  // No goal names wheat, but it counts as needed for as long as flour is missing. With 12 of 12
  // held it is spare.
  it.each([
    [0, null],
    [12, 'a'],
  ])('offers wheat once no flour is missing, with %i of 12', (held, id) => {
    const flour = { cropType: 'Flour' as const, required: 12, held, met: held === 12 };
    expect(findBackpackDroppingCandidate([item('a', 'Wheat', 0)], [flour])).toBe(id);
  });

  it('leads to the spare item, step by step', () => {
    // A full backpack is no trouble once the goals are met. When they no longer are, the tutorial
    // starts without any wait.
    const stage = new TutorialStage(new BackpackDroppingTutorial()).step(0, { ...FULL_BACKPACK, goalsMet: true });
    expect(stage.shown).toBeNull();
    stage.step(0, { goalsMet: false });
    expect(stage).toMatchObject({ isPaused: true, done: ['item "beet"'], shown: { targetId: 'backpack-button' } });

    stage.step(0.1, { backpackOverlayOpen: true }).step(0.1);
    // The tutorial scrolls in every frame, because a swipe may move the item out of sight.
    expect(stage.done.slice(-2)).toEqual(['scroll to "beet"', 'scroll to "beet"']);
    expect(stage.shown?.targetId).toBe('backpack-dropping-item');
    // The target follows the state of the backpack: the item, then the drop button once it is
    // selected. Closing the backpack leads back to its button, although the item is still
    // selected.
    expect(stage.step(0.1, { selectedBackpackItemId: 'beet' }).shown?.targetId).toBe('backpack-drop-button');
    expect(stage.step(0.1, { backpackOverlayOpen: false }).shown?.targetId).toBe('backpack-button');
    stage.step(0.1, { backpackOverlayOpen: true });

    // Only the item that the tutorial picked completes it. Dropping another one leaves it where it
    // is.
    stage.events.emit('run:backpack-item-dropped', { ...LEVEL, itemId: 'other', cropType: 'Corn' });
    expect(stage.completed).toEqual([]);
    stage.events.emit('run:backpack-item-dropped', { ...LEVEL, itemId: 'beet', cropType: 'Corn' });
    expect(stage).toMatchObject({ isPaused: false, shown: null, completed: ['backpack-dropping'] });
  });
});

describe('the manager', () => {
  it('runs one at a time, the most important first, and goes on when one completes', () => {
    // The level 2 tutorial is passed second and still goes first, so the order of the list does
    // not decide. It completes in this step, and the next one is shown in the same step.
    const stage = new TutorialStage(new BackpackDroppingTutorial(), new Level2RunTutorial()).step(0, FULL_BACKPACK);
    expect(stage.completed).toEqual(['level-2-run']);
    expect(stage.shown?.targetId).toBe('backpack-button');
  });

  it('starts none once the run has ended', () => {
    const stage = new TutorialStage(new Level1RunTutorial(), new BackpackDroppingTutorial()).step(0, FULL_BACKPACK);
    stage.end('run:completed');
    // The end completes the first tutorial and makes room for the second, whose facts hold. It
    // must not start, as it would pause a run that is over.
    expect(stage).toMatchObject({ isPaused: false, shown: null, completed: ['level-1-run'] });
  });

  it('takes a gate up again when a lost run is played on', () => {
    const stage = new TutorialStage(new Level4FreezeTutorial()).step(0, { secondsRemaining: 10 });
    // A loss takes the gate down and frees the run, but does not complete the tutorial. That is
    // why it can return after Play On.
    stage.end('run:failed');
    expect(stage).toMatchObject({ isPaused: false, shown: null });
    stage.playOn();
    expect(stage.step(0.1)).toMatchObject({ isPaused: true, shown: { targetId: 'freeze-button' } });
  });

  it('lets the run go on without a tutorial that fails', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const stage = new TutorialStage(new Level4FreezeTutorial());
    // expect.fail throws, so the tutorial breaks when it looks for its button.
    stage.targets.register('freeze-button', () => expect.fail('no HUD'));
    // Three frames and one logged error show that a broken tutorial is dropped and not tried again
    // in each frame.
    for (let frame = 0; frame < 3; frame++) stage.step(0.1, { secondsRemaining: 10 });
    expect(stage).toMatchObject({ isPaused: false, shown: null, completed: [] });
    expect(error).toHaveBeenCalledOnce();

    const lesson = new Level4FreezeTutorial();
    // Here the fault comes earlier, in the question whether to start. The manager has to pass over
    // this lesson and still reach the next.
    vi.spyOn(lesson, 'shouldStart').mockImplementation(() => expect.fail('no clock'));
    const next = new TutorialStage(lesson, new BackpackDroppingTutorial());
    for (let frame = 0; frame < 3; frame++) next.step(0.1, FULL_BACKPACK);
    expect(next.shown?.targetId).toBe('backpack-button');
    // The spy is shared with the first half of the test: one error for each lesson that failed.
    expect(error).toHaveBeenCalledTimes(2);
  });

  it('keeps a pause that a tutorial asks for itself until the tutorial ends', () => {
    const lesson = new Level4FreezeTutorial();
    // The lesson asks for the pause itself and shows nothing, so the manager can't derive the
    // pause from a target. The empty onUpdate keeps the lesson's own steps out of the way.
    vi.spyOn(lesson, 'onStart').mockImplementation(({ effects }) => effects.setRunPaused(true));
    vi.spyOn(lesson, 'onUpdate').mockImplementation(() => {});
    const stage = new TutorialStage(lesson).step(0.1, { secondsRemaining: 10 }).step(0.1);
    expect(stage.isPaused).toBe(true);
    // Destroying the manager ends the tutorial, and the pause must go with it or the run would
    // stay frozen.
    stage.manager.destroy();
    expect(stage.isPaused).toBe(false);
  });

  // A gate waits for a tap on its target. If the player can't see that target, a pause would never
  // end, so the run goes on until it can be shown.
  it.each<[string, TutorialTargetShape | null]>([
    ['hidden', null],
    ['off the screen', { kind: 'rect', rect: { x: 380, y: 700, width: 60, height: 60 } }],
  ])('lets the run go on for as long as the target is %s', (_, shape) => {
    const stage = new TutorialStage(new Level4FreezeTutorial());
    const unregister = stage.targets.register('freeze-button', () => shape);
    stage.step(0.1, { secondsRemaining: 10 }).step(0.1);
    expect(stage).toMatchObject({ isPaused: false, shown: null });
    // The button comes back under the same id, and the waiting gate takes hold in the next step
    // without being started anew.
    unregister();
    stage.targets.register('freeze-button', () => ({ kind: 'point', point: { x: 40, y: 700 } }));
    expect(stage.step(0.1)).toMatchObject({ isPaused: true, shown: { targetId: 'freeze-button' } });
  });
});

it('shows a hand that pushes the joystick and lets go', () => {
  // The four moments go from rest to the full push, where the hand is in plain sight. At 1440 the
  // hand is gone while the stick is still pushed, and at 1960 the stick is back and the joystick
  // half faded.
  expect(sampleJoystickGestureFrame(0)).toMatchObject({ amount: 0, handAlpha: 0 });
  expect(sampleJoystickGestureFrame(1070)).toMatchObject({ amount: 1, handAlpha: 1, glowAlpha: 0.5 });
  expect(sampleJoystickGestureFrame(1440)).toMatchObject({ amount: 1, handAlpha: 0, joystickScale: 1.035 });
  expect(sampleJoystickGestureFrame(1960)).toMatchObject({ amount: 0, joystickAlpha: 0.52 });
});
