/*
 * Shows a folding panel of range inputs that edit a tuning record in a store. Input events go
 * through `change` into the store, and the store's notifications come back through `refresh`,
 * which rewrites the inputs, their printed values and the JSON. The slider's name, written into
 * the markup, is the only link between an input and its slider. The panel appears on construction
 * and stays subscribed until `close`.
 */
import type { TuningStore } from '../../core/TuningStore.ts';
import { copyTextToClipboard } from '../../engine/page/Clipboard.ts';
import type { TunerGroup, TunerSliderSpec } from './TunerSliders.ts';

export interface TunerPanelOptions<Values> {
  title: string;
  hint: string;
  /**
   * Slider names must be unique across all groups, since inputs are matched to sliders by name.
   */
  groups: readonly TunerGroup<Values>[];
  /** Holds the record that the sliders change. Its JSON can be copied into the game. */
  store: TuningStore<Values>;
  /** Replaces the area with the current JSON by a button that hides the panel for good. */
  canHide?: boolean;
}

const COPY_LABEL = 'Copy JSON';
const COPIED_MS = 1000;
const SELECT_MS = 1400;

/**
 * The width leaves 10px free on both sides of a narrow window: at 320px the panel is 300px wide.
 */
const STYLE = `
  .tuner { position: fixed; z-index: 999999; top: 10px; right: 10px; width: min(330px, 100vw - 20px); max-height: 92vh;
    box-sizing: border-box; padding: 10px; overflow: auto; touch-action: pan-y; border-radius: 8px;
    background: #14200fe8; color: #eef7e4; font: 12px/1.4 system-ui, sans-serif; }
  .tuner summary { padding: 4px 0; font-weight: 700; cursor: pointer; }
  .tuner > summary { padding: 0; font-size: 14px; }
  .tuner label { display: grid; grid-template-columns: 1fr auto; padding: 2px 0; }
  .tuner input, .tuner textarea { grid-column: 1 / -1; width: 100%; margin: 0; box-sizing: border-box; }
  .tuner textarea { height: 180px; font: 11px monospace; user-select: text; }
  .tuner footer { display: grid; grid-auto-flow: column; grid-auto-columns: 1fr; gap: 6px; padding-top: 8px; }
  .tuner button { padding: 7px 2px; border: 1px solid #7fae62; border-radius: 5px; background: #2c4a20; color: inherit;
    font: inherit; }`;

const JSON_AREA =
  '<details class="json"><summary>Current JSON</summary><textarea readonly spellcheck="false"></textarea></details>';

/** A panel of sliders over the game. A tap on its title folds it. */
export class TunerPanel<Values> {
  private readonly root = document.createElement('details');
  private readonly listeners = new AbortController();
  private readonly unsubscribe: () => void;

  constructor(private readonly options: TunerPanelOptions<Values>) {
    const { title, hint, groups, store, canHide } = options;
    const { root } = this;
    root.className = 'tuner';
    root.open = true;
    root.innerHTML = `<style>${STYLE}</style><summary>${title}</summary>${hint}${groups.map(writeGroup).join('')}
      ${canHide ? '' : JSON_AREA}<footer></footer>`;
    // The footer exists only once the markup above is parsed. "Hide" just removes the element,
    // while `close` also ends the subscription and the window listener.
    root.querySelector('footer')?.append(
      createButton(COPY_LABEL, (button) => void this.copy(button)),
      canHide ? createButton('Hide', () => root.remove()) : createButton('Select JSON', () => this.selectJson()),
      createButton('Reset', () => store.reset()),
    );
    // Input events bubble, so one listener serves all sliders.
    root.addEventListener('input', ({ target }) => {
      if (target instanceof HTMLInputElement) this.change(target);
    });
    this.keepFromGame();
    document.body.append(root);
    // Subscribing alone fills nothing in: the markup carries no values, so the first `refresh` is
    // called by hand.
    this.unsubscribe = store.subscribe(() => this.refresh());
    this.refresh();
  }

  close(): void {
    this.unsubscribe();
    this.listeners.abort();
    this.root.remove();
  }

  /** Keeps touches on the panel from steering the worker. */
  private keepFromGame(): void {
    const { root, listeners } = this;
    const stop = (event: PointerEvent) => {
      if (event.target instanceof Node && root.contains(event.target)) event.stopPropagation();
    };
    // Capturing on the window comes before listeners on the canvas or other elements. Only
    // propagation stops, not the browser's default action, so sliders can still be dragged.
    window.addEventListener('pointerdown', stop, { capture: true, signal: listeners.signal });
  }

  private change({ name, valueAsNumber }: HTMLInputElement): void {
    // The record is changed in place and handed back. A name without a slider leaves it as it was.
    this.options.store.update((values) => {
      this.findSlider(name)?.set(values, valueAsNumber);
      return values;
    });
  }

  private findSlider(name: string): TunerSliderSpec<Values> | undefined {
    return this.options.groups.flatMap(({ sliders }) => sliders).find((slider) => slider.name === name);
  }

  /**
   * Setting a value from code fires no input event, so this cannot loop back into `change`.
   */
  private refresh(): void {
    const { store } = this.options;
    const values = store.get();
    for (const input of this.root.querySelectorAll('input')) {
      const value = this.findSlider(input.name)?.get(values) ?? 0;
      input.valueAsNumber = value;
      // The element before the input is the `output` from `writeGroup`. It shows the store's
      // value, even where the input rounds to its step or clamps to its range.
      if (input.previousElementSibling) input.previousElementSibling.textContent = formatValue(value);
    }
    const area = this.root.querySelector('textarea');
    if (area) area.value = store.exportJson();
  }

  /** If the clipboard is unavailable, the JSON is in the browser's console, and selected for manual copying. */
  private async copy(button: HTMLButtonElement): Promise<void> {
    // Taken before the wait, so the console gets the same text that the clipboard was offered.
    const json = this.options.store.exportJson();
    const isCopied = await copyTextToClipboard(json);
    const isLogged = !isCopied && this.options.canHide;
    button.textContent = isCopied ? 'Copied' : isLogged ? 'Logged' : 'Select Below';
    setTimeout(
      () => {
        button.textContent = COPY_LABEL;
      },
      isCopied || isLogged ? COPIED_MS : SELECT_MS,
    );
    if (isCopied) return;
    console.info(json);
    // Does nothing on a panel with `canHide`, which has no JSON area; there the button reads
    // "Logged" instead of "Select Below".
    this.selectJson();
  }

  private selectJson(): void {
    // The section has to be open for the selected text to be visible.
    this.root.querySelector('.json')?.setAttribute('open', '');
    this.root.querySelector('textarea')?.select();
  }
}

/**
 * `refresh` relies on this order: the `output` stands directly before its input.
 */
function writeGroup<Values>({ title, sliders }: TunerGroup<Values>): string {
  const rows = sliders.map(({ name, label, min, max, step }) => {
    return `<label>${label}<output></output>
      <input type="range" name="${name}" min="${min}" max="${max}" step="${step}"></label>`;
  });
  return `<details><summary>${title}</summary>${rows.join('')}</details>`;
}

function createButton(label: string, onClick: (button: HTMLButtonElement) => void): HTMLButtonElement {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = label;
  button.addEventListener('click', () => onClick(button));
  return button;
}

/**
 * Whole numbers stay short and others get two decimals: 12 gives "12", 0.5 gives "0.50".
 */
function formatValue(value: number): string {
  return Number.isInteger(value) ? String(value) : value.toFixed(2);
}
