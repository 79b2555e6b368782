import type { Container, FederatedPointerEvent } from 'pixi.js';
import { Graphics, Rectangle } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Size } from '../../core/Geometry.ts';
import type { GameplayHudTuning } from './HudTuning.ts';
import { getGameplayHudTuning, updateGameplayHudTuning } from './HudTuning.ts';

type ReadSize = (tuning: Readonly<GameplayHudTuning>) => Readonly<Size>;

/** The groups of the tuning that can be dragged, each with the size of its handle. */
const HANDLE_SIZES = {
  timer: ({ timer }) => timer,
  awakening: ({ awakening }) => ({
    width: awakening.barWidth,
    height: awakening.barY + awakening.barHeight + 20,
  }),
  pause: ({ pause }) => pause,
  backpack: ({ backpack }) => backpack,
  tasks: ({ tasks }) => ({ width: tasks.cardWidth, height: tasks.cardHeight }),
  tools: ({ tools }) => ({ width: tools.buttonSize, height: tools.visualHeight }),
} satisfies { [Group in keyof GameplayHudTuning]?: ReadSize };

type DraggableGroup = keyof typeof HANDLE_SIZES;

/** Where a group keeps its place. One without x stays centred and moves up and down only. */
interface TunedPlace {
  x?: number;
  centerX?: number;
  y: number;
}

interface Drag {
  group: DraggableGroup;
  /** From the pointer to the place it holds. */
  offset: Point;
}

/** Lays handles over the HUD's pieces, and writes their new places into the tuning while they are dragged. */
export class HudDragEditor {
  private readonly handles: Graphics[] = [];
  private drag: Drag | null = null;

  constructor(
    private readonly hud: Container,
    views: Readonly<Record<DraggableGroup, Container | undefined>>,
  ) {
    for (const group of Object.keys(HANDLE_SIZES) as DraggableGroup[]) this.addHandle(group, views[group]);
    hud.eventMode = 'static';
    hud.hitArea = new Rectangle(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT);
    hud.on('pointermove', this.onMove);
    hud.on('pointerup', this.onRelease);
    hud.on('pointerupoutside', this.onRelease);
  }

  get isDragging(): boolean {
    return this.drag !== null;
  }

  dispose(): void {
    this.drag = null;
    for (const handle of this.handles) handle.destroy();
    this.hud.off('pointermove', this.onMove);
    this.hud.off('pointerup', this.onRelease);
    this.hud.off('pointerupoutside', this.onRelease);
    this.hud.hitArea = null;
    this.hud.eventMode = 'passive';
  }

  private addHandle(group: DraggableGroup, view: Container | undefined): void {
    if (!view) return;
    const { width, height } = HANDLE_SIZES[group](getGameplayHudTuning());
    const handle = new Graphics({ label: `hud-drag-handle-${group}`, eventMode: 'static', cursor: 'move' })
      .rect(0, 0, width, height)
      .fill({ color: 0x4488ff, alpha: 0.12 })
      .stroke({ color: 0x88aaff, width: 2, alpha: 0.7 });
    handle.hitArea = new Rectangle(0, 0, width, height);
    handle.on('pointerdown', (event) => {
      event.stopPropagation();
      const place: Readonly<TunedPlace> = getGameplayHudTuning()[group];
      const pointer = this.hud.toLocal(event.global);
      this.drag = { group, offset: { x: (place.x ?? place.centerX ?? 0) - pointer.x, y: place.y - pointer.y } };
    });
    view.addChild(handle);
    this.handles.push(handle);
  }

  private readonly onMove = (event: FederatedPointerEvent): void => {
    if (this.drag) this.store(this.drag, event);
  };

  /** Stores once more after the drag is over, which makes the HUD build itself anew. */
  private readonly onRelease = (event: FederatedPointerEvent): void => {
    const { drag } = this;
    this.drag = null;
    if (drag) this.store(drag, event);
  };

  private store({ group, offset }: Drag, event: FederatedPointerEvent): void {
    const pointer = this.hud.toLocal(event.global);
    updateGameplayHudTuning((tuning) => {
      const place: TunedPlace = tuning[group];
      if (place.x !== undefined) place.x = Math.round(pointer.x + offset.x);
      if (place.centerX !== undefined) place.centerX = Math.round(pointer.x + offset.x);
      place.y = Math.round(pointer.y + offset.y);
      return tuning;
    });
  }
}
