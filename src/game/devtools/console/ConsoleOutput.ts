/*
 * Keeps the printed lines as ready-wrapped rows and shows a window of 15 of them in a single text
 * object. Writing, clearing, wheel and drag all end in `scrollTo`, which alone sets the scroll
 * position and redraws the window.
 */
import { Container, Rectangle } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';
import { createConsoleText } from './ConsoleText.ts';

const SHOWN_ROWS = 15;
const ROW_HEIGHT = 15;
/** Matches one row of up to 56 characters, without its indent. Rows break between words where possible. */
const ROW = /\S.{0,55}(?=\s|$)|\S.{55}/g;
const MAX_ROWS = 1000;
const WHEEL_ROWS = 3;

export const OUTPUT_HEIGHT = SHOWN_ROWS * ROW_HEIGHT;

/** The console's output, with the newest line at the bottom. Wheel and finger scroll it. */
export class ConsoleOutput extends Container {
  private readonly text = createConsoleText('', { fontSize: 10, lineHeight: ROW_HEIGHT });
  private rows: string[] = [];
  /** How many rows the output is scrolled up from the newest. */
  private rowsBack = 0;
  private drag: { fromY: number; fromRows: number } | null = null;

  constructor(width: number) {
    super({ label: 'dev-console-output', eventMode: 'static', hitArea: new Rectangle(0, 0, width, OUTPUT_HEIGHT) });
    this.text.label = 'dev-console-lines';
    // Anchored at its lower edge, the text grows upwards, so a few rows sit at the bottom.
    this.text.anchor.y = 1;
    this.text.y = OUTPUT_HEIGHT;
    this.addChild(this.text);

    const endDrag = () => {
      this.drag = null;
    };
    this.on('wheel', ({ deltaY }) => this.scrollTo(this.rowsBack - Math.sign(deltaY) * WHEEL_ROWS));
    this.on('pointerdown', ({ globalY }) => {
      this.drag = { fromY: globalY, fromRows: this.rowsBack };
    });
    // Counts from where the drag began, not from the last event, so rounding to whole rows does
    // not add up.
    this.on('globalpointermove', ({ globalY }) => {
      if (this.drag) this.scrollTo(this.drag.fromRows + Math.round((globalY - this.drag.fromY) / ROW_HEIGHT));
    });
    this.on('pointerup', endDrag);
    this.on('pointerupoutside', endDrag);
  }

  write(...lines: readonly string[]): void {
    this.rows.push(...lines.flatMap(splitIntoRows));
    this.rows = this.rows.slice(-MAX_ROWS);
    this.scrollTo(0);
  }

  clear(): void {
    this.rows = [];
    this.scrollTo(0);
  }

  private scrollTo(rowsBack: number): void {
    // With 40 rows the limit is 25 rows back; at 10 back, `end` is 30 and rows 15 to 29 show. With
    // 15 rows or fewer the limit is 0.
    this.rowsBack = clamp(rowsBack, 0, Math.max(0, this.rows.length - SHOWN_ROWS));
    const end = this.rows.length - this.rowsBack;
    this.text.text = this.rows.slice(Math.max(0, end - SHOWN_ROWS), end).join('\n');
  }
}

/**
 * Wrapped rows repeat the indent of their line. A blank line matches no row, and the fallback
 * keeps it as one empty row.
 */
function splitIntoRows(line: string): string[] {
  const [indent = ''] = line.match(/^\s*/) ?? [];
  return (line.match(ROW) ?? ['']).map((row) => indent + row);
}
