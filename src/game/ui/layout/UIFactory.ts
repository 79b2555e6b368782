import { Container, NineSliceSprite, Sprite, Text } from 'pixi.js';
import type { Rect, Size } from '../../core/Geometry.ts';
import { UIButton } from '../widgets/UIButton.ts';
import { DialogLayout } from './DialogLayout.ts';
import { loadLayoutAssets } from './LayoutAssetFiles.ts';
import type { LayoutDebugOptions } from './LayoutDebug.ts';
import { LayoutDebugOverlay } from './LayoutDebug.ts';
import type { LayoutExport, LayoutNode } from './LayoutExport.ts';
import { createNineSliceOrPlaceholder, createOverlayNode, createSpriteOrPlaceholder } from './LayoutPictures.ts';
import { hasOwnSize } from './LayoutRules.ts';
import { alignWrappedTextInBox, createLayoutTextNode } from './LayoutText.ts';
import type { LegacyLayoutExport } from './LegacyLayoutExport.ts';
import { normalizeLayoutExport } from './LegacyLayoutExport.ts';
import type { NodeTable, UnknownNodes } from './UILayout.ts';
import { UILayout } from './UILayout.ts';

/** Longest wait for the web fonts. Texts are measured while they are built, so the fonts should be there. */
const FONT_WAIT_MS = 1500;

export interface UIFactoryOptions extends LayoutDebugOptions {
  /** Folder of pictures with relative paths. */
  assetBasePath?: string;
  /** Logs what is built, and draws what the other debug options ask for. */
  debug?: boolean;
  /**
   * False keeps the children of each node in the order in which they were added, so that what code adds lies on top.
   * By default they are sorted by their z-index, which is their place in the export.
   */
  sortsChildren?: boolean;
  /** Returns the label of a node's display object; by default, it is the node's name. */
  labelOf?: (node: LayoutNode) => string;
}

export interface ParentBox extends Size {
  name: string;
}

/** What the factory needs of a screen, whatever nodes that has. */
type NodeRegister = Pick<UILayout, 'registerNode' | 'registerLayoutMeta'>;

/**
 * Builds display trees from layout exports. Missing or doubtful contents are replaced and logged; text settings that are
 * not part of the format throw an error.
 */
export class UIFactory {
  private assetPathById: ReadonlyMap<string, string> = new Map();
  private debugOverlay: LayoutDebugOverlay | null = null;

  constructor(private readonly options: UIFactoryOptions = {}) {}

  async createScreen(record: LayoutExport | LegacyLayoutExport): Promise<UILayout> {
    await waitForFontsReady();
    return this.createScreenSync(record);
  }

  createScreenSync<Nodes extends NodeTable = UnknownNodes>(record: LayoutExport | LegacyLayoutExport): UILayout<Nodes> {
    const layout = normalizeLayoutExport(record);
    const { name, kind, designSize, contentBounds, padding, align, children } = layout;
    const { debug, sortsChildren: sortableChildren = true } = this.options;
    const content = new Container({ label: name, sortableChildren });
    const layoutRoot = new Container({ label: contentBounds || padding ? `${name}__content` : name, sortableChildren });
    content.addChild(layoutRoot);
    const screen = new (kind === 'dialog' ? DialogLayout<Nodes> : UILayout<Nodes>)({
      content,
      layoutRoot,
      designWidth: designSize.width,
      designHeight: designSize.height,
      scaleMode: layout.scaleMode,
      rootSafeArea: layout.safeArea,
      rootContentBounds: contentBounds,
      rootPadding: padding,
      rootAlign: align,
      usesExplicitAlignment: Boolean(align) || hasAlignedNodes(children),
      debugLayout: debug,
    });
    screen.label = name;

    const contentRect = exportContentRect(layout);
    if (debug) {
      const size = `design=${designSize.width}x${designSize.height}`;
      console.info(`[UIFactory][debug] root="${name}" kind=${kind} ${size} align=${align ?? 'none'}`);
      this.debugOverlay = screen.addChild(new LayoutDebugOverlay(this.options));
      this.debugOverlay.attachRootDebugOverlay(content, designSize, layoutRoot, contentRect);
    }
    this.addNodes(children, layoutRoot, screen, { ...contentRect, name: '__root__' });
    return screen;
  }

  /**
   * Loads the pictures of an export whose pictures are files of their own.
   * @public
   */
  async loadAssets(record: LayoutExport | LegacyLayoutExport): Promise<void> {
    this.assetPathById = await loadLayoutAssets(normalizeLayoutExport(record), this.options.assetBasePath);
  }

  private addNodes(nodes: readonly LayoutNode[], parent: Container, screen: NodeRegister, parentBox: ParentBox): void {
    // Pictures and texts may have children in an export, which the renderer only allows when told so.
    if (nodes.length > 0) parent.allowChildren = true;
    const { sortsChildren = true } = this.options;
    for (const [index, node] of nodes.entries()) {
      const object = this.createNode(node, screen, parentBox);
      if (sortsChildren) object.zIndex = index;
      parent.addChild(object);
    }
  }

  /** Builds a node with all that lies in it, and registers each of them with the screen. */
  createNode(node: LayoutNode, screen: NodeRegister, parent: ParentBox): Container {
    const { id, name = '', width, height, align, children = [] } = node;
    const object = this.createObject(node);
    object.label = this.options.labelOf?.(node) ?? name;
    object.sortableChildren = this.options.sortsChildren ?? true;
    applyNodeTransform(node, object);
    applyLayoutNodeSize(node, object);
    const isSized = hasOwnSize(node);

    screen.registerNode(id, name, object);
    screen.registerLayoutMeta(object, {
      align,
      baseX: object.x,
      baseY: object.y,
      baseWidth: width,
      baseHeight: height,
      parentBaseWidth: parent.width,
      parentBaseHeight: parent.height,
      allowResizeX: isSized,
      allowResizeY: isSized,
    });
    if (this.options.debug) this.logNode(node, parent.name);
    this.debugOverlay?.attachDebugOverlay(object, node);
    this.addNodes(children, object, screen, { name, width, height });
    return object;
  }

  private createObject(node: LayoutNode): Container {
    switch (node.type) {
      case 'container':
      case 'dialog':
        return new Container();
      case 'raster':
      case 'image':
        return createSpriteOrPlaceholder(node, this.assetPathOf(node));
      case 'nineSlice':
        return createNineSliceOrPlaceholder(node, this.assetPathOf(node));
      case 'text':
        return createLayoutTextNode(node, this.options.debug);
      case 'overlay':
        return createOverlayNode(node);
      case 'button': {
        const button = new UIButton();
        const { x, y, width, height } = node.hitArea ?? { x: 0, y: 0, width: node.width, height: node.height };
        button.setHitArea(x, y, width, height);
        return button;
      }
      default:
        console.warn(`[UIFactory] Unknown node type "${node.type || 'unknown'}" on "${node.name || 'unnamed'}".`);
        return new Container();
    }
  }

  private assetPathOf({ assetId = '' }: LayoutNode): string {
    return this.assetPathById.get(assetId) ?? assetId;
  }

  private logNode(node: LayoutNode, parentName: string): void {
    const { name, type, x, y, width, height } = node;
    const asset = node.assetId ? ` asset="${this.assetPathOf(node)}"` : '';
    const box = `x=${x} y=${y} w=${width} h=${height}`;
    console.info(`[UIFactory][debug] node="${name}" type=${type} ${box} parent="${parentName}"${asset}`);
  }
}

/** Returns the rectangle for which the top-level nodes were designed. */
export function exportContentRect({ contentBounds, padding, designSize: { width, height } }: LayoutExport): Rect {
  if (contentBounds) return contentBounds;
  const { left, top, right, bottom } = padding ?? { left: 0, top: 0, right: 0, bottom: 0 };
  return { x: left, y: top, width: Math.max(0, width - left - right), height: Math.max(0, height - top - bottom) };
}

export function applyNodeTransform(node: LayoutNode, object: Container): void {
  const { x, y, rotation = 0, scaleX = 1, scaleY = 1, anchor, pivot, offsetX = 0, offsetY = 0 } = node;
  object.position.set(x + offsetX, y + offsetY);
  object.angle = rotation;
  object.scale.set(scaleX, scaleY);
  object.alpha = node.alpha ?? 1;
  object.visible = node.visible ?? true;
  const hasAnchor = object instanceof Sprite || object instanceof NineSliceSprite || object instanceof Text;
  if (anchor && hasAnchor) object.anchor.copyFrom(anchor);
  if (pivot) object.pivot.copyFrom(pivot);
  if (object instanceof Text) alignWrappedTextInBox(node, object);
}

/** Without effect on nodes whose size follows from their contents. */
export function applyLayoutNodeSize(node: LayoutNode, object: Container): void {
  if (!hasOwnSize(node)) return;
  // The box decides the size, so nothing but the mirroring of a scale remains.
  object.scale.set(Math.sign(object.scale.x), Math.sign(object.scale.y));
  object.setSize(node.width, node.height);
}

export function hasAlignedNodes(nodes: readonly LayoutNode[] = []): boolean {
  return nodes.some(({ align, children }) => Boolean(align) || hasAlignedNodes(children));
}

export async function waitForFontsReady(): Promise<void> {
  const timeout = new Promise((resolve) => setTimeout(resolve, FONT_WAIT_MS));
  try {
    await Promise.race([document.fonts.ready, timeout]);
  } catch (error) {
    console.warn('[UIFactory] Waiting for the web fonts failed.', error);
  }
}
