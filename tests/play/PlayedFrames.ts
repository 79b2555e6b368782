/** Low, as on a slow phone, because each frame is drawn by software. */
export const FRAMES_PER_SECOND = 20;

declare global {
  interface Window {
    playedFrames: {
      /** Stops the game between two frames. */
      hold(): void;
      /** Shows this many frames, then stops the game again. */
      show(count: number): Promise<void>;
      /** Lets the frames run freely again. */
      release(): void;
    };
  }
}

/**
 * Runs in the page before the game and replaces the browser's animation frames. Each frame advances the game's time by
 * the same step, however long the machine takes to draw it. A test can stop the frames while it looks and acts.
 */
export function controlFrames(framesPerSecond: number): void {
  const requestFrame = window.requestAnimationFrame.bind(window);
  const callbacks = new Map<number, FrameRequestCallback>();
  let lastId = 0;
  let now = performance.now();
  let framesLeft = Number.POSITIVE_INFINITY;
  let onHeld = (): void => {};

  const showFrame = (): void => {
    requestFrame(showFrame);
    if (framesLeft === 0) return;
    now += 1000 / framesPerSecond;
    const lastDue = lastId;
    for (const [id, callback] of callbacks) {
      if (id > lastDue) break;
      callbacks.delete(id);
      try {
        callback(now);
      } catch (error) {
        reportError(error);
      }
    }
    if (--framesLeft === 0) onHeld();
  };
  requestFrame(showFrame);

  window.requestAnimationFrame = (callback) => {
    callbacks.set(++lastId, callback);
    return lastId;
  };
  window.cancelAnimationFrame = (id) => void callbacks.delete(id);
  window.playedFrames = {
    hold: () => {
      framesLeft = 0;
    },
    show: (count) => {
      framesLeft = count;
      return new Promise((resolve) => {
        onHeld = resolve;
      });
    },
    release: () => {
      framesLeft = Number.POSITIVE_INFINITY;
    },
  };
}
