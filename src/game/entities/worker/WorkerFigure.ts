/*
 * Builds the worker from a ground shadow and a movable visual that holds the carried stack and the
 * body, and drives the skeleton's animation tracks. Subclasses call updateLoad for posture, sway
 * and flash, and showWalking or showStanding to choose the body's animation. Chopping, sneaking
 * and dust run on overlay tracks, with flags that stop repeated calls from restarting them.
 * Knocking the worker out clears the overlays and blocks most changes until resetDeath. Without a
 * skeleton a drawn placeholder appears and the animation calls do nothing.
 */
import type { Spine, TrackEntry } from '@esotericsoftware/spine-pixi-v8';
import { Skin } from '@esotericsoftware/spine-pixi-v8';
import { Container, Graphics, Sprite } from 'pixi.js';
import { GAME_COLORS, PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import type { HarvestTool } from '../../levels/CropCatalog.ts';
import { createWorkerSpine } from '../../world/spine/SpineFactories.ts';
import { createLanternGlowTexture } from '../../world/textures/LanternGlowTexture.ts';
import type { CarryStackItem } from './CarriedStack.ts';
import { CarriedStack } from './CarriedStack.ts';
import { DamageFlash } from './DamageFlash.ts';
import type { WorkerAnimations, WorkingAnimation } from './WorkerAnimations.ts';
import {
  findStrikeSeconds,
  findWorkerSkinName,
  readWorkerAnimations,
  SNEAKING_ANIMATION,
  TREE_HIT_EVENT,
  WORKING_ANIMATIONS,
} from './WorkerAnimations.ts';
import { WorkerPosture } from './WorkerPosture.ts';

const MIX_SECONDS = 0.22;
/** Distance from the worker's position down to the origin of his skeleton. */
const SPINE_Y = 19;
/**
 * Share of a timed chop's cycle after which the tool strikes: just before the plant takes the hit, so that chips, sound
 * and shaking come together.
 */
const STRIKE_SHARE = 0.8;
const SHADOW_WIDTH = 58;
const SHADOW_HEIGHT = 21;
/**
 * Height in pixels at which the shadow stops shrinking.
 */
const SHADOW_FADE_HEIGHT = 44;

/** Animation tracks. Overlays play above the body's own animation, each on its own track. */
const TRACK = { body: 0, dust: 1, sneaking: 2, working: 3 };
const OVERLAY_TRACKS = [TRACK.dust, TRACK.sneaking, TRACK.working];

/** The farmer's appearance: his animations, the tool in his hand, his shadow and the harvest on his back. */
export class WorkerFigure extends Container {
  private readonly shadow = createShadow();
  private readonly visual = new Container();
  private readonly stack = new CarriedStack();
  /**
   * The order of these fields matters: the flash takes the body and the posture takes the skeleton
   * while they are being initialized.
   */
  private readonly body = new Container();
  private readonly flash = new DamageFlash(this.body);
  private readonly spine: Spine | null = createWorkerSpine();
  private readonly posture = new WorkerPosture(this.spine);
  private readonly animations: WorkerAnimations | null;
  private readonly baseSkinName: string;
  /**
   * Combined skins, built on first use and kept per tool; the null key is the worker with empty
   * hands.
   */
  private readonly skins = new Map<HarvestTool | null, Skin>();
  /**
   * Name last started on the body track. An empty name makes the next playBody start its animation
   * in any case.
   */
  private bodyAnimation = '';
  private tool: HarvestTool | null = null;
  private treeHitHandler: (() => void) | null = null;
  private isRunningBoost = false;
  private isDusty = false;
  private isSneaking = false;
  private workingAnimation: WorkingAnimation | null = null;
  private isDead = false;

  constructor() {
    super({ label: 'worker' });
    this.addChild(this.shadow, this.visual);
    this.visual.addChild(this.stack, this.body);
    const { spine } = this;
    this.animations = spine && readWorkerAnimations(spine.skeleton.data);
    this.baseSkinName = spine ? findWorkerSkinName(spine.skeleton.data) : '';
    this.body.addChild(spine ?? drawPlaceholder());
    // Must come after the animations and the base skin name are set, because it applies the skin
    // and starts the idle animation.
    if (spine) this.prepareSpine(spine);
  }

  get isKnockedOut(): boolean {
    return this.isDead;
  }

  /** Takes the items from bottom to top. `fullness` runs from 0 to 1: a full load sways the most. */
  setBackpackStack(items: readonly Readonly<CarryStackItem>[], animateLast = false, fullness?: number): void {
    this.stack.setItems(items, animateLast, fullness);
  }

  setHarvestTool(tool: HarvestTool | null): void {
    if (tool === this.tool) return;
    this.tool = tool;
    this.applySkin();
  }

  setTreeHitEventHandler(handler: () => void): void {
    this.treeHitHandler = handler;
  }

  /**
   * Turning it on just sets the flag; running and dust begin with the next showWalking. Turning it
   * off ends the dust at once.
   */
  setRunningBoost(isOn: boolean): void {
    if (this.isDead) return;
    this.isRunningBoost = isOn;
    if (!isOn) this.setDust(false);
  }

  setSneakingOverlay(isOn: boolean): void {
    if (this.isDead || isOn === this.isSneaking) return;
    this.isSneaking = isOn;
    if (isOn) this.play(TRACK.sneaking, SNEAKING_ANIMATION);
    else this.clearTrack(TRACK.sneaking);
  }

  /** Plays chops while on; `cycleSeconds` sets the length of one chop. Turning it off also puts the tool away. */
  setWorkingOverlay(isOn: boolean, cycleSeconds?: number, animation: WorkingAnimation = 'working'): void {
    if (this.isDead) return;
    if (!isOn) {
      this.stopWorking();
      return;
    }
    // Calling this every frame with the same animation does not restart the chop, but still
    // adjusts its speed.
    const isNew = animation !== this.workingAnimation;
    if (isNew) this.play(TRACK.working, animation);
    this.workingAnimation = animation;
    this.retimeWorking(animation, cycleSeconds, isNew);
  }

  /** Begins the current chop anew. */
  restartWorkingOverlay(cycleSeconds?: number, animation: WorkingAnimation = 'working'): void {
    if (this.isDead) return;
    // Forgetting the current animation makes the next call treat it as new, so it is played again
    // and, if timed, set to its starting phase.
    this.workingAnimation = null;
    this.setWorkingOverlay(true, cycleSeconds, animation);
  }

  /** Turns the worker to a crop at world `x` until he stops working. Must be called every frame, since he moves. */
  turnToWork(x: number): void {
    this.posture.workX = x - this.x;
  }

  playSpawnHop(): void {
    if (!this.animations) return;
    const { jump, walk, idle } = this.animations;
    // Without a jump animation, one round of walking stands in. The idle animation is queued
    // behind it, but a showWalking or showStanding that asks for another animation replaces the
    // hop immediately.
    this.bodyAnimation = jump ?? walk;
    this.play(TRACK.body, this.bodyAnimation, false);
    if (idle !== this.bodyAnimation) this.spine?.state.addAnimation(TRACK.body, idle, true);
  }

  playDeath(): void {
    if (this.isDead) return;
    // No mixing time here: overlays play above the body and would otherwise show through the start
    // of the death animation.
    this.leaveAllOverlays(0);
    this.isDead = true;
    this.bodyAnimation = '';
    const death = this.animations?.death;
    if (death) this.play(TRACK.body, death, false);
  }

  /**
   * Starts no body animation itself. Since playDeath emptied the name, the next showWalking or
   * showStanding does.
   */
  resetDeath(): void {
    this.isDead = false;
    this.leaveAllOverlays(MIX_SECONDS);
  }

  flashDamage(): void {
    if (!this.isDead) this.flash.start();
  }

  /**
   * Lifts the visual while the shadow stays on the ground and shrinks; negative heights count as
   * 0. At 22 pixels the share is 0.5, so the shadow is 58 * 0.88 = 51.04 wide and 21 * 0.94 =
   * 19.74 high.
   */
  setVisualElevation(height: number): void {
    const elevation = Math.max(0, height);
    const share = Math.min(1, elevation / SHADOW_FADE_HEIGHT);
    this.visual.y = -elevation;
    this.shadow.setSize(SHADOW_WIDTH * (1 - 0.24 * share), SHADOW_HEIGHT * (1 - 0.12 * share));
  }

  setVisualRotation(radians: number): void {
    this.visual.rotation = radians;
  }

  setGroundShadowVisible(isVisible: boolean): void {
    this.shadow.visible = isVisible;
  }

  resetGroundedVisuals(): void {
    this.setVisualElevation(0);
    this.setVisualRotation(0);
  }

  /** `pace` is the playback speed of the walk animation. */
  protected showWalking(directionX: number, pace: number): void {
    this.posture.walk(directionX);
    if (this.isDead || !this.animations) return;
    // Without a running animation, a boosted worker keeps walking at `pace` and raises no dust.
    const running = this.isRunningBoost ? this.animations.running : null;
    this.setDust(running !== null);
    this.playBody(running ?? this.animations.walk, running ? 1 : pace);
  }

  protected showStanding(directionX: number): void {
    this.posture.stand(directionX);
    if (this.isDead || !this.animations) return;
    this.setDust(false);
    this.playBody(this.animations.idle, 1);
  }

  /** Sways the load with `velocity`, which is at most 1 long, and bends the body under it. */
  protected updateLoad(dt: number, velocity: Readonly<Point>): void {
    this.flash.update(dt);
    // The posture goes first because the stack needs the current back side, and the stack must be
    // updated before its lean and stretch are read.
    this.posture.update(dt);
    this.stack.update(dt, velocity, this.posture.backSide);
    this.body.rotation = this.stack.bodyLean;
    this.body.scale.y = 1 + this.stack.bodyStretch;
  }

  private prepareSpine(spine: Spine): void {
    const { state } = spine;
    spine.y = SPINE_Y;
    state.data.defaultMix = MIX_SECONDS;
    state.addListener({ event: (entry, { data }) => this.handleEvent(entry, data.name) });
    // Gives the overlay tracks an empty animation from the beginning, so that even the first
    // overlay has something to fade in from.
    for (const track of OVERLAY_TRACKS) this.clearTrack(track, 0);
    this.applySkin();
    this.showStanding(0);
  }

  private handleEvent({ trackIndex, animation }: TrackEntry, eventName: string): void {
    // The handler runs only for a strike from a chop on the working track, with a tool in hand and
    // work still on. A chop that is fading out after stopWorking therefore reports no hit.
    const isChop = trackIndex === TRACK.working && WORKING_ANIMATIONS.some((name) => name === animation?.name);
    if (eventName === TREE_HIT_EVENT && isChop && this.workingAnimation && this.tool) this.treeHitHandler?.();
  }

  private applySkin(): void {
    if (!this.spine) return;
    const { skeleton } = this.spine;
    let skin = this.skins.get(this.tool);
    if (!skin) {
      skin = new Skin(this.tool ? `${this.baseSkinName}+${this.tool}` : this.baseSkinName);
      for (const name of [this.baseSkinName, this.tool]) {
        // An empty hand gives no name, and a skin that the skeleton lacks is passed over.
        const part = name && skeleton.data.findSkin(name);
        if (part) skin.addSkin(part);
      }
      this.skins.set(this.tool, skin);
    }
    skeleton.setSkin(skin);
    // Resets the slots to the new skin's attachments; otherwise the previous tool could stay
    // visible.
    skeleton.setupPoseSlots();
  }

  private playBody(name: string, timeScale: number): void {
    if (name !== this.bodyAnimation) this.play(TRACK.body, name);
    this.bodyAnimation = name;
    const entry = this.spine?.state.getTrack(TRACK.body);
    // Set on every call, so the steps follow the current speed without restarting the animation.
    if (entry) entry.timeScale = timeScale;
  }

  private setDust(isOn: boolean): void {
    if (isOn === this.isDusty) return;
    this.isDusty = isOn;
    const dust = this.animations?.dust;
    if (isOn && dust) this.play(TRACK.dust, dust);
    else this.clearTrack(TRACK.dust);
  }

  private stopWorking(): void {
    this.setHarvestTool(null);
    this.posture.workX = null;
    // Repeated calls end here, so the fade-out is not begun again every frame.
    if (!this.workingAnimation) return;
    this.workingAnimation = null;
    this.clearTrack(TRACK.working);
  }

  private retimeWorking(animation: WorkingAnimation, cycleSeconds: number | undefined, isNew: boolean): void {
    // Written as a negation so that NaN is rejected along with zero and negative values.
    if (cycleSeconds !== undefined && !(cycleSeconds > 0)) {
      throw new Error('Worker harvest animation cycle seconds must be greater than zero.');
    }
    const entry = this.spine?.state.getTrack(TRACK.working);
    if (!entry?.animation) return;
    const { duration } = entry.animation;
    if (!(duration > 0)) throw new Error(`Worker Spine animation "${animation}" must have a positive duration.`);
    // A chop of 1 s that must fit a cycle of 0.5 s plays at speed 2.
    entry.timeScale = cycleSeconds === undefined ? 1 : duration / cycleSeconds;
    if (!isNew || cycleSeconds === undefined) return;
    // Starts a new timed chop shortly after its strike, so that the next one falls at STRIKE_SHARE
    // of the cycle. With a duration of 1 s and a strike at 0.3 s it starts at 0.5 s and strikes
    // again at 1.3 s, after 0.8 of a cycle.
    entry.trackTime = findStrikeSeconds(entry.animation) + (1 - STRIKE_SHARE) * duration;
    // Marks the skipped part as already played, so that its events do not fire in the next update.
    entry.setAnimationLast(entry.trackTime);
  }

  /**
   * Resets the flags together with the tracks; a flag left on would make the next request to turn
   * that overlay on look like a repeat.
   */
  private leaveAllOverlays(mixSeconds: number): void {
    this.isRunningBoost = false;
    this.isDusty = false;
    this.isSneaking = false;
    this.workingAnimation = null;
    this.posture.workX = null;
    this.setHarvestTool(null);
    this.flash.stop();
    for (const track of OVERLAY_TRACKS) this.clearTrack(track, mixSeconds);
  }

  private play(track: number, name: string, isLoop = true): void {
    this.spine?.state.setAnimation(track, name, isLoop);
  }

  /** Keeps the empty animation on the track, so that the next overlay fades in instead of jumping in. */
  private clearTrack(track: number, mixSeconds = MIX_SECONDS): void {
    const entry = this.spine?.state.setEmptyAnimation(track, mixSeconds);
    // By default an empty animation ends after its mixing time, which would leave the track bare.
    if (entry) entry.trackEnd = Number.POSITIVE_INFINITY;
  }
}

function createShadow(): Sprite {
  const shadow = new Sprite({
    texture: createLanternGlowTexture(),
    anchor: 0.5,
    x: -1,
    y: 19,
    tint: 0x2c3a14,
    alpha: 0.9,
  });
  shadow.setSize(SHADOW_WIDTH, SHADOW_HEIGHT);
  return shadow;
}

/**
 * Stands in for the skeleton when none could be created; the outer circle has the player's radius.
 */
function drawPlaceholder(): Graphics {
  return new Graphics()
    .circle(0, 0, PLAYER_RADIUS)
    .fill(GAME_COLORS.player)
    .stroke({ color: GAME_COLORS.playerStroke, width: 3 })
    .circle(5, -5, 4)
    .fill({ color: 0xffffff, alpha: 0.55 });
}
