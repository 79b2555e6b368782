import { readFileSync, statSync } from 'node:fs';
import type { Server } from 'node:http';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

const CONTENT_TYPES: Readonly<Record<string, string>> = {
  '.atlas': 'text/plain',
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wav': 'audio/wav',
  '.webp': 'image/webp',
};
/** File types that most hosts compress; all others are sent as they are. */
const COMPRESSED: ReadonlySet<string> = new Set(['.atlas', '.css', '.html', '.js', '.json', '.svg', '.ttf']);
/** Quality that hosts use when they compress while answering. */
const BROTLI_PARAMS = { [constants.BROTLI_PARAM_QUALITY]: 5 };

export interface SentFile {
  path: string;
  /** Size after compression. */
  bytes: number;
}

/** Serves a finished build as a typical host does, with compression, and records the requested files. */
export class BuiltGameServer {
  sentFiles: SentFile[] = [];
  private readonly bodies = new Map<string, Buffer>();
  private readonly server: Server;

  constructor(private readonly folder: string) {
    this.server = createServer(({ url = '/' }, response) => {
      const { pathname } = new URL(url, 'http://localhost');
      const path = normalize(pathname === '/' ? '/index.html' : decodeURIComponent(pathname));
      const body = this.readBody(path);
      if (!body) {
        response.writeHead(404).end();
        return;
      }
      this.sentFiles.push({ path, bytes: body.length });
      const type = extname(path);
      response.writeHead(200, {
        'content-type': CONTENT_TYPES[type] ?? 'application/octet-stream',
        'content-length': body.length,
        'cache-control': 'max-age=600',
        ...(COMPRESSED.has(type) && { 'content-encoding': 'br' }),
      });
      response.end(body);
    });
  }

  async listen(): Promise<string> {
    await new Promise<void>((resolve) => this.server.listen(0, '127.0.0.1', resolve));
    const address = this.server.address();
    if (address === null || typeof address === 'string') throw new Error('The built game has no port.');
    return `http://127.0.0.1:${address.port}`;
  }

  close(): void {
    this.server.close();
    this.server.closeAllConnections();
  }

  /** Caches the compressed files, because compression is slow. */
  private readBody(path: string): Buffer | null {
    const kept = this.bodies.get(path);
    if (kept) return kept;
    const file = join(this.folder, path);
    if (!statSync(file, { throwIfNoEntry: false })?.isFile()) return null;
    const content = readFileSync(file);
    const body = COMPRESSED.has(extname(path)) ? brotliCompressSync(content, { params: BROTLI_PARAMS }) : content;
    this.bodies.set(path, body);
    return body;
  }
}
