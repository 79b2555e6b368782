import type { FederatedPointerEvent } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import type { GameplayHudTuning } from '../../ui/hud/HudLayout.ts';
import { getGameplayHudTuning, setDraggedHudTuning, updateGameplayHudTuning } from '../../ui/hud/HudTuning.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';

type MovableGroup = 'timer' | 'awakening' | 'pause' | 'backpack' | 'tasks' | 'tools';

/** Groups of the tuning record by the piece of the HUD whose handle moves them. */
const DRAGS: readonly [piece: string, group: MovableGroup][] = [
  ['timer-panel', 'timer'],
  ['awakening-bar', 'awakening'],
  ['pause-button', 'pause'],
  ['backpack-button', 'backpack'],
  ['quest-task-card-0', 'tasks'],
  ['booster-button-compass', 'tools'],
];

export interface HudDragHandlesNeeds {
  /** Returns null while no run is active. */
  findHud: () => GameplayHud | null;
  /** Called when a drag begins, so that the same touch does not steer the worker. */
  onGrab: () => void;
}

/** Handles to drag pieces of the HUD. They are separate views, because each step of a drag rebuilds the HUD. */
export class HudDragHandles extends Container {
  private readonly handles = DRAGS.map(([piece, group]) => ({ piece, view: this.addHandle(piece, group) }));

  constructor(private readonly needs: HudDragHandlesNeeds) {
    super({ label: 'hud-drag-handles', zIndex: 1 });
    MotionClock.follow(this, () => this.follow());
  }

  private addHandle(piece: string, group: MovableGroup): Graphics {
    const view = this.addChild(new Graphics({ label: `drag-${piece}`, eventMode: 'static', cursor: 'move' }));
    /** Distance from the pointer to the group's position. */
    let grab: (Point & { pointerId: number }) | null = null;
    view.on('pointerdown', ({ globalX, globalY, pointerId }) => {
      const { x, y } = readPlace(getGameplayHudTuning(), group);
      grab = { x: x - globalX, y: y - globalY, pointerId };
      setDraggedHudTuning(getGameplayHudTuning());
      this.needs.onGrab();
    });
    view.on('globalpointermove', ({ globalX, globalY, pointerId }: FederatedPointerEvent) => {
      if (pointerId !== grab?.pointerId) return;
      const place = { x: Math.round(grab.x + globalX), y: Math.round(grab.y + globalY) };
      const move = (tuning: GameplayHudTuning) => movePlace(tuning, group, place);
      setDraggedHudTuning(move(structuredClone(getGameplayHudTuning())));
      updateGameplayHudTuning(move);
    });
    const drop = () => {
      if (!grab) return;
      grab = null;
      // Written once more, because a reset during the drag has replaced it.
      const place = readPlace(getGameplayHudTuning(), group);
      setDraggedHudTuning(null);
      updateGameplayHudTuning((tuning) => movePlace(tuning, group, place));
    };
    view.on('pointerup', drop);
    view.on('pointerupoutside', drop);
    return view;
  }

  private follow(): void {
    const hud = this.needs.findHud();
    for (const { piece: label, view } of this.handles) {
      const piece = hud?.getChildByLabel(label);
      view.visible = piece?.visible === true;
      if (!piece?.visible) continue;
      const { x, y, width, height } = piece.getBounds();
      view.clear().rect(x, y, width, height).fill({ color: 0x4488ff, alpha: 0.18 });
      view.stroke({ color: 0x88aaff, width: 2, alpha: 0.9 });
    }
  }
}

function readPlace(tuning: Readonly<GameplayHudTuning>, group: MovableGroup): Point {
  const { y } = tuning[group];
  if (group === 'awakening') return { x: tuning.awakening.centerX, y };
  return { x: group === 'tools' ? 0 : tuning[group].x, y };
}

/** The row of boosters is always centred, so it only moves vertically. */
function movePlace(tuning: GameplayHudTuning, group: MovableGroup, { x, y }: Readonly<Point>): GameplayHudTuning {
  tuning[group].y = y;
  if (group === 'awakening') tuning.awakening.centerX = x;
  else if (group !== 'tools') tuning[group].x = x;
  return tuning;
}
