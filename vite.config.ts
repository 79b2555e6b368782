import type { Plugin } from 'vite';
import { defineConfig, loadEnv } from 'vite';
import { editorServer } from './server/EditorServer.ts';
import { localBackend } from './server/LocalBackend.ts';
import { BUILD_SETTINGS, DEVELOPER_SETTINGS } from './src/game/services/BuildSettings.ts';

/** Writes settings into the program, each under its name in `import.meta.env`. */
function defineSettings(names: readonly string[], mode: string): Record<string, string | undefined> {
  const environment = loadEnv(mode, import.meta.dirname, '');
  return Object.fromEntries(names.map((name) => [`import.meta.env.${name}`, JSON.stringify(environment[name])]));
}

/** Writes the page's styles into the page: the browser shows nothing while a stylesheet of its own is on its way. */
const inlineStyles: Plugin = {
  name: 'inline-styles',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (html, { bundle = {} }) =>
      html.replace(/<link rel="stylesheet"[^>]* href="\/([^"]+)">/g, (link, file: string) => {
        const style = bundle[file];
        if (style?.type !== 'asset') return link;
        delete bundle[file];
        return `<style>${style.source}</style>`;
      }),
  },
};

/** What only some players need comes when they need it. */
const LIBRARY_SCRIPTS = [
  { name: 'phone', test: /node_modules.@capacitor/ },
  { name: 'sockets', test: /node_modules.(@socket|socket|engine)\.io/ },
  { name: 'firebase', test: /node_modules.(@firebase|firebase|idb)/ },
  // The renderer is one piece, because what it can draw is registered while it loads: a part that came later, with the
  // game's own script, would be missing on the screen.
  { name: 'libraries', test: /node_modules/ },
];

export default defineConfig(({ command, mode }) => ({
  define: defineSettings(command === 'build' ? BUILD_SETTINGS : [...BUILD_SETTINGS, ...DEVELOPER_SETTINGS], mode),
  // Vite itself would add all that begins with "VITE_". No variable begins like this.
  envPrefix: '=',
  plugins: [editorServer, localBackend, inlineStyles],
  server: { host: true, port: 5173 },
  // Both pages' libraries are made ready at the start, so that no page has to load twice.
  optimizeDeps: { entries: ['*.html'] },
  build: {
    // The oldest systems that can play. `src/tsconfig.json` holds the program to what their JavaScript knows.
    target: ['safari15.4', 'chrome98'],
    chunkSizeWarningLimit: 3000,
    rolldownOptions: {
      input: ['index.html'],
      output: { codeSplitting: { groups: LIBRARY_SCRIPTS } },
    },
  },
}));
