import type { Container } from 'pixi.js';
import { Graphics, Text } from 'pixi.js';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import type { LayoutNode } from './LayoutExport.ts';

// Drawings and logs for designers. Only the layout preview asks for them.

const DESIGN_COLOR = 0x33ff66;
const CONTENT_COLOR = 0xffb000;
const NODE_COLOR = 0x00ffff;
const BUTTON_COLOR = 0xffff00;
const COLOR_BY_NAME: Readonly<Partial<Record<string, number>>> = { dialog_bg: 0xff44ff, content_panel: CONTENT_COLOR };
/** Makes names 11 design pixels high in a layout of the usual width of 1080. */
const NAME_SIZE = 30;
/** Keeps the drawings above all nodes, whose z-index is their place among their siblings. */
const DEBUG_Z_INDEX = 10_000;

export interface LayoutDebugOptions {
  debugDrawBounds?: boolean;
  debugShowNames?: boolean;
}

/** Outlines the design and the rectangle in which the top-level nodes lie. */
export function attachRootDebugOverlay(root: Container, design: Readonly<Size>, contentRect: Readonly<Rect>): void {
  root.addChild(
    createOutline({ x: 0, y: 0, ...design }, { color: DESIGN_COLOR, width: 2, alpha: 0.9 }),
    createOutline(contentRect, { color: CONTENT_COLOR, width: 2, alpha: 0.9 }),
  );
}

/** Draws a node's box and name beside the node itself, because pictures would stretch the drawing. */
export function attachDebugOverlay(object: Container, node: LayoutNode, options: LayoutDebugOptions): void {
  const { name = '', type, width, height, anchor } = node;
  const corner = { x: object.x - (anchor?.x ?? 0) * width, y: object.y - (anchor?.y ?? 0) * height };
  if (options.debugDrawBounds) {
    const isButton = type === 'button';
    const color = COLOR_BY_NAME[name] ?? (isButton ? BUTTON_COLOR : NODE_COLOR);
    const line = { color, width: isButton ? 2 : 1, alpha: 0.85 };
    object.parent?.addChild(createOutline({ ...corner, width, height }, line));
  }
  if (options.debugShowNames && name) object.parent?.addChild(createNameLabel(name, corner));
}

function createOutline({ x, y, width, height }: Readonly<Rect>, line: { color: number; width: number; alpha: number }) {
  const outline = new Graphics({ eventMode: 'none', zIndex: DEBUG_Z_INDEX });
  return outline.rect(x, y, width, height).stroke(line);
}

function createNameLabel(name: string, { x, y }: Readonly<Point>): Text {
  const style = { fontSize: NAME_SIZE, fill: NODE_COLOR };
  return new Text({ text: name, style, x: x + 2, y: y + 2, eventMode: 'none', zIndex: DEBUG_Z_INDEX });
}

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
