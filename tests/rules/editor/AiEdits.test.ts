import { afterEach, expect, test, vi } from 'vitest';
import {
  applyEditorAiEdits,
  cancelEditorAiEdit,
  revertLatestEditorAiEdit,
  stageEditorAiDraft,
  submitEditorAiEdit,
} from '../../../src/editor/ai/AiEdits.ts';
import { undoLastEdit } from '../../../src/editor/history/UndoCommand.ts';
import { hasUnsavedChanges, saveCurrent } from '../../../src/editor/manager/LevelManager.ts';
import { LevelServer } from './LevelServer.ts';
import { TestEditor } from './TestEditor.ts';

let server: LevelServer | null = null;
afterEach(() => {
  server?.stop();
  server = null;
  vi.unstubAllEnvs();
});

/** Runs an AI edit with a program of these lines as its model. It has the request as `ask` and answers with `tell`. */
async function runAiEdit(editor: TestEditor, program: string): Promise<void> {
  server = await LevelServer.start(editor.levels);
  editor.fileVersions = server.readVersions();
  const frame = `const tell = (event) => console.log(JSON.stringify(event));
    const ask = JSON.parse(require('node:fs').readFileSync(0, 'utf8'));`;
  vi.stubEnv(
    'LEVEL_EDITOR_AI',
    program && `node -e "${`${frame}${program}`.replaceAll(/\\s+/g, ' ').replaceAll('"', '\\\\"')}"`,
  );
  editor.aiEditPrompt = 'Two lanterns, please';
  await submitEditorAiEdit(editor);
}

const RENAME = "tell({ type: 'result', level: { ...ask.level, name: ask.prompt } });";

test('an answer is reviewed, staged, taken back and applied as one edit', async () => {
  const editor = new TestEditor();
  await runAiEdit(editor, `tell({ type: 'status', message: 'Thinking' }); console.error('  so \\n far '); ${RENAME}`);
  expect(editor.aiEditLogLines).toEqual(['so', 'far']);
  expect(hasUnsavedChanges(editor)).toBe(true);
  editor.use('crop', [300, 300]);
  expect(editor.toasts.at(-1)).toBe('Stage or discard the AI draft before canvas editing.');
  stageEditorAiDraft(editor);
  expect(editor.currentLevel.name).toBe('Two lanterns, please');
  revertLatestEditorAiEdit(editor);
  expect(editor.currentLevel.name).toBe('Field 1');

  editor.aiEditDraftJson = JSON.stringify({ ...editor.currentLevel, name: 'By hand' });
  stageEditorAiDraft(editor);
  applyEditorAiEdits(editor);
  expect(editor.toasts.at(-1)).toBe('Applied 1 AI layer. Save level to persist.');
  undoLastEdit(editor);
  expect(editor.currentLevel.name).toBe('Field 1');
});

test.each([
  { draft: '{', reason: 'not valid JSON' },
  { draft: '[]', reason: 'must be a level object' },
  { draft: { id: 'level-2' }, reason: 'must remain level-1' },
  { draft: { enemies: undefined }, reason: 'must include level.enemies' },
  { draft: { script: 'alert(1)' }, reason: 'script is not a supported level field' },
  // The page would hang while it draws such levels.
  { draft: { worldWidth: 1_200_000 }, reason: 'worldWidth must be 4096 at most' },
  {
    draft: { obstacles: [{ id: 'wall', kind: 'fence', x: 0, y: 0, width: 1e9, height: 24 }] },
    reason: 'obstacles[0].width must be 4096 at most',
  },
])('a draft is refused: $reason', ({ draft, reason }) => {
  const editor = new TestEditor();
  const before = editor.currentLevel;
  editor.aiEditDraftJson = typeof draft === 'string' ? draft : JSON.stringify({ ...before, ...draft });
  stageEditorAiDraft(editor);
  expect(editor.toasts.at(-1)).toMatch(`AI draft invalid: `);
  expect(editor.toasts.at(-1)).toMatch(reason);
  expect(editor.currentLevel).toBe(before);
});

test.each([
  { what: 'no model', program: '', reason: 'No AI model is configured.' },
  { what: 'no result', program: "tell({ type: 'status', message: 'Hm' });", reason: 'did not include a result' },
  { what: 'an error after a result', program: `${RENAME} tell({ type: 'error', message: 'Tired' });`, reason: 'Tired' },
  { what: 'a crash', program: 'process.exit(3);', reason: 'ended with code 3' },
  { what: 'a violent end', program: "process.kill(0, 'SIGKILL');", reason: /ended with code (SIGKILL|1)/ },
  { what: 'small talk', program: "console.log('Hello');", reason: 'JSON' },
])('a request with $what fails, and the prompt stays', async ({ program, reason }) => {
  const editor = new TestEditor();
  await runAiEdit(editor, program);
  expect(editor.toasts.at(-1)).toMatch(/^AI edit failed: /);
  expect(editor.toasts.at(-1)).toMatch(reason);
  expect([editor.aiEditStatus, editor.aiEditDraftJson, editor.aiEditPrompt]).toEqual([
    'Failed',
    null,
    'Two lanterns, please',
  ]);
});

test('while a request runs, the level can be saved, and the request cancelled', async () => {
  const editor = new TestEditor();
  const running = runAiEdit(editor, "tell({ type: 'status', message: 'Thinking' }); setTimeout(() => {}, 60000);");
  await expect.poll(() => editor.aiEditStatus).toBe('Thinking');
  await saveCurrent(editor);
  expect(editor.toasts.at(-1)).toBe('Saved level-1.json');
  cancelEditorAiEdit(editor);
  await running;
  expect(editor.toasts.at(-1)).toBe('AI edit cancelled.');
});
