import type { LayoutNode } from '../../src/game/ui/layout/LayoutData.ts';
import type { ContentBuilder } from '../build.ts';
import { writeOutput } from '../Output.ts';
import { LAYOUTS } from './Layouts.ts';

const NODES = 'src/game/ui/layout/LayoutNodes.ts';

/** Writes all layouts into one file, and the types of their named nodes into another. */
export const build: ContentBuilder = async (report) => {
  writeOutput('public/assets/layouts.json', JSON.stringify(LAYOUTS));
  const layouts = Object.entries(LAYOUTS).map(([name, { children }]) => {
    const nodes = namedNodes(children).sort(([a], [b]) => (a < b ? -1 : 1));
    return [`  ${quoted(name)}: {`, ...nodes.map(([node, type]) => `    ${quoted(node)}: '${type}';`), '  };'].join(
      '\n',
    );
  });
  writeOutput(
    NODES,
    `/** The named nodes of each layout, with their types. Written by "npm run content". */\nexport interface LayoutNodes {\n${layouts.join('\n')}\n}\n`,
  );
  report(`${layouts.length} layouts`);
};

const namedNodes = (nodes: readonly LayoutNode[]): (readonly [name: string, type: string])[] =>
  nodes.flatMap((node) => [
    ...(node.name ? [[node.name, node.type] as const] : []),
    ...('children' in node ? namedNodes(node.children) : []),
  ]);

const quoted = (name: string): string => (/^\w+$/.test(name) ? name : `'${name}'`);
