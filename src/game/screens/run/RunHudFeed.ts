import { tableOf } from '../../core/Tables.ts';
import type { CropPoolNode } from '../../entities/crops/CropPoolNode.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import { IN_GAME_BOOSTER_IDS, IN_GAME_BOOSTERS } from '../../systems/Boosters.ts';
import { boosterLockedLabel, isBoosterButtonVisible } from '../../systems/RunBoosters.ts';
import type { BoosterHudState, GameplayHudState, TimedEventHudEntry } from '../../ui/hud/GameplayHudState.ts';
import type { BoosterUse } from './boosters/BoosterUse.ts';
import type { EventFinds } from './boosters/EventFinds.ts';
import type { BackpackMenu } from './harvest/BackpackMenu.ts';
import type { CropSpawns } from './harvest/CropSpawns.ts';
import type { RunBasics } from './RunBasics.ts';
import type { RunExtraction } from './RunExtraction.ts';
import type { RunBoosterController } from './RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from './RunOptions.ts';
import { isHealthHudVisible } from './rules/HealthHudVisibility.ts';
import { RUN_MAX_HEALTH } from './rules/RunTuning.ts';
import type { RunHealth } from './threats/RunHealth.ts';

const FIRST_LEVEL_WITH_HEALTH = 3;
const EMPHASIZED_AWAKENING_POINTS = 25;

interface RunHudFeedNeeds extends RunBasics {
  crops: CropSpawns;
  menu: BackpackMenu;
  boosts: BoosterUse;
  finds: EventFinds;
  health: RunHealth;
  extraction: RunExtraction;
}

/** Writes the state of the run to the HUD once per frame, after all other systems. */
export class RunHudFeed {
  private readonly controller: RunBoosterController;
  private readonly timedEvents: { events: TimedEventHudEntry[] } = { events: [] };
  /** Reused for every frame. */
  private readonly hudState: GameplayHudState;
  private contextCrop: CropPoolNode | null = null;

  constructor(private readonly needs: RunHudFeedNeeds) {
    this.controller = needs.options.boosterController ?? NO_BOOSTER_CONTROLLER;
    this.hudState = this.createState();
  }

  update(): void {
    this.writeState(this.hudState);
    this.needs.hud.updateState(this.hudState);
  }

  private createState(): GameplayHudState {
    const { backpack, awakening, extraction } = this.needs;
    return {
      backpack: backpack.getLiveState(),
      awakening: awakening.getState(),
      carriedValue: 0,
      carriedWeight: 0,
      movementSpeedMultiplier: 1,
      cropsHarvested: 0,
      secondsRemaining: 0,
      timerFrozen: false,
      awakeningEmphasis: false,
      extractionActive: false,
      extractionProgress: 0,
      extractionHoldSeconds: extraction.extractionHoldSeconds,
      context: null,
      selectedItem: null,
      pulseSeconds: 0,
      boosts: tableOf(IN_GAME_BOOSTER_IDS, createBoosterState),
      health: { current: RUN_MAX_HEALTH, max: RUN_MAX_HEALTH, visible: false },
      playerScreenPosition: { x: 0, y: 0 },
      goalProgress: [],
    };
  }

  private writeState(hudState: GameplayHudState): void {
    const { backpack, awakening, state, extraction, camera, worker, goals, menu } = this.needs;
    hudState.backpack = backpack.getLiveState();
    if (awakening.getPoints() !== hudState.awakening.points) hudState.awakening = awakening.getState();
    hudState.awakeningEmphasis = awakening.getPoints() >= EMPHASIZED_AWAKENING_POINTS;
    hudState.carriedValue = backpack.getTotalValue();
    hudState.carriedWeight = hudState.backpack.totalWeight;
    hudState.movementSpeedMultiplier = hudState.backpack.movementSpeedMultiplier;
    hudState.cropsHarvested = state.cropsHarvested;
    hudState.secondsRemaining = Math.ceil(state.secondsRemaining);
    hudState.timerFrozen = state.boosterSeconds.freeze > 0 || extraction.isExtractionProgressActive();
    hudState.extractionActive = extraction.isPlayerInGate();
    hudState.extractionProgress = extraction.extractionSeconds / extraction.extractionHoldSeconds;
    hudState.selectedItem = menu.selectedItem;
    hudState.pulseSeconds = state.pulseSeconds;
    this.writeContext(hudState);
    this.writeBoosters(hudState);
    this.writeHealth(hudState);
    camera.worldToScreen(worker, hudState.playerScreenPosition);
    hudState.goalProgress = goals.computeGoalProgress();
    this.writeTimedEvents(hudState);
  }

  private writeContext(hudState: GameplayHudState): void {
    const { facts, crops } = this.needs;
    if (!facts.tutorialMode) return;
    const crop = hudState.selectedItem ? null : crops.getNearestHarvestableCrop();
    if (crop === this.contextCrop) return;
    this.contextCrop = crop;
    if (!crop) {
      hudState.context = null;
      return;
    }
    const { type: name, value, traits } = crop.spawn.crop;
    hudState.context = { name, value, traits };
  }

  private writeBoosters({ boosts: shown }: GameplayHudState): void {
    const { controller } = this;
    const { state, boosts, facts } = this.needs;
    for (const id of IN_GAME_BOOSTER_IDS) {
      const booster = shown[id];
      booster.count = controller.getCount(id);
      booster.locked = boosts.isLocked(id);
      booster.remaining = state.boosterSeconds[id];
      booster.active = booster.remaining > 0;
      booster.highlighted = id === 'scarecrow' && boosts.highlightScarecrow;
      booster.visible = isBoosterButtonVisible(booster, facts.levelNumber);
    }
  }

  private writeHealth({ health: shown }: GameplayHudState): void {
    const { health, worker, facts, extraction } = this.needs;
    shown.current = health.playerHealth;
    shown.visible = isHealthHudVisible({
      healthHudEnabled: (facts.levelNumber ?? 1) >= FIRST_LEVEL_WITH_HEALTH,
      playerVisible: worker.visible && !worker.isKnockedOut,
      extractionDiveActive: extraction.isDiving,
      currentHealth: shown.current,
      maxHealth: shown.max,
    });
  }

  private writeTimedEvents(hudState: GameplayHudState): void {
    const { options, finds } = this.needs;
    const { events } = this.timedEvents;
    events.length = 0;
    const views = options.timedEventService?.getActiveEventViews() ?? [];
    for (const { spawnableId, displayName, tint, nextMilestoneCount, timeRemainingMs } of views) {
      const collectedCount = finds.collectedCount(spawnableId);
      const minutesToNext = nextMilestoneCount === null ? Math.ceil(timeRemainingMs / 60_000) : null;
      if (collectedCount === 0 && minutesToNext === null) continue;
      events.push({
        spawnableId,
        displayName,
        color: tint.color,
        collectedCount,
        nextMilestoneCount,
        timeRemainingMs,
        minutesToNext,
      });
    }
    hudState.timedEvents = events.length > 0 ? this.timedEvents : undefined;
  }
}

function createBoosterState(id: InGameBoosterId): BoosterHudState {
  const lockedLabel = boosterLockedLabel(id);
  return { count: 0, active: false, remaining: 0, total: IN_GAME_BOOSTERS[id].seconds, locked: false, lockedLabel };
}
