import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, PLAYER_RADIUS } from '../../../src/game/core/GameConstants.ts';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { rectCenter } from '../../../src/game/core/Geometry.ts';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { moveToFreePosition } from '../../../src/game/levels/MovementBlockers.ts';
import type { RunParts } from '../../../src/game/screens/RunScreen.ts';
import { coverScreen } from '../ui/TestStage.ts';
import type { GameWatch } from './GameWatch.ts';
import type { RandomWorld } from './RandomWorld.ts';
import type { SteppedGame } from './SteppedGame.ts';

const KEYS = ['ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight'];
/** Possible heights of notches and system bars. */
const INSETS = [0, 34, 59];
/** Enough taps to close everything that can be open at once. */
const MOST_TAPS = 60;
const WAY_OUT = /close|continue|claim|tab/;

type Move = () => string;

/** Plays at random and without sense, using everything that the game offers. */
export class RandomPlayer {
  /** A move that is listed several times is chosen more often. */
  private readonly moves: readonly Move[] = [
    ...Array<Move>(12).fill(() => this.tap()),
    ...Array<Move>(2).fill(() => this.tapHastily()),
    ...Array<Move>(2).fill(() => this.tapBeside()),
    ...Array<Move>(2).fill(() => this.swipe()),
    ...Array<Move>(2).fill(() => this.pressKey()),
    () => this.steerWithOtherHand(),
    () => this.leaveAndComeBack(),
    () => this.turnPhone(),
    () => this.wait(),
  ];
  /** Situations that good players reach in time, brought about at once. The worker is moved to a returned place. */
  private readonly leaps: Readonly<Record<string, (run: RunParts) => Point | null | undefined>> = {
    'a crop': ({ crops }) => this.world.pick(crops.list),
    'the next crop': ({ crops }) => this.world.pick(crops.list),
    'an enemy': ({ hazards }) => this.world.pick(hazards.list),
    'a lost bag': ({ bags }) => this.world.pick(bags.list)?.target,
    'the gate': ({ level }) => rectCenter(level.gate),
    'a full harvest': (run) => packGoal(run),
    'an awake field': ({ awakening }) => void awakening.add(30),
    'a hard blow': ({ health }) => void health.applyEnemyHit({ damage: 1, dropsBag: true }),
    'the last seconds': ({ state }) => {
      state.secondsRemaining = Math.min(state.secondsRemaining, 3);
      return null;
    },
  };
  private isSteering = false;

  constructor(
    private readonly game: SteppedGame,
    private readonly world: RandomWorld,
    private readonly watch: GameWatch,
  ) {}

  /** Makes a random move and returns its description. */
  move(): string {
    const { run } = this.game.game.stage;
    if (run?.parts.state.phase === 'playing' && this.world.random() < 0.3) return this.leap(run.parts);
    return this.world.pick(this.moves)?.() ?? '';
  }

  /** Returns whether a few taps lead back to the field, or to the button that starts a run. */
  async findWayOn(): Promise<boolean> {
    for (let tap = 0; tap < MOST_TAPS; tap++) {
      const { run } = this.game.game.stage;
      if (run ? run.parts.state.phase === 'playing' : this.isHomeOpen()) return true;
      const tappable = [...this.game.findTappable()];
      const waysOut = tappable.filter(([{ label }]) => WAY_OUT.test(label));
      // The index is a whole number only for every other tap; the taps between go anywhere.
      const [, place] = waysOut[(tap / 2) % waysOut.length] ?? this.world.pick(tappable) ?? [];
      if (place) this.game.swipe(place, place);
      await this.world.answer();
      this.game.pass(0.6);
    }
    return false;
  }

  private isHomeOpen(): boolean {
    return this.game.whatIsOver('main-menu-start-button') === 'main-menu-start-button';
  }

  private pickTappable(): readonly [Container, Point] | null {
    return this.world.pick([...this.game.findTappable()]) ?? null;
  }

  private tap(): string {
    const [node, place] = this.pickTappable() ?? [];
    if (place) this.game.swipe(place, place);
    return `taps ${node?.label}`;
  }

  /** Taps three times while no time passes in the game. */
  private tapHastily(): string {
    const [node, place] = this.pickTappable() ?? [];
    for (let tap = 0; tap < 3 && place; tap++)
      for (const type of ['down', 'up']) this.game.touch(`pointer${type}`, place);
    return `taps ${node?.label} in haste`;
  }

  private tapBeside(): string {
    const [node, { x, y } = { x: 0, y: 0 }] = this.pickTappable() ?? [];
    const place = { x: x + this.world.between(-60, 60), y: y + this.world.between(-60, 60) };
    this.game.swipe(place, place);
    return `taps beside ${node?.label}`;
  }

  private swipe(): string {
    this.game.swipe(this.pickPlace(), this.pickPlace());
    return 'swipes';
  }

  private steerWithOtherHand(): string {
    this.isSteering = !this.isSteering;
    if (this.isSteering) this.game.touch('pointerdown', this.pickPlace(), 2);
    this.game.touch(this.isSteering ? 'pointermove' : 'pointerup', this.pickPlace(), 2);
    return this.isSteering ? 'steers with his other hand' : 'lifts his other hand';
  }

  private pressKey(): string {
    const code = this.world.pick(KEYS);
    window.dispatchEvent(new KeyboardEvent('keydown', { code }));
    this.game.pass(this.world.between(0.1, 1.5));
    window.dispatchEvent(new KeyboardEvent('keyup', { code }));
    return `presses ${code}`;
  }

  private leaveAndComeBack(): string {
    window.dispatchEvent(new Event('blur'));
    document.dispatchEvent(new Event('visibilitychange'));
    this.world.now += this.world.between(0, 3_600_000);
    return 'leaves and comes back';
  }

  private turnPhone(): string {
    coverScreen({ top: this.world.pick(INSETS) ?? 0, bottom: this.world.pick(INSETS) ?? 0 });
    window.dispatchEvent(new Event('resize'));
    return 'turns the phone';
  }

  private wait(): string {
    this.game.pass(this.world.between(0.05, 2));
    return 'waits';
  }

  private leap(run: RunParts): string {
    const [name, reach] = this.world.pick(Object.entries(this.leaps)) ?? [];
    const place = reach?.(run);
    const free = { x: place?.x ?? 0, y: place?.y ?? 0 };
    this.watch.forgetPlace();
    if (place && moveToFreePosition(free, PLAYER_RADIUS, run.movement.blockers)) run.worker.position.copyFrom(free);
    this.game.pass(this.world.between(0.2, 4));
    return `gets to ${name}`;
  }

  private pickPlace(): Point {
    return { x: this.world.between(0, DESIGN_WIDTH), y: this.world.between(0, DESIGN_HEIGHT) };
  }
}

function packGoal({ goals, backpack, state }: RunParts): null {
  for (const { cropType, required, held } of goals.createGoalProgressSnapshot()) {
    for (let count = held; count < required; count++) {
      const id = `${cropType}-${count}-${state.runElapsedSeconds}`;
      backpack.tryAddItem({ ...createBlankHarvestItem(), id, name: cropType, cropType });
    }
  }
  return null;
}
