// Exports and code may name a picture by its path. These paths lead into the two atlases; there are no such files.

export const GAME_ATLAS_URL = '/assets/generated/burrowlark-atlas.json';
export const GENERATED_UI_ATLAS_URL = '/generated-ui/assets/ui/atlas.json';

/** Returns the path as the game atlas has it: with "/" only, and without one in front. */
export function normalizeAtlasKey(path: string): string {
  return path.replaceAll('\\', '/').replace(/^\/+/, '');
}

/** Whether the picture belongs to the layouts. */
export function isGeneratedUiAtlasPath(path: string): boolean {
  return path.replaceAll('\\', '/').startsWith('/generated-ui/assets/ui/');
}

/** Returns the picture's name in the atlas of the layouts, which is its path relative to "/generated-ui/". */
export function generatedUiFrameName(path: string): string {
  return path
    .trim()
    .replaceAll('\\', '/')
    .replace(/^(\/?generated-ui\/|\/)/, '');
}

/** Returns the file of a picture that lies beside the design tool's exports, relative to their folder. */
export function exportPictureFile(path: string): string {
  return generatedUiFrameName(path).replace(/^(\.\.\/)+/, '');
}
