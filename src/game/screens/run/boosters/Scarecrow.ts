import { Container, Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { IN_GAME_BOOSTERS } from '../../../systems/Boosters.ts';
import { createGameText } from '../../../ui/widgets/GameText.ts';
import type { NamedSpine } from '../../../world/spine/NamedSpine.ts';
import type { AnimationOf } from '../../../world/spine/SpineAssets.ts';
import { createScarecrowSpine } from '../../../world/spine/SpineFactories.ts';
import type { RunContext } from '../RunContext.ts';
import { scarecrowTickSeconds } from '../rules/BoosterEffects.ts';

/** The scarecrow blinks during this time before it disappears. */
const BLINK_SECONDS = 1.5;
const RING_RADIUS = 34;

/** Decoy that draws enemies away from the worker. A ring around it shows the remaining time. */
export class Scarecrow {
  private figure: Container | null = null;
  private ring: Graphics | null = null;

  constructor(private readonly needs: Pick<RunContext, 'state' | 'worker' | 'layers'>) {}

  getScarecrowPosition(): Readonly<Point> | null {
    return this.figure;
  }

  /** Puts a scarecrow where the worker stands, in place of an earlier one. */
  useScarecrowTool(): void {
    const { worker, layers } = this.needs;
    this.remove();
    this.ring = new Graphics();
    this.figure = createScarecrowVisual(this.ring);
    this.figure.position.set(worker.x, worker.y);
    this.update(0);
    layers.scarecrow.addChild(this.figure);
  }

  update(dt: number): void {
    const { figure } = this;
    if (!figure) return;
    const { boosterSeconds, pulseSeconds } = this.needs.state;
    const seconds = scarecrowTickSeconds(dt, boosterSeconds.freeze > 0);
    boosterSeconds.scarecrow = Math.max(0, boosterSeconds.scarecrow - seconds);
    if (boosterSeconds.scarecrow === 0) {
      this.remove();
      return;
    }
    const blink = 0.5 + 0.5 * Math.sin(8 * pulseSeconds);
    figure.alpha = boosterSeconds.scarecrow < BLINK_SECONDS ? 0.45 + 0.45 * blink : 1;
    this.updateScarecrowCountdownRing(boosterSeconds.scarecrow / IN_GAME_BOOSTERS.scarecrow.seconds);
  }

  private remove(): void {
    this.figure?.destroy({ children: true });
    this.figure = null;
    this.ring = null;
  }

  /** Draws the remaining time as an arc that starts at the top and runs clockwise. */
  private updateScarecrowCountdownRing(fullness: number): void {
    const top = -Math.PI / 2;
    this.ring
      ?.clear()
      .circle(0, 0, RING_RADIUS)
      .stroke({ color: GAME_COLORS.text, width: 1, alpha: 0.22 })
      .arc(0, 0, RING_RADIUS, top, top + 2 * Math.PI * fullness)
      .stroke({ color: GAME_COLORS.success, width: 4, alpha: 0.86, cap: 'round' });
  }
}

function createScarecrowVisual(ring: Graphics): Container {
  const spine = createScarecrowSpine();
  if (spine) playSpawn(spine);
  return new Container({ label: 'scarecrow', children: [spine ?? drawScarecrow(), ring] });
}

function playSpawn({ skeleton, state }: NamedSpine<'scarecrow'>): void {
  const has = (name: AnimationOf<'scarecrow'>): boolean => skeleton.data.findAnimation(name) !== null;
  if (has('spawn')) state.setAnimation(0, 'spawn', false);
  if (has('idle')) state.addAnimation(0, 'idle', true, 0);
}

/** Replaces the skeleton if it is missing. */
function drawScarecrow(): Container {
  const figure = new Graphics()
    .circle(0, 0, 31)
    .fill({ color: GAME_COLORS.button, alpha: 0.12 })
    .stroke({ color: GAME_COLORS.button, width: 2, alpha: 0.48 })
    .roundRect(-3, -18, 6, 38, 3)
    .roundRect(-18, -12, 36, 6, 3)
    .fill(0xb58a50)
    .circle(0, -24, 9)
    .fill(0xe0c36a)
    .stroke({ color: 0x4a3420, width: 2 });
  const letters = createGameText('SC', { size: 8, fontWeight: '700', fill: GAME_COLORS.buttonText, anchor: 0.5 });
  letters.y = -24;
  return new Container({ children: [figure, letters] });
}
