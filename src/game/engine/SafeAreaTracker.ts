import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { readPageSize } from './PageSize.ts';
import type { SafeAreaInsets, SafeAreaRect } from './SafeArea.ts';
import {
  computeSafeAreaRect,
  fullDesignRect,
  mergeSafeAreaInsets,
  physicalInsetsToCss,
  rectsNearlyEqual,
  sanitizeSafeAreaInsets,
} from './SafeArea.ts';

type SafeAreaListener = (rect: Readonly<SafeAreaRect>) => void;

/** Event of the phone app. Its `detail` holds the insets in device pixels. */
const SAFE_AREA_EVENT_NAME = 'vantorel-safe-area-change';

/**
 * Keeps the safe area up to date, from the page's own insets and those that the phone app sends. Backgrounds fill the
 * whole screen; texts and controls follow the safe area. Dialog layouts do so on their own.
 */
class SafeAreaTracker {
  private readonly listeners = new Set<SafeAreaListener>();
  private probe: HTMLElement | null = null;
  private nativePhysicalInsets: SafeAreaInsets | null = null;
  private safeArea: Readonly<SafeAreaRect> = fullDesignRect();

  /** Called once at startup; the listeners stay for the life of the page. */
  watch(): void {
    this.probe = createSafeAreaProbe();
    for (const type of ['resize', 'orientationchange']) window.addEventListener(type, this.refresh);
    window.addEventListener(SAFE_AREA_EVENT_NAME, this.onNativeInsets);
    this.refresh();
  }

  /** Calls `place` now and on every change, until the node is destroyed. */
  follow(node: Container, place: SafeAreaListener): void {
    this.listeners.add(place);
    node.once('destroyed', () => this.listeners.delete(place));
    place(this.safeArea);
  }

  private readonly refresh = (): void => {
    if (!this.probe) return;
    const page = readPageSize();
    const next = computeSafeAreaRect({
      designWidth: DESIGN_WIDTH,
      designHeight: DESIGN_HEIGHT,
      viewportWidth: page.width,
      viewportHeight: page.height,
      insets: mergeSafeAreaInsets(
        readCssSafeAreaInsets(this.probe),
        physicalInsetsToCss(this.nativePhysicalInsets, window.devicePixelRatio),
      ),
    });
    if (rectsNearlyEqual(next, this.safeArea)) return;
    this.safeArea = next;
    for (const place of this.listeners) place(next);
  };

  private readonly onNativeInsets = (event: Event): void => {
    const detail: unknown = event instanceof CustomEvent ? event.detail : null;
    if (typeof detail !== 'object' || detail === null) return;
    this.nativePhysicalInsets = sanitizeSafeAreaInsets(detail);
    this.refresh();
  };
}

export const safeArea = new SafeAreaTracker();

/** The page can read the system's insets only as the computed padding of an element. */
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
