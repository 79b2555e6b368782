import { Container } from 'pixi.js';
import { easeInOutCubic } from '../../core/Easing.ts';
import {
  DEFAULT_WORLD_HEIGHT,
  DEFAULT_WORLD_WIDTH,
  DESIGN_WIDTH,
  GAMEPLAY_VIEW_HEIGHT,
} from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../core/Geometry.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import type { GateRect, LevelDefinition } from '../../levels/LevelDefinition.ts';
import { EntranceView } from '../../world/decor/EntranceView.ts';
import { LanternLight } from '../../world/decor/LanternLight.ts';
import { ReactiveGrass } from '../../world/decor/ReactiveGrass.ts';
import { GroundWaterHoles } from '../../world/terrain/GroundWaterHoles.ts';
import type { WorldViewport } from '../../world/WorldViewport.ts';
import { keepCameraInWorld, writeCameraWorldViewport } from '../../world/WorldViewport.ts';
import type { MapItemDescriptor } from './LevelMapItems.ts';
import { createDescriptors, MAP_ITEM_KEYS } from './LevelMapItems.ts';
import { MapTransitions } from './MapTransitions.ts';

/** Distance below the gate's focus at which the map's camera looks, and its zoom. */
const LEVEL_MAP_CAMERA_OFFSET_Y = 104;
const LEVEL_MAP_CAMERA_ZOOM = 1.22;
/** Distance of the focus from the gate's upper edge: on the map, and in a run, where the worker lands there. */
const MAP_GATE_FOCUS_OFFSET_Y = -48;
const RUN_GATE_FOCUS_OFFSET_Y = -54;

const DEFAULT_TRANSITION_SECONDS = 1.5;
const SHORTEST_CAMERA_SECONDS = 0.01;

interface MapItem {
  descriptor: MapItemDescriptor;
  view: Container;
}

interface CameraFraming {
  offsetY: number;
  zoom: number;
}

/**
 * The world of one level around its gate. It can move to another level, or clear the field for a run. The home screen
 * keeps one for the first camera of the run, and does not show it.
 */
export class LevelMapView extends Container {
  private readonly world = new Container({ label: 'level-map-world' });
  private readonly visualLayer = new Container({ label: 'level-map-visuals', sortableChildren: true });
  private readonly items = new Map<string, MapItem>();
  private readonly transitions = new MapTransitions((view) => this.forget(view));
  private waterVisuals: GroundWaterHoles[] = [];
  private reactiveGrasses: ReactiveGrass[] = [];
  private lanternLights: LanternLight[] = [];
  private entrance: EntranceView | null = null;
  private lanternLightIntensity = 1;

  private readonly camera: CameraFraming = { offsetY: LEVEL_MAP_CAMERA_OFFSET_Y, zoom: LEVEL_MAP_CAMERA_ZOOM };
  private cameraMove: { from: CameraFraming; elapsedSeconds: number; durationSeconds: number } | null = null;
  private readonly viewport: WorldViewport = { left: 0, right: 0, top: 0, bottom: 0 };
  /** Where a worker stands who has just left the gate. */
  private readonly workerPlace: Point = { x: 0, y: 0 };

  constructor(private level: Readonly<LevelDefinition>) {
    super({ label: 'level-map-view' });
    this.world.addChild(this.visualLayer);
    this.addChild(this.world);
    this.rebuild(level);
  }

  get worldWidth(): number {
    return this.level.worldWidth ?? DEFAULT_WORLD_WIDTH;
  }

  get worldHeight(): number {
    return this.level.worldHeight ?? DEFAULT_WORLD_HEIGHT;
  }

  /** Null after `takeMainEntrance`. */
  get mainEntrance(): EntranceView | null {
    return this.entrance;
  }

  get gateZone(): Readonly<GateRect> {
    return this.level.gate;
  }

  get transitionActive(): boolean {
    return this.transitions.isActive;
  }

  get cameraOffsetY(): number {
    return this.camera.offsetY;
  }

  /** The camera of a run that begins with the same view. */
  get runCameraOffsetY(): number {
    return this.camera.offsetY + MAP_GATE_FOCUS_OFFSET_Y - RUN_GATE_FOCUS_OFFSET_Y;
  }

  get runCameraZoom(): number {
    return this.camera.zoom;
  }

  /** Shows another level at once. */
  rebuild(level: Readonly<LevelDefinition>): void {
    this.transitions.clear();
    for (const view of this.visualLayer.removeChildren()) view.destroy({ children: true });
    this.items.clear();
    this.waterVisuals = [];
    this.reactiveGrasses = [];
    this.lanternLights = [];
    this.entrance = null;
    this.show(level);
    for (const descriptor of createDescriptors(level)) this.addItem(descriptor);
  }

  /** Moves to another level. Things that both levels have stay as they are; the others come and go from the gate on. */
  transitionTo(level: Readonly<LevelDefinition>, durationSeconds = DEFAULT_TRANSITION_SECONDS): void {
    const descriptors = createDescriptors(level);
    const keys = new Set(descriptors.map(({ key }) => key));
    const leaving = [...this.items.values()].filter(({ descriptor }) => !keys.has(descriptor.key));
    const arriving = descriptors.filter(({ key }) => !this.items.has(key));
    const origin = rectCenter(this.level.gate);
    const present = [...this.items.values()].map(({ descriptor }) => descriptor);
    const distances = [...descriptors, ...present].map(({ center }) => distanceBetween(origin, center));
    const reach = Math.max(1, ...distances);
    const move = ({ descriptor, view }: MapItem, isLeaving: boolean) => {
      const distance = distanceBetween(origin, descriptor.center) / reach;
      this.transitions.queueTransition(view, distance, durationSeconds, isLeaving);
    };
    for (const item of leaving) {
      this.items.delete(item.descriptor.key);
      move(item, true);
    }
    for (const descriptor of arriving) move(this.addItem(descriptor), false);
    this.show(level);
  }

  /** Clears the map of everything but its ground and its entrance. */
  animateOutMenuWorldItems(durationSeconds: number): void {
    const { ground, entrance } = MAP_ITEM_KEYS;
    this.animateOut(durationSeconds, (key) => !key.startsWith(ground) && !key.startsWith(entrance));
  }

  /** Clears the map of trees, lanterns, plants and grass. */
  animateOutMenuDecor(durationSeconds: number): void {
    const { decor, grass } = MAP_ITEM_KEYS;
    this.animateOut(durationSeconds, (key) => key.startsWith(decor) || key.startsWith(grass));
  }

  /** Moves the camera to where it stands at the start of a level. */
  animateCameraToLevelStart(durationSeconds: number): void {
    const seconds = Math.max(SHORTEST_CAMERA_SECONDS, durationSeconds);
    this.cameraMove = { from: { ...this.camera }, elapsedSeconds: 0, durationSeconds: seconds };
  }

  /** Hands the entrance over to a run. */
  takeMainEntrance(): EntranceView | null {
    const { entrance } = this;
    if (!entrance) return null;
    this.transitions.finish(entrance);
    for (const [key, { view }] of this.items) if (view === entrance) this.items.delete(key);
    this.entrance = null;
    entrance.removeFromParent();
    return entrance;
  }

  addWorldChild(child: Container): void {
    this.visualLayer.addChild(child);
    this.visualLayer.sortChildren();
  }

  /** From 0 to 1. */
  setLanternLightIntensity(value: number): void {
    this.lanternLightIntensity = clamp01(value);
  }

  update(dt: number): void {
    this.updateCameraAnimation(dt);
    const { waterVisuals } = this;
    for (let i = 0; i < waterVisuals.length; i++) waterVisuals[i]?.updateWaterWaves(dt, this.viewport);
    this.transitions.update(dt);
    // Read last, because a transition that ends replaces these lists.
    const { reactiveGrasses, lanternLights } = this;
    for (let i = 0; i < reactiveGrasses.length; i++) {
      reactiveGrasses[i]?.update(dt, this.workerPlace, this.viewport);
    }
    for (let i = 0; i < lanternLights.length; i++) lanternLights[i]?.update(dt, 1, this.lanternLightIntensity);
  }

  private animateOut(durationSeconds: number, isLeaving: (key: string) => boolean): void {
    const origin = rectCenter(this.level.gate);
    for (const [key, { descriptor, view }] of this.items) {
      if (!isLeaving(key)) continue;
      this.items.delete(key);
      const distance = distanceBetween(origin, descriptor.center) / this.worldHeight;
      if (key.startsWith(MAP_ITEM_KEYS.road)) {
        this.transitions.queueFadeOutTransition(view, distance, durationSeconds);
      } else {
        this.transitions.queuePopOutTransition(view, distance, durationSeconds);
      }
    }
  }

  private addItem(descriptor: MapItemDescriptor): MapItem {
    const item = { descriptor, view: this.visualLayer.addChild(descriptor.create()) };
    const { view } = item;
    this.items.set(descriptor.key, item);
    if (view instanceof GroundWaterHoles) this.waterVisuals.push(view);
    if (view instanceof ReactiveGrass) this.reactiveGrasses.push(view);
    if (view instanceof LanternLight) this.lanternLights.push(view);
    if (view instanceof EntranceView) this.entrance = view;
    return item;
  }

  /** Called for a view that has left and is about to be destroyed. */
  private forget(view: Container): void {
    this.waterVisuals = this.waterVisuals.filter((water) => water !== view);
    this.reactiveGrasses = this.reactiveGrasses.filter((grass) => grass !== view);
    this.lanternLights = this.lanternLights.filter((light) => light !== view);
  }

  private show(level: Readonly<LevelDefinition>): void {
    this.level = level;
    const { x, y, width } = level.gate;
    this.workerPlace.x = x + width / 2;
    this.workerPlace.y = y + RUN_GATE_FOCUS_OFFSET_Y;
    this.setCameraToGate();
  }

  private updateCameraAnimation(dt: number): void {
    const { camera, cameraMove } = this;
    if (!cameraMove) return;
    cameraMove.elapsedSeconds += dt;
    const way = easeInOutCubic(cameraMove.elapsedSeconds / cameraMove.durationSeconds);
    camera.offsetY = lerp(cameraMove.from.offsetY, 0, way);
    camera.zoom = lerp(cameraMove.from.zoom, 1, way);
    this.setCameraToGate();
    if (way === 1) this.cameraMove = null;
  }

  private setCameraToGate(): void {
    const { zoom, offsetY } = this.camera;
    const { x, y, width } = this.level.gate;
    const focusY = y + MAP_GATE_FOCUS_OFFSET_Y + offsetY;
    this.world.scale.set(zoom);
    this.world.position.set(
      keepCameraInWorld(DESIGN_WIDTH / 2 - (x + width / 2) * zoom, this.worldWidth * zoom, DESIGN_WIDTH),
      keepCameraInWorld(GAMEPLAY_VIEW_HEIGHT / 2 - focusY * zoom, this.worldHeight * zoom, GAMEPLAY_VIEW_HEIGHT),
    );
    writeCameraWorldViewport(this.viewport, { x: this.world.x, y: this.world.y, zoom });
  }
}
