import type { LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { mergeState, nodeKey } from '../../src/game/ui/layout/LayoutTree.ts';
import type { UnnamedLayout } from './Layout.ts';
import { listAssets } from './Layout.ts';

export interface LayoutState {
  /** Pieces that the screen shows in turn, by their names in code. */
  inTurn: readonly string[];
  /** Those of them that belong to this state. The others are left out. */
  shown: readonly string[];
  /** Texts that differ in this state, by the names of their pieces in code. */
  texts?: Readonly<Partial<Record<string, string>>>;
  /** Layouts that code puts into empty groups, by the groups' names in code. */
  parts?: Readonly<Partial<Record<string, UnnamedLayout>>>;
}

/** Returns a screen as it looks in one of its states. */
export function inState(layout: UnnamedLayout, { inTurn, shown, texts = {}, parts = {} }: LayoutState): UnnamedLayout {
  const pick = (nodes: readonly LayoutNode[]): LayoutNode[] =>
    nodes.flatMap((node) => {
      const name = nodeKey(node);
      const isInTurn = inTurn.includes(name);
      if (isInTurn && !shown.includes(name)) return [];
      const text = texts[name];
      return {
        ...node,
        ...(isInTurn && { visible: true }),
        ...(text !== undefined && { text }),
        ...(node.children && { children: parts[name]?.children ?? pick(node.children) }),
      };
    });
  const children = pick(layout.children);
  return { ...layout, children, assets: listAssets(children) };
}

/** Returns a screen that looks in one of its states as the export of that state. */
export function withState(layout: UnnamedLayout, state: UnnamedLayout): UnnamedLayout {
  const children = mergeState(layout.children, state.children);
  return { ...layout, children, assets: listAssets(children) };
}
