import { Container, Text } from 'pixi.js';
import type { Rect, Size } from '../../core/Geometry.ts';
import { UIButton } from '../widgets/UIButton.ts';
import type { ContentArea, LayoutMeta } from './LayoutAnchoring.ts';
import {
  applyAnchorAlignment,
  computeContentRect,
  computeLayoutScale,
  mapSafeRectToDesign,
  rootAlignOffset,
} from './LayoutAnchoring.ts';
import { printLayoutDebug } from './LayoutDebug.ts';
import type { LayoutScaleMode } from './LayoutExport.ts';

export interface UILayoutOptions extends ContentArea {
  /** Scaled and placed as a whole; the layout's only child. */
  content: Container;
  /** Inside `content`; holds the nodes and moves to the content rectangle. */
  layoutRoot: Container;
  designSize: Readonly<Size>;
  scaleMode: LayoutScaleMode;
  safeArea?: Readonly<Rect>;
  align?: string;
  /** Whether the export or any of its nodes has an align value. */
  usesExplicitAlignment?: boolean;
  debug?: boolean;
}

/** The root of every screen, dialog or panel built from a layout export: finds its nodes and fits it to the view. */
export class UILayout extends Container {
  readonly content: Container;
  readonly layoutRoot: Container;
  private readonly nodeById = new Map<string, Container>();
  private readonly nodesByName = new Map<string, Container[]>();
  private readonly metas = new WeakMap<Container, LayoutMeta>();

  constructor(private readonly options: UILayoutOptions) {
    super();
    this.content = options.content;
    this.layoutRoot = options.layoutRoot;
    this.addChild(this.content);
  }

  registerNode(id: string | undefined, name: string | undefined, node: Container): void {
    if (id) this.nodeById.set(id, node);
    if (!name) return;
    const namesakes = this.nodesByName.get(name);
    if (namesakes) namesakes.push(node);
    else this.nodesByName.set(name, [node]);
  }

  registerLayoutMeta(node: Container, meta: LayoutMeta): void {
    this.metas.set(node, meta);
  }

  /** The node with that id, else the first built with that name. */
  get(key: string): Container | undefined {
    return this.nodeById.get(key) ?? this.nodesByName.get(key)?.[0];
  }

  getAll(name: string): Container[] {
    return [...(this.nodesByName.get(name) ?? [])];
  }

  getText(key: string): Text | undefined {
    const node = this.get(key);
    return node instanceof Text ? node : undefined;
  }

  getButton(key: string): UIButton | undefined {
    const node = this.get(key);
    return node instanceof UIButton ? node : undefined;
  }

  show(): void {
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  /** Fits the layout into a view of that size. The safe rectangle is in the same units; no need to give a full one. */
  resize(viewWidth: number, viewHeight: number, safeRect?: Readonly<Rect>): void {
    const { designSize, scaleMode, align, debug } = this.options;
    const view = { width: viewWidth, height: viewHeight };
    const fit = computeLayoutScale(scaleMode, view, designSize);
    const scaled = { width: designSize.width * fit.scale, height: designSize.height * fit.scale };
    this.content.scale.set(fit.scale);
    this.content.position.copyFrom(rootAlignOffset(align, view, scaled));

    if (this.hasMovingNodes()) {
      const viewRect = safeRect ?? (this.fillsWholeView() ? { x: 0, y: 0, ...view } : null);
      const safe = mapSafeRectToDesign(designSize, this.options.safeArea, viewRect, fit);
      const { x, y, width, height } = computeContentRect(designSize, safe, this.options);
      this.layoutRoot.position.set(x, y);
      this.applyAlignedLayout(this.layoutRoot, { x: 0, y: 0, width, height });
    } else {
      this.layoutRoot.position.set(0, 0);
    }
    if (debug) printLayoutDebug(this.content);
  }

  /**
   * Puts the children in their places inside the rectangle, and theirs inside them. Nodes that screen code added keep
   * their place. Nested nodes are anchored in their parent's design box, not in what it was stretched to.
   */
  applyAlignedLayout(container: Container, rect: Readonly<Rect>): void {
    for (const child of container.children) {
      const meta = this.metas.get(child);
      if (meta?.align) applyAnchorAlignment(child, meta, rect);
      else if (meta) child.position.set(meta.baseX, meta.baseY);
      if (child.children.length === 0) continue;
      const width = meta?.baseWidth ?? child.width;
      const height = meta?.baseHeight ?? child.height;
      this.applyAlignedLayout(child, { x: 0, y: 0, width, height });
    }
  }

  /** Without alignment, content bounds or padding, nodes stay where they are on every resize. */
  private hasMovingNodes(): boolean {
    const { usesExplicitAlignment, contentBounds, padding } = this.options;
    return Boolean(usesExplicitAlignment || contentBounds || padding);
  }

  private fillsWholeView(): boolean {
    const { usesExplicitAlignment, safeArea, designSize } = this.options;
    if (!usesExplicitAlignment) return false;
    if (!safeArea) return true;
    const { x, y, width, height } = safeArea;
    return x === 0 && y === 0 && width === designSize.width && height === designSize.height;
  }
}
