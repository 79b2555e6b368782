import type { Container } from 'pixi.js';
import { AlphaFilter } from 'pixi.js';
import { easeInOutCubic, easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../core/Geometry.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import { FOREST_CANOPY_LABEL } from '../../world/decor/ForestBeyond.ts';
import { isPointNearViewport } from '../../world/WorldViewport.ts';
import type { RunField } from './field/RunField.ts';
import type { RunBasics } from './RunBasics.ts';
import { CAMERA_ZOOM } from './RunCamera.ts';
import type { RunIntroOptions } from './RunOptions.ts';

const SHORTEST_SECONDS = 0.01;
/** Stretches the camera's easing beyond the duration, so that the camera still moves slightly at the end. */
const CAMERA_EXTRA_SECONDS = 0.18;
/** Distance by which the HUD slides up. */
const HUD_DROP = 34;

/**
 * Shares of the whole duration: the time over which the items start to appear, nearest to the gate first, and the time
 * that each item takes.
 */
const WAVE_SHARE = 0.55;
const ITEM_SHARE = 0.42;
const SHORTEST_ITEM_SECONDS = 0.24;
const ITEM_RISE = 14;
const ITEM_START_SIZE = 0.01;
/** Margin around the view, because the camera moves during the reveal and trees outside reach into the view. */
const VIEW_MARGIN = 260;

/** One thing on the field, with its final scale and alpha. */
interface IntroRevealItem {
  view: Container;
  delaySeconds: number;
  scale: Point;
  alpha: number;
  /** The canopy fades in at its full size, because its pictures would be seen as growing squares. */
  isCanopy: boolean;
  /** Centre of the picture, from which the item grows: `localCenter` in the view, `center` in the world. */
  localCenter: Point;
  center: Point;
}

interface IntroRevealNeeds extends Pick<RunBasics, 'level' | 'worker' | 'layers' | 'camera'> {
  field: RunField;
}

/** Continues the home screen's transition: the field pops up, the HUD slides in and the camera settles. */
export class IntroReveal {
  private readonly durationSeconds: number;
  private readonly itemSeconds: number;
  private readonly startOffsetY: number;
  private readonly startZoom: number;
  private readonly items: readonly IntroRevealItem[];
  /** Fades the road as a whole, because its overlapping tiles would show their seams if they faded one by one. */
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

  /** Returns whether the reveal is over. */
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
      // The worker may land on a pickup and collect it before it has appeared.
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

  /** Leaves out things outside the view, and hidden ones such as crops, which appear on their own. */
  private findItems(): IntroRevealItem[] {
    const { layers, worker, camera, level } = this.needs;
    const { decor, obstacles, depthBack, depthFront, hazards, scarecrow } = layers;
    const views = [decor, obstacles, depthBack, depthFront, hazards, scarecrow]
      .flatMap((layer) => layer.children)
      .filter((view) => view !== worker && view.visible && view.alpha > 0)
      .filter((view) => isPointNearViewport(view, camera.viewport, VIEW_MARGIN));
    const gate = rectCenter(level.gate);
    const distances = views.map((view) => distanceBetween(view, gate));
    const farthest = Math.max(1, ...distances);
    return views.map((view, i) => {
      const delay = ((distances[i] ?? 0) / farthest) * this.durationSeconds * WAVE_SHARE;
      return createItem(view, delay);
    });
  }
}

function createItem(view: Container, delaySeconds: number): IntroRevealItem {
  const localCenter = rectCenter(view.getLocalBounds());
  const scale = { x: view.scale.x || 1, y: view.scale.y || 1 };
  const center = { x: view.x + localCenter.x * scale.x, y: view.y + localCenter.y * scale.y };
  const isCanopy = view.label === FOREST_CANOPY_LABEL;
  return { view, delaySeconds, scale, alpha: view.alpha, isCanopy, localCenter, center };
}

/** At a `t` of 1, the view has its original position, scale and alpha. */
function showItem({ view, scale, alpha, isCanopy, localCenter, center }: IntroRevealItem, t: number): void {
  const growth = easeOutBack(t, 1.2);
  const size = isCanopy ? 1 : lerp(ITEM_START_SIZE, 1, growth);
  view.scale.set(scale.x * size, scale.y * size);
  view.position.set(
    center.x - localCenter.x * view.scale.x,
    center.y + ITEM_RISE * (1 - growth) - localCenter.y * view.scale.y,
  );
  if (isCanopy) view.alpha = alpha * t;
  else view.alpha = t > 0 ? alpha : 0;
}
