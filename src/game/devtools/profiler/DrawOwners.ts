// The profiler names what is drawn after the nearest node with a label of its own.

const SUMMARY_ENTRIES = 5;
const OWNER_SEARCH_DEPTH = 12;
/** Default labels, which do not tell who owns a node. */
export const BARE_NODE_CLASS_NAMES: readonly string[] = ['Container', 'Graphics', 'Mesh', 'Sprite', 'Text'];

interface ProfiledNode {
  cullable?: boolean;
  label?: string | null;
  parent?: ProfiledNode | null;
  renderPipeId?: string;
}

interface ProfiledBatchElement {
  renderable?: ProfiledNode | null;
  batcherName?: string;
  topology?: string;
  packAsQuad?: boolean;
}

export interface UnbatchedDrawSource {
  key: string;
  pipe: string;
  owner: string;
}

const describeBatchOwner = cachedByElement(({ renderable, batcherName }) => {
  return (renderable && ownerText(renderable)) || batcherName || 'unknown';
});

const describeBatchPipe = cachedByElement(({ renderable, batcherName, topology, packAsQuad }) =>
  [
    (renderable && getRenderPipeId(renderable)) || batcherName || 'unknown',
    (renderable && className(renderable)) || 'unknown',
    topology || 'unknown',
    packAsQuad ? 'quad' : 'mesh',
  ].join('/'),
);

/** The profiler needs the names of all drawn elements in every frame. */
function cachedByElement(describe: (element: ProfiledBatchElement) => string) {
  const names = new WeakMap<ProfiledBatchElement, string>();
  return (element: ProfiledBatchElement): string => {
    const name = names.get(element) ?? describe(element);
    names.set(element, name);
    return name;
  };
}

export function summarizeBatchOwners(elements: readonly ProfiledBatchElement[]): string[] {
  return summarizeCounts(elements.map(describeBatchOwner));
}

export function summarizeBatchPipes(elements: readonly ProfiledBatchElement[]): string[] {
  return summarizeCounts(elements.map(describeBatchPipe));
}

export function describeUnbatchedDrawSource(pipe: string, renderable: unknown): UnbatchedDrawSource {
  const owner = (typeof renderable === 'object' && renderable && ownerText(renderable)) || 'unknown';
  return { key: `${pipe};${owner}`, pipe, owner };
}

/** Returns null for a node that draws nothing itself. */
export function getRenderPipeId(node: ProfiledNode): string | null {
  return node.renderPipeId || null;
}

export function isCullable(node: ProfiledNode): boolean {
  return node.cullable === true;
}

export function getNodeLabel(node: ProfiledNode): string {
  return node.label || className(node) || 'Container';
}

/** Returns the nearest label, from the node upwards, that is more than a class name. */
export function findOwnerLabel(node: ProfiledNode): string {
  for (let at: ProfiledNode | null | undefined = node; at; at = at.parent) {
    if (at.label && !BARE_NODE_CLASS_NAMES.includes(at.label)) return at.label;
  }
  return className(node) || 'Container';
}

/** Returns "<named ancestor>/<own label>", or only the one that exists, or null. */
function ownerText(node: ProfiledNode): string | null {
  const own = ownLabel(node);
  const ancestor = namedAncestor(node);
  return ancestor && own && ancestor !== own ? `${ancestor}/${own}` : (ancestor ?? own);
}

/** Returns the label, or else the class name in angle brackets. */
function ownLabel(node: ProfiledNode): string | null {
  const name = className(node);
  return node.label?.trim() || (name && `<${name}>`) || null;
}

function namedAncestor(node: ProfiledNode): string | null {
  let at = node.parent;
  for (let depth = 0; at && depth < OWNER_SEARCH_DEPTH; depth++, at = at.parent) {
    const label = ownLabel(at);
    if (label && !label.startsWith('<')) return label;
  }
  return null;
}

function className(node: object): string {
  return node.constructor?.name ?? '';
}

/** Returns "<name>:<count>" for the most frequent names; equal counts are sorted by name. */
function summarizeCounts(names: readonly string[]): string[] {
  const counts = new Map<string, number>();
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts]
    .sort(([nameA, a], [nameB, b]) => b - a || (nameA < nameB ? -1 : 1))
    .slice(0, SUMMARY_ENTRIES)
    .map(([name, count]) => `${name}:${count}`);
}
