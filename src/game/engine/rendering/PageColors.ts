import type { Application, Ticker } from 'pixi.js';
import { UPDATE_PRIORITY, WebGLRenderer } from 'pixi.js';

const INTERVAL_MS = 200;
/** A reading that takes longer is given up, for example after the graphics context was lost. */
const PATIENCE_MS = 5000;
/** Distance of the read rows from the edges, because the outermost rows may be partly covered. */
const ROW_INSET = 2;
const BYTES_PER_PIXEL = 4;

/** Two pixel rows on their way from the graphics card: the top one, then the bottom one. */
interface Reading {
  buffer: WebGLBuffer;
  isReady: WebGLSync;
  rowBytes: number;
}

/**
 * Colours the page around the canvas to match the top and bottom of the picture. The pixels are read a few times per
 * second and fetched once they are ready, so that drawing never has to wait.
 */
export class PageColors {
  private elapsedMs = INTERVAL_MS;
  private reading: Reading | null = null;

  private constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly gl: WebGL2RenderingContext,
  ) {}

  /** Without WebGL 2, the page keeps the colours of the loading screen. */
  static follow({ canvas, renderer, ticker }: Application): void {
    if (!(renderer instanceof WebGLRenderer) || renderer.context.webGLVersion < 2) return;
    const colors = new PageColors(canvas, renderer.gl);
    ticker.add(colors.beginFrame, undefined, UPDATE_PRIORITY.HIGH);
    ticker.add(colors.endFrame, undefined, UPDATE_PRIORITY.UTILITY);
  }

  /** Fetches the pixels before the frame is drawn; later, the fetch would have to wait for that drawing. */
  private readonly beginFrame = ({ elapsedMS }: Ticker): void => {
    this.elapsedMs += elapsedMS;
    if (this.reading) this.receive(this.reading);
  };

  /** Requests the pixels after the last pass has drawn to the screen. */
  private readonly endFrame = (): void => {
    if (this.reading || this.elapsedMs < INTERVAL_MS) return;
    this.elapsedMs = 0;
    if (this.isPageSeen()) this.reading = this.request();
  };

  /** On some phones the canvas covers the whole page. */
  private isPageSeen(): boolean {
    const { width, height } = this.canvas.getBoundingClientRect();
    return width < window.innerWidth - 1 || height < window.innerHeight - 1;
  }

  private request(): Reading | null {
    const { gl } = this;
    const { drawingBufferWidth: width, drawingBufferHeight: height } = gl;
    const rowBytes = width * BYTES_PER_PIXEL;
    const buffer = gl.createBuffer();
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, buffer);
    gl.bufferData(gl.PIXEL_PACK_BUFFER, 2 * rowBytes, gl.STREAM_READ);
    for (const [index, y] of [height - 1 - ROW_INSET, ROW_INSET].entries()) {
      gl.readPixels(0, y, width, 1, gl.RGBA, gl.UNSIGNED_BYTE, index * rowBytes);
    }
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, null);
    const isReady = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
    return isReady && { buffer, isReady, rowBytes };
  }

  private receive({ buffer, isReady, rowBytes }: Reading): void {
    const { gl } = this;
    const hasArrived = gl.getSyncParameter(isReady, gl.SYNC_STATUS) === gl.SIGNALED;
    if (!hasArrived && this.elapsedMs < PATIENCE_MS) return;
    this.reading = null;
    if (hasArrived) {
      const pixels = new Uint8Array(2 * rowBytes);
      gl.bindBuffer(gl.PIXEL_PACK_BUFFER, buffer);
      gl.getBufferSubData(gl.PIXEL_PACK_BUFFER, 0, pixels);
      gl.bindBuffer(gl.PIXEL_PACK_BUFFER, null);
      setPageColor('--page-top', pixels.subarray(0, rowBytes));
      setPageColor('--page-bottom', pixels.subarray(rowBytes));
    }
    gl.deleteSync(isReady);
    gl.deleteBuffer(buffer);
  }
}

/** Uses the median of the row, so that a button or a lamp makes no difference. */
function setPageColor(name: string, row: Uint8Array): void {
  const channels = [0, 1, 2].map((channel) => {
    const values = row.filter((_, at) => at % BYTES_PER_PIXEL === channel).sort();
    return values[values.length >> 1];
  });
  document.body.style.setProperty(name, `rgb(${channels})`);
}
