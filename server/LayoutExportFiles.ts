import { createReadStream, statSync } from 'node:fs';
import { join, sep } from 'node:path';
import type { Connect, Plugin } from 'vite';

const FOLDER = 'content/layouts/exports';

/**
 * Serves the design tool's exports and their pictures as they are, so that the layout preview shows them without a
 * build. Part of the developer server, not of any build.
 */
export const layoutExportFiles: Plugin = {
  name: 'layout-export-files',
  apply: 'serve',

  configureServer({ config, middlewares }) {
    middlewares.use('/generated-ui', createExportAnswers(join(config.root, FOLDER)));
  },
};

export function createExportAnswers(folder: string): Connect.NextHandleFunction {
  return (request, response, next) => {
    const { pathname } = new URL(request.url ?? '/', 'http://localhost');
    const file = join(folder, decodeURIComponent(pathname));
    const found = statSync(file, { throwIfNoEntry: false });
    // The path may lead out of the folder, because "..%2f" becomes "../" only when it is decoded.
    if (!file.startsWith(folder + sep) || !found?.isFile()) {
      // The game has its pictures on sheets, so there are no other files. Browsers log a missing one as an error.
      if (file.endsWith('.png')) return response.writeHead(204).end();
      // Vite answers with the start page if a file is missing, unless the request accepts no pages.
      request.headers.accept = 'application/json';
      return next();
    }
    response.setHeader('content-type', file.endsWith('.json') ? 'application/json' : 'image/png');
    createReadStream(file).pipe(response);
  };
}
