import { mkdirSync, rmdirSync, writeFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { createNewLevel } from '../../../src/editor/manager/LevelOrder.ts';
import { LevelServer } from './LevelServer.ts';

const LEVEL = createNewLevel([]);

let server: LevelServer;
beforeEach(async () => {
  server = await LevelServer.start([LEVEL, { ...LEVEL, id: 'menu' }]);
});
afterEach(() => server.stop());

/** Sends a request like an editor that knows the current version of all files. */
async function ask(path: string, body: object, headers: Record<string, string> = {}): Promise<string> {
  const response = await fetch(`/api/${path}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    body: JSON.stringify(Array.isArray(body) ? body : { known: server.readVersions(), ...body }),
  });
  return `${response.status} ${await response.text()}`;
}

test.each([
  { what: 'to delete the menu', path: 'delete-level', body: { id: 'menu' }, reason: 'neither deleted' },
  { what: 'to rename the menu', path: 'save-level', body: { level: LEVEL, previousId: 'menu' }, reason: 'nor renamed' },
  {
    what: 'another spelling of the menu',
    path: 'save-level',
    body: { level: { ...LEVEL, id: 'Menu' }, previousId: null },
    reason: 'too similar',
  },
  { what: 'a level built in code', path: 'delete-level', body: { id: 'water-level' }, reason: 'built in code' },
  { what: 'a path', path: 'delete-level', body: { id: '../data/level-1' }, reason: 'must match' },
  { what: 'a list', path: 'delete-level', body: ['level-1'], reason: 'must be an object' },
  { what: 'no level at all', path: 'save-level', body: { level: { id: 'level-1' } }, reason: 'level-1.json: name' },
  {
    what: 'an order without one of the levels',
    path: 'reorder-levels',
    body: { orderedIds: [] },
    reason: 'must include level-1',
  },
  {
    what: 'an order with a level that is not there',
    path: 'reorder-levels',
    body: { orderedIds: ['level-2', 'level-1'] },
    reason: 'no level file',
  },
  {
    what: 'a crop on water',
    path: 'save-level',
    body: {
      level: {
        ...LEVEL,
        waterCells: [{ column: 0, row: 0 }],
        cropPlacements: [{ id: 'wet', cropType: 'Carrot', x: 0, y: 0 }],
      },
      previousId: null,
    },
    reason: 'cannot be placed on water',
  },
])('refuses $what and says why', async ({ path, body, reason }) => {
  const before = server.readNames();
  expect(await ask(path, body)).toMatch(new RegExp(`^400 .*${reason}`));
  expect(server.readNames()).toEqual(before);
});

test.each([
  { what: "other pages' requests", header: 'origin', value: 'http://elsewhere.test' },
  { what: 'forms', header: 'content-type', value: 'text/plain' },
])('turns away $what', async ({ header, value }) => {
  expect(await ask('delete-level', { id: 'level-1' }, { [header]: value })).toMatch(/^400/);
  expect(server.readNames()).toHaveProperty(['level-1.json']);
});

test('a change that fails half-way changes nothing', async () => {
  await ask('duplicate-level', { level: LEVEL });
  const before = server.readNames();
  // This folder is in the place of the second file, which therefore cannot be written.
  mkdirSync(server.pathOf(`.level-1.json.${process.pid}.new`));
  expect(await ask('reorder-levels', { orderedIds: ['level-2', 'level-1'] })).toMatch(/^400/);
  rmdirSync(server.pathOf(`.level-1.json.${process.pid}.new`));
  expect(server.readNames()).toEqual(before);
});

test('a save that fails leaves no file behind', async () => {
  const before = server.readNames();
  // This folder is in the place of the first file that a change writes.
  mkdirSync(server.pathOf('.unfinished-change'));
  expect(await ask('save-level', { level: LEVEL, previousId: null })).toMatch(/^400/);
  rmdirSync(server.pathOf('.unfinished-change'));
  expect(server.readNames()).toEqual(before);
});

test('a change that was interrupted is finished at the next start', async () => {
  await ask('duplicate-level', { level: LEVEL });
  const done = server.readNames();
  writeFileSync(
    server.pathOf('.unfinished-change'),
    JSON.stringify({ 'level-1': null, 'level-2': server.readText('level-1.json') }),
  );
  server.restart();
  expect(done).toEqual({ 'level-1.json': 'Level 1', 'level-2.json': 'Level 1 Copy', 'menu.json': 'Level 1' });
  expect(server.readNames()).toEqual({ 'level-2.json': 'Level 1', 'menu.json': 'Level 1' });
});
