import { afterEach, expect, test, vi } from 'vitest';
import * as hooks from '../../../src/game/core/ProfilerHooks.ts';
import { runAuditScenario } from '../../../src/game/devtools/profiler/AuditScenarios.ts';
import {
  describeUnbatchedDrawSource,
  findOwnerLabel,
  summarizeBatchOwners,
  summarizeBatchPipes,
} from '../../../src/game/devtools/profiler/DrawOwners.ts';
import { createGlFrameCounters } from '../../../src/game/devtools/profiler/GlFrameCounters.ts';
import { GpuPassTimer } from '../../../src/game/devtools/profiler/GpuPassTimer.ts';
import { createEmptyOffscreenScan } from '../../../src/game/devtools/profiler/OffscreenScan.ts';
import { PhaseStats } from '../../../src/game/devtools/profiler/PhaseStats.ts';
import { parsePerformanceProfileMode } from '../../../src/game/devtools/profiler/ProfileMode.ts';
import { formatBytes, formatStatNumber } from '../../../src/game/devtools/profiler/ProfilerReports.ts';
import { bufferDataBytes, bufferSubDataBytes } from '../../../src/game/devtools/profiler/UploadSizes.ts';

afterEach(() => {
  hooks.setSectionTimingSink(null);
  hooks.setActiveGpuPassTimer(null);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a section is timed only when the profiler was on at both its ends', () => {
  const sections: string[] = [];
  const startedOff = hooks.startSectionTimer();
  hooks.setSectionTimingSink((label, milliseconds) => sections.push(`${label}:${milliseconds >= 0}`));
  hooks.endSectionTimer('opened while off', startedOff);
  const started = hooks.startSectionTimer();
  hooks.endSectionTimer('whole', started);
  hooks.setSectionTimingSink(null);
  hooks.endSectionTimer('closed while off', started);
  expect([startedOff, sections]).toEqual([0, ['whole:true']]);
});

test('a render pass ends its own label only', () => {
  const timed: string[] = [];
  hooks.setActiveGpuPassTimer({ begin: (label) => timed.push(`+${label}`), end: (label) => timed.push(`-${label}`) });
  hooks.beginRenderPass('world');
  hooks.endRenderPass('light');
  expect(hooks.activeRenderPassLabel).toBe('world');
  hooks.endRenderPass('world');
  expect(hooks.activeRenderPassLabel).toBeNull();
  expect(timed).toEqual(['+world', '-light', '-world']);
});

test('report numbers are short', () => {
  expect([99.96, 100.4, Number.NaN].map(formatStatNumber)).toEqual(['100.0', '100', '0']);
  expect([-2048, 150, 3 * 1024 * 1024].map(formatBytes)).toEqual(['-2.0KB', '150B', '3.0MB']);
  expect([
    bufferDataBytes(64),
    bufferDataBytes(-1),
    bufferDataBytes(new Float32Array(2)),
    bufferDataBytes(null),
  ]).toEqual([64, 0, 8, 0]);
  expect([bufferSubDataBytes(new Uint16Array(9), 3), bufferSubDataBytes(new ArrayBuffer(5), 3)]).toEqual([6, 5]);
});

test('draws are told by the nearest named owner', () => {
  class Leaf {
    constructor(
      readonly label: string,
      readonly parent: { label: string } | null,
    ) {}
  }
  const field = { label: 'field' };
  const [tree, bare, lost] = [new Leaf(' tree ', field), new Leaf('', field), new Leaf('', null)];
  const elements = [tree, tree, bare, lost, null].map((renderable) => ({ renderable, batcherName: 'default' }));
  expect(summarizeBatchOwners(elements)).toEqual(['field/tree:2', '<Leaf>:1', 'default:1', 'field/<Leaf>:1']);
  expect(summarizeBatchPipes(elements)).toEqual(['default/Leaf/unknown/mesh:4', 'default/unknown/unknown/mesh:1']);
  expect(describeUnbatchedDrawSource('mesh', 7)).toEqual({ key: 'mesh;unknown', pipe: 'mesh', owner: 'unknown' });
  expect(findOwnerLabel(new Leaf('Sprite', field))).toBe('field');
});

test.each([
  ['perf=ON', 'on'],
  ['perf=%20auto%20', 'auto'],
  ['perf=&perf_audit=auto', null],
  ['perf_audit=1', 'on'],
  ['perf=off', null],
  ['hud_tune=1', null],
])('the address "%s" sets the profiler to %s', (address, mode) => {
  expect(parsePerformanceProfileMode(new URLSearchParams(address))).toBe(mode);
});

test('an unknown word for the profiler is told and does no harm', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(parsePerformanceProfileMode(new URLSearchParams('perf=yes'))).toBeNull();
  expect(warn.mock.calls.join()).toContain('Unknown performance profile mode "yes". Use on, auto, or off.');
});

test('a phase keeps its eight worst frames, by time or by what they uploaded', () => {
  const phase = new PhaseStats('field', true);
  const frames: [ms: number, uploadedBytes: number][] = [
    [11.9, 196_607],
    [12, 0],
    [5, 196_608],
    [20, 0],
    [5, 393_216],
    ...Array.from({ length: 5 }, (): [number, number] => [13, 0]),
  ];
  for (const [ms, bufferUploadBytes] of frames)
    phase.addFrame(ms, { ...createGlFrameCounters(), bufferUploadBytes }, createEmptyOffscreenScan());
  expect(phase.spikes.map(({ frame }) => frame)).toEqual([5, 4, 6, 7, 8, 9, 10, 2]);
});

test('an audit ends where another begins', async () => {
  vi.useFakeTimers();
  const phases: string[] = [];
  let recording = new AbortController();
  const recorder = {
    beginRecording: () => {
      recording.abort();
      recording = new AbortController();
      return recording.signal;
    },
    setPhase: (label: string) => [`${phases.push(label)}`],
    logRecording: () => [],
  };
  const show = () => {};
  const actions = {
    showMainMenu: show,
    showShop: show,
    startGameplay: async () => {},
    startCurrentGameplay: async () => {},
  };
  vi.spyOn(console, 'info').mockImplementation(() => {});
  runAuditScenario(recorder, actions);
  await vi.advanceTimersByTimeAsync(12_000);
  runAuditScenario(recorder, actions);
  await vi.advanceTimersByTimeAsync(60_000);
  const audit = ['main-menu-warmup', 'main-menu', 'shop-warmup', 'shop', 'gameplay-warmup', 'gameplay'];
  expect(phases).toEqual([...audit.slice(0, 4), ...audit, 'audit-complete']);
});

test('an audit that cannot show its first screen tells its caller', async () => {
  const recorder = { beginRecording: () => new AbortController().signal, setPhase: () => [], logRecording: () => [] };
  const fail = () => {
    throw new Error('There is no home.');
  };
  const actions = { showMainMenu: fail, showShop: fail, startGameplay: fail, startCurrentGameplay: fail };
  await expect(runAuditScenario(recorder, actions)).rejects.toThrow('There is no home.');
});

/** Both versions of WebGL offer the same functions, under different names. */
test.each(['WebGL 1', 'WebGL 2'])('learns from the graphics card how long each pass took (%s)', (version) => {
  const card = { isReady: false, isDisturbed: false };
  const answer = (_query: object, name: string) => (name === 'available' ? card.isReady : 2_000_000);
  const extension = {
    createQueryEXT: () => ({}),
    beginQueryEXT: () => {},
    endQueryEXT: () => {},
    getQueryObjectEXT: answer,
    QUERY_RESULT_EXT: 'result',
    QUERY_RESULT_AVAILABLE_EXT: 'available',
  };
  const gl: object = {
    getExtension: () => extension,
    getParameter: () => card.isDisturbed,
    ...(version === 'WebGL 2' && {
      createQuery: () => ({}),
      beginQuery: () => {},
      endQuery: () => {},
      getQueryParameter: answer,
      QUERY_RESULT: 'result',
      QUERY_RESULT_AVAILABLE: 'available',
    }),
  };
  const timer = new GpuPassTimer(gl as WebGL2RenderingContext);
  const draw = () => {
    for (const label of ['world', 'light']) timer.begin(label);
    for (const label of ['light', 'world']) timer.end(label);
  };
  const poll = () => {
    const frame = createGlFrameCounters();
    timer.poll(frame);
    return [frame.gpuDisjoint, ...frame.gpuPasses];
  };
  draw();
  draw();
  expect(poll()).toEqual([false]);
  card.isReady = true;
  expect(poll()).toEqual([false, { label: 'world', totalMs: 4, maxMs: 2, samples: 2 }]);
  card.isDisturbed = true;
  draw();
  expect(poll()).toEqual([true]);
});
