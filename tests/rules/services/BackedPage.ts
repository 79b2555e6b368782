import { beforeEach, vi } from 'vitest';
import { LocalServer } from './LocalServer.ts';
import { Page } from './Page.ts';

/** Gives each test of the file a new page and a new backend without any players. */
export function openForEachTest(receive: (server: LocalServer, page: Page) => void): void {
  beforeEach(async () => {
    const server = await LocalServer.openBackend();
    receive(server, new Page());
    return () => {
      server.close();
      vi.unstubAllGlobals();
      vi.unstubAllEnvs();
    };
  });
}
