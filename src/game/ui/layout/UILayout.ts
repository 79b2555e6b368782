import type { NineSliceSprite, Sprite } from 'pixi.js';
import { Container, Text } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { UIButton } from '../widgets/UIButton.ts';
import type { HorizontalThreeSlice } from './HorizontalThreeSlice.ts';
import type { LayoutMeta } from './LayoutAnchoring.ts';
import {
  applyAnchorAlignment,
  computeContentRect,
  computeLayoutScale,
  isFullDesignSafeArea,
  mapSafeRectToDesign,
  rootAlignOffsetX,
  rootAlignOffsetY,
} from './LayoutAnchoring.ts';
import { printLayoutDebug } from './LayoutDebug.ts';
import type { LayoutInsets, LayoutScaleMode } from './LayoutExport.ts';

/** The display object that is built for each kind of node. */
interface BuiltNodes {
  container: Container;
  dialog: Container;
  button: UIButton;
  raster: Sprite;
  image: Sprite;
  nineSlice: NineSliceSprite;
  threeSlice: HorizontalThreeSlice;
  text: Text;
  overlay: Container;
  /** For exports that are fetched by name, whose nodes the compiler does not know. */
  unknown: Container | undefined;
}

/** The kinds of a layout's nodes by id and name. The content builder writes these tables for the game's own layouts. */
export type NodeTable = Readonly<Record<string, keyof BuiltNodes>>;

export type UnknownNodes = Readonly<Record<string, 'unknown'>>;

export interface UILayoutOptions {
  /** Child of the layout. `resize` scales and places it. */
  content: Container;
  /** Child of `content` that holds the nodes. `resize` moves it to the content rectangle. */
  layoutRoot: Container;
  designWidth: number;
  designHeight: number;
  scaleMode: LayoutScaleMode;
  rootSafeArea?: Readonly<Rect>;
  rootContentBounds?: Readonly<Rect>;
  rootPadding?: Readonly<LayoutInsets>;
  rootAlign?: string;
  /** Whether the export or any of its nodes has an align value. */
  usesExplicitAlignment?: boolean;
  debugLayout?: boolean;
}

/** A screen, a panel or a part of one, built from a layout export. It finds its nodes and fits itself into a view. */
export class UILayout<Nodes extends NodeTable = UnknownNodes> extends Container {
  readonly content: Container;
  private readonly nodeById = new Map<string, Container>();
  private readonly nodesByName = new Map<string, Container[]>();
  private readonly metas = new WeakMap<Container, LayoutMeta>();

  constructor(private readonly options: UILayoutOptions) {
    super();
    this.content = this.addChild(options.content);
  }

  /** Whether a resize places the nodes anew. Otherwise they only move and scale with the whole layout. */
  get placesNodes(): boolean {
    const { usesExplicitAlignment, rootContentBounds, rootPadding } = this.options;
    return Boolean(usesExplicitAlignment || rootContentBounds || rootPadding);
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

  /** Returns the node with this id, or else the first one with this name. */
  get<Key extends keyof Nodes & string>(key: Key): BuiltNodes[Nodes[Key]] {
    return this.find(key) as BuiltNodes[Nodes[Key]];
  }

  getAll(name: string): Container[] {
    return [...(this.nodesByName.get(name) ?? [])];
  }

  getText(key: string): Text | undefined {
    const node = this.find(key);
    return node instanceof Text ? node : undefined;
  }

  getButton(key: string): UIButton | undefined {
    const node = this.find(key);
    return node instanceof UIButton ? node : undefined;
  }

  show(): void {
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  /** Fits the layout into a view. `safeRect` is the part of the view that nothing covers. */
  resize(viewWidth: number, viewHeight: number, safeRect?: Readonly<Rect>): void {
    const { layoutRoot, designWidth, designHeight, scaleMode, rootAlign, debugLayout } = this.options;
    const view = { width: viewWidth, height: viewHeight };
    const design = { width: designWidth, height: designHeight };
    const fit = computeLayoutScale(scaleMode, view, design);
    this.content.scale.set(fit.scale);
    this.content.position.set(
      rootAlignOffsetX(rootAlign, viewWidth, designWidth * fit.scale, fit.offsetX),
      rootAlignOffsetY(rootAlign, viewHeight, designHeight * fit.scale, fit.offsetY),
    );

    if (this.placesNodes) {
      const { rootSafeArea, rootContentBounds, rootPadding, usesExplicitAlignment } = this.options;
      const usesWholeView = usesExplicitAlignment && isFullDesignSafeArea(rootSafeArea, design);
      const viewRect = safeRect ?? (usesWholeView ? { x: 0, y: 0, ...view } : null);
      const { x: offsetX, y: offsetY } = this.content;
      const place = { scale: fit.scale, offsetX, offsetY };
      const designSafeRect = mapSafeRectToDesign(design, rootSafeArea, viewRect, place);
      const { x, y, width, height } = computeContentRect(design, designSafeRect, rootContentBounds, rootPadding);
      layoutRoot.position.set(x, y);
      this.applyAlignedLayout(layoutRoot, { x: 0, y: 0, width, height });
    } else {
      layoutRoot.position.set(0, 0);
    }
    if (debugLayout) printLayoutDebug(this.content);
  }

  /**
   * Places the children in the rectangle, and theirs in the children's designed boxes. Nodes without an align value
   * return to their designed positions. What code has added stays where it is.
   */
  applyAlignedLayout(parent: Container, rect: Readonly<Rect>): void {
    for (const child of parent.children) {
      const meta = this.metas.get(child);
      if (meta?.align) applyAnchorAlignment(child, meta, rect);
      else if (meta) child.position.set(meta.baseX, meta.baseY);
      if (child.children.length === 0) continue;
      const width = meta?.baseWidth ?? child.width;
      const height = meta?.baseHeight ?? child.height;
      this.applyAlignedLayout(child, { x: 0, y: 0, width, height });
    }
  }

  private find(key: string): Container | undefined {
    return this.nodeById.get(key) ?? this.nodesByName.get(key)?.[0];
  }
}
