import type { FederatedPointerEvent } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';
import type { Tuning } from './Tuning.ts';

/** A piece of the HUD, and the sliders of its position. A piece without `x` only moves vertically. */
interface DragSpec {
  piece: string;
  x?: string;
  y: string;
}

const DRAGS: readonly DragSpec[] = [
  { piece: 'timer-panel', x: 'Timer X', y: 'Timer Y' },
  { piece: 'awakening-bar', x: 'Awakening Center X', y: 'Awakening Group Y' },
  { piece: 'pause-button', x: 'Pause X', y: 'Pause Y' },
  { piece: 'backpack-button', x: 'Backpack X', y: 'Backpack Y' },
  { piece: 'quest-task-card-0', x: 'Tasks X', y: 'Tasks Y' },
  { piece: 'booster-button-compass', y: 'Tools Y' },
];

export interface HudDragHandlesNeeds {
  /** Returns null while no run is active. */
  findHud: () => GameplayHud | null;
  tuning: Tuning;
  /** Called when a drag begins, so that the same touch does not steer the worker. */
  onGrab: () => void;
}

/** Handles to drag pieces of the HUD. They are separate views, because each step of a drag rebuilds the HUD. */
export class HudDragHandles extends Container {
  private readonly handles = DRAGS.map((spec) => ({ spec, view: this.addHandle(spec) }));

  constructor(private readonly needs: HudDragHandlesNeeds) {
    super({ label: 'hud-drag-handles', zIndex: 1 });
    const update = () => {
      if (!this.destroyed) this.follow();
      return this.destroyed;
    };
    MotionClock.join(this, { update });
  }

  private addHandle({ piece, x, y }: DragSpec): Graphics {
    const view = this.addChild(new Graphics({ label: `drag-${piece}`, eventMode: 'static', cursor: 'move' }));
    let grab: { fromX: number; fromY: number; x: number; y: number } | null = null;
    const drop = () => {
      grab = null;
    };
    view.on('pointerdown', ({ globalX, globalY }) => {
      const { tuning, onGrab } = this.needs;
      grab = { fromX: globalX, fromY: globalY, x: x ? tuning.get(x).value : 0, y: tuning.get(y).value };
      onGrab();
    });
    view.on('globalpointermove', ({ globalX, globalY }: FederatedPointerEvent) => {
      if (!grab) return;
      this.needs.tuning.change({
        ...(x && { [x]: Math.round(grab.x + globalX - grab.fromX) }),
        [y]: Math.round(grab.y + globalY - grab.fromY),
      });
    });
    view.on('pointerup', drop);
    view.on('pointerupoutside', drop);
    return view;
  }

  private follow(): void {
    const hud = this.needs.findHud();
    for (const { spec, view } of this.handles) {
      const piece = hud?.getChildByLabel(spec.piece);
      view.visible = piece?.visible === true;
      if (!piece?.visible) continue;
      const { x, y, width, height } = piece.getBounds();
      view.clear().rect(x, y, width, height).fill({ color: 0x4488ff, alpha: 0.18 });
      view.stroke({ color: 0x88aaff, width: 2, alpha: 0.9 });
    }
  }
}
