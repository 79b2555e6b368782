import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';

let folder = '';

beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'callers-'));
  const callers = pathToFileURL(resolve('scripts/callers.mjs')).href;
  writeFileSync(join(folder, 'package.json'), JSON.stringify({ scripts: { start: 'node start.mjs' } }));
  writeFileSync(
    join(folder, 'start.mjs'),
    `import { endWithCallers } from '${callers}';
     endWithCallers();
     console.log('serving');
     setTimeout(() => {}, 300_000);`,
  );
});
afterAll(() => rmSync(folder, { recursive: true }));

// Windows ends the processes of a closed terminal itself.
const onUnix = it.skipIf(process.platform === 'win32');

onUnix.each([
  ['npm', ['start'], 'SIGTERM'],
  ['npm', ['start'], 'SIGKILL'],
  ['sh', ['-c', 'npm start'], 'SIGKILL'],
] as const)('ends the server after "%s %j" got a %s', async (command, options, signal) => {
  const caller = spawn(command, options, { cwd: folder });
  await vi.waitFor(() => expect(String(caller.stdout.read())).toContain('serving'), { timeout: 60_000 });
  caller.kill(signal);
  // The pipe ends once no process writes to it any more. The server is the last.
  await new Promise((resolve) => caller.stdout.on('close', resolve).resume());
});

onUnix('goes on serving when one look at the processes fails', async () => {
  const looks = join(folder, 'looks');
  const failSecond = `echo >> looks; [ $(wc -l < looks) = 2 ] && exit 1; PATH='${process.env.PATH}' exec ps "$@"`;
  writeFileSync(join(folder, 'ps'), `#!/bin/sh\n${failSecond}\n`, { mode: 0o755 });
  const env = { ...process.env, PATH: `${folder}:${process.env.PATH}` };
  const caller = spawn('npm', ['start'], { cwd: folder, env });
  await vi.waitFor(() => expect(readFileSync(looks, 'utf8')).toHaveLength(3), { timeout: 60_000 });
  caller.kill();
  await new Promise((resolve) => caller.stdout.on('close', resolve).resume());
});
