/*
 * Turns drag events on one root element into a new place for a level in the draft. The handlers
 * are linked by the dragged level's id, which is kept from dragstart to dragend: while it is null,
 * dragover and drop do nothing, so text or files dragged in from elsewhere are ignored. Rows are
 * looked up anew at each event, so the listeners on the root also serve rows that are added later.
 */
import { requireNoStagedAiEdits } from '../ai/AiEditBlocking.ts';
import type { EditorContext } from '../EditorContext.ts';
import { dropLevelInDraft } from '../manager/LevelManager.ts';

type Side = 'before' | 'after';

/** Lets the designer drag a level to another place in the play order. */
export class LevelRowDrag {
  private draggedId: string | null = null;

  constructor(
    root: HTMLElement,
    private readonly editor: EditorContext,
  ) {
    root.addEventListener('dragstart', (event) => this.start(event));
    root.addEventListener('dragover', (event) => this.moveOver(event));
    root.addEventListener('drop', (event) => this.drop(event));
    root.addEventListener('dragend', () => this.end());
  }

  private start(event: DragEvent): void {
    const row = rowUnder(event);
    if (!row?.dataset.levelId) return;
    // Asked before the id is stored, so a refused drag is cancelled with no state to undo.
    if (!requireNoStagedAiEdits(this.editor, 'reordering levels')) {
      event.preventDefault();
      return;
    }
    this.draggedId = row.dataset.levelId;
    if (event.dataTransfer) {
      event.dataTransfer.effectAllowed = 'move';
      event.dataTransfer.setData('text/plain', this.draggedId);
    }
    row.classList.add('is-dragging');
  }

  private moveOver(event: DragEvent): void {
    const row = rowUnder(event);
    if (!row || this.draggedId === null) return;
    // Browsers refuse drops by default. Without this call, the drop event would not fire.
    event.preventDefault();
    if (event.dataTransfer) event.dataTransfer.dropEffect = 'move';
    clearMarks(row);
    row.classList.add(`is-drop-${sideOf(row, event)}`);
  }

  private drop(event: DragEvent): void {
    const row = rowUnder(event);
    if (!row?.dataset.levelId || this.draggedId === null) return;
    event.preventDefault();
    dropLevelInDraft(this.editor, this.draggedId, row.dataset.levelId, sideOf(row, event));
  }

  /** Called after every drag, even if nothing was dropped. */
  private end(): void {
    this.draggedId = null;
    // No handler here takes off 'is-dragging' or the last drop mark; that is left to this render.
    this.editor.renderSidebar();
  }
}

function rowUnder({ target }: DragEvent): HTMLElement | null {
  return target instanceof Element ? target.closest<HTMLElement>('.level-row') : null;
}

function sideOf(row: HTMLElement, { clientY }: DragEvent): Side {
  const { top, height } = row.getBoundingClientRect();
  // A row with top 100 and height 40 has its middle at 120: a pointer at 121 gives 'after', one at
  // exactly 120 gives 'before'.
  return clientY > top + height / 2 ? 'after' : 'before';
}

function clearMarks(row: HTMLElement): void {
  for (const other of row.parentElement?.children ?? []) other.classList.remove('is-drop-before', 'is-drop-after');
}
