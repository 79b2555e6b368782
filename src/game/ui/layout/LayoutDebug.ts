import type { Container } from 'pixi.js';
import { Graphics, Text } from 'pixi.js';
import type { Rect, Size } from '../../core/Geometry.ts';
import type { LayoutNode } from './LayoutExport.ts';

// Help for whoever draws the exports: outlines, names and a dump of places. The game itself never asks for it.

const DESIGN_COLOR = 0x33ff66;
const CONTENT_COLOR = 0xffb000;
const NODE_COLOR = 0x00ffff;
const BUTTON_COLOR = 0xffff00;
const COLOR_BY_NAME: Readonly<Record<string, number>> = { dialog_bg: 0xff44ff, content_panel: CONTENT_COLOR };

export interface LayoutDebugOptions {
  debugDrawBounds?: boolean;
  debugShowNames?: boolean;
}

/** Outlines the design rectangle and the rectangle the nodes are laid out in. */
export function attachRootDebugOverlay(root: Container, design: Readonly<Size>, content: Readonly<Rect>): void {
  root.addChild(
    outline({ x: 0, y: 0, ...design }, { color: DESIGN_COLOR, width: 2, alpha: 0.9 }),
    outline(content, { color: CONTENT_COLOR, width: 2, alpha: 0.9 }),
  );
}

/** Pictures and texts hold no children: their marks lie beside them. */
export function attachDebugOverlay(target: Container, node: LayoutNode, options: LayoutDebugOptions): void {
  const host = target.allowChildren ? target : target.parent;
  if (!host) return;
  const corner = host === target ? { x: 0, y: 0 } : { x: target.x, y: target.y };
  corner.x -= (node.anchor?.x ?? 0) * node.width;
  corner.y -= (node.anchor?.y ?? 0) * node.height;
  const isButton = node.type === 'button';
  if (options.debugDrawBounds) {
    const color = COLOR_BY_NAME[node.name] ?? (isButton ? BUTTON_COLOR : NODE_COLOR);
    const box = { ...corner, width: node.width, height: node.height };
    host.addChild(outline(box, { color, width: isButton ? 2 : 1, alpha: 0.85 }));
  }
  if (options.debugShowNames) {
    const name = new Text({
      text: node.name,
      style: { fontSize: 11, fill: NODE_COLOR },
      x: corner.x + 2,
      y: corner.y + 2,
    });
    name.eventMode = 'none';
    name.zIndex = OVERLAY_Z;
    host.addChild(name);
  }
}

const OVERLAY_Z = 10_000;

function outline(box: Readonly<Rect>, line: { color: number; width: number; alpha: number }): Graphics {
  const drawing = new Graphics().rect(box.x, box.y, box.width, box.height).stroke(line);
  drawing.eventMode = 'none';
  drawing.zIndex = OVERLAY_Z;
  return drawing;
}

interface Frame {
  x: number;
  y: number;
  scaleX: number;
  scaleY: number;
}

/** Writes where every object of the tree stands and how large it is drawn. */
export function printLayoutDebug(content: Container): void {
  const root = { x: content.x, y: content.y, scaleX: content.scale.x, scaleY: content.scale.y };
  printPlace(`root="${content.label || '(root)'}"`, root, { x: 0, y: 0 });
  for (const child of content.children) printNode(child, root);
}

function printNode(node: Container, parent: Frame): void {
  const frame = {
    x: parent.x + node.x * parent.scaleX,
    y: parent.y + node.y * parent.scaleY,
    scaleX: parent.scaleX * node.scale.x,
    scaleY: parent.scaleY * node.scale.y,
  };
  printPlace(`node="${node.label || '(unnamed)'}"`, frame, node);
  for (const child of node.children) printNode(child, frame);
}

function printPlace(title: string, frame: Frame, local: { x: number; y: number }): void {
  const pair = (a: number, b: number) => `(${a.toFixed(3)}, ${b.toFixed(3)})`;
  const world = `world=${pair(frame.x, frame.y)} scale=${pair(frame.scaleX, frame.scaleY)}`;
  console.info(`[UILayout][debug] ${title} ${world} local=${pair(local.x, local.y)}`);
}
