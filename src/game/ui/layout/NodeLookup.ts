import type { Container } from 'pixi.js';
import { Text } from 'pixi.js';

// Searches run depth first in child order, parents before their children; the start node itself never counts.

export function findChildByLabel(parent: Container, label: string): Container | null {
  return parent.children.find((child) => child.label === label) ?? null;
}

export function findDescendantByLabel(root: Container, label: string): Container | null {
  for (const node of descendantsOf(root)) if (node.label === label) return node;
  return null;
}

export function findAllDescendantsByLabel(root: Container, label: string): Container[] {
  return [...descendantsOf(root)].filter((node) => node.label === label);
}

/** The first text with the label: nodes of other kinds may share it. */
export function findTextByLabel(root: Container, label: string): Text | null {
  for (const node of descendantsOf(root)) if (node instanceof Text && node.label === label) return node;
  return null;
}

export function collectTexts(root: Container): Text[] {
  return [...descendantsOf(root)].filter((node) => node instanceof Text);
}

/** Hands back what a search found, or throws the caller's own words. */
export function requireFound<T>(value: T | null | undefined, message: string): T {
  if (value === null || value === undefined) throw new Error(message);
  return value;
}

/** How error texts name a node. */
export function nodeTitle(node: Container): string {
  return node.label || '(unnamed)';
}

function* descendantsOf(root: Container): Generator<Container> {
  for (const child of root.children) {
    yield child;
    yield* descendantsOf(child);
  }
}
