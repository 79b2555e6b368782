import type { Renderer } from 'pixi.js';
import { autoDetectRenderer, Container, Ticker } from 'pixi.js';
import type { Point } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { roundToHundredths } from '../../game/core/Numbers.ts';
import type { AwakeningTier, CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { createGroundTileFill } from '../../game/world/terrain/GroundTileFill.ts';
import { createWaterLayer } from '../../game/world/terrain/GroundWaterHoles.ts';
import { createRoadVisual } from '../../game/world/terrain/RoadView.ts';
import type { CanvasRedrawMode } from '../EditorContext.ts';
import type { CellKind, SelectionRef } from '../LevelItems.ts';
import type { EditorTool } from '../tools/EditorCatalogs.ts';
import type { LayerScene } from './ItemLayer.ts';
import { clearLayer, ItemLayer } from './ItemLayer.ts';
import { DRAWN_KINDS } from './ItemViews.ts';
import { createTerrainGridOutline, drawResizeHandles, drawSelectionHighlight } from './SelectionHighlight.ts';

export interface CanvasRenderState {
  level: CatalogLevel;
  tool: EditorTool;
  selection: SelectionRef | null;
  hasHandles: boolean;
  previewTier: AwakeningTier;
}

export interface EditorPointerHandlers {
  /** Points are in world pixels, and may lie outside the world while a button is held. */
  onPointerDown: (point: Point, event: PointerEvent) => void;
  onPointerMove: (point: Point, event: PointerEvent) => void;
  onPointerUp: (event: PointerEvent) => void;
}

const BACKGROUND = 0x07100c;
/** Maximum number of canvas pixels per world pixel. */
const MAX_RESOLUTION = 2;
/** Distance in screen pixels that the pointer may move during a click; beyond it, a drag begins. */
const CLICK_SLACK = 4;
/** Scale of the canvas if the panels leave no room for it. */
const MIN_SCALE = 0.05;

/** Draws the level on its canvas in world pixels, and only when something has changed. */
export class EditorCanvasRenderer {
  private readonly stage = new Container();
  private readonly terrain = new Container();
  private readonly grids = new Container();
  private readonly layers = DRAWN_KINDS.map((kind) => new ItemLayer(kind));
  private readonly highlight = new Container();
  private pendingRenderFrame = 0;
  private movingState: CanvasRenderState | null = null;
  private worldWidth = 0;
  private worldHeight = 0;

  private constructor(
    private readonly renderer: Renderer<HTMLCanvasElement>,
    private readonly pane: HTMLElement,
  ) {
    this.stage.addChild(this.terrain, this.grids, ...this.layers, this.highlight);
    pane.append(renderer.canvas);
    window.addEventListener('resize', () => this.fitCanvasToPane());
  }

  static async init(pane: HTMLElement): Promise<EditorCanvasRenderer> {
    // The shared ticker would animate the frog in the water. Nothing on this canvas moves by itself.
    Ticker.shared.autoStart = false;
    Ticker.shared.stop();
    const options = { preference: 'webgl', antialias: true, backgroundColor: BACKGROUND } as const;
    return new EditorCanvasRenderer(await autoDetectRenderer(options), pane);
  }

  attachPointerEvents({ onPointerDown, onPointerMove, onPointerUp }: EditorPointerHandlers): void {
    const { canvas } = this.renderer;
    let press: PointerEvent | null = null;
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
    canvas.addEventListener('pointerdown', (event) => {
      canvas.setPointerCapture(event.pointerId);
      press = event;
      onPointerDown(this.toWorld(event), event);
    });
    canvas.addEventListener('pointermove', (event) => {
      if (press && distanceBetween(press, event) < CLICK_SLACK) return;
      press = null;
      onPointerMove(this.toWorld(event), event);
    });
    canvas.addEventListener('pointerup', onPointerUp);
    canvas.addEventListener('pointercancel', onPointerUp);
  }

  renderCanvas(state: CanvasRenderState, mode: CanvasRedrawMode): void {
    if (mode === 'none') return;
    const { level } = state;
    if (level.worldWidth !== this.worldWidth || level.worldHeight !== this.worldHeight) {
      this.worldWidth = level.worldWidth;
      this.worldHeight = level.worldHeight;
      this.fitCanvasToPane();
    }
    if (mode === 'all' || mode === 'terrain') this.renderTerrainLayers(level);
    // The gesture may have been cancelled before its scheduled redraw.
    if (mode === 'all' || mode === 'entities') this.movingState = null;
    const scene = sceneOf(state);
    for (const layer of this.layers) {
      // The windmill's zones are highlighted while it is selected, so its layer changes with the selection.
      if (mode === 'all' || mode === 'entities' || layer.kind === 'windmill') layer.redraw(scene);
    }
    this.renderSelectionLayer(state);
  }

  /** Redraws only the selected thing, in the next frame. */
  scheduleMovingSelection(state: CanvasRenderState): void {
    this.movingState = state;
    this.requestRender();
  }

  private renderMovingSelection(state: CanvasRenderState): void {
    const { selection } = state;
    const layer = this.layers.find(({ kind }) => kind === selection?.kind);
    layer?.redrawItem(selection?.id, sceneOf(state));
    this.renderSelectionLayer(state);
  }

  /** Uses the largest size that the panels leave room for, and a resolution that matches it. */
  private fitCanvasToPane(): void {
    const { pane, renderer, worldWidth, worldHeight } = this;
    const { paddingLeft, paddingRight, paddingTop, paddingBottom } = getComputedStyle(pane);
    const roomX = pane.clientWidth - Number.parseFloat(paddingLeft) - Number.parseFloat(paddingRight);
    const roomY = pane.clientHeight - Number.parseFloat(paddingTop) - Number.parseFloat(paddingBottom);
    const scale = Math.max(MIN_SCALE, Math.min(roomX / worldWidth, roomY / worldHeight));
    renderer.resize(worldWidth, worldHeight, Math.min(MAX_RESOLUTION, scale * window.devicePixelRatio));
    renderer.canvas.style.width = `${worldWidth * scale}px`;
    renderer.canvas.style.height = `${worldHeight * scale}px`;
    this.requestRender();
  }

  private renderTerrainLayers({ worldWidth, worldHeight, groundColor, waterCells, roadCells }: CatalogLevel): void {
    const size = { worldWidth, worldHeight };
    clearLayer(this.terrain);
    this.terrain.addChild(
      createGroundTileFill({ ...size, groundColor }),
      createWaterLayer({ ...size, ...(waterCells && { waterCells }) }),
      createRoadVisual({ ...size, ...(roadCells && { roadCells }) }).view,
    );
  }

  private renderSelectionLayer({ level, selection, hasHandles, tool }: CanvasRenderState): void {
    clearLayer(this.grids);
    for (const kind of ['water', 'road'] satisfies CellKind[]) {
      if (tool === kind || selection?.kind === kind) this.grids.addChild(createTerrainGridOutline(level, kind));
    }
    clearLayer(this.highlight);
    const highlight = selection && drawSelectionHighlight(level, selection);
    if (highlight) this.highlight.addChild(highlight);
    const handles = selection && hasHandles && drawResizeHandles(level, selection);
    if (handles) this.highlight.addChild(handles);
    this.requestRender();
  }

  /** Draws the canvas once in the next frame, however many changes come before it. */
  private requestRender(): void {
    if (this.pendingRenderFrame) return;
    this.pendingRenderFrame = requestAnimationFrame(() => {
      if (this.movingState) this.renderMovingSelection(this.movingState);
      this.movingState = null;
      this.pendingRenderFrame = 0;
      this.renderer.render(this.stage);
    });
  }

  private toWorld({ clientX, clientY }: PointerEvent): Point {
    const { left, top, width, height } = this.renderer.canvas.getBoundingClientRect();
    return {
      x: roundToHundredths(((clientX - left) / width) * this.worldWidth),
      y: roundToHundredths(((clientY - top) / height) * this.worldHeight),
    };
  }
}

function sceneOf({ level, previewTier, tool, selection }: CanvasRenderState): LayerScene {
  return { level, previewTier, isWindmillActive: tool === 'windmill' || selection?.kind === 'windmill' };
}
