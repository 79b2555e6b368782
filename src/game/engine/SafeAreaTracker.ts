import { takesKeyboard } from './KeyboardFocus.ts';
import type { SafeAreaInsets, SafeAreaRect } from './SafeArea.ts';
import {
  computeSafeAreaRect,
  fullDesignRect,
  mergeSafeAreaInsets,
  physicalInsetsToCss,
  rectsNearlyEqual,
  sanitizeSafeAreaInsets,
} from './SafeArea.ts';

export interface SafeAreaTrackerOptions {
  designWidth: number;
  designHeight: number;
}

type SafeAreaListener = (rect: SafeAreaRect) => void;

/** Sent by the phone app; its detail holds the insets in device pixels. */
const SAFE_AREA_EVENT_NAME = 'vantorel-safe-area-change';

/** Keeps the safe area current, from the page's own insets and those that the phone app sends. */
export class SafeAreaTracker {
  private readonly listeners = new Set<SafeAreaListener>();
  private readonly probe = createSafeAreaProbe();
  private nativePhysicalInsets: SafeAreaInsets | null = null;
  private safeArea: SafeAreaRect;
  private disposed = false;

  constructor(private readonly options: SafeAreaTrackerOptions) {
    this.safeArea = fullDesignRect(options.designWidth, options.designHeight);
    window.addEventListener('resize', this.refresh);
    window.addEventListener('orientationchange', this.refresh);
    window.addEventListener(SAFE_AREA_EVENT_NAME, this.onNativeInsets);
    this.refresh();
  }

  get current(): SafeAreaRect {
    return { ...this.safeArea };
  }

  /** Calls the listener at once and on every change; the result stops that. */
  subscribe(listener: SafeAreaListener): () => void {
    if (this.disposed) return () => {};
    this.listeners.add(listener);
    listener(this.current);
    return () => this.listeners.delete(listener);
  }

  readonly refresh = (): void => {
    // An on-screen keyboard takes its part of the window only for a while.
    if (this.disposed || takesKeyboard(document.activeElement)) return;
    const next = computeSafeAreaRect({
      ...this.options,
      viewportWidth: window.innerWidth,
      viewportHeight: window.innerHeight,
      insets: mergeSafeAreaInsets(
        readCssSafeAreaInsets(this.probe),
        physicalInsetsToCss(this.nativePhysicalInsets, window.devicePixelRatio),
      ),
    });
    if (rectsNearlyEqual(next, this.safeArea)) return;
    this.safeArea = next;
    for (const listener of this.listeners) listener(this.current);
  };

  dispose(): void {
    this.disposed = true;
    window.removeEventListener('resize', this.refresh);
    window.removeEventListener('orientationchange', this.refresh);
    window.removeEventListener(SAFE_AREA_EVENT_NAME, this.onNativeInsets);
    this.probe.remove();
    this.listeners.clear();
  }

  private readonly onNativeInsets = (event: Event): void => {
    const detail: unknown = event instanceof CustomEvent ? event.detail : null;
    if (typeof detail !== 'object' || detail === null) return;
    this.nativePhysicalInsets = sanitizeSafeAreaInsets(detail);
    this.refresh();
  };
}

/** The page can read the system's insets only as the computed padding of some element. */
function createSafeAreaProbe(): HTMLElement {
  const probe = document.createElement('div');
  const sides = ['top', 'right', 'bottom', 'left'].map((side) => `env(safe-area-inset-${side}, 0px)`);
  probe.style.cssText = `position: fixed; visibility: hidden; pointer-events: none; padding: ${sides.join(' ')}`;
  document.body.append(probe);
  return probe;
}

function readCssSafeAreaInsets(probe: HTMLElement): SafeAreaInsets {
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(probe);
  return sanitizeSafeAreaInsets({
    top: Number.parseFloat(paddingTop),
    right: Number.parseFloat(paddingRight),
    bottom: Number.parseFloat(paddingBottom),
    left: Number.parseFloat(paddingLeft),
  });
}
