import { Container, NineSliceSprite, Sprite, Text } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { UIButton } from '../widgets/UIButton.ts';
import { DialogLayout } from './DialogLayout.ts';
import { computeContentRect } from './LayoutAnchoring.ts';
import { loadLayoutAssets } from './LayoutAssetFiles.ts';
import type { LayoutDebugOptions } from './LayoutDebug.ts';
import { attachDebugOverlay, attachRootDebugOverlay } from './LayoutDebug.ts';
import type { LayoutExport, LayoutNode } from './LayoutExport.ts';
import { normalizeLayoutExport } from './LayoutExport.ts';
import { createLayoutNineSlice, createLayoutOverlay, createLayoutSprite } from './LayoutPictures.ts';
import { alignWrappedTextInBox, createLayoutTextNode } from './LayoutText.ts';
import type { LegacyLayoutExport } from './LegacyLayoutExport.ts';
import { UILayout } from './UILayout.ts';

const FONT_WAIT_MS = 1500;

/** Kinds that take the size of their box; the others keep what their contents need. */
const SIZED_TYPES: ReadonlySet<string> = new Set(['raster', 'image', 'nineSlice', 'overlay']);

export interface UIFactoryOptions extends LayoutDebugOptions {
  /** Goes in front of relative picture paths. */
  assetBasePath?: string;
  /** Logs what is built. */
  debug?: boolean;
}

interface ParentBox extends Size {
  name: string;
}

/** Turns a layout export into a display tree. Content that is missing shows and warns; a bad format throws. */
export class UIFactory {
  private assetPathById: ReadonlyMap<string, string> = new Map();

  constructor(private readonly options: UIFactoryOptions = {}) {}

  /** As `createScreenSync`, once the web fonts had a fair chance to arrive: texts are measured while building. */
  async createScreen(layout: LayoutExport | LegacyLayoutExport): Promise<UILayout> {
    await waitForFontsReady();
    return this.createScreenSync(layout);
  }

  createScreenSync(record: LayoutExport | LegacyLayoutExport): UILayout {
    const layout = normalizeLayoutExport(record);
    const { name, kind, designSize, align } = layout;
    const { debug, debugDrawBounds } = this.options;
    const contentRect = computeContentRect(designSize, { x: 0, y: 0, ...designSize }, layout);
    const isInset = layout.contentBounds || layout.padding;
    const content = new Container({ label: name, sortableChildren: true });
    const layoutRoot = new Container({ label: isInset ? `${name}__content` : name, sortableChildren: true });
    content.addChild(layoutRoot);

    const screen = new (kind === 'dialog' ? DialogLayout : UILayout)({
      ...layout,
      content,
      layoutRoot,
      usesExplicitAlignment: Boolean(align) || hasAlignedNodes(layout.children),
      debug,
    });
    screen.label = name;
    if (debug) {
      const size = `design=${designSize.width}x${designSize.height}`;
      console.info(`[UIFactory][debug] root="${name}" kind=${kind} ${size} align=${align ?? 'none'}`);
    }
    this.addNodes(layout.children, layoutRoot, screen, { name: '__root__', ...contentRect });
    if (debugDrawBounds) attachRootDebugOverlay(content, designSize, contentRect);
    return screen;
  }

  /** Loads pictures that do not come with the screen's loader. */
  async loadAssets(record: LayoutExport | LegacyLayoutExport): Promise<void> {
    this.assetPathById = await loadLayoutAssets(normalizeLayoutExport(record), this.options.assetBasePath);
  }

  /** List order is drawing order: each node's z-index is its place among its siblings. */
  private addNodes(nodes: readonly LayoutNode[] = [], parent: Container, screen: UILayout, box: ParentBox): void {
    for (const [index, node] of nodes.entries()) {
      const object = this.createNode(node, screen, box);
      object.zIndex = index;
      parent.addChild(object);
      attachDebugOverlay(object, node, this.options);
    }
  }

  private createNode(node: LayoutNode, screen: UILayout, parent: ParentBox): Container {
    const { id, name, type, width, height } = node;
    const { debug } = this.options;
    const object = this.createObject(node);
    object.label = name;
    object.sortableChildren = true;
    applyNodeTransform(node, object);
    if (SIZED_TYPES.has(type)) {
      // The box decides their size. Of a scale, only a mirroring remains.
      object.scale.set(Math.sign(object.scale.x), Math.sign(object.scale.y));
      object.setSize(width, height);
    }

    screen.registerNode(id, name, object);
    screen.registerLayoutMeta(object, {
      align: node.align,
      baseX: object.x,
      baseY: object.y,
      baseWidth: width,
      baseHeight: height,
      parentBaseWidth: parent.width,
      parentBaseHeight: parent.height,
      allowResizeX: SIZED_TYPES.has(type),
      allowResizeY: SIZED_TYPES.has(type),
    });
    if (debug) {
      const box = `x=${node.x} y=${node.y} w=${width} h=${height}`;
      const asset = node.assetId ? ` asset="${this.assetPathOf(node)}"` : '';
      console.info(`[UIFactory][debug] node="${name}" type=${type} ${box} parent="${parent.name}"${asset}`);
    }
    this.addNodes(node.children, object, screen, { name, width, height });
    return object;
  }

  private createObject(node: LayoutNode): Container {
    switch (node.type) {
      case 'container':
      case 'dialog':
        return new Container();
      case 'raster':
      case 'image':
        return createLayoutSprite(node, this.assetPathOf(node));
      case 'nineSlice':
        return createLayoutNineSlice(node, this.assetPathOf(node));
      case 'text':
        return createLayoutTextNode(node, this.options.debug);
      case 'overlay':
        return createLayoutOverlay(node);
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
}

function applyNodeTransform(node: LayoutNode, object: Container): void {
  const { anchor, pivot, offsetX = 0, offsetY = 0 } = node;
  object.position.set(node.x + offsetX, node.y + offsetY);
  object.angle = node.rotation ?? 0;
  object.scale.set(node.scaleX ?? 1, node.scaleY ?? 1);
  object.alpha = node.alpha ?? 1;
  object.visible = node.visible ?? true;
  const hasAnchor = object instanceof Sprite || object instanceof NineSliceSprite || object instanceof Text;
  if (anchor && hasAnchor) object.anchor.copyFrom(anchor);
  if (pivot) object.pivot.copyFrom(pivot);
  if (object instanceof Text) alignWrappedTextInBox(node, object);
}

function hasAlignedNodes(nodes: readonly LayoutNode[] = []): boolean {
  return nodes.some((node) => Boolean(node.align) || hasAlignedNodes(node.children));
}

async function waitForFontsReady(): Promise<void> {
  const timeout = new Promise((resolve) => setTimeout(resolve, FONT_WAIT_MS));
  try {
    await Promise.race([document.fonts.ready, timeout]);
  } catch (error) {
    console.warn('[UIFactory] Waiting for the web fonts failed:', error);
  }
}
