import { expect, test } from 'vitest';
import type { SelectionRef } from '../../../src/editor/LevelItems.ts';
import { selectionFields } from '../../../src/editor/panels/Inspector.ts';
import { settingsFields } from '../../../src/editor/panels/SettingsPanel.ts';
import { TestEditor } from './TestEditor.ts';

const fence = { id: 'fence', kind: 'fence', x: 100, y: 300, width: 190.56, height: 24 } as const;

test.each<{ what: string; kind: SelectionRef['kind']; field: string; typed: string; result: number }>([
  { what: 'a lantern outside the world', kind: 'lantern', field: 'x', typed: '5000', result: 5000 },
  { what: 'a grass clump only inside', kind: 'grassClump', field: 'x', typed: '0', result: 15 },
  { what: 'a fence between pixels', kind: 'obstacle', field: 'x', typed: '100.25', result: 100.25 },
  { what: 'a fence of any length', kind: 'obstacle', field: 'width', typed: '386', result: 386 },
  { what: 'no fence that the page could not draw', kind: 'obstacle', field: 'width', typed: '9e9', result: 4096 },
  { what: 'a gate of 20 pixels at least', kind: 'gate', field: 'width', typed: '10', result: 20 },
])('typed numbers make $what', ({ kind, field, typed, result }) => {
  const lanterns = [{ id: 'lantern', x: 300, y: 300, scale: 1, phase: 0 }];
  const editor = new TestEditor({
    obstacles: [fence],
    lanterns,
    grassClumps: [{ id: 'grassClump', x: 9, y: 9 }],
  });
  editor.selection = kind === 'gate' ? { kind } : { kind, id: kind === 'obstacle' ? 'fence' : kind };
  const find = () => selectionFields(editor).find(({ id }) => id === `${kind}-${field}`);
  find()?.change({ value: typed });
  expect(find()?.render().text).toContain(`value="${result}"`);
});

test.each([
  { typed: '', reason: 'twoStarsRemainingSeconds must be a finite non-negative number.' },
  { typed: '-1', reason: 'twoStarsRemainingSeconds must be a finite non-negative number.' },
  { typed: '50', reason: 'threeStarsRemainingSeconds must be greater than twoStarsRemainingSeconds.' },
])('"$typed" seconds for two stars are refused', ({ typed, reason }) => {
  const editor = new TestEditor();
  const { starThresholds } = editor.currentLevel;
  const field = settingsFields(editor).find(({ id }) => id === 'level-star-two-threshold');
  field?.change({ value: typed });
  expect(editor.toasts).toEqual([`Level level-1 starThresholds.${reason}`]);
  expect(editor.currentLevel.starThresholds).toEqual(starThresholds);
});
