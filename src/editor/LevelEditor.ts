import { createSafeSessionStorage } from '../game/core/SafeStorage.ts';
import { loadPictures } from '../game/engine/pictures/Pictures.ts';
import { buildEditorPlayUrl } from '../game/levels/EditorPlayLink.ts';
import { getLevelCatalog, LEVEL_FILE_TEXTS } from '../game/levels/LevelCatalog.ts';
import { levelIdOfFile } from '../game/levels/LevelFile.ts';
import { loadSpineFamily } from '../game/world/spine/SpineAssets.ts';
import type { CanvasRenderState } from './canvas/EditorCanvasRenderer.ts';
import { EditorCanvasRenderer } from './canvas/EditorCanvasRenderer.ts';
import type { CanvasRedrawMode } from './EditorContext.ts';
import { EditorContext } from './EditorContext.ts';
import { attachGlobalKeyboard } from './EditorKeyboard.ts';
import { resumeWork, writeWork } from './manager/KeptWork.ts';
import { fileIdOf } from './manager/LevelFileChanges.ts';
import { canPlay, hasUnsavedChanges } from './manager/LevelManager.ts';
import { fileVersionOf } from './manager/LevelServerClient.ts';
import { EditorPanels } from './panels/EditorPanels.ts';
import { hasResizeHandles } from './selection/DragResize.ts';
import { handleCanvasPointerDown, handleCanvasPointerMove, handleCanvasPointerUp } from './tools/CanvasPointer.ts';

const TOAST_MS = 1800;
/** Session storage key of the open level's id, with which a reload opens the same level. */
const OPEN_LEVEL_KEY = 'burrowlark-editor-level';
/** Session storage key of all unsaved work while the designer plays. */
const WORK_KEY = 'burrowlark-editor-work';

const PAGE = `
  <header class="editor-header">
    <h1>Burrowlark · Level Editor</h1>
    <span class="spacer"></span>
    <div class="header-controls"></div>
    <a class="button" data-editor-play-link>▶ Play</a>
  </header>
  <main class="canvas-pane">
    <section class="panel level-manager"></section>
    <section class="panel preview-panel"></section>
    <section class="panel tool-panel"></section>
    <section class="panel selected-panel" hidden><div class="panel-body scroll"></div></section>
    <section class="panel goals-panel"><div class="panel-body scroll"></div></section>
  </main>
  <aside class="sidebar scroll"></aside>
  <div class="confirmation-layer" hidden></div>
  <div class="toast" role="status"></div>`;

/** CSS variables with the heights of the lower panels. The panels above take the remaining height. */
const LOWER_PANELS = { '--goals-height': '.goals-panel', '--selected-height': '.selected-panel' };

/** The level editor's page. It builds the page and displays what the other modules of the editor do. */
export class LevelEditor extends EditorContext {
  private readonly canvasPane: HTMLElement;
  private readonly toastElement: HTMLElement;
  private readonly playLink: HTMLAnchorElement;
  private readonly panels: EditorPanels;
  private readonly storage = createSafeSessionStorage();
  /** Null while the page starts; the panels can already be used then. */
  private canvasRenderer: EditorCanvasRenderer | null = null;
  private scheduledEntityCanvasRenderFrame = 0;
  /** Timer that hides the message; 0 while a refusal is shown, which has none. */
  private toastTimer = 0;
  /** True if the page is left only for a while, so that unsaved work must be stored. */
  private isComingBack = false;

  constructor(root: HTMLElement) {
    super();
    root.innerHTML = PAGE;
    this.canvasPane = requireElement(root, '.canvas-pane');
    this.toastElement = requireElement(root, '.toast');
    this.playLink = requireElement<HTMLAnchorElement>(root, '[data-editor-play-link]');
    this.panels = new EditorPanels(root, this);
  }

  async start(): Promise<void> {
    this.levels = getLevelCatalog();
    const [first] = this.levels;
    if (!first) {
      this.toast('No level files found in src/game/levels/data/');
      return;
    }
    this.savedLevels = new Map(this.levels.map((level) => [level.id, level]));
    this.fileVersions = Object.fromEntries(
      Object.entries(LEVEL_FILE_TEXTS).map(([path, text]) => [levelIdOfFile(path), fileVersionOf(text)]),
    );
    this.currentLevelId = this.storage.get(OPEN_LEVEL_KEY) ?? '';
    const work = this.storage.get(WORK_KEY);
    this.storage.remove(WORK_KEY);
    if (work !== null) resumeWork(this, work);
    this.currentLevelId = (this.findLevel(this.currentLevelId) ?? first).id;
    if (!import.meta.env.HAS_LEVEL_EDITOR_AI) this.aiEditStatus = 'Not configured';
    this.renderSidebar();
    this.fitUpperPanels();
    this.listen();
    const [canvasRenderer] = await Promise.all([
      this.initCanvasRenderer(),
      loadPictures(),
      loadSpineFamily('waterFrog'),
    ]);
    this.canvasRenderer = canvasRenderer;
    this.attachCanvasEvents(canvasRenderer);
    this.renderAll();
  }

  private async initCanvasRenderer(): Promise<EditorCanvasRenderer> {
    const { worldWidth, worldHeight } = this.currentLevel;
    const canvasRenderer = new EditorCanvasRenderer();
    await canvasRenderer.init(this.canvasPane, worldWidth, worldHeight);
    window.addEventListener('resize', () => this.fitCanvasToPane());
    return canvasRenderer;
  }

  private fitCanvasToPane(): void {
    const { worldWidth, worldHeight } = this.currentLevel;
    this.canvasRenderer?.fitCanvasToPane(worldWidth, worldHeight);
  }

  private attachCanvasEvents(canvasRenderer: EditorCanvasRenderer): void {
    canvasRenderer.attachPointerEvents({
      onPointerDown: (point, event) => {
        // A text field applies its text when it loses the focus, which must not happen during a drag.
        if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
        handleCanvasPointerDown(this, point, event);
      },
      onPointerMove: (point, event) => handleCanvasPointerMove(this, point, event),
      onPointerUp: (event) => handleCanvasPointerUp(this, event),
    });
  }

  private listen(): void {
    for (const action of ['pointerdown', 'keydown']) {
      window.addEventListener(action, () => this.endRefusal(), { capture: true });
    }
    attachGlobalKeyboard(this);
    this.playLink.addEventListener('click', (event) => {
      if (!canPlay(this)) event.preventDefault();
    });
    // The page is left by its "Play" link or by a reload of the developer server, and the designer comes back to it.
    // This event is not sent when the designer closes the page or types another address.
    window.navigation?.addEventListener('navigate', () => {
      this.isComingBack = true;
    });
    window.addEventListener('beforeunload', (event) => {
      this.finishGesture();
      const isKept = this.isComingBack && this.storage.set(WORK_KEY, writeWork(this));
      if (!isKept && hasUnsavedChanges(this)) event.preventDefault();
      this.isComingBack = false;
    });
    // Some browsers keep the whole page in memory meanwhile, so the stored copy of the work is not needed.
    window.addEventListener('pageshow', () => this.storage.remove(WORK_KEY));
  }

  openGame(): void {
    this.isComingBack = true;
    location.assign(this.playLink.href);
  }

  renderCanvas(mode: CanvasRedrawMode): void {
    if (mode === 'all' || mode === 'entities') this.cancelScheduledRender();
    this.canvasRenderer?.renderCanvas(this.createCanvasRenderState(), mode);
  }

  renderSidebar(): void {
    this.canvasPane.classList.toggle('tool-select', this.tool === 'select');
    this.updatePlayLink();
    this.storage.set(OPEN_LEVEL_KEY, fileIdOf(this, this.currentLevelId));
    this.panels.render();
  }

  /** The game knows a renamed level by its old id until the level is saved. */
  private updatePlayLink(): void {
    this.playLink.href = buildEditorPlayUrl(fileIdOf(this, this.currentLevelId));
  }

  scheduleEntityCanvasRender(): void {
    this.scheduledEntityCanvasRenderFrame ||= requestAnimationFrame(() => {
      this.scheduledEntityCanvasRenderFrame = 0;
      const state = this.createCanvasRenderState();
      // A line that is being painted cannot be dragged.
      const isPainted = this.selection?.kind === 'grass' || this.selection?.kind === 'boundary';
      if (isPainted) this.canvasRenderer?.renderSelectedItem(state);
      else this.canvasRenderer?.renderMovingSelection(state);
    });
  }

  /** The thing that was to be redrawn is drawn with all others, or no longer exists. */
  private cancelScheduledRender(): void {
    cancelAnimationFrame(this.scheduledEntityCanvasRenderFrame);
    this.scheduledEntityCanvasRenderFrame = 0;
  }

  toast(text: string): void {
    this.refuse(text);
    this.toastTimer = window.setTimeout(() => this.hideToast(), TOAST_MS);
  }

  refuse(text: string): void {
    clearTimeout(this.toastTimer);
    this.toastTimer = 0;
    this.toastElement.textContent = text;
    this.toastElement.classList.add('is-visible');
  }

  private hideToast(): void {
    this.toastElement.classList.remove('is-visible');
  }

  private endRefusal(): void {
    if (this.toastTimer === 0) this.hideToast();
  }

  private createCanvasRenderState(): CanvasRenderState {
    const { currentLevel: level, tool, selection, previewTier } = this;
    return { level, tool, selection, previewTier, hasHandles: hasResizeHandles(this) };
  }

  /** Keeps the heights up to date while the designer resizes the lower panels. */
  private fitUpperPanels(): void {
    const lowerPanels = Object.entries(LOWER_PANELS).map(
      ([property, selector]) => [property, requireElement(this.canvasPane, selector)] as const,
    );
    const observer = new ResizeObserver(() => {
      for (const [property, panel] of lowerPanels)
        this.canvasPane.style.setProperty(property, `${panel.offsetHeight}px`);
    });
    for (const [, panel] of lowerPanels) observer.observe(panel);
  }
}

function requireElement<Kind extends HTMLElement = HTMLElement>(parent: HTMLElement, selector: string): Kind {
  const element = parent.querySelector<Kind>(selector);
  if (!element) throw new Error(`The editor's page has no ${selector}.`);
  return element;
}
