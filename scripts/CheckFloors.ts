import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path/posix';

/**
 * The floors of the architecture, top to bottom. A file imports only from its own floor or below. Each entry is a path
 * prefix under src/game/; the longest matching prefix decides.
 */
const FLOORS: readonly (readonly string[])[] = [
  ['../editor/'],
  ['main', 'startup/'],
  ['Game', 'flows/', 'devtools/'],
  ['screens/', 'tutorials/'],
  ['ui/'],
  ['entities/'],
  ['world/', 'ui/layout/', 'ui/motion/', 'ui/widgets/'],
  ['services/', 'engine/'],
  ['systems/'],
  ['levels/'],
  ['core/'],
];
const ROOT = 'src/game';
const IMPORT = /^\s*(?:import|export)\s+(type\b)?[^;]*?from\s+'(\.[^']+)'/gm;
/**
 * Types that lower floors may import. Crops, enemies and boosters name their pictures, sounds and skins, and these names
 * are listed where the files are loaded.
 */
const CONTENT_NAMES = ['engine/pictures/PictureNames.ts', 'engine/sound/SfxCatalog.ts', 'world/spine/SpineAssets.ts'];
/** Index in `FLOORS` of the lowest floor that may import services; lower floors reach them through callbacks. */
const SERVICES_CALLERS_LOWEST_FLOOR = 2;
/** The level editor may import from this floor downwards. The game never imports the editor. */
const EDITOR_USES_FROM = 'entities/';

const floorByPrefix = FLOORS.flatMap((prefixes, floor) => prefixes.map((prefix) => ({ prefix, floor }))).sort(
  (a, b) => b.prefix.length - a.prefix.length,
);

function floorOf(path: string): number {
  const found = floorByPrefix.find(({ prefix }) => path.startsWith(prefix));
  if (!found) throw new Error(`${path} stands on no floor: add its folder to scripts/CheckFloors.ts.`);
  return found.floor;
}

const problems: string[] = [];
for (const name of readdirSync('src', { recursive: true, encoding: 'utf8' })) {
  if (!name.endsWith('.ts')) continue;
  const file = relative(ROOT, join('src', name.replaceAll('\\', '/')));
  const isEditor = file.startsWith('../editor/');
  const floor = floorOf(isEditor ? EDITOR_USES_FROM : file);
  for (const [, type, target = ''] of readFileSync(join(ROOT, file), 'utf8').matchAll(IMPORT)) {
    const imported = relative(ROOT, join(ROOT, dirname(file), target));
    if (imported.startsWith('../..') || (isEditor && imported.startsWith('../editor/'))) continue;
    if (type && CONTENT_NAMES.includes(imported)) continue;
    if (floorOf(imported) < floor) problems.push(`${file} imports ${imported}, which stands on a floor above it.`);
    const reachesServices = !type && imported.startsWith('services/') && !file.startsWith('services/');
    if (reachesServices && floor > SERVICES_CALLERS_LOWEST_FLOOR)
      problems.push(`${file} imports ${imported}: services are reached from the top floors and through callbacks.`);
  }
}
for (const problem of problems) console.error(problem);
if (problems.length > 0) {
  console.error('Move what both need to the lower floor, or hand it down as a value or a callback: see docs/house.md.');
  process.exit(1);
}
