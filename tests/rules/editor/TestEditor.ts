import { EditorContext } from '../../../src/editor/EditorContext.ts';
import { createNewLevel } from '../../../src/editor/manager/LevelOrder.ts';
import {
  handleCanvasPointerDown,
  handleCanvasPointerMove,
  handleCanvasPointerUp,
  setTool,
} from '../../../src/editor/tools/CanvasPointer.ts';
import type { EditorTool } from '../../../src/editor/tools/EditorCatalogs.ts';
import type { Point } from '../../../src/game/core/Geometry.ts';
import type { CatalogLevel } from '../../../src/game/levels/LevelDefinition.ts';

type Place = readonly [x: number, y: number];

const LEFT = { button: 0, pointerId: 1 };
const RIGHT = { button: 2, pointerId: 1 };

/** The editor without its page. It works on empty fields and records its messages to the designer. */
export class TestEditor extends EditorContext {
  readonly toasts: string[] = [];

  /** Creates `count` levels, "level-1" first. They are all alike, except that `change` applies to the first one. */
  constructor(change: Partial<CatalogLevel> = {}, count = 1) {
    super();
    while (this.levels.length < count) {
      const name = `Field ${this.levels.length + 1}`;
      this.levels = [...this.levels, { ...createNewLevel(this.levels), name, roadCells: [], cropPlacements: [] }];
    }
    this.levels = this.levels.map((level, index) => (index === 0 ? { ...level, ...change } : level));
    this.savedLevels = new Map(this.levels.map((level) => [level.id, level]));
    this.currentLevelId = 'level-1';
  }

  openGame(): void {
    this.toasts.push('Playing');
  }

  renderCanvas(): void {}
  renderSidebar(): void {}
  scheduleEntityCanvasRender(): void {}

  toast(text: string): void {
    this.toasts.push(text);
  }

  refuse(text: string): void {
    this.toasts.push(text);
  }

  /** Uses the tool from place to place. A single place is a click. */
  use(tool: EditorTool, ...places: readonly Place[]): void {
    setTool(this, tool);
    this.pull(LEFT, places);
  }

  useRightButton(tool: EditorTool, ...places: readonly Place[]): void {
    setTool(this, tool);
    this.pull(RIGHT, places);
  }

  private pull(button: typeof LEFT, places: readonly Place[]): void {
    const [press, ...moves] = places.map(([x, y]): Point => ({ x, y }));
    if (press) handleCanvasPointerDown(this, press, button);
    for (const move of moves) handleCanvasPointerMove(this, move, button);
    handleCanvasPointerUp(this, button);
  }
}
