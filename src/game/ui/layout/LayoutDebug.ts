/*
 * Draws the boxes and names of a layout's nodes over it, and logs where its objects lie. The
 * attach methods only collect marks, each with a function that finds a box in the object's own
 * units. The render callback then converts every mark to the overlay's coordinates and redraws
 * them all into one shared Graphics. The logging functions need no overlay: they walk the tree
 * once and add up positions and scales themselves.
 */
import type { StrokeStyle } from 'pixi.js';
import { Container, Graphics, Text } from 'pixi.js';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import type { LayoutNode } from './LayoutExport.ts';
import { hasOwnSize } from './LayoutRules.ts';

// Drawings and logs for designers. Only the layout preview asks for them.

const DESIGN_LINE: StrokeStyle = { color: 0x33ff66, width: 2, alpha: 0.9 };
const CONTENT_LINE: StrokeStyle = { color: 0xffb000, width: 2, alpha: 0.9 };
const NODE_COLOR = 0x00ffff;
const BUTTON_COLOR = 0xffff00;
const COLOR_BY_NAME: Readonly<Partial<Record<string, number>>> = { dialog_bg: 0xff44ff, content_panel: 0xffb000 };
const NAME_STYLE = { fontSize: 11, fill: NODE_COLOR };

export interface LayoutDebugOptions {
  debugDrawBounds?: boolean;
  debugShowNames?: boolean;
}

interface Mark {
  object: Container;
  /** In the object's units. */
  findBox: () => Rect;
  line: StrokeStyle;
  /**
   * Missing or null if the mark shows no name. It is a child of the overlay, not of the object, so
   * it has to be hidden separately.
   */
  label?: Text | null;
}

/** Shows the boxes and names of nodes over their layout, in every frame anew, because nodes move, stretch and hide. */
export class LayoutDebugOverlay extends Container {
  /**
   * Added before any label, so names lie above the lines.
   */
  private readonly outlines = this.addChild(new Graphics());
  private readonly marks: Mark[] = [];

  constructor(private readonly options: LayoutDebugOptions) {
    super({ label: 'layout-debug', eventMode: 'none' });
    this.onRender = () => this.draw();
  }

  /** Outlines the design, and the rectangle in which the top-level nodes lie. */
  attachRootDebugOverlay(
    content: Container,
    design: Readonly<Size>,
    layoutRoot: Container,
    contentSize: Readonly<Size>,
  ): void {
    // These two boxes start at the origin of their object and keep the size given here, whatever
    // happens to the contents.
    this.marks.push(
      { object: content, findBox: () => ({ ...design, x: 0, y: 0 }), line: DESIGN_LINE },
      { object: layoutRoot, findBox: () => ({ ...contentSize, x: 0, y: 0 }), line: CONTENT_LINE },
    );
  }

  /** The object must still be at its designed place. */
  attachDebugOverlay(object: Container, node: LayoutNode): void {
    const { name = '', type, x, y, offsetX = 0, offsetY = 0, anchor = { x: 0, y: 0 } } = node;
    // The start is fixed now, from the object's present position and scale. With x 100, offsetX
    // 10, object.x 130 and scale.x 2, start.x is (110 - 130) / 2 = -10 units of the object.
    const { scale } = object;
    // A wrapped text lies somewhere in its box.
    const start = { x: (x + offsetX - object.x) / scale.x, y: (y + offsetY - object.y) / scale.y };
    const findBox = (): Rect => {
      // Alignment may have stretched a picture.
      const isStretched = hasOwnSize(node);
      // The object's width includes its own scale, which the mark's transform applies again, so it
      // is divided out here. A width of 200 at scale -2 gives 100, and the absolute value keeps
      // the box positive for a mirrored object. Texts, buttons and containers use the designed
      // size.
      const width = isStretched ? object.width / Math.abs(scale.x) : node.width;
      const height = isStretched ? object.height / Math.abs(scale.y) : node.height;
      return { x: start.x - anchor.x * width, y: start.y - anchor.y * height, width, height };
    };
    const isButton = type === 'button';
    // A listed name wins over the type, so a button with such a name does not get the button
    // colour.
    const color = COLOR_BY_NAME[name] ?? (isButton ? BUTTON_COLOR : NODE_COLOR);
    const label = this.options.debugShowNames && name ? new Text({ text: name, style: NAME_STYLE }) : null;
    if (label) this.addChild(label);
    this.marks.push({ object, findBox, line: { color, width: isButton ? 2 : 1, alpha: 0.85 }, label });
  }

  private draw(): void {
    // Shapes pile up in a Graphics, so the last frame's outlines must go first.
    this.outlines.clear();
    for (const { object, findBox, line, label } of this.marks) {
      const isShown = isVisible(object);
      if (label) label.visible = isShown;
      if (!isShown) continue;
      const { x, y, width, height } = findBox();
      // Leads from the object's units to the world and back into the overlay's units, so outlines
      // fit even if the overlay itself is moved or scaled.
      const place = this.getGlobalTransform().invert().append(object.getGlobalTransform());
      if (this.options.debugDrawBounds) this.outlines.setTransform(place).rect(x, y, width, height).stroke(line);
      // Only the corner is transformed, so a name keeps its size however small its object is
      // drawn.
      const corner = place.apply({ x, y });
      label?.position.set(corner.x + 2, corner.y + 2);
    }
  }
}

/**
 * An object shows only if all its ancestors do. The null above the root ends the walk and counts
 * as visible; alpha plays no part.
 */
const isVisible = (node: Container | null): boolean => !node || (node.visible && isVisible(node.parent));

interface WorldPlace extends Point {
  scaleX: number;
  scaleY: number;
}

/** Logs where each object of the layout is drawn, and at which scale. */
export function printLayoutDebug(content: Container): void {
  // The walk starts in the coordinates of the content's parent, so transforms further up are not
  // included in "world".
  const world = { x: content.x, y: content.y, scaleX: content.scale.x, scaleY: content.scale.y };
  printPlace(`root="${content.label || '(root)'}"`, world, { x: 0, y: 0 });
  for (const child of content.children) printNodeLayoutDebug(child, world);
}

/**
 * Parents come before their children. A child at x 5 in a parent at world x 10 with scale 2 lands
 * at 10 + 5 * 2 = 20. Rotation and pivot are left out of the sum.
 */
function printNodeLayoutDebug(node: Container, parent: Readonly<WorldPlace>): void {
  const world = {
    x: parent.x + node.x * parent.scaleX,
    y: parent.y + node.y * parent.scaleY,
    scaleX: parent.scaleX * node.scale.x,
    scaleY: parent.scaleY * node.scale.y,
  };
  printPlace(`node="${node.label || '(unnamed)'}"`, world, node);
  for (const child of node.children) printNodeLayoutDebug(child, world);
}

function printPlace(title: string, world: Readonly<WorldPlace>, local: Readonly<Point>): void {
  const pair = (a: number, b: number): string => `(${a.toFixed(3)}, ${b.toFixed(3)})`;
  const place = `world=${pair(world.x, world.y)} scale=${pair(world.scaleX, world.scaleY)}`;
  console.info(`[UILayout][debug] ${title} ${place} local=${pair(local.x, local.y)}`);
}
