import type { LayoutNode } from './LayoutExport.ts';

/** Returns the nodes and all that lies in them, parents before their children. */
export const withDescendants = (nodes: readonly LayoutNode[]): LayoutNode[] =>
  nodes.flatMap((node) => [node, ...withDescendants(node.children ?? [])]);

/** Returns what a node is called: its id, without the number that the design tool adds, or its name. */
export const nodeKey = ({ id, name = '' }: Pick<LayoutNode, 'id' | 'name'>): string =>
  id?.replace(/__\d+_\d+$/, '') ?? name;

/** Returns the named nodes of a layout that code would not find, by `UILayout.get`, in the layout that replaces it. */
export function findMissingNodes(current: readonly LayoutNode[], next: readonly LayoutNode[]): LayoutNode[] {
  const nodes = withDescendants(next);
  return withDescendants(current).filter((needed) => {
    // Code finds an id with a number of the design tool by the name only.
    const key = needed.id === nodeKey(needed) ? needed.id : needed.name;
    const found = nodes.find(({ id }) => id === key) ?? nodes.find(({ name }) => name === key);
    return key && found?.type !== needed.type;
  });
}

/**
 * Takes the nodes of a dialog from the export of one of its states. Nodes that only other states show are kept, and so
 * are hidden nodes and groups that code fills.
 */
export function mergeState(nodes: readonly LayoutNode[], state: readonly LayoutNode[]): LayoutNode[] {
  const isSame = (node: LayoutNode) => (other: LayoutNode) => nodeKey(node) !== '' && nodeKey(node) === nodeKey(other);
  const merged = state.map((changed) => {
    const node = nodes.find(isSame(changed));
    if (!node) return changed;
    const { visible = true, children = [] } = node;
    const filled = children.length > 0 ? mergeState(children, changed.children ?? []) : children;
    return { ...changed, visible: visible && changed.visible !== false, children: filled };
  });
  // Puts what only other states show back to its place among its siblings.
  let place = 0;
  for (const node of nodes) {
    const index = nodeKey(node) ? merged.findIndex(isSame(node)) : place;
    if (index < 0) merged.splice(place, 0, node);
    place = (index < 0 ? place : index) + 1;
  }
  return merged;
}
