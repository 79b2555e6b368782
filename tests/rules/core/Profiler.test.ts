import { afterEach, expect, test } from 'vitest';
import * as hooks from '../../../src/game/core/ProfilerHooks.ts';
import {
  bufferDataBytes,
  bufferSubDataBytes,
  describeUnbatchedDrawSource,
  findOwnerLabel,
  formatBytes,
  formatStatNumber,
  summarizeBatchOwners,
  summarizeBatchPipes,
} from '../../../src/game/devtools/profiler/ProfilerTexts.ts';

afterEach(() => {
  hooks.setSectionTimingSink(null);
  hooks.setActiveGpuPassTimer(null);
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
