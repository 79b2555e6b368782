import { createReadStream, existsSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

const FOLDER = 'content/layouts/exports';

/**
 * Serves the design tool's exports and their pictures as they are, so that the layout preview shows them without a
 * build. Part of the developer server, not of any build.
 */
export const layoutExportFiles: Plugin = {
  name: 'layout-export-files',
  apply: 'serve',

  configureServer({ config, middlewares }) {
    middlewares.use('/generated-ui', (request, response, next) => {
      // Resolves ".." too, so no path leads out of the folder.
      const { pathname } = new URL(request.url ?? '/', 'http://localhost');
      const file = join(config.root, FOLDER, decodeURIComponent(pathname));
      if (!existsSync(file) || !statSync(file).isFile()) return next();
      response.setHeader('content-type', file.endsWith('.json') ? 'application/json' : 'image/png');
      createReadStream(file).pipe(response);
    });
  },
};
