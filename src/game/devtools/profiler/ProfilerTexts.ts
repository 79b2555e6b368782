// What the frame profiler's classes share: their limits, the names they give to drawn nodes, and their report texts.

export const PERF_LOG_PREFIX = '[BurrowlarkPerf]';

/** A frame is a spike from this time or this many uploaded bytes on. */
export const SPIKE_FRAME_MS = 12;
export const SPIKE_UPLOAD_BYTES = 192 * 1024;
export const MAX_PHASE_SPIKE_RECORDS = 8;

export const MAX_OFFSCREEN_OFFENDERS = 5;
export const MAX_TOP_RENDERABLE_OWNERS = 8;
export const MAX_OFFENDER_PATH_DEPTH = 8;

/** Render pipes that draw each node by itself; their draws are told by node. */
export const NON_BATCH_PIPES = ['tilingSprite', 'mesh', 'graphics', 'particle'] as const;
/** Labels that say nothing about who owns a node. */
const BARE_NODE_CLASS_NAMES: readonly string[] = ['Container', 'Graphics', 'Mesh', 'Sprite', 'Text'];

const SUMMARY_ENTRIES = 5;
const SUMMARY_BATCHES = 6;
const SUMMARY_UNBATCHED = 4;
const OWNER_SEARCH_DEPTH = 12;

/** What the profiler reads of a node of the display tree. */
interface ProfiledNode {
  label?: string | null;
  parent?: ProfiledNode | null;
  renderPipeId?: string;
  cullable?: boolean;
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

interface RenderPassSummarySource {
  label: string;
  drawCalls: number;
  unbatchedDrawCalls: number;
  drawElementIndices: number;
  bufferUploadBytes: number;
  batchBreakdown: readonly {
    drawCalls: number;
    breakReason: string;
    batcherName: string;
    blendMode: string;
    topology: string;
    textureCount: number;
    owners: readonly string[];
  }[];
  unbatchedBreakdown: readonly { drawCalls: number; pipe: string; owner: string }[];
}

/** A drawable that lies wholly or partly outside the screen; sizes are screen pixels. */
export interface OffscreenOffender {
  label: string;
  path: string;
  className: string;
  pipe: string;
  cullable: boolean;
  fullOutside: boolean;
  areaOutside: number;
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface RenderableOwnerCount {
  owner: string;
  path: string;
  pipe: string;
  count: number;
  outsideCount: number;
  partialCount: number;
}

export interface OffscreenScanResult {
  renderableNodes: number;
  outsideNodes: number;
  unculledOutsideNodes: number;
  partialOutsideNodes: number;
  unculledPartialOutsideNodes: number;
  topOffenders: OffscreenOffender[];
  topRenderableOwners: RenderableOwnerCount[];
}

export function createEmptyOffscreenScan(): OffscreenScanResult {
  return {
    renderableNodes: 0,
    outsideNodes: 0,
    unculledOutsideNodes: 0,
    partialOutsideNodes: 0,
    unculledPartialOutsideNodes: 0,
    topOffenders: [],
    topRenderableOwners: [],
  };
}

export function logPerfEvent(event: string, payload: unknown): void {
  console.info(`${PERF_LOG_PREFIX} ${event} ${JSON.stringify(payload)}`);
}

/** Null where the browser does not tell. */
export function readUsedHeapBytes(): number | null {
  const { memory } = performance as Performance & { memory?: { usedJSHeapSize?: number } };
  return memory?.usedJSHeapSize ?? null;
}

export function formatStatNumber(value: number): string {
  if (!Number.isFinite(value)) return '0';
  return Math.abs(value) >= 100 ? String(Math.round(value)) : value.toFixed(1);
}

export function formatBytes(bytes: number): string {
  const sign = bytes < 0 ? '-' : '';
  const size = Math.abs(bytes);
  if (size >= 1024 * 1024) return `${sign}${formatStatNumber(size / (1024 * 1024))}MB`;
  if (size >= 1024) return `${sign}${formatStatNumber(size / 1024)}KB`;
  return `${sign}${formatStatNumber(size)}B`;
}

/** How many times over the limit a spike is; the worst are kept. */
export function spikeSeverity(spike: { deltaMs: number; bufferUploadBytes: number }): number {
  return Math.max(spike.deltaMs / SPIKE_FRAME_MS, spike.bufferUploadBytes / SPIKE_UPLOAD_BYTES);
}

/** One text a pass: draw calls, unbatched ones, indices, uploaded bytes, then the largest groups of both kinds. */
export function formatRenderPassSummaries(passes: readonly RenderPassSummarySource[]): string[] {
  return passes.map((pass) => {
    const batches = pass.batchBreakdown
      .slice(0, SUMMARY_BATCHES)
      .map((batch) =>
        [
          `${batch.drawCalls}d`,
          batch.breakReason,
          batch.batcherName,
          batch.blendMode,
          batch.topology,
          `t${batch.textureCount}`,
          batch.owners.join('|'),
        ].join('/'),
      )
      .join(',');
    const unbatched = pass.unbatchedBreakdown
      .slice(0, SUMMARY_UNBATCHED)
      .map((group) => `${group.drawCalls}d/${group.pipe}/${group.owner}`)
      .join(',');
    return [
      pass.label,
      `${pass.drawCalls}d`,
      `${pass.unbatchedDrawCalls}u`,
      `${pass.drawElementIndices}i`,
      `${pass.bufferUploadBytes}b`,
      batches || 'no-batches',
      unbatched || 'no-unbatched',
    ].join(':');
  });
}

export function describeBatchOwner({ renderable, batcherName }: ProfiledBatchElement): string {
  return (renderable && ownerText(renderable)) || batcherName || 'unknown';
}

export function summarizeBatchOwners(elements: readonly ProfiledBatchElement[]): string[] {
  return summarizeCounts(elements.map(describeBatchOwner));
}

export function summarizeBatchPipes(elements: readonly ProfiledBatchElement[]): string[] {
  return summarizeCounts(
    elements.map(({ renderable, batcherName, topology, packAsQuad }) =>
      [
        (renderable && getRenderPipeId(renderable)) || batcherName || 'unknown',
        (renderable && className(renderable)) || 'unknown',
        topology || 'unknown',
        packAsQuad ? 'quad' : 'mesh',
      ].join('/'),
    ),
  );
}

export function describeUnbatchedDrawSource(pipe: string, renderable: unknown): UnbatchedDrawSource {
  const owner = (typeof renderable === 'object' && renderable && ownerText(renderable)) || 'unknown';
  return { key: `${pipe};${owner}`, pipe, owner };
}

/** The bytes of a `bufferData` call, which takes a size or the data. */
export function bufferDataBytes(data: unknown): number {
  return Math.max(0, typeof data === 'number' ? data : byteLength(data));
}

/** The bytes of a `bufferSubData` call, whose count is in elements of the data. */
export function bufferSubDataBytes(data: unknown, count?: unknown): number {
  if (typeof count !== 'number' || !ArrayBuffer.isView(data) || data instanceof DataView) return byteLength(data);
  return Math.max(0, count) * (data as Uint8Array).BYTES_PER_ELEMENT;
}

/** Null for a node that draws nothing itself. */
function getRenderPipeId(node: ProfiledNode): string | null {
  return node.renderPipeId || null;
}

export function isCullable(node: ProfiledNode): boolean {
  return node.cullable === true;
}

export function getNodeLabel(node: ProfiledNode): string {
  return node.label || className(node) || 'Container';
}

/** The nearest label, from the node upwards, that names more than a class. */
export function findOwnerLabel(node: ProfiledNode): string {
  for (let at: ProfiledNode | null | undefined = node; at; at = at.parent) {
    if (at.label && !BARE_NODE_CLASS_NAMES.includes(at.label)) return at.label;
  }
  return className(node) || 'Container';
}

/** "<named ancestor>/<own label>", or the one there is; null when there is neither. */
function ownerText(node: ProfiledNode): string | null {
  const own = ownLabel(node);
  const ancestor = namedAncestor(node);
  return ancestor && own && ancestor !== own ? `${ancestor}/${own}` : (ancestor ?? own);
}

/** The label, else the class in angle brackets. */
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

function byteLength(data: unknown): number {
  return ArrayBuffer.isView(data) || data instanceof ArrayBuffer ? data.byteLength : 0;
}

/** "<name>:<count>" of the most frequent names, equal counts by name. */
function summarizeCounts(names: readonly string[]): string[] {
  const counts = new Map<string, number>();
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts]
    .sort(([nameA, a], [nameB, b]) => b - a || (nameA < nameB ? -1 : 1))
    .slice(0, SUMMARY_ENTRIES)
    .map(([name, count]) => `${name}:${count}`);
}
