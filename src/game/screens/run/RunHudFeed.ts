import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { endSectionTimer, startSectionTimer } from '../../core/ProfilerHooks.ts';
import { audioManager } from '../../engine/AudioManager.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import { IN_GAME_BOOSTER_IDS } from '../../systems/Boosters.ts';
import { boosterLockedLabel, isBoosterButtonVisible } from '../../systems/RunBoosters.ts';
import type {
  BoosterHudState,
  GameplayHudState,
  HudContextCrop,
  TimedEventHudEntry,
} from '../../ui/hud/GameplayHudState.ts';
import type { RunContext } from './RunContext.ts';
import type { RunBoosterController } from './RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from './RunOptions.ts';
import { BOOSTER_SECONDS, RUN_MAX_HEALTH } from './rules/RunTuning.ts';

const FIRST_LEVEL_WITH_HEALTH = 3;
const EMPHASIS_POINTS = 25;
/** How far beside the worker a bag lands that he puts down, at least. */
const DROP_DISTANCE = 64;

/** Tells the HUD how the run stands, and does what the player asks for on it. */
export class RunHudFeed {
  /** The item that is marked in the backpack's dialog. */
  selectedItemId: string | null = null;
  private readonly controller: RunBoosterController;
  private readonly timedEvents: { readonly events: TimedEventHudEntry[] } = { events: [] };
  /** One record for the whole run, written anew each time. */
  private readonly hudState: GameplayHudState;

  constructor(private readonly run: RunContext) {
    this.controller = run.options.boosterController ?? NO_BOOSTER_CONTROLLER;
    this.hudState = this.createState();
    run.hud.setOnPauseTap(() => this.handlePauseTap());
  }

  updateHud(): void {
    const start = startSectionTimer();
    try {
      this.writeState(this.hudState);
      this.run.hud.updateState(this.hudState);
    } finally {
      endSectionTimer('hud', start);
    }
  }

  selectBackpackItem(id: string | null): void {
    this.selectedItemId = id;
    this.updateHud();
  }

  /** To be told of an item that left the backpack by itself. */
  forgetItem(id: string): void {
    if (this.selectedItemId === id) this.selectedItemId = null;
  }

  /** The bag flies to the ground beside the worker, on the side where there is room. */
  dropSelectedItem(): void {
    const id = this.selectedItemId;
    if (id === null) return;
    const { backpack, carryStack, bags, player, movement, floats, events, level } = this.run;
    const stackVisualKey = carryStack.getDroppedCarryStackVisualKeyForItem(id);
    const item = backpack.dropItem(id);
    this.selectedItemId = null;
    if (item) {
      const side = this.pickMenuDropSide();
      bags.spawnDroppedBag({
        item,
        start: { x: player.x + side * 8, y: movement.clampWorldY(player.y - 72) },
        target: {
          x: movement.clampWorldX(player.x + side * (DROP_DISTANCE + Math.random() * 18)),
          y: movement.clampWorldY(player.y + 54 + Math.random() * 18),
        },
        durationSeconds: 0.56,
        arcHeight: 92,
        spin: side * 1.25,
        peakScale: 0.34,
        landingScale: 1,
        landedRotation: side * 0.08,
        stackVisualKey,
      });
      audioManager.play('bag');
      floats.showFloatingText(`Dropped ${item.name}`, player.x, player.y - 38, GAME_COLORS.text);
      const cropType = item.cropType ?? item.name;
      events.emit('run:backpack-item-dropped', { levelId: level.id, itemId: id, cropType });
      carryStack.syncPlayerBackpackStack();
    }
    this.updateHud();
  }

  handlePauseTap(): void {
    const { finished, paused, tutorialPaused } = this.run.state;
    if (!finished && !paused && !tutorialPaused) this.run.options.onPauseRequest?.();
  }

  getHudTargetCenter(kind: 'backpack' | 'time'): Point {
    const { hud } = this.run;
    const bounds = kind === 'backpack' ? hud.getBackpackButtonScreenBounds() : hud.getTimerPanelScreenBounds();
    return centerOf(bounds, `Missing required ${kind} HUD target for start booster flyout.`);
  }

  getTimedEventHudTargetCenter(id: string): Point {
    return centerOf(this.run.hud.getTimedEventChipScreenBounds(id), `Missing timed event HUD target for ${id}.`);
  }

  private pickMenuDropSide(): -1 | 1 {
    const { player, movement, facts } = this.run;
    const hasRoomLeft = player.x - movement.clampWorldX(0) >= DROP_DISTANCE;
    const hasRoomRight = movement.clampWorldX(facts.worldWidth) - player.x >= DROP_DISTANCE;
    if (hasRoomLeft !== hasRoomRight) return hasRoomRight ? 1 : -1;
    return Math.random() > 0.5 ? 1 : -1;
  }

  private createState(): GameplayHudState {
    const { backpack, awakening, extraction } = this.run;
    return {
      backpack: backpack.getLiveState(),
      awakening: awakening.getState(),
      carriedValue: 0,
      carriedWeight: 0,
      movementSpeedMultiplier: 1,
      cropsHarvested: 0,
      secondsRemaining: 0,
      timerFrozen: false,
      extractionActive: false,
      extractionProgress: 0,
      extractionHoldSeconds: extraction.holdSeconds,
      selectedItem: null,
      pulseSeconds: 0,
      boosts: {
        compass: createBoosterState('compass'),
        scarecrow: createBoosterState('scarecrow'),
        freeze: createBoosterState('freeze'),
        speed: createBoosterState('speed'),
      },
      health: { current: RUN_MAX_HEALTH, max: RUN_MAX_HEALTH, visible: false },
      playerScreenPosition: { x: 0, y: 0 },
      awakeningEmphasis: false,
      context: null,
      goalProgress: [],
    };
  }

  private writeState(hudState: GameplayHudState): void {
    const { backpack, awakening, state, extraction, boosts, camera, player, goals } = this.run;
    hudState.backpack = backpack.getLiveState();
    if (awakening.getPoints() !== hudState.awakening.points) hudState.awakening = awakening.getState();
    hudState.carriedValue = backpack.getTotalValue();
    hudState.carriedWeight = hudState.backpack.totalWeight;
    hudState.movementSpeedMultiplier = hudState.backpack.movementSpeedMultiplier;
    hudState.cropsHarvested = state.cropsHarvested;
    hudState.secondsRemaining = Math.ceil(state.secondsRemaining);
    hudState.extractionActive = extraction.isPlayerInGate();
    hudState.timerFrozen = boosts.isFrozen || extraction.isExtractionProgressActive();
    hudState.extractionProgress = extraction.progressSeconds / extraction.holdSeconds;
    hudState.selectedItem = backpack.getItem(this.selectedItemId);
    if (!hudState.selectedItem) this.selectedItemId = null;
    hudState.pulseSeconds = state.pulseSeconds;
    this.writeBoosters(hudState);
    this.writeHealth(hudState);
    camera.worldToScreen(player, hudState.playerScreenPosition);
    hudState.context = this.findContextCrop();
    hudState.awakeningEmphasis = hudState.awakening.points >= EMPHASIS_POINTS;
    hudState.goalProgress = goals.computeGoalProgress();
    this.writeTimedEvents(hudState);
  }

  /** On tutorial levels: what the worker stands in, unless the player looks at something in the backpack. */
  private findContextCrop(): HudContextCrop | null {
    const { facts, crops } = this.run;
    if (!facts.isTutorial || this.selectedItemId !== null) return null;
    const crop = crops.getNearestHarvestableCrop()?.spawn.crop;
    return crop ? { name: crop.type, value: crop.value, traits: crop.traits } : null;
  }

  private writeBoosters({ boosts: shown }: GameplayHudState): void {
    const { controller } = this;
    const { boosts, facts } = this.run;
    for (const id of IN_GAME_BOOSTER_IDS) {
      const booster = shown[id];
      booster.count = controller.getCount(id);
      booster.locked = controller.isLocked(id);
      booster.remaining = boosts.secondsLeft[id];
      booster.active = booster.remaining > 0;
      booster.highlighted = id === 'scarecrow' && boosts.highlightScarecrow;
      booster.visible = isBoosterButtonVisible(booster, facts.levelNumber);
    }
  }

  /** Only a worker who is hurt has a bar. */
  private writeHealth({ health: shown }: GameplayHudState): void {
    const { health, player, facts, extraction } = this.run;
    const isShownHere = (facts.levelNumber ?? 1) >= FIRST_LEVEL_WITH_HEALTH;
    shown.current = health.current;
    shown.visible = isShownHere && player.visible && !extraction.isDiving && health.current < RUN_MAX_HEALTH;
  }

  /** Events of which this run has found something. */
  private writeTimedEvents(hudState: GameplayHudState): void {
    const { options, pickups } = this.run;
    const { events } = this.timedEvents;
    events.length = 0;
    for (const view of options.timedEventService?.getActiveEventViews() ?? []) {
      const collectedCount = pickups.collectedCount(view.spawnableId);
      if (collectedCount === 0) continue;
      const { spawnableId, displayName, tint, nextMilestoneCount, timeRemainingMs } = view;
      events.push({ spawnableId, displayName, color: tint.color, collectedCount, nextMilestoneCount, timeRemainingMs });
    }
    hudState.timedEvents = events.length > 0 ? this.timedEvents : undefined;
  }
}

function createBoosterState(id: InGameBoosterId): BoosterHudState {
  const lockedLabel = boosterLockedLabel(id);
  return { count: 0, active: false, remaining: 0, total: BOOSTER_SECONDS[id], locked: false, lockedLabel };
}

function centerOf(bounds: Rect | null, missingMessage: string): Point {
  if (!bounds) throw new Error(missingMessage);
  return { x: bounds.x + bounds.width / 2, y: bounds.y + bounds.height / 2 };
}
