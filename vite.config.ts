import type { Plugin } from 'vite';
import { defineConfig } from 'vite';
import { editorServer } from './server/EditorServer.ts';

/** Build settings whose names begin so reach the program. */
const SETTING_PREFIXES = ['VITE_', 'GLENVARROW_', 'ANALYTICS_', 'APPSFLYER_', 'APPLOVIN_', 'FIREBASE_'];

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

export default defineConfig(({ mode }) => ({
  // The event bus obeys whoever holds its token, so no build for players may contain it.
  envPrefix: mode === 'production' ? SETTING_PREFIXES : [...SETTING_PREFIXES, 'EVENT_BUS_'],
  plugins: [editorServer, inlineStyles],
  server: { host: true, port: 5173 },
  // Both pages' libraries are made ready at the start, so that no page has to load twice.
  optimizeDeps: { entries: ['*.html'] },
  build: {
    // `src/tsconfig.json` holds the program to the library of the same year.
    target: 'es2022',
    chunkSizeWarningLimit: 3000,
    rolldownOptions: {
      input: ['index.html'],
      output: { codeSplitting: { groups: LIBRARY_SCRIPTS } },
    },
  },
}));
