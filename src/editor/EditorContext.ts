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
import type { CanvasRedrawMode } from './canvas/EditorCanvasRenderer.ts';
import type { UndoRecord } from './history/UndoRecord.ts';
import type { SelectionRef } from './LevelItems.ts';
import type { PendingFileChange } from './manager/LevelFileChanges.ts';
import type { FileVersions } from './manager/LevelServerClient.ts';
import type { CellBrush, EditorTool } from './tools/EditorCatalogs.ts';
import {
  DEFAULT_DECOR_SCALE,
  DEFAULT_REGION_COLOR,
  DEFAULT_REGION_RADIUS,
  DEFAULT_TREE_SKIN,
  EDITOR_CROP_TYPES,
} from './tools/EditorCatalogs.ts';

/** Least time between two overlap warnings, which may come with every pointer move. */
const TOAST_PAUSE_MS = 450;

/** What the pointer does from its press on the canvas to its release. It changes the current level in place. */
export interface CanvasGesture {
  readonly pointerId: number;
  /** Painting ends with the tool; a drag goes on. */
  readonly isPainting: boolean;
  move(point: Readonly<Point>): void;
  finish(): void;
}

/** A question to the designer before something happens to a level. */
export interface LevelConfirmation {
  readonly action: 'delete' | 'duplicate' | 'rename' | 'play';
  /** When the current level is renamed, this is its new id. */
  readonly levelId: string;
}

/**
 * What all modules of the editor share: its state, and the ways to show a change of it. The page fulfils it; rules and
 * edits know nothing of the page.
 */
export abstract class EditorContext {
  /**
   * Every level as the designer has it, saved or not. A level in here is never changed in place: an edit puts a changed
   * copy in its stead. Only a gesture changes the copy that it began with.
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
  /** The awakening tier that the canvas shows, and at which new things join a run. */
  previewTier: AwakeningTier = 0;

  /** The play order being arranged; null while it is that of the levels. */
  levelOrderDraft: readonly string[] | null = null;
  levelConfirmation: LevelConfirmation | null = null;
  /** Of each level renamed since it was saved: its id, and the id that its file still has. */
  pendingRenames: ReadonlyMap<string, string> = new Map();
  /** The levels as this page has last read or written them, by the files' ids. */
  savedLevels: ReadonlyMap<string, CatalogLevel> = new Map();
  fileVersions: FileVersions = {};
  /** True while the server changes level files. */
  isChangingLevelFiles = false;
  /** Waits for the designer's decision. */
  pendingFileChange: PendingFileChange | null = null;

  aiEditPrompt = '';
  aiEditModelId: string = DEFAULT_AI_EDIT_MODEL_ID;
  aiEditStatus = 'Ready';
  aiEditLogLines: readonly string[] = [];
  /** Cancels the request that runs. */
  aiEditRequest: AbortController | null = null;
  /** The answer under review, as the designer has it. */
  aiEditDraftJson: string | null = null;
  aiEditSession: AiEditSession | null = null;

  private lastPlacementOverlapToastAt = 0;

  /** Leaves the page for the game, which plays the current level's file. What is not saved is there again afterwards. */
  abstract openGame(): void;
  abstract renderAll(): void;
  abstract renderCanvas(mode: CanvasRedrawMode): void;
  abstract renderSidebar(): void;
  /** Redraws what the gesture is changing, once with the next frame. */
  abstract scheduleGestureRender(): void;
  /** Shows a message for a moment. */
  abstract toast(text: string): void;
  /** Shows what the designer must not miss, such as why something was not done, until his next action. */
  abstract refuse(text: string): void;

  get currentLevel(): CatalogLevel {
    const level = this.findLevel(this.currentLevelId);
    if (!level) throw new Error(`Level ${this.currentLevelId} not found`);
    return level;
  }

  /** Puts another record in the current level's place, and records nothing. */
  replaceCurrentLevel(level: CatalogLevel): void {
    const { currentLevel } = this;
    this.levels = this.levels.map((other) => (other === currentLevel ? level : other));
  }

  findLevel(id: string): CatalogLevel | undefined {
    return this.levels.find((level) => level.id === id);
  }

  /** Also for whatever ends a gesture before the pointer is released: what it did stays, and can be undone. */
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
