import { createHash } from 'node:crypto';
import { appendFileSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Plugin } from 'vite';
import { defineConfig, loadEnv, normalizePath } from 'vite';
import { retryWhileInUse } from './scripts/ReplaceFile.ts';
import { editorServer } from './server/EditorServer.ts';
import { layoutExportFiles } from './server/LayoutExportFiles.ts';
import { LOCAL_BACKEND_SETTINGS, localBackend } from './server/LocalBackend.ts';
import { GENERATED_UI_ATLAS_URL } from './src/game/engine/pictures/PicturePaths.ts';
import { BUILD_SETTINGS, DEVELOPER_SETTINGS } from './src/game/services/BuildSettings.ts';

/** Returns `define` entries that write each setting into the program as `import.meta.env.<name>`. */
function defineSettings(
  names: readonly string[],
  values: Readonly<Record<string, string>>,
): Record<string, string | undefined> {
  return Object.fromEntries(names.map((name) => [`import.meta.env.${name}`, JSON.stringify(values[name])]));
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

/** `npm run content` changes many files at once. */
const CONTENT_PAUSE_MS = 300;

/** Loads open pages anew after their content has changed, as Vite does it after a change of the code. */
const reloadAfterContent: Plugin = {
  name: 'reload-after-content',
  apply: 'serve',
  configureServer({ config, watcher, ws }) {
    let timer: NodeJS.Timeout | undefined;
    watcher.on('all', (_, file) => {
      if (!normalizePath(file).startsWith(`${config.publicDir}/`)) return;
      clearTimeout(timer);
      timer = setTimeout(() => ws.send({ type: 'full-reload' }), CONTENT_PAUSE_MS);
    });
  },
};

const ASSETS = 'public/assets';

/** Returns a short text that changes with the content of a file, or of any file in a folder. */
function fingerprint(path: string): string {
  const files = statSync(path).isDirectory() ? readdirSync(path, { recursive: true, encoding: 'utf8' }).sort() : [''];
  const hash = createHash('sha256');
  for (const file of files) {
    const place = join(path, file);
    if (statSync(place).isFile()) hash.update(file).update(readFileSync(place));
  }
  return hash.digest('hex').slice(0, 8);
}

/** All paths in this module name pictures of the atlases, not files. */
const PICTURE_PATHS_MODULE = /UiTexturePaths\.ts$/;
/** Most paths into this folder name pictures of the atlases, so only those of its files get a new address. */
const MIXED_FOLDER = 'ui';

/**
 * Gives pictures, figures, layouts and sounds an address that changes with their content, such as "/assets/1f0c9a3e/pictures".
 * Otherwise a browser would show the new release with the old pictures that it still has.
 */
function addressAssetsByContent(): Plugin {
  const moves = readdirSync(ASSETS)
    .flatMap((name) =>
      name === MIXED_FOLDER ? readdirSync(join(ASSETS, name)).map((file) => `${name}/${file}`) : name,
    )
    .map((name) => ({ name, folder: fingerprint(join(ASSETS, name)) }));
  const uiAtlas = `${GENERATED_UI_ATLAS_URL}?${fingerprint(`public${GENERATED_UI_ATLAS_URL}`)}`;
  const readdress = (text: string): string =>
    moves.reduce(
      (result, { name, folder }) => result.replaceAll(`/assets/${name}`, `/assets/${folder}/${name}`),
      text.replaceAll(GENERATED_UI_ATLAS_URL, uiAtlas),
    );
  return {
    name: 'address-assets-by-content',
    transform: (code, id) =>
      code.includes('/assets/') && !PICTURE_PATHS_MODULE.test(id) ? { code: readdress(code), map: null } : null,
    transformIndexHtml: { order: 'post', handler: readdress },
    writeBundle({ dir = '' }) {
      for (const { name, folder } of moves) {
        const target = join(dir, 'assets', folder, name);
        // A build into a folder outside the repository finds the files of the last one.
        rmSync(target, { recursive: true, force: true });
        mkdirSync(dirname(target), { recursive: true });
        retryWhileInUse(() => renameSync(join(dir, 'assets', name), target));
      }
    },
  };
}

const LICENSES = 'licenses.md';

/** Adds the licences of font and pictures to the file in which Vite lists those of the libraries. */
const contentLicenses: Plugin = {
  name: 'content-licenses',
  apply: 'build',
  writeBundle({ dir = '' }) {
    appendFileSync(join(dir, LICENSES), `\n${readFileSync('content/Licenses.txt', 'utf8')}`);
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

/**
 * Settings come from the environment or an `.env` file, which the server reads again after a change. With `npm start`,
 * the local backend provides those that are missing.
 */
function readSettings(isBuild: boolean, mode: string): Record<string, string | undefined> {
  const environment = loadEnv(mode, import.meta.dirname, '');
  if (isBuild) return defineSettings(BUILD_SETTINGS, environment);
  const missing = environment.USE_LOCAL_BACKEND ? LOCAL_BACKEND_SETTINGS : {};
  return defineSettings([...BUILD_SETTINGS, ...DEVELOPER_SETTINGS], { ...missing, ...environment });
}

export default defineConfig(({ command, mode }) => {
  const isBuild = command === 'build';
  // Otherwise another NODE_ENV, of the shell or of `.env`, would build the developers' tools and the pretended store into
  // the game.
  if (isBuild) Object.assign(process.env, { NODE_ENV: 'production', VITE_USER_NODE_ENV: '' });
  return {
    define: readSettings(isBuild, mode),
    // Vite would otherwise expose every variable that begins with "VITE_". No variable begins with "=".
    envPrefix: '=',
    plugins: [
      editorServer,
      layoutExportFiles,
      localBackend,
      reloadAfterContent,
      inlineStyles,
      contentLicenses,
      isBuild && addressAssetsByContent(),
    ],
    // Each content build first deletes a folder in `.cache`, which Windows refuses while that is watched.
    server: { host: true, port: 5173, watch: { ignored: ['**/.cache/**'] } },
    // Pre-bundles the libraries of both pages at the start; otherwise a page reloads when Vite discovers one later.
    optimizeDeps: { entries: ['*.html'] },
    build: {
      // The oldest supported browsers. `src/tsconfig.json` limits the code to the JavaScript library that they know.
      target: ['safari15.4', 'chrome98'],
      chunkSizeWarningLimit: 3000,
      license: { fileName: LICENSES },
      rolldownOptions: {
        input: ['index.html'],
        output: { codeSplitting: { groups: LIBRARY_SCRIPTS } },
      },
    },
  };
});
