/*
 * Checks the enemies: the mind decides whom to hunt, when to attack and when a touch counts, and
 * the navigation turns, moves and pushes the enemy out of blockers. Both work on one position
 * object, which the tests read after they let time pass frame by frame. The order within a frame
 * is blockers, mind, then collisions. State such as cooldowns, memory and aim builds up over the
 * frames, so the calls of a test depend on those before them.
 */
import { describe, expect, it, test } from 'vitest';
import type { Point, Rect } from '../../../src/game/core/Geometry.ts';
import { distanceBetween } from '../../../src/game/core/Geometry.ts';
import { HazardMind } from '../../../src/game/entities/hazards/HazardMind.ts';
import { HazardNavigation } from '../../../src/game/entities/hazards/HazardNavigation.ts';
import { ENEMY_DEFINITIONS } from '../../../src/game/levels/EnemyCatalog.ts';
import type { EnemyKind } from '../../../src/game/levels/LevelDefinition.ts';

const FRAME = 1 / 60;
const FAR_AWAY = { x: 1000, y: 1000 };
const EAST = 0;

/** Creates an enemy at (300, 300) that looks east and is ready to attack. */
function createEnemy(kind: EnemyKind, { radius = 22, blockers = [] as Rect[] } = {}) {
  // The navigation moves this very object, so tests see the enemy move through it.
  const position = { x: 300, y: 300 };
  const navigation = new HazardNavigation(position, radius, EAST);
  navigation.setBlockers(blockers);
  const mind = new HazardMind(kind, navigation);
  const run = (seconds: number, player: Point, awakening = 0, lure: Point | null = null, dt = FRAME) => {
    // The half frame keeps a rounding rest from adding a step: 0.1 seconds are 6 frames, not 7.
    for (let left = seconds; left > dt / 2; left -= dt) {
      navigation.setBlockers(blockers);
      mind.update(dt, player, awakening, lure, false, false);
      // A push out of one rect can end in another, so this goes on until no rect moves the enemy.
      while (blockers.some((rect) => navigation.resolveBlockerCollision(rect)));
    }
  };
  // A new enemy cannot hit at once. It waits out its cooldown with the player out of sight, and is
  // then put back, since it may have walked meanwhile.
  run(ENEMY_DEFINITIONS[kind].attackCooldownSeconds, FAR_AWAY);
  Object.assign(position, { x: 300, y: 300 });
  return { position, navigation, mind, run };
}

describe('an enemy that hunts', () => {
  it('sees only so far, and remembers for a while whom it saw', () => {
    const { mind, position, run } = createEnemy('chomp');
    // The distance is taken from where the enemy is now: 164 is too far to see, 150 is near
    // enough.
    run(FRAME, { x: position.x + 164, y: position.y });
    expect(mind.mark).toBe('');
    run(FRAME, { x: position.x + 150, y: position.y });
    expect([mind.mark, mind.state]).toEqual(['!', 'alerted']);
    // It remembers the player after 2.3 seconds, but no longer after 2.5.
    run(2.3, FAR_AWAY);
    expect(mind.mark).toBe('!');
    run(0.2, FAR_AWAY);
    expect([mind.mark, mind.motion]).toEqual(['', 'walking']);
  });

  it('crouches in sight of all before it rushes, and faster in a field that is awake', () => {
    const { mind, position, run } = createEnemy('chomp');
    const player = { x: 380, y: 300 };
    run(0.33, player, 100);
    expect([mind.state, position.x]).toEqual(['attacking', 300]);
    // The enemy takes aim at the last moment.
    run(0.05, { x: 300, y: 380 }, 100);
    const start = { ...position };
    run(0.1, player, 100);
    const { speed, behaviour } = ENEMY_DEFINITIONS.chomp;
    const rushSpeed = speed * Number(behaviour.attack?.rushPace) * Number(behaviour.boldness?.[0]?.pace);
    expect(distanceBetween(start, position) / 0.1).toBeCloseTo(rushSpeed, 0);
    // At least nine tenths of the way made in 0.1 seconds must lead south.
    expect(position.y - start.y).toBeGreaterThan(0.09 * rushSpeed);
  });

  it('rolls where it aimed when it crouched, and is dazed and harmless after it', () => {
    const { mind, position, run } = createEnemy('furrball');
    run(0.1, { x: 400, y: 300 });
    // The player has left for the south, but the roll keeps to the east, where he was at the start
    // of the crouch.
    run(0.5, { x: 300, y: 400 });
    expect([mind.state, mind.motion]).toEqual(['charging', 'rolling']);
    run(0.9, { x: 300, y: 400 });
    expect(position.x).toBeGreaterThan(500);
    expect([mind.state, mind.isActiveThreat(), mind.consumeContactHit()]).toEqual(['stunned', false, false]);
    run(0.9, FAR_AWAY);
    expect(mind.isActiveThreat()).toBe(true);
  });

  it('turns alike at any frame rate', () => {
    const headings = [1 / 30, 1 / 120].map((dt) => {
      const { navigation, run } = createEnemy('guardian');
      // The heading may have turned while the helper let the cooldown pass, so both runs start
      // from the same one. They then take 6 and 24 steps for the same 0.2 seconds.
      Object.assign(navigation.heading, { x: 1, y: 0 });
      run(0.2, { x: 300, y: 900 }, 0, null, dt);
      return navigation.heading.y;
    });
    expect(headings[0]).toBeCloseTo(headings[1] ?? 0, 1);
  });

  it('goes for a scarecrow, but the guardian knows better', () => {
    for (const [kind, state] of [
      ['spiderling', 'distracted'],
      ['guardian', 'alerted'],
    ] as const) {
      const { mind, run } = createEnemy(kind);
      // Player and lure are both 50 away, so distance does not decide between them.
      run(FRAME, { x: 350, y: 300 }, 0, { x: 250, y: 300 });
      expect(mind.state).toBe(state);
    }
  });

  it('loses a worker who hides: it breaks off and noses about where he went', () => {
    const { mind, position, run } = createEnemy('furrball');
    run(0.7, { x: 400, y: 300 });
    expect(mind.state).toBe('charging');
    const hidingPlace = { x: 300, y: 600 };
    // For 15 seconds the enemy gets just the place where the worker went, not the sight of him.
    for (let i = 0; i < 60 * 15; i++) mind.updateLostSight(FRAME, hidingPlace, false);
    expect([mind.state, mind.mark]).toEqual(['distracted', '?']);
    expect(distanceBetween(position, hidingPlace)).toBeLessThan(110);
  });
});

describe('a touch', () => {
  it.each([
    { kind: 'chomp', again: 0.65, rests: true },
    { kind: 'spiderling', again: 1.15, rests: false },
    { kind: 'cactus', again: 1.1, rests: true },
  ] as const)('of a $kind counts once, and again only after a while', ({ kind, again, rests }) => {
    const { mind, position, run } = createEnemy(kind);
    const player = { x: 310, y: 300 };
    expect([mind.consumeContactHit(), mind.consumeContactHit()]).toEqual([true, false]);
    const bitten = { ...position };
    // The two runs end 0.05 seconds before and after the cooldown. The spiderling moves meanwhile,
    // the other two stay where they bit.
    run(again - 0.05, player);
    expect(mind.consumeContactHit()).toBe(false);
    expect(distanceBetween(position, bitten) === 0).toBe(rests);
    run(0.1, player);
    expect(mind.consumeContactHit()).toBe(true);
  });

  it('does nothing while the enemy is still coming out of the ground', () => {
    // The mind is made by hand here, as createEnemy would let the warning pass. The warning lasts
    // about a second: it is still on after 59 frames and over after 62.
    const mind = new HazardMind('cactus', new HazardNavigation({ x: 0, y: 0 }, 24, EAST));
    for (let i = 0; i < 59; i++) mind.update(FRAME, FAR_AWAY, 0, null, false, false);
    expect([mind.state, mind.mark, mind.consumeContactHit()]).toEqual(['warning', '!', false]);
    for (let i = 0; i < 3; i++) mind.update(FRAME, FAR_AWAY, 0, null, false, false);
    expect([mind.state, mind.mark, mind.consumeContactHit()]).toEqual(['active', '', true]);
  });

  it('can come right after the ice, since its cooldown runs on there', () => {
    const { mind, position } = createEnemy('chomp');
    mind.consumeContactHit();
    // The enemy is frozen for a second, longer than the 0.65 seconds of its cooldown, and must not
    // move.
    for (let i = 0; i < 60; i++) mind.update(FRAME, { x: 350, y: 300 }, 0, null, true, false);
    expect([position.x, mind.consumeContactHit()]).toEqual([300, true]);
  });
});

describe('the way to the worker', () => {
  const fence = { x: 340, y: 180, width: 20, height: 240 };
  const pond = [0, 1, 2].map((cell) => ({ x: 350, y: 110 + 128 * cell, width: 128, height: 128 }));
  const corner = [
    { x: 340, y: 240, width: 160, height: 20 },
    { x: 340, y: 260, width: 20, height: 140 },
  ];
  // These 400 rects lie far off the way. They are there so that the search also copes with many
  // blockers.
  const forest = Array.from({ length: 400 }, (_, i) => ({
    x: 1000 + (i % 20) * 50,
    y: 200 + Math.floor(i / 20) * 50,
    width: 40,
    height: 40,
  }));

  it.each([
    { name: 'round a fence', blockers: [fence, ...forest], player: { x: 430, y: 300 } },
    { name: 'to one who hugs the fence', blockers: [fence], player: { x: 376, y: 300 } },
    { name: 'round a pond of several cells', blockers: pond, player: { x: 510, y: 300 } },
    { name: 'into a corner', blockers: corner, player: { x: 380, y: 280 } },
  ])('leads $name', ({ blockers, player }) => {
    const position = { x: 300, y: 300 };
    const navigation = new HazardNavigation(position, 22, EAST);
    let way = 0;
    // The goal is to come near, not to arrive: a player 16 from the fence is closer to it than the
    // enemy's radius of 22 allows. The way also counts steps that a blocker undoes, so a stuck
    // enemy ends at 2000 and fails.
    while (distanceBetween(position, player) > 37 && way < 2000) {
      navigation.setBlockers(blockers);
      navigation.blendVelocityToward(player, 0.2);
      navigation.move(1.3);
      for (const rect of blockers) navigation.resolveBlockerCollision(rect);
      way += 1.3;
    }
    expect(way).toBeLessThan(800);
  });
});

test('an enemy in a wall leaves by the nearest side and slides along it', () => {
  const wall = { x: 200, y: 200, width: 100, height: 300 };
  const position = { x: 290, y: 300 };
  const navigation = new HazardNavigation(position, 20, Math.PI * 0.75);
  expect(navigation.resolveBlockerCollision(wall)).toBe(true);
  // The right side is nearest: 300 + 20 for the radius + 0.5 of clearance. This gap is why the
  // second call finds no collision. The heading loses its part into the wall and points straight
  // down.
  expect(position).toEqual({ x: 320.5, y: 300 });
  expect(navigation.heading.x).toBeCloseTo(0);
  expect(navigation.heading.y).toBeCloseTo(1);
  expect(navigation.resolveBlockerCollision(wall)).toBe(false);
});

test('an enemy that runs into a corner comes out again', () => {
  // The gap between the rects is 117 - 85 = 32 wide and the enemy 42, so it cannot pass downwards
  // and has to turn back.
  const blockers = [
    { x: 0, y: 0, width: 85, height: 200 },
    { x: 117, y: 134, width: 100, height: 66 },
  ];
  const position = { x: 107, y: 90 };
  const navigation = new HazardNavigation(position, 21, Math.PI / 2);
  for (let way = 0; way < 100; way++) {
    navigation.move(1);
    for (const rect of blockers) navigation.resolveBlockerCollision(rect);
  }
  expect(position.y).toBeLessThan(90);
});
