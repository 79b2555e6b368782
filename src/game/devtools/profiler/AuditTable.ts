/*
 * Turns the statistics of recorded phases into a plain text table. ROWS pairs each line's name
 * with a function that reads its figure from a phase, and formatAuditTable applies each of them to
 * all phases.
 */
import type { PhaseStats } from './PhaseStats.ts';

/**
 * Padding fills up but never cuts, so a row name of 24 or more characters would push its columns
 * to the right.
 */
const NAME_WIDTH = 24;
const PHASE_WIDTH = 18;

type Row = readonly [name: string, read: (phase: PhaseStats) => number, digits: number];

/**
 * Each name is both the key for looking up the section's time and the start of the row's name, so
 * it has to match the recorded section.
 */
const SCRIPT_SECTIONS = ['run-update', 'render-world', 'render-light', 'render-post', 'render-ui'];

/** Values are averages per frame, unless the name says otherwise. */
const ROWS: readonly Row[] = [
  ['frames a second', (phase) => 1000 / phase.average('frameMs'), 1],
  ['longest frame, ms', ({ frames }) => frames.max.frameMs, 1],
  ...SCRIPT_SECTIONS.map((section): Row => [`${section}, ms`, (phase) => readSectionMs(phase, section), 2]),
  ['graphics card, ms', readGpuMs, 2],
  ['draw calls', (phase) => phase.average('drawCalls'), 1],
  ['indices', (phase) => phase.average('drawElementIndices'), 0],
  ['framebuffer binds', (phase) => phase.average('framebufferBinds'), 1],
  ['uploads, KB', (phase) => phase.average('bufferUploadBytes') / 1024, 1],
  ['nodes off screen, most', ({ scans }) => scans.max.outsideNodes, 0],
];

/** Formats one line per figure and one column per phase, so that a diff of two builds' tables shows what changed. */
export function formatAuditTable(phases: readonly PhaseStats[]): string {
  const formatLine = (name: string, describe: (phase: PhaseStats) => string) =>
    name.padEnd(NAME_WIDTH) + phases.map((phase) => describe(phase).padStart(PHASE_WIDTH)).join('');
  return [
    formatLine('', ({ label }) => label),
    ...ROWS.map(([name, read, digits]) => formatLine(name, (phase) => read(phase).toFixed(digits))),
  ].join('\n');
}

/**
 * Spreads the total over all frames of the phase: 120 ms in 60 frames gives 2.00.
 */
function readSectionMs({ sections, frameCount }: PhaseStats, section: string): number {
  return sections.getTotalMs(section) / frameCount;
}

/**
 * Adds up the averages of the single passes; without any passes the sum is 0.
 */
function readGpuMs({ renderPasses }: PhaseStats): number {
  return [...renderPasses.values()].reduce((sum, { averageGpuMs }) => sum + averageGpuMs, 0);
}
