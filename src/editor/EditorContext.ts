import type { Point } from '../game/core/Geometry.ts';
import type { CropType } from '../game/levels/CropCatalog.ts';
import type {
  AwakeningTier,
  CatalogLevel,
  EnemyKind,
  GroundDecorKind,
  ObstacleKind,
} from '../game/levels/LevelDefinition.ts';
import { BOUNDARY_DENSITY_DEFAULT, GRASS_DENSITY_DEFAULT } from '../game/levels/Strokes.ts';
import type { AiEditSession } from './ai/AiEditSession.ts';
import { DEFAULT_AI_EDIT_MODEL_ID } from './ai/AiEditSession.ts';
import type { UndoRecord } from './history/UndoRecord.ts';
import type { SelectionRef } from './LevelItems.ts';
import type { PendingFileChange } from './manager/FileConflict.ts';
import type { FileVersions } from './manager/LevelServerClient.ts';
import type { CellBrush, EditorTool } from './tools/EditorCatalogs.ts';
import {
  DEFAULT_DECOR_SCALE,
  DEFAULT_REGION_COLOR,
  DEFAULT_REGION_RADIUS,
  DEFAULT_TREE_SKIN,
  EDITOR_CROP_TYPES,
} from './tools/EditorCatalogs.ts';

/** Minimum time between two overlap warnings, which could otherwise come with every pointer move. */
const TOAST_PAUSE_MS = 450;

/** The part of the canvas to redraw. Every mode except 'none' also redraws the selection. */
export type CanvasRedrawMode = 'all' | 'terrain' | 'entities' | 'selection' | 'none';

/** What the pointer does on the canvas from press to release. A gesture changes the current level in place. */
export interface CanvasGesture {
  readonly pointerId: number;
  /** True for painting, which ends when the tool changes; a drag continues. */
  readonly isPainting: boolean;
  move(point: Readonly<Point>): void;
  finish(): void;
}

export interface LevelConfirmation {
  readonly action: 'delete' | 'duplicate' | 'rename' | 'play';
  /** For a rename, this is the new id of the current level. */
  readonly levelId: string;
}

/**
 * The state that all modules of the editor share, and the methods that display a change of it. `LevelEditor` implements
 * these methods; rules and edits do not access the page.
 */
export abstract class EditorContext {
  /**
   * Every level with the designer's unsaved edits. A level in here is never changed in place: an edit replaces it with
   * a changed copy. Only a gesture changes the copy that it started with.
   */
  levels: readonly CatalogLevel[] = [];
  currentLevelId = '';
  selection: SelectionRef | null = null;
  gesture: CanvasGesture | null = null;
  undoHistory: readonly UndoRecord[] = [];

  tool: EditorTool = 'select';
  roadBrush: CellBrush = 'draw';
  waterBrush: CellBrush = 'draw';
  boundaryDensity = BOUNDARY_DENSITY_DEFAULT;
  grassDensity = GRASS_DENSITY_DEFAULT;
  obstacleKind: ObstacleKind = 'tree';
  cropType: CropType = EDITOR_CROP_TYPES[0] ?? 'Carrot';
  cropGardenBedStyle = false;
  cropTreeSkin = DEFAULT_TREE_SKIN;
  cropBlocksMovementUntilCut = false;
  enemyKind: EnemyKind = 'chomp';
  decorKind: GroundDecorKind = 'grass1';
  decorScale = DEFAULT_DECOR_SCALE;
  regionColor = DEFAULT_REGION_COLOR;
  regionRadius = DEFAULT_REGION_RADIUS;
  /** The awakening tier that the canvas shows, and which new things get. */
  previewTier: AwakeningTier = 0;

  /** The play order that the designer is arranging; null while it is that of the levels. */
  levelOrderDraft: readonly string[] | null = null;
  levelConfirmation: LevelConfirmation | null = null;
  /** For each level that was renamed but not saved: its id, and the id that its file still has. */
  pendingRenames: ReadonlyMap<string, string> = new Map();
  /** The levels as this page last read or wrote them, by the ids of their files. */
  savedLevels: ReadonlyMap<string, CatalogLevel> = new Map();
  fileVersions: FileVersions = {};
  isChangingLevelFiles = false;
  /** A refused change that waits for the designer's decision. */
  pendingFileChange: PendingFileChange | null = null;

  aiEditPrompt = '';
  aiEditModelId: string = DEFAULT_AI_EDIT_MODEL_ID;
  aiEditStatus = 'Ready';
  aiEditLogLines: readonly string[] = [];
  /** Cancels the running AI request; null while none is running. */
  aiEditRequest: AbortController | null = null;
  /** The AI's answer under review, including the designer's changes to it. */
  aiEditDraftJson: string | null = null;
  aiEditSession: AiEditSession | null = null;

  private lastPlacementOverlapToastAt = 0;

  /** Leaves the page and opens the game on the current level's file. Unsaved work is restored on return. */
  abstract openGame(): void;
  abstract renderCanvas(mode: CanvasRedrawMode): void;
  abstract renderSidebar(): void;
  /** Redraws what the gesture changes, once in the next frame. */
  abstract scheduleEntityCanvasRender(): void;
  abstract toast(text: string): void;
  /** Shows an important message, such as why an action was refused, until the designer's next action. */
  abstract refuse(text: string): void;

  /** Redraws all panels, and the canvas or a part of it. */
  renderAll(canvas: CanvasRedrawMode = 'all'): void {
    this.renderCanvas(canvas);
    this.renderSidebar();
  }

  get currentLevel(): CatalogLevel {
    const level = this.findLevel(this.currentLevelId);
    if (!level) throw new Error(`Level ${this.currentLevelId} not found`);
    return level;
  }

  get hasAiEditDraft(): boolean {
    return this.aiEditDraftJson !== null;
  }

  get aiEditLayerCount(): number {
    return this.aiEditSession?.layers.length ?? 0;
  }

  get hasStagedAiEdits(): boolean {
    return this.aiEditLayerCount > 0;
  }

  /** Replaces the current level without an undo record. */
  replaceCurrentLevel(level: CatalogLevel): void {
    const { currentLevel } = this;
    this.levels = this.levels.map((other) => (other === currentLevel ? level : other));
  }

  findLevel(id: string): CatalogLevel | undefined {
    return this.levels.find((level) => level.id === id);
  }

  /** Ends the gesture, possibly before the pointer is released. Its changes stay and can be undone. */
  finishGesture(): void {
    const { gesture } = this;
    this.gesture = null;
    gesture?.finish();
  }

  toastOverlapAllowed(text = 'Tree overlap allowed; watch future pathing/collision.'): void {
    const now = Date.now();
    if (now - this.lastPlacementOverlapToastAt < TOAST_PAUSE_MS) return;
    this.lastPlacementOverlapToastAt = now;
    this.toast(text);
  }
}
