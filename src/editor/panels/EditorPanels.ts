import morphdom from 'morphdom';
import type { Point } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import type { EditorContext } from '../EditorContext.ts';
import { handleAction } from './ActionDispatch.ts';
import { aiEditFields, renderEditorAiHtml } from './AiEditPanel.ts';
import { gardenBedFields, renderGardenBedHtml } from './GardenBedPanel.ts';
import { goalFields, renderGoalsHtml } from './GoalsPanel.ts';
import { renderContextHtml, selectionFields } from './Inspector.ts';
import { renderLevelConfirmationHtml } from './LevelDialogs.ts';
import {
  headerFields,
  levelManagerFields,
  renderHeaderControlsHtml,
  renderLevelManagerHtml,
} from './LevelManagerPanel.ts';
import { LevelRowDrag } from './LevelRowDrag.ts';
import type { BoundField } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';
import { previewFields, renderPreviewPanelHtml } from './PreviewPanel.ts';
import { renderSettingsHtml, settingsFields } from './SettingsPanel.ts';
import { renderToolButtonsHtml, renderToolOptionsHtml, toolOptionFields } from './ToolOptionsPanel.ts';

/** Distance in screen pixels within which two clicks count as being in the same place. */
const SAME_PLACE = 6;

interface Panel {
  selector: string;
  /** Returns the panel's content; null hides the panel. */
  render: (editor: EditorContext) => Html | null;
  fields?: (editor: EditorContext) => BoundField[];
}

const PANELS: readonly Panel[] = [
  { selector: '.header-controls', render: renderHeaderControlsHtml, fields: headerFields },
  { selector: '.level-manager', render: renderLevelManagerHtml, fields: levelManagerFields },
  { selector: '.preview-panel', render: renderPreviewPanelHtml, fields: previewFields },
  {
    selector: '.tool-panel',
    render: renderToolSurfaceHtml,
    fields: (editor) => [...toolOptionFields(editor), ...aiEditFields(editor)],
  },
  { selector: '.selected-panel > .panel-body', render: renderContextHtml, fields: selectionFields },
  { selector: '.goals-panel > .panel-body', render: renderGoalsHtml, fields: goalFields },
  {
    selector: '.sidebar',
    render: (editor) => html`${renderSettingsHtml(editor)}${renderGardenBedHtml(editor)}`,
    fields: (editor) => [...settingsFields(editor), ...gardenBedFields(editor)],
  },
  { selector: '.confirmation-layer', render: renderLevelConfirmationHtml },
];

function renderToolSurfaceHtml(editor: EditorContext): Html {
  return html`
    <div class="panel-head"><h2>Tools</h2></div>
    <div class="scroll">
      <div class="tool-list">${renderToolButtonsHtml(editor)}</div>
      ${renderToolOptionsHtml(editor)}${renderEditorAiHtml(editor)}
    </div>`;
}

/**
 * The panels around the canvas. After every change they are rendered again from the state. Only differences are applied
 * to the page, so that its elements keep their focus and scroll position.
 */
export class EditorPanels {
  /** The HTML that each panel shows. */
  private readonly shown = new Map<string, string>();
  private shownLevelId = '';
  /** The last click on a button that its own action moves away, with the data attributes of the button. */
  private lastMove: (Point & { data: DOMStringMap }) | null = null;

  constructor(
    private readonly root: HTMLElement,
    private readonly editor: EditorContext,
  ) {
    root.addEventListener('click', (event) => this.handleClick(event));
    const forgetMove = (): void => {
      this.lastMove = null;
    };
    root.addEventListener('wheel', forgetMove, { passive: true });
    root.addEventListener('pointermove', (event) => {
      if (this.lastMove && distanceBetween(this.lastMove, event) >= SAME_PLACE) forgetMove();
    });
    root.addEventListener('input', ({ target }) => this.handleInput(target));
    root.addEventListener('change', ({ target }) => this.handleChange(target));
    root.addEventListener('keydown', (event) => {
      const { key, target } = event;
      if ((key !== 'Enter' && key !== 'Escape') || !(target instanceof HTMLInputElement)) return;
      if (key === 'Escape' && target.matches('[type="text"], [type="number"]')) target.value = target.defaultValue;
      // The key would also press a button that gets the focus now, such as "Cancel" in a question about the new value.
      event.preventDefault();
      target.blur();
    });
    new LevelRowDrag(root, editor);
    const levelManager = this.find('.level-manager');
    if (levelManager) new ResizeObserver(() => this.showCurrentRow()).observe(levelManager);
  }

  render(): void {
    const focused = document.activeElement instanceof HTMLElement ? document.activeElement : null;
    const { action, levelId } = focused?.dataset ?? {};
    for (const { selector, render } of PANELS) this.update(selector, render(this.editor));

    // After a level has moved, its old button belongs to another level.
    if (focused && levelId !== focused.dataset.levelId) {
      this.find(`[data-action="${action}"][data-level-id="${levelId}"]`)?.focus();
    }
    const log = this.find('.ai-log');
    log?.scrollTo(0, log.scrollHeight);
    if (this.shownLevelId !== this.editor.currentLevelId) {
      this.shownLevelId = this.editor.currentLevelId;
      this.showCurrentRow();
    }
  }

  private showCurrentRow(): void {
    this.find('.level-row.is-current')?.scrollIntoView({ block: 'nearest' });
  }

  private update(selector: string, content: Html | null): void {
    const text = content?.text ?? '';
    const element = this.find(selector);
    if (!element || this.shown.get(selector) === text) return;
    this.shown.set(selector, text);
    const container = element.closest<HTMLElement>('.panel') ?? element;
    const wasHidden = container.hidden;
    container.hidden = content === null;
    morphdom(element, `<div>${text}</div>`, { childrenOnly: true });
    if (wasHidden) this.find('.dialog button')?.focus();
  }

  private handleClick(event: MouseEvent): void {
    const { target } = event;
    // A slider that is clicked but not moved sends no change event.
    if (target instanceof HTMLInputElement && target.type === 'range') target.blur();
    const button = target instanceof Element ? target.closest<HTMLElement>('[data-action]') : null;
    // After a level has moved in the play order, or the list of goals has grown, another button lies under the pointer.
    // Further clicks there still press the button that was there.
    const { lastMove } = this;
    const isMovedOn = lastMove !== null && distanceBetween(lastMove, event) < SAME_PLACE;
    const data = isMovedOn ? lastMove.data : { ...button?.dataset };
    const isMove = data.action?.startsWith('move-level') ?? false;
    const isMovedAway = isMove || data.action === 'add-goal';
    this.lastMove = isMovedAway && event.detail > 0 ? { x: event.x, y: event.y, data } : null;
    // Actions can resize panels, so the second click of a double click could hit another button and is ignored.
    if (data.action && (isMove || event.detail < 2)) handleAction(this.editor, data.action, data);
  }

  /** Called while a control is being dragged or typed into. */
  private handleInput(target: EventTarget | null): void {
    if (!isControl(target)) return;
    const numberBox = this.find(`[data-range-number-for="${target.id}"]`);
    if (numberBox instanceof HTMLInputElement) numberBox.value = target.value;
    const field = this.findField(target.id);
    if (field?.isLive) field.change(target);
  }

  private handleChange(target: EventTarget | null): void {
    if (!isControl(target)) return;
    if (target.dataset.rangeNumberFor) {
      this.pullSlider(target.dataset.rangeNumberFor, target.value);
      return;
    }
    // Forces the next rendering to replace the typed value, which may be refused.
    this.shown.clear();
    const field = this.findField(target.id);
    if (field?.isLive) this.editor.finishGesture();
    else field?.change(target);
    // After a choice with the mouse, keys control the canvas again. Keyboard users keep the focus in the panel.
    if (!target.matches(':focus-visible')) target.blur();
  }

  /** Handles a number typed beside a slider as if the slider had been dragged. An empty box changes nothing. */
  private pullSlider(id: string, value: string): void {
    const slider = this.find(`#${id}`);
    if (!(slider instanceof HTMLInputElement)) return;
    if (value === '') this.findField(id)?.change({ value });
    else slider.value = value;
    for (const type of ['input', 'change']) slider.dispatchEvent(new Event(type, { bubbles: true }));
  }

  private findField(id: string): BoundField | undefined {
    return PANELS.flatMap(({ fields }) => fields?.(this.editor) ?? []).find((field) => field.id === id);
  }

  private find(selector: string): HTMLElement | null {
    return this.root.querySelector<HTMLElement>(selector);
  }
}

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

function isControl(target: EventTarget | null): target is Control {
  return (
    target instanceof HTMLInputElement || target instanceof HTMLSelectElement || target instanceof HTMLTextAreaElement
  );
}
