import type { Renderer } from 'pixi.js';
import { autoDetectRenderer, Container, Ticker } from 'pixi.js';
import type { Point } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { roundToHundredths } from '../../game/core/Numbers.ts';
import type { AwakeningTier, CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { createGroundTileFill } from '../../game/world/terrain/GroundTileFill.ts';
import { createWaterLayer } from '../../game/world/terrain/GroundWaterHoles.ts';
import { createRoadView } from '../../game/world/terrain/RoadView.ts';
import type { CellKind, SelectionRef } from '../LevelItems.ts';
import type { EditorTool } from '../tools/EditorCatalogs.ts';
import type { LayerScene } from './ItemLayer.ts';
import { clearLayer, ItemLayer } from './ItemLayer.ts';
import { DRAWN_KINDS } from './ItemViews.ts';
import { createGridOutline, createResizeHandles, createSelectionHighlight } from './SelectionHighlight.ts';

/** What one drawing shows. */
export interface CanvasRenderState {
  level: CatalogLevel;
  tool: EditorTool;
  selection: SelectionRef | null;
  /** Whether the selected thing shows its resize handles. */
  hasHandles: boolean;
  previewTier: AwakeningTier;
}

/** The part of the picture that a change shows on. The selection is drawn with each of them. */
export type CanvasRedrawMode = 'all' | 'terrain' | 'entities' | 'selection' | 'none';

export interface EditorPointerHandlers {
  /** Points are world pixels, and may lie outside the world while a button is held. */
  onPointerDown: (point: Point, event: PointerEvent) => void;
  onPointerMove: (point: Point, event: PointerEvent) => void;
  onPointerUp: (event: PointerEvent) => void;
}

const BACKGROUND = 0x07100c;
/** Pixels of the canvas for one of the level, at most. */
const MAX_RESOLUTION = 2;
/** Screen pixels that the pointer may move during a click; a drag begins beyond them. */
const CLICK_SLACK = 4;
/** The canvas stays this large where the panels leave it no room. */
const MIN_SCALE = 0.05;

/** The level on its canvas, drawn in world pixels and only when something changed. */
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

  static async create(pane: HTMLElement): Promise<EditorCanvasRenderer> {
    // The frog in the water would move with every frame. Here nothing moves by itself.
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
    if (mode === 'all' || mode === 'terrain') this.redrawTerrain(level);
    // The gesture may have been given up meanwhile.
    if (mode === 'all' || mode === 'entities') this.movingState = null;
    const scene = sceneOf(state);
    for (const layer of this.layers) {
      // The windmill's zones stand out while it is selected.
      if (mode === 'all' || mode === 'entities' || layer.kind === 'windmill') layer.redraw(scene);
    }
    this.redrawSelection(state);
  }

  /** Only the selected thing changes: with the next frame it is drawn anew, and nothing else. */
  scheduleMovingSelection(state: CanvasRenderState): void {
    this.movingState = state;
    this.requestRender();
  }

  private renderMovingSelection(state: CanvasRenderState): void {
    const { selection } = state;
    const layer = this.layers.find(({ kind }) => kind === selection?.kind);
    layer?.redrawItem(selection?.id, sceneOf(state));
    this.redrawSelection(state);
  }

  /** The largest size that the panels leave room for, and just as many pixels as that shows. */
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

  private redrawTerrain({ worldWidth, worldHeight, groundColor, waterCells, roadCells }: CatalogLevel): void {
    const size = { worldWidth, worldHeight };
    clearLayer(this.terrain);
    this.terrain.addChild(
      createGroundTileFill({ ...size, groundColor }),
      createWaterLayer({ ...size, ...(waterCells && { waterCells }) }),
      createRoadView({ ...size, ...(roadCells && { roadCells }) }).view,
    );
  }

  private redrawSelection({ level, selection, hasHandles, tool }: CanvasRenderState): void {
    clearLayer(this.grids);
    for (const kind of ['water', 'road'] satisfies CellKind[]) {
      if (tool === kind || selection?.kind === kind) this.grids.addChild(createGridOutline(level, kind));
    }
    clearLayer(this.highlight);
    const highlight = selection && createSelectionHighlight(level, selection);
    if (highlight) this.highlight.addChild(highlight);
    const handles = selection && hasHandles && createResizeHandles(level, selection);
    if (handles) this.highlight.addChild(handles);
    this.requestRender();
  }

  /** However much changes until the next frame, it is drawn once. */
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
