/*
 * Walks the scene tree from the application's stage and measures how much of the drawn content
 * misses the screen. A scan fills a fresh result with node counts, the largest offenders and
 * totals per owner and render pipe. `visit` recurses through the tree and hands drawable nodes to
 * `look`, which converts a node's bounds to screen pixels, classifies the box and updates the
 * counts. The owner list, box and matrix are shared scratch state, so one scan must finish before
 * the next begins.
 */
import type { Application, Container } from 'pixi.js';
import { Bounds, Matrix, ViewContainer } from 'pixi.js';
import { findOwnerLabel, getNodeLabel, isCullable } from './DrawOwners.ts';
import type { OffscreenOffender, OffscreenScanResult, RenderableOwnerCount } from './OffscreenScan.ts';
import { createEmptyOffscreenScan } from './OffscreenScan.ts';

const MAX_OFFSCREEN_OFFENDERS = 5;
const MAX_TOP_RENDERABLE_OWNERS = 8;
const MAX_OFFENDER_PATH_DEPTH = 8;

/**
 * Finds nodes that are drawn although they lie outside the screen. Creates no objects for a node that it does not list,
 * because the profiler also measures how much memory the game uses.
 */
export class OffscreenNodeScanner {
  private readonly owners: RenderableOwnerCount[] = [];
  /** Bounds of the current node in screen pixels, and its transform, reused for every node. */
  private readonly box = new Bounds();
  private readonly transform = new Matrix();

  constructor(private readonly application: Application) {}

  scan(): OffscreenScanResult {
    const result = createEmptyOffscreenScan();
    this.owners.length = 0;
    this.visit(this.application.stage, result);
    // `slice` gives the result an array of its own, so clearing `owners` in the next scan leaves
    // this result intact.
    result.topRenderableOwners = this.owners.sort((a, b) => b.count - a.count).slice(0, MAX_TOP_RENDERABLE_OWNERS);
    return result;
  }

  private visit(node: Container, result: OffscreenScanResult): void {
    // Returning here also skips the children, so nothing below a hidden node is counted.
    if (!node.visible || !node.renderable) return;
    if (node instanceof ViewContainer) this.look(node, result);
    for (const child of node.children) this.visit(child, result);
  }

  private look(node: ViewContainer, result: OffscreenScanResult): void {
    const { box } = this;
    // `addBounds` extends the box, so without clearing it would still include the previous node.
    box.clear();
    box.addBounds(node.bounds, this.findTransform(node));
    const { minX, minY, maxX, maxY, width, height } = box;
    if (!box.isValid || width <= 0 || height <= 0) return;
    result.renderableNodes++;
    const owner = this.findOwner(node);
    owner.count++;

    const { left, top, right, bottom } = this.application.renderer.screen;
    if (minX >= left && maxX <= right && minY >= top && maxY <= bottom) return;
    // The comparisons are strict: with `left` at 0, a box that ends at x 0 counts as partial.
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
    // On a screen that starts at 0, a box from x -20 to 80 and y 0 to 50 shows 80 x 50 = 4000 of
    // its 5000 pixels, so 1000 lie outside. The clamp to 0 matters for a box beyond a corner,
    // where two negative lengths would multiply to a positive area.
    const seenWidth = Math.max(0, Math.min(maxX, right) - Math.max(minX, left));
    const seenHeight = Math.max(0, Math.min(maxY, bottom) - Math.max(minY, top));
    const areaOutside = width * height - seenWidth * seenHeight;
    const place = findPlace(result.topOffenders, areaOutside);
    // Leaves before the labels and path are built, which keeps unlisted nodes cheap.
    if (place >= MAX_OFFSCREEN_OFFENDERS) return;
    result.topOffenders.splice(place, 0, {
      label: node.label || '(unlabeled)',
      path: describePath(node),
      className: node.constructor.name,
      pipe: node.renderPipeId,
      cullable: isCullable(node),
      fullOutside,
      areaOutside,
      x: minX,
      y: minY,
      width,
      height,
    });
    result.topOffenders.length = Math.min(result.topOffenders.length, MAX_OFFSCREEN_OFFENDERS);
  }

  /** Does what the node's `worldTransform` does, which creates a matrix for each node. */
  private findTransform({ renderGroup, parentRenderGroup, relativeGroupTransform }: ViewContainer): Matrix {
    if (renderGroup) return renderGroup.worldTransform;
    // Overwrites the shared matrix, so the caller must use the result before asking for the next
    // node's transform.
    return this.transform.appendFrom(relativeGroupTransform, parentRenderGroup.worldTransform);
  }

  private findOwner(node: ViewContainer): RenderableOwnerCount {
    const owner = findOwnerLabel(node);
    const pipe = node.renderPipeId;
    // An owner has one entry per pipe. Comparing both fields avoids building a key string for each
    // node; the entry's path is that of the first node found.
    for (const known of this.owners) if (known.owner === owner && known.pipe === pipe) return known;
    const counted = { owner, path: describePath(node), pipe, count: 0, outsideCount: 0, partialCount: 0 };
    this.owners.push(counted);
    return counted;
  }
}

/** Returns the index that keeps the largest areas first; among equals, the first found comes first. */
function findPlace(offenders: readonly OffscreenOffender[], areaOutside: number): number {
  let index = 0;
  // Counting works because the list is already sorted: for areas 900, 500, 100, a new 500 gets
  // index 2.
  for (const offender of offenders) if (offender.areaOutside >= areaOutside) index++;
  return index;
}

function describePath(node: Container): string {
  const labels: string[] = [];
  // Climbs from the node towards the root, so a deeper path loses its outermost ancestors.
  for (let at: Container | null = node; at && labels.length < MAX_OFFENDER_PATH_DEPTH; at = at.parent)
    labels.unshift(getNodeLabel(at));
  return labels.join(' > ');
}
