/*
 * Shows a level on a PixiJS stage and turns pointer events on its canvas into world coordinates. A
 * redraw takes the full render state plus a mode, refreshes the layers that the mode covers, then
 * rebuilds the grids and the highlight. Drawing the stage is a separate step: most paths queue one
 * animation frame, while a moving selection is rendered within the call. The stored world size
 * links both directions, since it sizes the canvas and scales pointer positions back.
 */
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
import { findItem, KIND_NAMES } from '../LevelItems.ts';
import { isDraggableSelection } from '../selection/SelectionEdits.ts';
import type { EditorTool } from '../tools/EditorCatalogs.ts';
import type { LayerScene } from './ItemLayer.ts';
import { clearLayer, ItemLayer } from './ItemLayer.ts';
import { DRAWN_KINDS } from './ItemViews.ts';
import { createTerrainGridOutline, drawResizeHandles, drawSelectionHighlight } from './SelectionHighlight.ts';

export interface CanvasRenderState {
  level: CatalogLevel;
  tool: EditorTool;
  selection: SelectionRef | null;
  /**
   * Asks for resize handles. They appear only if the selected thing also has a width.
   */
  hasHandles: boolean;
  /**
   * Decides which things the layers show. The highlight ignores it.
   */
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
  /**
   * One layer per drawn kind, in the order of `DRAWN_KINDS`, which makes later kinds cover earlier
   * ones.
   */
  private readonly layers = DRAWN_KINDS.map((kind) => new ItemLayer(kind));
  private readonly highlight = new Container();
  private renderer: Renderer<HTMLCanvasElement> | null = null;
  private pane: HTMLElement | null = null;
  /**
   * Id of the queued animation frame, or 0 if none is queued. Browsers never hand out 0 as an id,
   * so it can double as the empty value.
   */
  private pendingRenderFrame = 0;
  /**
   * The size last applied to the canvas. It starts at 0 so that the call in `init` counts as a
   * change and sizes the canvas.
   */
  private worldWidth = 0;
  private worldHeight = 0;

  /** Must be called once, before everything else. */
  async init(pane: HTMLElement, worldWidth: number, worldHeight: number): Promise<void> {
    // The shared ticker would animate the frog in the water. Nothing on this canvas moves by itself.
    Ticker.shared.autoStart = false;
    // Turning off `autoStart` only keeps new listeners from starting the ticker; one that is
    // already running has to be stopped as well.
    Ticker.shared.stop();
    this.renderer = await autoDetectRenderer({ preference: 'webgl', antialias: true, backgroundColor: BACKGROUND });
    this.pane = pane;
    // Children are drawn in this order, so the brush grids lie above the terrain but below the
    // things, and the highlight covers everything.
    this.stage.addChild(this.terrain, this.grids, ...this.layers, this.highlight);
    pane.append(this.renderer.canvas);
    // Needs both the renderer and the pane, so it comes last. It also queues the first frame.
    this.applyCanvasSize(worldWidth, worldHeight);
  }

  /**
   * Requires a finished `init`, because the listeners go on the renderer's canvas. They are not
   * removed again, so a second call would make each event arrive twice.
   */
  attachPointerEvents({ onPointerDown, onPointerMove, onPointerUp }: EditorPointerHandlers): void {
    const { canvas } = this.requireRenderer();
    let press: PointerEvent | null = null;
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
    canvas.addEventListener('pointerdown', (event) => {
      // Capture keeps moves and the release coming to the canvas after the pointer has left it, so
      // a drag cannot get stuck at the edge.
      canvas.setPointerCapture(event.pointerId);
      press = event;
      onPointerDown(this.toWorld(event), event);
    });
    canvas.addEventListener('pointermove', (event) => {
      // Moves are held back while the pointer stays near the press. From a press at (100, 100), a
      // move to (102, 103) is about 3.6 pixels away and is dropped, while (100, 104) is exactly 4
      // away and passes. After that, `press` is null and even a return to the starting point is
      // reported.
      if (press && distanceBetween(press, event) < CLICK_SLACK) return;
      press = null;
      onPointerMove(this.toWorld(event), event);
    });
    canvas.addEventListener('pointerup', onPointerUp);
    // A gesture that the browser cancels ends like a released one; otherwise it would stay open.
    canvas.addEventListener('pointercancel', onPointerUp);
  }

  /**
   * The mode selects the layers to rebuild, but the size check, the windmill layer and the
   * selection are handled in every mode except 'none'.
   */
  renderCanvas(state: CanvasRenderState, mode: CanvasRedrawMode): void {
    if (mode === 'none') return;
    const { level } = state;
    this.applyCanvasSize(level.worldWidth, level.worldHeight);
    if (mode === 'all' || mode === 'terrain') this.renderTerrainLayers(level);
    const scene = sceneOf(state);
    for (const layer of this.layers) {
      // The windmill's zones are highlighted while it is selected, so its layer changes with the selection.
      if (mode === 'all' || mode === 'entities' || layer.kind === 'windmill') layer.redraw(scene);
    }
    this.renderSelectionLayer(state);
  }

  /** Redraws only the selected thing and shows it at once. Throws if there is none that can be dragged. */
  renderMovingSelection(state: CanvasRenderState): void {
    const { selection, level } = state;
    if (!selection) throw new Error('Cannot render moving selection without an active selection.');
    const { kind, id = '(missing id)' } = selection;
    if (!isDraggableSelection(selection)) throw new Error(`Selection kind ${kind} is not draggable.`);
    // `redrawItem` quietly skips a thing that it cannot find, so a missing one has to be caught
    // here.
    if (!findItem(level, selection.kind, selection.id)) {
      throw new Error(`Cannot render ${KIND_NAMES[kind].toLowerCase()} ${id} because it is missing.`);
    }
    this.renderSelectedItem(state);
  }

  /**
   * Replaces the view of the selected thing in its layer. Without a selection, or with a road or
   * water cell selected, no layer matches and only the grids and highlight are rebuilt. A visible
   * thing must already have a view from an earlier `redraw`, or the layer throws.
   */
  renderSelectedItem(state: CanvasRenderState): void {
    const { selection } = state;
    const layer = this.layers.find(({ kind }) => kind === selection?.kind);
    layer?.redrawItem(selection?.id, sceneOf(state));
    this.renderSelectionLayer(state);
    // Also cancels the frame that `renderSelectionLayer` has just queued, so the stage is not
    // drawn twice.
    this.renderNow();
  }

  private applyCanvasSize(worldWidth: number, worldHeight: number): void {
    // Without this check, each redraw would measure the pane and resize the renderer.
    if (worldWidth === this.worldWidth && worldHeight === this.worldHeight) return;
    this.worldWidth = worldWidth;
    this.worldHeight = worldHeight;
    this.fitCanvasToPane(worldWidth, worldHeight);
  }

  /** Uses the largest size that the panels leave room for, and a resolution that matches it. */
  fitCanvasToPane(worldWidth: number, worldHeight: number): void {
    const renderer = this.requireRenderer();
    if (!this.pane) throw new Error('Editor canvas pane is not initialized.');
    const { paddingLeft, paddingRight, paddingTop, paddingBottom } = getComputedStyle(this.pane);
    // `clientWidth` includes the padding, which the canvas must not cover.
    const roomX = this.pane.clientWidth - Number.parseFloat(paddingLeft) - Number.parseFloat(paddingRight);
    const roomY = this.pane.clientHeight - Number.parseFloat(paddingTop) - Number.parseFloat(paddingBottom);
    // The tighter direction wins. With room for 1200 × 700 and a world of 1600 × 1000, the ratios
    // are 0.75 and 0.7, so the canvas is shown at 1120 × 700.
    const scale = Math.max(MIN_SCALE, Math.min(roomX / worldWidth, roomY / worldHeight));
    // The renderer keeps the world's size, so stage coordinates stay world pixels; only the CSS
    // size below shrinks. At scale 0.7, a device pixel ratio of 2 gives resolution 1.4, and a
    // ratio of 3 would give 2.1, which is capped at 2.
    renderer.resize(worldWidth, worldHeight, Math.min(MAX_RESOLUTION, scale * window.devicePixelRatio));
    renderer.canvas.style.width = `${worldWidth * scale}px`;
    renderer.canvas.style.height = `${worldHeight * scale}px`;
    this.requestRender();
  }

  private renderTerrainLayers({ worldWidth, worldHeight, groundColor, waterCells, roadCells }: CatalogLevel): void {
    const size = { worldWidth, worldHeight };
    // Destroys the old views first, then stacks ground, water and roads from bottom to top.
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
      // A grid shows while its brush is active or one of its cells is selected, so both grids can
      // be visible together.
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
    // The right side runs only while the id is 0, so further calls before the frame add nothing.
    this.pendingRenderFrame ||= requestAnimationFrame(() => this.renderNow());
  }

  private renderNow(): void {
    cancelAnimationFrame(this.pendingRenderFrame);
    // Reset before rendering, so that later changes can queue a new frame.
    this.pendingRenderFrame = 0;
    this.requireRenderer().render(this.stage);
  }

  private requireRenderer(): Renderer<HTMLCanvasElement> {
    if (!this.renderer) throw new Error('Editor canvas renderer is not initialized.');
    return this.renderer;
  }

  private toWorld({ clientX, clientY }: PointerEvent): Point {
    // Uses the displayed size, which differs from the world size. On a canvas shown 800 pixels
    // wide with its left edge at 50, a pointer at 250 in a world 1600 wide gives 200 / 800 × 1600
    // = 400. The result is not clamped to the world.
    const { left, top, width, height } = this.requireRenderer().canvas.getBoundingClientRect();
    return {
      x: roundToHundredths(((clientX - left) / width) * this.worldWidth),
      y: roundToHundredths(((clientY - top) / height) * this.worldHeight),
    };
  }
}

function sceneOf({ level, previewTier, tool, selection }: CanvasRenderState): LayerScene {
  return { level, previewTier, isWindmillActive: tool === 'windmill' || selection?.kind === 'windmill' };
}
