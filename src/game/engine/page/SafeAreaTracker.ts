import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { tableOf } from '../../core/Tables.ts';
import { readPageSize } from './PageSize.ts';
import type { SafeAreaInsets, SafeAreaRect } from './SafeArea.ts';
import {
  computeSafeAreaRect,
  fullDesignRect,
  mergeSafeAreaInsets,
  physicalInsetsToCss,
  rectsNearlyEqual,
  SIDES,
  sanitizeSafeAreaInsets,
} from './SafeArea.ts';

export interface SafeAreaTrackerOptions {
  designWidth: number;
  designHeight: number;
}

type SafeAreaListener = (rect: Readonly<SafeAreaRect>) => void;

/** Event of the phone app. Its `detail` holds the insets in device pixels. */
const SAFE_AREA_EVENT_NAME = 'vantorel-safe-area-change';

/**
 * Keeps the safe area up to date, from the page's own insets and those that the phone app sends. Backgrounds fill the
 * whole screen; texts and controls follow the safe area. Dialog layouts do so on their own.
 */
export class SafeAreaTracker {
  private readonly listeners = new Set<SafeAreaListener>();
  private readonly disposal = new AbortController();
  /** Null outside a browser, where nothing limits the safe area. */
  private readonly probe = typeof document === 'undefined' ? null : createSafeAreaProbe();
  private nativePhysicalInsets: SafeAreaInsets | null = null;
  private safeArea: Readonly<SafeAreaRect>;

  constructor(private readonly options: Readonly<SafeAreaTrackerOptions>) {
    this.safeArea = fullDesignRect(options.designWidth, options.designHeight);
    if (!this.probe) return;
    const { signal } = this.disposal;
    for (const type of ['resize', 'orientationchange']) window.addEventListener(type, () => this.refresh(), { signal });
    window.addEventListener(SAFE_AREA_EVENT_NAME, (event) => this.onNativeInsets(event), { signal });
    this.refresh();
  }

  get current(): SafeAreaRect {
    return { ...this.safeArea };
  }

  /** Calls the listener now and on every change, until the returned function is called. */
  subscribe(listener: SafeAreaListener): () => void {
    if (this.disposal.signal.aborted) return () => {};
    this.listeners.add(listener);
    listener(this.current);
    return () => this.listeners.delete(listener);
  }

  /** Calls `place` now and on every change, until the node is destroyed. */
  follow(node: Container, place: SafeAreaListener): void {
    node.once('destroyed', this.subscribe(place));
  }

  refresh(): void {
    if (!this.probe || this.disposal.signal.aborted) return;
    const page = readPageSize();
    const next = computeSafeAreaRect({
      ...this.options,
      viewportWidth: page.width,
      viewportHeight: page.height,
      insets: mergeSafeAreaInsets(
        readCssSafeAreaInsets(this.probe),
        physicalInsetsToCss(this.nativePhysicalInsets, window.devicePixelRatio),
      ),
    });
    if (rectsNearlyEqual(next, this.safeArea)) return;
    this.safeArea = next;
    for (const listener of this.listeners) listener(this.current);
  }

  dispose(): void {
    this.disposal.abort();
    this.probe?.remove();
    this.listeners.clear();
  }

  private onNativeInsets(event: Event): void {
    this.nativePhysicalInsets = readNativeSafeAreaInsets(event) ?? this.nativePhysicalInsets;
    this.refresh();
  }
}

export const safeArea = new SafeAreaTracker({ designWidth: DESIGN_WIDTH, designHeight: DESIGN_HEIGHT });

/** The page can read the system's insets only as the computed padding of an element. */
function createSafeAreaProbe(): HTMLElement {
  const probe = document.createElement('div');
  const insets = SIDES.map((side) => `env(safe-area-inset-${side}, 0px)`);
  probe.style.cssText = `position: fixed; visibility: hidden; pointer-events: none; padding: ${insets.join(' ')}`;
  document.body.append(probe);
  return probe;
}

export function readCssSafeAreaInsets(probe: HTMLElement): SafeAreaInsets {
  const style = getComputedStyle(probe);
  const paddings = tableOf(SIDES, (side) => Number.parseFloat(style.getPropertyValue(`padding-${side}`)));
  return sanitizeSafeAreaInsets(paddings);
}

export function readNativeSafeAreaInsets(event: Event): SafeAreaInsets | null {
  const detail: unknown = event instanceof CustomEvent ? event.detail : null;
  return typeof detail === 'object' && detail !== null ? sanitizeSafeAreaInsets(detail) : null;
}
