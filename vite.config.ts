import type { Plugin } from 'vite';
import { defineConfig, loadEnv } from 'vite';
import { editorServer } from './server/EditorServer.ts';
import { localBackend } from './server/LocalBackend.ts';
import { BUILD_SETTINGS, DEVELOPER_SETTINGS } from './src/game/services/BuildSettings.ts';

/** Returns `define` entries that write each setting into the program as `import.meta.env.<name>`. */
function defineSettings(names: readonly string[], mode: string): Record<string, string | undefined> {
  const environment = loadEnv(mode, import.meta.dirname, '');
  return Object.fromEntries(names.map((name) => [`import.meta.env.${name}`, JSON.stringify(environment[name])]));
}

/** Inlines the page's stylesheet into the HTML, because browsers show nothing until a linked stylesheet has loaded. */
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

/** Splits the libraries into several scripts, so that those that only some players need load on demand. */
const LIBRARY_SCRIPTS = [
  { name: 'phone', test: /node_modules.@capacitor/ },
  { name: 'sockets', test: /node_modules.(@socket|socket|engine)\.io/ },
  { name: 'firebase', test: /node_modules.(@firebase|firebase|idb)/ },
  // The renderer must stay in one script: its parts register themselves while it loads, and a part that was bundled
  // with the game's own script would register too late to be drawn.
  { name: 'libraries', test: /node_modules/ },
];

export default defineConfig(({ command, mode }) => ({
  define: defineSettings(command === 'build' ? BUILD_SETTINGS : [...BUILD_SETTINGS, ...DEVELOPER_SETTINGS], mode),
  // Vite would otherwise expose every variable that begins with "VITE_". No variable begins with "=".
  envPrefix: '=',
  plugins: [editorServer, localBackend, inlineStyles],
  server: { host: true, port: 5173 },
  // Pre-bundles the libraries of both pages at the start; otherwise a page reloads when Vite discovers one later.
  optimizeDeps: { entries: ['*.html'] },
  build: {
    // The oldest supported browsers. `src/tsconfig.json` limits the code to the JavaScript library that they know.
    target: ['safari15.4', 'chrome98'],
    chunkSizeWarningLimit: 3000,
    rolldownOptions: {
      input: ['index.html'],
      output: { codeSplitting: { groups: LIBRARY_SCRIPTS } },
    },
  },
}));
