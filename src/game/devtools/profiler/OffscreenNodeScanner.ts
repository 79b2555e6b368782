import type { Application, Container } from 'pixi.js';
import { Bounds, ViewContainer } from 'pixi.js';
import { findOwnerLabel, getNodeLabel, isCullable } from './DrawOwners.ts';
import type { OffscreenOffender, OffscreenScanResult, RenderableOwnerCount } from './OffscreenScan.ts';
import { createEmptyOffscreenScan } from './OffscreenScan.ts';

const MAX_OFFSCREEN_OFFENDERS = 5;
const MAX_TOP_RENDERABLE_OWNERS = 8;
const MAX_OFFENDER_PATH_DEPTH = 8;

/** Finds nodes that are drawn although they lie outside the screen. */
export class OffscreenNodeScanner {
  private readonly owners = new Map<string, RenderableOwnerCount>();
  /** Bounds of the current node in screen pixels, reused for every node. */
  private readonly box = new Bounds();

  constructor(private readonly application: Application) {}

  scan(): OffscreenScanResult {
    const result = createEmptyOffscreenScan();
    this.owners.clear();
    this.visit(this.application.stage, result);
    result.topRenderableOwners = [...this.owners.values()]
      .sort((a, b) => b.count - a.count)
      .slice(0, MAX_TOP_RENDERABLE_OWNERS);
    return result;
  }

  private visit(node: Container, result: OffscreenScanResult): void {
    if (!node.visible || !node.renderable) return;
    if (node instanceof ViewContainer) this.look(node, result);
    for (const child of node.children) this.visit(child, result);
  }

  private look(node: ViewContainer, result: OffscreenScanResult): void {
    const { box } = this;
    box.clear();
    box.addBounds(node.bounds, node.worldTransform);
    const { minX, minY, maxX, maxY, width, height } = box;
    if (!box.isValid || width <= 0 || height <= 0) return;
    result.renderableNodes++;
    const owner = this.findOwner(node);
    owner.count++;

    const { left, top, right, bottom } = this.application.renderer.screen;
    if (minX >= left && maxX <= right && minY >= top && maxY <= bottom) return;
    const fullOutside = maxX < left || minX > right || maxY < top || minY > bottom;
    const unculled = isCullable(node) ? 0 : 1;
    if (fullOutside) {
      owner.outsideCount++;
      result.outsideNodes++;
      result.unculledOutsideNodes += unculled;
    } else {
      owner.partialCount++;
      result.partialOutsideNodes++;
      result.unculledPartialOutsideNodes += unculled;
    }
    const seenWidth = Math.max(0, Math.min(maxX, right) - Math.max(minX, left));
    const seenHeight = Math.max(0, Math.min(maxY, bottom) - Math.max(minY, top));
    offerOffender(result.topOffenders, node, {
      fullOutside,
      areaOutside: width * height - seenWidth * seenHeight,
      x: minX,
      y: minY,
      width,
      height,
    });
  }

  private findOwner(node: ViewContainer): RenderableOwnerCount {
    const owner = findOwnerLabel(node);
    const key = `${owner};${node.renderPipeId}`;
    let counted = this.owners.get(key);
    if (!counted) {
      const pipe = node.renderPipeId;
      counted = { owner, path: describePath(node), pipe, count: 0, outsideCount: 0, partialCount: 0 };
      this.owners.set(key, counted);
    }
    return counted;
  }
}

type OffenderPlace = Pick<OffscreenOffender, 'fullOutside' | 'areaOutside' | 'x' | 'y' | 'width' | 'height'>;

/** Keeps the nodes with the largest area outside the screen; among equals, the first found. */
function offerOffender(offenders: OffscreenOffender[], node: ViewContainer, place: OffenderPlace): void {
  const smaller = offenders.findIndex(({ areaOutside }) => areaOutside < place.areaOutside);
  const index = smaller === -1 ? offenders.length : smaller;
  if (index >= MAX_OFFSCREEN_OFFENDERS) return;
  offenders.splice(index, 0, {
    label: node.label || '(unlabeled)',
    path: describePath(node),
    className: node.constructor.name,
    pipe: node.renderPipeId,
    cullable: isCullable(node),
    ...place,
  });
  offenders.length = Math.min(offenders.length, MAX_OFFSCREEN_OFFENDERS);
}

function describePath(node: Container): string {
  const labels: string[] = [];
  for (let at: Container | null = node; at && labels.length < MAX_OFFENDER_PATH_DEPTH; at = at.parent)
    labels.unshift(getNodeLabel(at));
  return labels.join(' > ');
}
