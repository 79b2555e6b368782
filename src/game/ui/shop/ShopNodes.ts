import type { Container } from 'pixi.js';
import { Text } from 'pixi.js';
import type { UILayout } from '../layout/UILayout.ts';

// Finds pieces of shop pages and cards by their labels, in the order in which they are drawn. For layouts whose nodes the
// compiler does not know; those of our own are found with `get`.

export function findDirectChildByLabel(parent: Container, label: string): Container | null {
  return parent.children.find((child) => child.label === label) ?? null;
}

export function findDescendantByLabel(root: Container, label: string): Container | null {
  return listDescendants(root).find((node) => node.label === label) ?? null;
}

export function findAllDescendantsByLabel(root: Container, label: string): Container[] {
  return listDescendants(root).filter((node) => node.label === label);
}

export function findTextByLabel(root: Container, label: string): Text | null {
  return collectTextNodes(root).find((text) => text.label === label) ?? null;
}

export function collectTextNodes(root: Container): Text[] {
  return listDescendants(root).filter((node) => node instanceof Text);
}

export function requireShopPageNode(layout: UILayout, name: string): Container {
  const node = layout.get(name);
  if (!node) throw new Error(`Shop page Panelith node missing: ${name}.`);
  return node;
}

export function requireShopDescendant(root: Container, label: string): Container {
  const node = findDescendantByLabel(root, label);
  if (!node) throw new Error(`Shop page node "${nameOf(root)}" is missing descendant "${label}".`);
  return node;
}

export function requireShopText(root: Container, label: string): Text {
  const text = findTextByLabel(root, label);
  if (!text) throw new Error(`Shop page node "${nameOf(root)}" is missing text "${label}".`);
  return text;
}

/** Returns everything inside the node; each container comes before its contents. */
function listDescendants(root: Container): Container[] {
  return root.children.flatMap((child) => [child, ...listDescendants(child)]);
}

function nameOf({ label }: Container): string {
  return label || '(unnamed)';
}
