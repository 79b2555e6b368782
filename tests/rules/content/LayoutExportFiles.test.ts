import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { createExportAnswers } from '../../../server/LayoutExportFiles.ts';

it('serves exports to developers, but no file outside of their folder', async () => {
  const root = mkdtempSync(join(tmpdir(), 'exports-'));
  const folder = join(root, 'exports');
  mkdirSync(folder);
  writeFileSync(join(folder, 'quit.json'), '{}');
  writeFileSync(join(root, '.env'), 'secret');
  const answer = createExportAnswers(folder);
  const server = createServer((request, response) => answer(request, response, () => response.writeHead(404).end()));
  await new Promise<void>((resolve) => {
    server.listen(0, '127.0.0.1', resolve);
  });
  const ask = async (path: string) => {
    const { port } = server.address() as AddressInfo;
    return (await fetch(`http://127.0.0.1:${port}/${path}`)).status;
  };

  expect(await ask('quit.json')).toBe(200);
  for (const path of ['missing.json', '', '..%2f.env', '%2e%2e%2f.env']) {
    expect(await ask(path), path).toBe(404);
  }
  expect(await ask('missing.png')).toBe(204);

  server.closeAllConnections();
  server.close();
  rmSync(root, { recursive: true });
});
