/*
 * Handles the booster that opens a second, smaller exit at the worker's position. A tap on the HUD
 * button leads to a check of the place, then to clearing the grass and adding the views. The
 * result is kept in `exit`, which also blocks further taps.
 */
import { PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { distanceBetween, rectsOverlap } from '../../core/Geometry.ts';
import { hapticsService } from '../../engine/page/HapticsService.ts';
import type { GateRect } from '../../levels/LevelDefinition.ts';
import type { EntranceView } from '../../world/decor/EntranceView.ts';
import { createEntranceVisual } from '../../world/decor/EntranceView.ts';
import type { RunGrass } from './field/RunGrass.ts';
import { GateIndicator } from './GateIndicator.ts';
import type { RunBasics } from './RunBasics.ts';
import type { RunHazards } from './threats/RunHazards.ts';

/**
 * Applies to the zone as well as its pictures: a gate 160 wide gives a mobile exit 120 wide.
 */
const GATE_SCALE = 0.75;
/**
 * Radians. At second 0 this frame sits about 1.8 below its centre, while one with the default
 * phase of 0 sits on it.
 */
const PHASE = 0.74;

export interface Exit {
  readonly zone: Readonly<GateRect>;
  readonly indicator: GateIndicator;
  readonly entrance: EntranceView;
}

interface MobileGateNeeds extends Pick<RunBasics, 'level' | 'facts' | 'worker' | 'layers' | 'hud' | 'movement'> {
  grass: RunGrass;
  hazards: RunHazards;
}

/** Lets the player place a second exit under the worker, once per run, if they chose the booster for it. */
export class MobileGate {
  /**
   * Null until a gate is placed; this class never clears it.
   */
  exit: Exit | null = null;

  constructor(private readonly needs: MobileGateNeeds) {
    const { hud, facts } = needs;
    hud.setExtractButtonVisible(facts.outerBoosters.mobileExtractionActive);
    hud.setOnExtractTap(() => this.handleExtractTap());
  }

  private handleExtractTap(): void {
    const { hud, facts } = this.needs;
    if (!facts.outerBoosters.mobileExtractionActive || this.exit) return;
    // A refused place uses nothing up, so the player can walk on and tap again.
    if (!this.spawnMobileGate()) {
      hud.flashExtractButtonInvalid();
      return;
    }
    hapticsService.boosterActivated();
    hud.setExtractButtonVisible(false);
  }

  private spawnMobileGate(): boolean {
    const { worker, level, grass } = this.needs;
    const width = level.gate.width * GATE_SCALE;
    const height = level.gate.height * GATE_SCALE;
    // Centred on the worker: at x 300, a width of 120 starts at 240.
    const zone = { x: worker.x - width / 2, y: worker.y - height / 2, width, height };
    // Checked before anything changes, so a refused tap leaves the grass alone.
    if (!this.canSpawnMobileGate(zone)) return false;
    grass.clearGrassInZone(zone);
    this.addMobileGate(zone);
    return true;
  }

  private addMobileGate(zone: Readonly<GateRect>): void {
    const { layers } = this.needs;
    const entrance = createEntranceVisual(zone, GATE_SCALE);
    const indicator = new GateIndicator({ gate: zone, name: 'mobile-entrance', scale: GATE_SCALE, phase: PHASE });
    layers.field.addChild(entrance);
    // Index 0 puts the indicator beneath the rest of this layer.
    layers.worldUi.addChildAt(indicator, 0);
    this.exit = { zone, indicator, entrance };
  }

  /**
   * The zone must not overlap the main gate or a blocker. Hazards are measured against the
   * worker's circle, not the zone, and one that exactly touches it is allowed.
   */
  private canSpawnMobileGate(zone: Readonly<Rect>): boolean {
    const { worker, level, movement, hazards } = this.needs;
    const inTheWay = [level.gate, ...movement.getHazardWorldBlockers(worker)];
    return (
      !inTheWay.some((rect) => rectsOverlap(zone, rect)) &&
      !hazards.list.some((hazard) => distanceBetween(hazard, worker) < hazard.radius + PLAYER_RADIUS)
    );
  }
}
