import type { LayoutExport, LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { isScaledSprite } from '../../src/game/ui/layout/LayoutRules.ts';
import { withDescendants } from '../../src/game/ui/layout/LayoutTree.ts';
import type { ContentBuilder } from '../build.ts';
import { writeOutput } from '../Output.ts';
import type { UnnamedLayout } from './Layout.ts';
import { findLayoutFaults } from './LayoutFaults.ts';
import { LAYOUT_STATES, LAYOUTS } from './Layouts.ts';

const NODES = 'src/game/ui/layout/LayoutNodes.ts';

/**
 * Writes all layouts into one file, which the game loads, and the types of their nodes into another. The layout preview
 * reads each layout from a file of its own.
 */
export const build: ContentBuilder = async (report) => {
  const layouts = nameLayouts(LAYOUTS);
  const previewed = [...layouts, ...nameLayouts(LAYOUT_STATES)];
  const faults = layouts.flatMap(findLayoutFaults);
  if (faults.length > 0) throw new Error(faults.join('\n'));

  // The game finds these pictures by their names, so it needs no list of them.
  const packed = layouts.map((layout) => [layout.name, { ...layout, assets: [] }]);
  writeOutput('public/assets/layouts.json', JSON.stringify(Object.fromEntries(packed), withoutDefaults));
  for (const layout of previewed) writeOutput(`public/generated-ui/${layout.name}.json`, JSON.stringify(layout));
  const tables = layouts.map(({ name, children }) => `  ${quoted(name)}: {\n${listNodes(children)}  };\n`);
  writeOutput(
    NODES,
    `/** The nodes of each layout that code can find, with their kinds. Written by "npm run content". */\nexport interface LayoutNodes {\n${tables.join('')}}\n`,
  );
  report(`${layouts.length} layouts`);
};

const nameLayouts = (layouts: Readonly<Record<string, UnnamedLayout>>): LayoutExport[] =>
  Object.entries(layouts)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, layout]) => ({ ...layout, name }));

const DEFAULTS: Readonly<Record<string, unknown>> = { rotation: 0, alpha: 1, visible: true, scaleX: 1, scaleY: 1 };
/** Notes of the design tool, which the game does not read. */
const NOTES: ReadonlySet<string> = new Set(['asset', 'assetOptimization', 'debug', 'meta']);

const withoutDefaults = (key: string, value: unknown): unknown =>
  NOTES.has(key) || value === DEFAULTS[key] ? undefined : value;

/** Lists every id, and every name that only one node has. */
function listNodes(roots: readonly LayoutNode[]): string {
  const nodes = withDescendants(roots);
  const hasUniqueName = ({ name }: LayoutNode): boolean => nodes.filter((node) => node.name === name).length === 1;
  const byName = nodes.filter(hasUniqueName).map((node) => [node.name ?? '', kindOf(node)] as const);
  const byId = nodes.map((node) => [node.id ?? '', kindOf(node)] as const);
  return [...new Map([...byName, ...byId])]
    .filter(([key]) => key)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([key, kind]) => `    ${quoted(key)}: '${kind}';\n`)
    .join('');
}

/** The runtime builds some pictures as objects of another class than their type suggests. */
function kindOf(node: LayoutNode): string {
  const { type, slice, textureSlice } = node;
  const borders = textureSlice ?? slice;
  if (type === 'nineSlice') return borders?.top || borders?.bottom ? type : 'threeSlice';
  return (type === 'raster' || type === 'image') && !isScaledSprite(node) ? 'nineSlice' : type;
}

const quoted = (name: string): string => (/^\w+$/.test(name) ? name : `'${name}'`);
