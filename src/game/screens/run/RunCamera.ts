import type { Container } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { vectorLength } from '../../core/Geometry.ts';
import type { WorldViewport } from '../../world/WorldViewport.ts';
import { keepCameraInWorld, writeCameraWorldViewport } from '../../world/WorldViewport.ts';
import type { RunContext } from './RunContext.ts';

/** Per second: each frame covers 1 - e^(-rate × dt) of the way. */
const CAMERA_FOLLOW_RATE = 8;
export const CAMERA_ZOOM = 1;
const CAMERA_MOVING_ZOOM = 0.98;
/** Per frame at 60 frames per second: each frame covers 1 - (1 - smoothing)^(dt × 60) of the way. */
const CAMERA_ZOOM_SMOOTHING = 0.035;
const CAMERA_ZOOM_IDLE_DELAY_MS = 0;
/** The worker counts as moving if he has moved further than this since the last frame. */
const CAMERA_MOVE_THRESHOLD = 0.3;

const STEERING_THRESHOLD = 0.01;
/** Duration at which a pulse starts with its full strength; shorter pulses start weaker. */
const SHAKE_SECONDS = 0.34;

/** Follows the worker, zooms out slightly while he runs, and shakes when something hits him. */
export class RunCamera {
  /** Screen position of the world's origin. */
  x = 0;
  y = 0;
  zoom = CAMERA_ZOOM;
  /** Visible part of the world above the lower HUD, as of the last update. */
  readonly viewport: WorldViewport = { left: 0, right: 0, top: 0, bottom: 0 };

  /** Point that the camera follows instead of the worker; null for the worker. */
  target: Readonly<Point> | null = null;
  /** Distance in the world by which the camera looks below its target. */
  offsetY = 0;
  /** Whether the camera stays exactly on its target instead of easing towards it. */
  isLocked = false;

  private idleMs = CAMERA_ZOOM_IDLE_DELAY_MS;
  private shakeSeconds = 0;
  private shakeStrength = 0;
  private readonly shake: Point = { x: 0, y: 0 };

  constructor(private readonly needs: Pick<RunContext, 'facts' | 'state' | 'worker' | 'layers'>) {}

  update(dt: number): void {
    const { phase } = this.needs.state;
    if (phase === 'playing') this.updateCameraZoom(dt);
    if (phase !== 'ended') this.updateCamera(dt);
    this.updateScreenShake(dt);
  }

  /** Keeps the view inside the world, unless the world is smaller than the view. */
  updateCamera(dt: number, snap = false): void {
    const { worker, facts } = this.needs;
    const { zoom } = this;
    const target = this.target ?? worker;
    const x = DESIGN_WIDTH / 2 - target.x * zoom;
    const y = GAMEPLAY_VIEW_HEIGHT / 2 - (target.y + this.offsetY) * zoom;
    const follow = snap || this.isLocked ? 1 : followShare(CAMERA_FOLLOW_RATE, dt);
    this.x += (keepCameraInWorld(x, facts.worldWidth * zoom, DESIGN_WIDTH) - this.x) * follow;
    this.y += (keepCameraInWorld(y, facts.worldHeight * zoom, GAMEPLAY_VIEW_HEIGHT) - this.y) * follow;
    this.placeLayers();
    writeCameraWorldViewport(this.viewport, this);
  }

  private updateCameraZoom(dt: number): void {
    const { movementVector, playerMovementDelta } = this.needs.state;
    const isSteered = Math.max(Math.abs(movementVector.x), Math.abs(movementVector.y)) > STEERING_THRESHOLD;
    const isMoving = isSteered || vectorLength(playerMovementDelta) > CAMERA_MOVE_THRESHOLD;
    this.idleMs = isMoving ? 0 : this.idleMs + dt * 1000;
    const isDrawnBack = isMoving || this.idleMs < CAMERA_ZOOM_IDLE_DELAY_MS;
    const target = isDrawnBack ? CAMERA_MOVING_ZOOM : CAMERA_ZOOM;
    this.zoom += (target - this.zoom) * (1 - (1 - CAMERA_ZOOM_SMOOTHING) ** (dt * 60));
  }

  /** Shakes the screen. A new pulse replaces one that still runs. */
  triggerScreenPulse(seconds: number, strength: number): void {
    this.shakeSeconds = seconds;
    this.shakeStrength = strength;
  }

  private updateScreenShake(dt: number): void {
    const { shake } = this;
    if (this.shakeSeconds <= 0 && shake.x === 0 && shake.y === 0) return;
    this.shakeSeconds = Math.max(0, this.shakeSeconds - dt);
    const amplitude = (this.shakeStrength * this.shakeSeconds) / SHAKE_SECONDS;
    shake.x = (Math.random() - 0.5) * amplitude;
    shake.y = (Math.random() - 0.5) * amplitude;
    this.placeLayers();
  }

  worldToScreen({ x, y }: Readonly<Point>, out: Point = { x: 0, y: 0 }): Point {
    out.x = x * this.zoom + this.x;
    out.y = y * this.zoom + this.y;
    return out;
  }

  /** Applies the shake to the world and the HUD alike, although they are drawn separately. */
  private placeLayers(): void {
    const { world, lightWorld, worldUi, ui } = this.needs.layers;
    this.placeLayer(world);
    this.placeLayer(lightWorld);
    this.placeLayer(worldUi);
    ui.pivot.set(-this.shake.x, -this.shake.y);
  }

  private placeLayer(layer: Container): void {
    layer.scale.set(this.zoom);
    layer.position.set(this.x + this.shake.x, this.y + this.shake.y);
  }
}
