import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import type { Server } from 'node:http';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, parse } from 'node:path';
import { vi } from 'vitest';
import { createEditorAnswers } from '../../../server/EditorServer.ts';
import { levelFileText } from '../../../server/LevelFileText.ts';
import type { FileVersions } from '../../../src/editor/manager/LevelServerClient.ts';
import { fileVersionOf } from '../../../src/editor/manager/LevelServerClient.ts';
import type { CatalogLevel, WrittenLevel } from '../../../src/game/levels/LevelDefinition.ts';
import { normalizeLevelDefinition } from '../../../src/game/levels/LevelNormalizer.ts';

/** The editor's server on a temporary folder. Calls of `fetch` go there, as if from the editor's page. */
export class LevelServer {
  private answer;

  private constructor(
    private readonly folder: string,
    private readonly server: Server,
  ) {
    this.answer = createEditorAnswers(folder);
    server.on('request', (request, response) => this.answer(request, response, () => response.writeHead(404).end()));
  }

  static async start(levels: readonly WrittenLevel[]): Promise<LevelServer> {
    const folder = mkdtempSync(join(tmpdir(), 'levels-'));
    for (const level of levels) writeFileSync(join(folder, `${level.id}.json`), levelFileText(level));
    const server = createServer();
    await new Promise<void>((resolve) => {
      server.listen(0, '127.0.0.1', resolve);
    });
    const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', (path: string, options: RequestInit) =>
      fetch(origin + path, { ...options, headers: { origin, ...options.headers } }),
    );
    return new LevelServer(folder, server);
  }

  /** Starts the server anew as after a crash, when only the files are left. */
  restart(): void {
    this.answer = createEditorAnswers(this.folder);
  }

  stop(): void {
    vi.unstubAllGlobals();
    this.server.closeAllConnections();
    this.server.close();
    rmSync(this.folder, { recursive: true });
  }

  /** Returns the name of the level in each file. */
  readNames(): Record<string, string> {
    return Object.fromEntries(
      readdirSync(this.folder).map((name) => [name, this.readText(name).match(/"name": "(.*)"/)?.[1] ?? '']),
    );
  }

  /** Returns the levels as a page that loads now would have them. */
  readLevels(): CatalogLevel[] {
    const ids = Object.keys(this.readVersions());
    return ids.map((id) => normalizeLevelDefinition(JSON.parse(this.readText(`${id}.json`)), id));
  }

  /** Returns the file versions that an editor would know if it read the files now. */
  readVersions(): FileVersions {
    const names = readdirSync(this.folder).filter((name) => name.endsWith('.json'));
    return Object.fromEntries(names.map((name) => [parse(name).name, fileVersionOf(this.readText(name))]));
  }

  readText(name: string): string {
    return readFileSync(this.pathOf(name), 'utf8');
  }

  pathOf(name: string): string {
    return join(this.folder, name);
  }
}
