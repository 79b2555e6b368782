import type { Container } from 'pixi.js';
import { AlphaFilter } from 'pixi.js';
import { easeInOutCubic, easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import { isPointNearViewport } from '../../world/WorldViewport.ts';
import type { RunField } from './field/RunField.ts';
import type { RunCamera } from './RunCamera.ts';
import { CAMERA_ZOOM } from './RunCamera.ts';
import type { RunContext } from './RunContext.ts';
import type { RunIntroOptions } from './RunOptions.ts';

const SHORTEST_SECONDS = 0.01;
/** The camera settles a little after the rest. */
const CAMERA_EXTRA_SECONDS = 0.18;
/** The HUD slides up from here. */
const HUD_DROP = 34;

/** Things come up one after another, the nearest to the gate first: parts of the whole time. */
const WAVE_SHARE = 0.55;
const ITEM_SHARE = 0.42;
const SHORTEST_ITEM_SECONDS = 0.24;
const ITEM_RISE = 14;
const ITEM_START_SIZE = 0.01;
/** The camera moves a little meanwhile, and trees reach into the view from outside. */
const VIEW_MARGIN = 260;

/** One thing on the field, and how it looks when all is done. */
interface RevealItem {
  view: Container;
  delaySeconds: number;
  scale: Point;
  alpha: number;
  /** Of its picture, around which it grows: in the view and in the world. */
  localCenter: Point;
  center: Point;
}

interface IntroRevealNeeds extends Pick<RunContext, 'level' | 'worker' | 'layers'> {
  camera: RunCamera;
  field: RunField;
}

/** Takes over from the home screen: the field pops up around the gate, the HUD slides in, the camera comes to rest. */
export class IntroReveal {
  private readonly durationSeconds: number;
  private readonly itemSeconds: number;
  private readonly startOffsetY: number;
  private readonly startZoom: number;
  private readonly items: readonly RevealItem[];
  /** Fades the road as one picture: its tiles overlap, and faded one by one they would show their seams. */
  private readonly roadFade = new AlphaFilter({ alpha: 0 });
  private seconds = 0;

  constructor(
    private readonly needs: IntroRevealNeeds,
    { cameraOffsetY, cameraZoom = CAMERA_ZOOM, durationSeconds, keepEntranceAligned = false }: RunIntroOptions,
  ) {
    this.durationSeconds = Math.max(SHORTEST_SECONDS, durationSeconds);
    this.itemSeconds = Math.max(SHORTEST_ITEM_SECONDS, durationSeconds * ITEM_SHARE);
    this.startOffsetY = cameraOffsetY;
    this.startZoom = cameraZoom;
    needs.camera.isLocked = keepEntranceAligned;
    this.placeCamera(0);
    needs.camera.updateCamera(0, true);
    this.items = this.findItems();
    needs.field.mainRoad.filters = [this.roadFade];
    this.update(0);
  }

  /** True when it is over. */
  update(dt: number): boolean {
    this.seconds += dt;
    const { layers, field } = this.needs;
    const isOver = this.seconds >= this.durationSeconds;
    const cameraShare = isOver ? 1 : this.seconds / (this.durationSeconds + CAMERA_EXTRA_SECONDS);
    this.placeCamera(cameraShare);
    this.roadFade.alpha = clamp01((cameraShare - 0.08) / 0.72);
    if (isOver) field.mainRoad.filters = [];
    const hudShare = easeInOutCubic(this.seconds / this.durationSeconds);
    layers.ui.alpha = hudShare;
    layers.ui.y = HUD_DROP * (1 - hudShare);
    for (const item of this.items) {
      // The worker may land on a pickup, and have it, before it has come up.
      if (item.view.destroyed) continue;
      const t = isOver ? 1 : clamp01((this.seconds - item.delaySeconds) / this.itemSeconds);
      showItem(item, t);
    }
    return isOver;
  }

  private placeCamera(share: number): void {
    const { camera } = this.needs;
    const way = easeOutCubic(share);
    camera.offsetY = this.startOffsetY * (1 - way);
    camera.zoom = lerp(this.startZoom, CAMERA_ZOOM, way);
  }

  /** What the camera does not see is simply there. What cannot be seen yet comes up by itself, as crops do. */
  private findItems(): RevealItem[] {
    const { layers, worker, camera, level } = this.needs;
    const { decor, obstacles, depthBack, depthFront, hazards, scarecrow } = layers;
    const views = [decor, obstacles, depthBack, depthFront, hazards, scarecrow]
      .flatMap((layer) => layer.children)
      .filter((view) => view !== worker && view.visible && view.alpha > 0)
      .filter((view) => isPointNearViewport(view, camera.viewport, VIEW_MARGIN));
    const gate = { x: level.gate.x + level.gate.width / 2, y: level.gate.y + level.gate.height / 2 };
    const distances = views.map((view) => distanceBetween(view, gate));
    const farthest = Math.max(1, ...distances);
    return views.map((view, i) => {
      const delay = ((distances[i] ?? 0) / farthest) * this.durationSeconds * WAVE_SHARE;
      return createItem(view, delay);
    });
  }
}

function createItem(view: Container, delaySeconds: number): RevealItem {
  const bounds = view.getLocalBounds();
  const localCenter = { x: bounds.x + bounds.width / 2, y: bounds.y + bounds.height / 2 };
  const scale = { x: view.scale.x || 1, y: view.scale.y || 1 };
  const center = { x: view.x + localCenter.x * scale.x, y: view.y + localCenter.y * scale.y };
  return { view, delaySeconds, scale, alpha: view.alpha, localCenter, center };
}

/** At 1 it stands where it stood, as it was. */
function showItem({ view, scale, alpha, localCenter, center }: RevealItem, t: number): void {
  const growth = easeOutBack(t, 1.2);
  const size = lerp(ITEM_START_SIZE, 1, growth);
  view.scale.set(scale.x * size, scale.y * size);
  view.position.set(
    center.x - localCenter.x * view.scale.x,
    center.y + ITEM_RISE * (1 - growth) - localCenter.y * view.scale.y,
  );
  view.alpha = t > 0 ? alpha : 0;
}
