/*
 * Draws a small text panel over the game with the current phase's figures and the latest scan. The
 * container, background and text are created once; `show` and `hide` merely attach and detach
 * them, and `update` replaces the text. `describe` builds the lines from the statistics passed in,
 * so the panel keeps no figures of its own. Box size, font size, line length and the numbers of
 * listed entries depend on each other and must be changed together.
 */
import { Container, Graphics, Text } from 'pixi.js';
import { DESIGN_HEIGHT } from '../../core/GameConstants.ts';
import type { OffscreenOffender, OffscreenScanResult } from './OffscreenScan.ts';
import type { FrameFigure, PhaseStats } from './PhaseStats.ts';
import { formatBytes, formatStatNumber } from './ProfilerReports.ts';

/** The overlay's box in the lower left corner, in design pixels. */
const PERF_OVERLAY_WIDTH = 304;
const PERF_OVERLAY_HEIGHT = 184;
const PERF_OVERLAY_MARGIN = 8;
const PADDING = 7;
/**
 * In characters. The box leaves 304 - 2 * 7 = 290 pixels, about 6 for each character of the 10
 * pixel font.
 */
const LINE_LENGTH = 48;
const SHOWN_SECTIONS = 2;
/**
 * Ten fixed lines, three owners and one offender make 14 lines of 12.5 pixels, or 175. With the
 * text starting at y 6 they end at 181, just inside the height of 184.
 */
const SHOWN_OWNERS = 3;
const SHOWN_OFFENDERS = 1;

/** Shows the profiler's figures in a corner of the game. */
export class PerformanceOverlay {
  private readonly root = new Container({
    label: 'burrowlark-performance-overlay',
    position: { x: PERF_OVERLAY_MARGIN, y: DESIGN_HEIGHT - PERF_OVERLAY_HEIGHT - PERF_OVERLAY_MARGIN },
    zIndex: 999_400,
    eventMode: 'none',
  });
  private readonly text = new Text({
    position: { x: PADDING, y: PADDING - 1 },
    style: { fontFamily: 'monospace', fontSize: 10, lineHeight: 12.5, fill: 0xd8f5c0 },
  });

  constructor() {
    const background = new Graphics({ label: 'burrowlark-performance-overlay-bg' })
      .rect(0, 0, PERF_OVERLAY_WIDTH, PERF_OVERLAY_HEIGHT)
      .fill({ color: 0x0b120d, alpha: 0.88 })
      .stroke({ color: 0xa8e08a, width: 1, alpha: 0.78 });
    this.root.addChild(background, this.text);
  }

  show(parent: Container): void {
    parent.addChild(this.root);
  }

  hide(): void {
    // Detaches without destroying, so that `show` can attach the same container again.
    this.root.removeFromParent();
  }

  update(phase: PhaseStats, fps: number, scan: OffscreenScanResult): void {
    this.text.text = describe(phase, fps, scan)
      .map((line) => line.slice(0, LINE_LENGTH))
      .join('\n');
  }
}

/** Returns as many lines as fit in the box. */
function describe(phase: PhaseStats, fps: number, scan: OffscreenScanResult): string[] {
  const { total, max } = phase.frames;
  const average = (figure: FrameFigure) => formatStatNumber(phase.average(figure));
  const heap = phase.heapDeltaBytes;
  const sections = phase.sections
    .listLongest(SHOWN_SECTIONS)
    .map(([label, { totalMs }]) => `${label} ${formatStatNumber(totalMs / phase.frameCount)}`);
  // Numbers followed by "f" are averages per frame and those after "max" belong to the worst
  // frame. The counts after "arrays", "elems", "verts" and "idx" are totals of the phase, while
  // the "off ... uncull ... clip" line and the entries below the fixed lines come from the latest
  // scan alone.
  return [
    `BURROWLARK PERF ${phase.label}`,
    `fps ${formatStatNumber(fps)} avg ${average('frameMs')}ms max ${formatStatNumber(max.frameMs)}ms`,
    `ms ${sections.join(' ')}`,
    `render ${average('renderSubmissions')}f max ${max.renderSubmissions}`,
    `draw ${average('drawCalls')}f max ${max.drawCalls} arrays ${total.drawArraysCalls} elems ${total.drawElementsCalls}`,
    `fb ${average('framebufferBinds')}f max ${max.framebufferBinds} off ${average('offscreenFramebufferBinds')}f/${max.offscreenFramebufferBinds}`,
    `geom verts ${total.drawArrayVertices} idx ${total.drawElementIndices}`,
    `buf ${formatBytes(phase.average('bufferUploadBytes'))}/f max ${formatBytes(max.bufferUploadBytes)}`,
    `off ${scan.outsideNodes} uncull ${scan.unculledOutsideNodes} clip ${scan.partialOutsideNodes}/${scan.unculledPartialOutsideNodes}`,
    `alloc(game) ${phase.gameAllocations.count} ${formatBytes(phase.gameAllocations.bytes)} heap ${heap === null ? 'n/a' : formatBytes(heap)}`,
    ...scan.topRenderableOwners.slice(0, SHOWN_OWNERS).map(({ owner, pipe, count, outsideCount, partialCount }) => {
      return `${owner}:${pipe} ${count} off ${outsideCount}/${partialCount}`;
    }),
    ...scan.topOffenders.slice(0, SHOWN_OFFENDERS).map(describeOffender),
  ];
}

/** Shows only the end of a long path, so that the position after it fits too. */
function describeOffender({ path, label, fullOutside, cullable, ...box }: OffscreenOffender): string {
  const [x, y, width, height] = [box.x, box.y, box.width, box.height].map(formatStatNumber);
  const kind = fullOutside ? 'OFF' : 'CLIP';
  const place = `${x},${y} ${width}x${height} cull:${cullable ? 'y' : 'n'}`;
  // The start index is negative, so `slice` counts from the end. For "OFF" and "-40.0,10.0
  // 32.0x32.0 cull:n" it is 3 + 27 + 2 - 48 = -16: the last 16 characters of the path stay, and
  // with the two spaces the line has exactly 48.
  return `${kind} ${(path || label).slice(kind.length + place.length + 2 - LINE_LENGTH)} ${place}`;
}
