import type { StrokeStyle } from 'pixi.js';
import { Container, Graphics, Text } from 'pixi.js';
import type { Point, Size } from '../../core/Geometry.ts';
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
  findCorners: () => Point[];
  line: StrokeStyle;
  name?: Text;
}

/** Shows the boxes and names of nodes over their layout, in every frame anew, because nodes move, stretch and hide. */
export class LayoutDebugOverlay extends Container {
  private readonly outlines = this.addChild(new Graphics());
  private readonly marks: Mark[] = [];

  constructor(private readonly options: LayoutDebugOptions) {
    super({ label: 'layout-debug', eventMode: 'none' });
    this.onRender = () => this.draw();
  }

  /** Outlines the design, and the rectangle in which the top-level nodes lie. */
  markRoot(content: Container, design: Readonly<Size>, layoutRoot: Container, contentSize: Readonly<Size>): void {
    this.marks.push(
      { object: content, findCorners: () => cornersOf({ x: 0, y: 0 }, design), line: DESIGN_LINE },
      { object: layoutRoot, findCorners: () => cornersOf({ x: 0, y: 0 }, contentSize), line: CONTENT_LINE },
    );
  }

  /** The object must still be at its designed place. */
  markNode(object: Container, node: LayoutNode): void {
    const { name = '', type, x, y, offsetX = 0, offsetY = 0, anchor = { x: 0, y: 0 } } = node;
    const { scale } = object;
    // A wrapped text lies somewhere in its box.
    const start = { x: (x + offsetX - object.x) / scale.x, y: (y + offsetY - object.y) / scale.y };
    const findCorners = (): Point[] => {
      // Alignment may have stretched a picture.
      const isStretched = hasOwnSize(node);
      const width = isStretched ? object.width / Math.abs(scale.x) : node.width;
      const height = isStretched ? object.height / Math.abs(scale.y) : node.height;
      return cornersOf({ x: start.x - anchor.x * width, y: start.y - anchor.y * height }, { width, height });
    };
    const isButton = type === 'button';
    const color = COLOR_BY_NAME[name] ?? (isButton ? BUTTON_COLOR : NODE_COLOR);
    const label = this.options.debugShowNames && name ? new Text({ text: name, style: NAME_STYLE }) : null;
    this.marks.push({
      object,
      findCorners,
      line: { color, width: isButton ? 2 : 1, alpha: 0.85 },
      ...(label && { name: this.addChild(label) }),
    });
  }

  private draw(): void {
    this.outlines.clear();
    for (const { object, findCorners, line, name } of this.marks) {
      const isShown = isVisible(object);
      if (name) name.visible = isShown;
      if (!isShown) continue;
      const corners = findCorners().map((corner) => this.toLocal(corner, object));
      if (this.options.debugDrawBounds) this.outlines.poly(corners).stroke(line);
      const [{ x, y } = { x: 0, y: 0 }] = corners;
      name?.position.set(x + 2, y + 2);
    }
  }
}

const isVisible = (node: Container | null): boolean => !node || (node.visible && isVisible(node.parent));

const cornersOf = ({ x, y }: Readonly<Point>, { width, height }: Readonly<Size>): Point[] => [
  { x, y },
  { x: x + width, y },
  { x: x + width, y: y + height },
  { x, y: y + height },
];

interface WorldPlace extends Point {
  scaleX: number;
  scaleY: number;
}

/** Logs where each object of the layout is drawn, and at which scale. */
export function printLayoutDebug(content: Container): void {
  const world = { x: content.x, y: content.y, scaleX: content.scale.x, scaleY: content.scale.y };
  printPlace(`root="${content.label || '(root)'}"`, world, { x: 0, y: 0 });
  for (const child of content.children) printNodeLayoutDebug(child, world);
}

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
