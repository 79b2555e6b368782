import { spawn } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, it, onTestFinished, vi } from 'vitest';

it('waits for another command that installs or builds, but not for one that was killed', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'setup-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const start = (script: string) => {
    const command = spawn(process.execPath, ['-e', script], { cwd: folder });
    const ended = new Promise((end) => command.on('exit', end));
    onTestFinished(async () => {
      command.kill();
      await ended;
    });
    return { command, ended };
  };
  const write = (file: string, content: unknown) => writeFileSync(join(folder, file), JSON.stringify(content));
  for (const name of ['.cache', 'node_modules']) mkdirSync(join(folder, name));
  write('package.json', { engines: { node: '>=20.19' } });
  for (const file of ['package-lock.json', 'node_modules/.package-lock.json']) write(file, { packages: {} });

  const other = start('setTimeout(() => {}, 300_000)');
  write('.cache/turn', other.command.pid);
  const setup = pathToFileURL(resolve('scripts/setup.mjs')).href;
  const { command, ended } = start(`import('${setup}').then(({ ensurePackages }) => ensurePackages())`);
  await vi.waitFor(() => expect(String(command.stdout.read())).toContain('Waiting'), { timeout: 60_000 });
  other.command.kill();
  expect(await ended).toBe(0);
});
