import { Container, Graphics } from 'pixi.js';
import type { GateRect } from '../../levels/LevelDefinition.ts';
import type { AnimationOf } from '../spine/SpineAssets.ts';
import { createEntranceSpine } from '../spine/SpineFactories.ts';

/** Scale at which the burrow fits a full-size gate. */
export const LEVEL_MAP_ENTRANCE_SCALE = 0.51;
const ENTRANCE_OFFSET_BELOW_GATE = 6;

type EntranceAnimation = AnimationOf<'entrance'>;

const ENTRANCE_CLOSED_IDLE_ANIMATION = 'idle-closed';
const ENTRANCE_OPEN_IDLE_ANIMATION = 'open-idle';
const ENTRANCE_OPENING_ANIMATION = 'opening';
const ENTRANCE_CLOSING_ANIMATION = 'closing';
const ENTRANCE_OPENING_FALLBACK_SECONDS = 0.32;
const ENTRANCE_CLOSING_FALLBACK_SECONDS = 0.28;

/** The burrow at a level's gate, closed at first. Drawn as a plain hole if its skeleton is missing. */
export class EntranceView extends Container {
  private readonly spine = createEntranceSpine();

  constructor(scale: number) {
    super({ label: 'entrance', scale });
    this.addChild(this.spine ?? drawPlainHole());
    this.setClosedIdle();
  }

  setClosedIdle(): void {
    this.loop(ENTRANCE_CLOSED_IDLE_ANIMATION);
  }

  setOpenIdle(): void {
    this.loop(ENTRANCE_OPEN_IDLE_ANIMATION);
  }

  /** Returns the duration of the opening in seconds. */
  playOpeningThenIdle(): number {
    return this.playOnceThenIdle(
      ENTRANCE_OPENING_ANIMATION,
      ENTRANCE_OPEN_IDLE_ANIMATION,
      ENTRANCE_OPENING_FALLBACK_SECONDS,
    );
  }

  /** Returns the duration of the closing in seconds. */
  playClosingThenIdle(): number {
    return this.playOnceThenIdle(
      ENTRANCE_CLOSING_ANIMATION,
      ENTRANCE_CLOSED_IDLE_ANIMATION,
      ENTRANCE_CLOSING_FALLBACK_SECONDS,
    );
  }

  getAnimationDuration(name: EntranceAnimation, fallback = 0): number {
    return this.spine?.skeleton.data.findAnimation(name)?.duration ?? fallback;
  }

  private playOnceThenIdle(name: EntranceAnimation, idle: EntranceAnimation, fallbackSeconds: number): number {
    if (!this.has(name)) {
      this.loop(idle);
      return fallbackSeconds;
    }
    this.spine?.state.setAnimation(0, name, false);
    if (this.has(idle)) this.spine?.state.addAnimation(0, idle, true);
    return this.getAnimationDuration(name, fallbackSeconds);
  }

  private loop(name: EntranceAnimation): void {
    if (this.has(name)) this.spine?.state.setAnimation(0, name, true);
  }

  private has(name: EntranceAnimation): boolean {
    return Boolean(this.spine?.skeleton.data.findAnimation(name));
  }
}

export function createEntranceVisual(gate: Readonly<GateRect>, gateScale = 1): EntranceView {
  return placeEntranceAtGate(new EntranceView(1), gate, gateScale);
}

export function placeEntranceAtGate(entrance: EntranceView, gate: Readonly<GateRect>, gateScale = 1): EntranceView {
  const y = gate.y + gate.height + ENTRANCE_OFFSET_BELOW_GATE * gateScale;
  entrance.position.set(gate.x + gate.width / 2, y);
  entrance.scale.set(LEVEL_MAP_ENTRANCE_SCALE * gateScale);
  return entrance;
}

function drawPlainHole(): Graphics {
  return new Graphics()
    .ellipse(0, 0, 178, 32)
    .fill(0x20211d)
    .stroke({ color: 0x5b3c26, width: 8 })
    .ellipse(0, 0, 128, 18)
    .fill(0x090907);
}
