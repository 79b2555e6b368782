import type { Application, Ticker } from 'pixi.js';
import { UPDATE_PRIORITY, WebGLRenderer } from 'pixi.js';

const INTERVAL_MS = 200;
/** A reading that takes longer was lost, as happens with the graphics context. */
const PATIENCE_MS = 5000;
/** The outermost rows of the picture may be covered in part. */
const ROW_INSET = 2;
const BYTES_PER_PIXEL = 4;

/** Two rows of the picture on their way from the graphics card: the upper one, then the lower. */
interface Reading {
  buffer: WebGLBuffer;
  isReady: WebGLSync;
  rowBytes: number;
}

/**
 * Gives the page beside the canvas the colours in which the picture ends above and below, whatever is shown. Only a few
 * times a second the graphics card is asked for them, and they are fetched when it has them ready and nothing to draw.
 */
export class PageColors {
  private elapsedMs = INTERVAL_MS;
  private reading: Reading | null = null;

  private constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly gl: WebGL2RenderingContext,
  ) {}

  /** Without WebGL 2 the page keeps the colours of the loading screen. */
  static follow({ canvas, renderer, ticker }: Application): void {
    if (!(renderer instanceof WebGLRenderer) || renderer.context.webGLVersion < 2) return;
    const colors = new PageColors(canvas, renderer.gl);
    ticker.add(colors.beginFrame, undefined, UPDATE_PRIORITY.HIGH);
    ticker.add(colors.endFrame, undefined, UPDATE_PRIORITY.UTILITY);
  }

  /** Once the card was given something to draw, whoever fetches anything waits for that too. */
  private readonly beginFrame = ({ elapsedMS }: Ticker): void => {
    this.elapsedMs += elapsedMS;
    if (this.reading) this.receive(this.reading);
  };

  /** By now the picture has been drawn, to the screen last. */
  private readonly endFrame = (): void => {
    if (this.reading || this.elapsedMs < INTERVAL_MS) return;
    this.elapsedMs = 0;
    if (this.isPageSeen()) this.reading = this.request();
  };

  /** The canvas covers the whole page on some phones. */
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

/** Takes the colour that prevails in the row: a button or a lamp makes no difference. */
function setPageColor(name: string, row: Uint8Array): void {
  const channels = [0, 1, 2].map((channel) => {
    const values = row.filter((_, at) => at % BYTES_PER_PIXEL === channel).sort();
    return values[values.length >> 1];
  });
  document.body.style.setProperty(name, `rgb(${channels})`);
}
