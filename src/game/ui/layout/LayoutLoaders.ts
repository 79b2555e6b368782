/*
 * Fetches layout exports, checks them and puts them in place of the layouts that `loadLayouts`
 * gives. Each file is checked for its lists, converted, checked for unlisted pictures, given
 * scoped picture ids and registered with the renderer. Its nodes are then compared with those of
 * the current layout. The object from `loadLayouts` is changed in place, and only after every
 * export of the call has passed.
 */
import { loadOnce } from '../../core/LoadOnce.ts';
import { registerPanelithAssets, scopePanelithLayout } from './LayoutAssets.ts';
import type { LayoutExport, LayoutNode } from './LayoutExport.ts';
import type { LayoutName } from './Layouts.ts';
import { loadLayouts } from './Layouts.ts';
import { findMissingNodes, mergeState, nodeKey, withDescendants } from './LayoutTree.ts';
import type { LegacyLayoutExport } from './LegacyLayoutExport.ts';
import { normalizeLayoutExport } from './LegacyLayoutExport.ts';

// Replaces layouts by the exports that the server has now. If an export is refused, the old layout stays.

type NodeWords = Readonly<Partial<Record<string, string>>>;

/** What errors call a missing node, by the type that it should have. */
const NODE_WORDS: NodeWords = { text: 'text node' };
/**
 * Keyed by the label that a loader passes, so a changed label falls back to the common words. A
 * missing button is a "button" in the pause dialog but a "node" in the shop page.
 */
const OTHER_NODE_WORDS: Readonly<Partial<Record<string, NodeWords>>> = {
  'pause dialog': { ...NODE_WORDS, button: 'button' },
  'settings dialog': { text: 'text', button: 'button' },
};

/**
 * The first string is both the key of the layout and the name of its file: "main-menu" is fetched
 * from "/generated-ui/main-menu.json".
 */
export const loadMainMenuExport = (): Promise<void> => replaceLayouts(['main-menu', 'main menu']);

export const loadTooltipExport = loadOnce(() => replaceLayouts(['tooltip', 'tooltip']));

export const loadShopPageExport = loadOnce(() => replaceLayouts(['shoppage', 'shop page']));

/**
 * Both go through one call, so a fault in either leaves both layouts as they were.
 */
export const loadTreasureHuntExports = loadOnce(() =>
  replaceLayouts(['treasure-hunt-event', 'treasure hunt event'], ['treasure-hunt', 'treasure hunt dialog']),
);

export const loadAccountDialogExport = (): Promise<void> => replaceLayouts(['account', 'account dialog']);

export const loadAccountEditDialogExport = (): Promise<void> => replaceLayouts(['account-edit', 'account edit dialog']);

export const loadLeaderboardExport = (): Promise<void> => replaceLayouts(['leaderboard', 'leaderboard']);

export const loadPauseDialogExport = loadOnce(() => replaceLayouts(['pause-dialog', 'pause dialog']));

export const loadStreakInfoExport = loadOnce(() => replaceLayouts(['streak-info', 'streak info']));

export const loadSettingsDialogLayout = (): Promise<void> => replaceLayouts(['settings-dialog', 'settings dialog']);

export const loadGetBoosterDialogLayout = (): Promise<void> =>
  replaceLayouts(['get-booster-dialog', 'get booster dialog']);

export const preloadGetBoosterDialogLayout = loadOnce(loadGetBoosterDialogLayout);

/** Each state of the win streak has an export of its own. */
export const loadStartLevelExports = loadOnce(async () => {
  const current = await loadLayouts();
  // Everything but the children stays as it is in the current layout; sizes and other settings of
  // the state exports are not used.
  const { children, ...dialog } = current['start-level'];
  const load = (state: string): Promise<LayoutExport> =>
    fetchNewLayout(`start-level-streak-${state}`, 'start-level', `start-level ${state}`);
  // The results keep the order of this list, whichever answer arrives first, so the merge below
  // has a fixed order.
  const states = await Promise.all(['0', '1', '2', '3', 'locked'].map(load));
  // The nodes of all states are pooled for the check, because a single state need not contain
  // everything that the dialog has.
  const nodes = states.flatMap((state) => state.children);
  requireNodes('start-level dialog', children, nodes);
  // Starts from the current children and merges one state after another into the result so far.
  const merged = states.reduce<readonly LayoutNode[]>((all, state) => mergeState(all, state.children), children);
  current['start-level'] = { ...dialog, children: merged };
});

/** Replaces all these layouts or none. Each name stands before the one that errors use. */
async function replaceLayouts(...names: readonly (readonly [name: LayoutName, label: string])[]): Promise<void> {
  const current = await loadLayouts();
  // Compares with the layout that is in place at this moment, before any of the new ones is
  // assigned.
  const load = async ([name, label]: readonly [LayoutName, string]): Promise<readonly [LayoutName, LayoutExport]> => {
    const next = await fetchNewLayout(name, label);
    requireNodes(label, current[name].children, next.children);
    return [name, next];
  };
  // If one export is refused, `Promise.all` rejects and nothing is assigned.
  Object.assign(current, Object.fromEntries(await Promise.all(names.map(load))));
}

/** Fetches the export that the server has now. `label` names it in errors, and `assetLabel` in those about pictures. */
async function fetchNewLayout(name: string, label: string, assetLabel = label): Promise<LayoutExport> {
  const path = `/generated-ui/${name}.json`;
  const response = await fetch(path, { cache: 'default' });
  if (!response.ok) throw new Error(`Could not load ${label} Panelith export (${response.status}) at ${path}.`);
  // The file may have either format until it is converted, so the type allows the fields of both.
  const file: LayoutExport & LegacyLayoutExport = await response.json();
  // The node list may be called `children` or `nodes`. An empty list passes; a missing one, or a
  // value that is not a list, is refused.
  if (!Array.isArray(file.children ?? file.nodes) || !Array.isArray(file.assets)) {
    throw new Error(`${titleOf(label)} export is missing required children or assets.`);
  }
  const layout = normalizeLayoutExport(file);
  // Checked before the ids are scoped, so that errors show them as the export writes them.
  const listed = new Set(layout.assets.map(({ id }) => id));
  for (const { assetId } of withDescendants(layout.children)) {
    if (!assetId || listed.has(assetId)) continue;
    throw new Error(
      `${titleOf(label)} node references asset "${assetId}", but it is missing from the export manifest.`,
    );
  }
  // Must come before the registration, which uses the asset ids as cache keys. In the export
  // "tooltip", the picture "arrow" becomes "tooltip:arrow" in both its asset and its nodes.
  const scoped = scopePanelithLayout(layout, name);
  await registerPanelithAssets(scoped, `${assetLabel} Panelith`);
  return scoped;
}

/** Throws if the next layout lacks a node by which code may find something in the current one. */
function requireNodes(label: string, current: readonly LayoutNode[], next: readonly LayoutNode[]): void {
  // Only the first missing node is reported, even if there are several.
  const [missing] = findMissingNodes(current, next);
  if (!missing) return;
  const words = OTHER_NODE_WORDS[label] ?? NODE_WORDS;
  throw new Error(`${titleOf(label)} ${words[missing.type] ?? 'node'} missing: ${nodeKey(missing)}.`);
}

/**
 * Only the first letter changes: "shop page" becomes "Shop page Panelith".
 */
const titleOf = (label: string): string => `${label.charAt(0).toUpperCase()}${label.slice(1)} Panelith`;
