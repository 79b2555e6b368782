import { keysOf } from '../../src/game/core/Tables.ts';
import {
  GAME_ATLAS_URL,
  GENERATED_UI_ATLAS_URL,
  generatedUiFrameName,
  isGeneratedUiAtlasPath,
  normalizeAtlasKey,
} from '../../src/game/engine/pictures/PicturePaths.ts';
import type { PictureAtlasIndex, PictureFrame } from '../../src/game/engine/pictures/PictureSheets.ts';
import type { UiTextureKey } from '../../src/game/ui/widgets/UiTexturePaths.ts';
import { uiTexturePaths } from '../../src/game/ui/widgets/UiTexturePaths.ts';
import type { Frame } from '../art/Raster.ts';
import type { Picture } from './Picture.ts';

/** A picture with the place of its pixels on a page of its sheet. */
export interface PlacedPicture {
  readonly picture: Picture;
  readonly page: string;
  readonly frame: Frame;
}

/** A frame of an atlas, with the path by which code and exports may ask for it. */
interface AtlasEntry {
  readonly path: string;
  readonly page: string;
  readonly frame: PictureFrame;
}

/** Keys that show the picture of another name. */
const SAME_PICTURES: Partial<Record<UiTextureKey, string>> = {
  dialog_backpack_icon: 'gameplay_backpack_icon',
  energy_ticket: 'home_currency_energy_icon',
  gameplay_booster_badge_bg: 'notification_badge',
  gameplay_coin_icon: 'coin_currency',
  main_menu_settings_icon: 'main-menu/settings',
  pause_button_green: 'shared/button-green-180',
  pause_dialog_continue_button: 'shared/button-green-240',
  pause_dialog_quit_button: 'shared/button-red-210',
  quantity_bg: 'notification_badge',
  tab_lock_icon: 'lock',
};

/** Stands in for pictures that no screen shows. The outermost pixels of this sheet are empty. */
const EMPTY = { page: 'screens', frame: describeFrame({ x: 0, y: 0, w: 1, h: 1 }, { w: 8, h: 8 }) } as const;

/** Returns the contents of both atlases by their URLs. Every key of the UI finds a picture at its path. */
export function buildAtlasIndexes(placed: readonly PlacedPicture[]): Readonly<Record<string, PictureAtlasIndex>> {
  const entries = new Map(placed.map((one) => [one.picture.name, entryOf(one)]));
  const taken = new Set([...entries.values()].map(({ path }) => path));
  for (const key of keysOf(uiTexturePaths)) {
    const path = uiTexturePaths[key];
    if (taken.has(path)) continue;
    taken.add(path);
    const { page, frame } = entries.get(SAME_PICTURES[key] ?? '') ?? EMPTY;
    const { name: _, ...unnamed } = frame;
    entries.set(key, { path, page, frame: unnamed });
  }
  const all = [...entries.values()];
  const isOfLayouts = ({ path }: AtlasEntry): boolean => isGeneratedUiAtlasPath(path);
  return {
    [GAME_ATLAS_URL]: indexOf(
      all.filter((entry) => !isOfLayouts(entry)),
      normalizeAtlasKey,
    ),
    [GENERATED_UI_ATLAS_URL]: indexOf(all.filter(isOfLayouts), generatedUiFrameName),
  };
}

function entryOf({ picture, page, frame }: PlacedPicture): AtlasEntry {
  const { name, path, width, height, insets } = picture;
  const [left = 0, top = 0, right = 0, bottom = 0] = insets ?? [];
  const borders = insets && { left, top, right, bottom };
  return {
    path,
    page,
    frame: { name, ...describeFrame(frame, { w: width, h: height }), ...(borders && { borders }) },
  };
}

function describeFrame(frame: Frame, sourceSize: { w: number; h: number }): PictureFrame {
  return { frame, rotated: false, trimmed: false, spriteSourceSize: { x: 0, y: 0, ...sourceSize }, sourceSize };
}

function indexOf(entries: readonly AtlasEntry[], keyOf: (path: string) => string): PictureAtlasIndex {
  const describePage = (page: string) => {
    const own = entries.filter((entry) => entry.page === page);
    const frames = Object.fromEntries(own.map(({ path, frame }) => [keyOf(path), frame]));
    return [page, { frames, meta: { image: `${page}.webp` } }] as const;
  };
  return Object.fromEntries([...new Set(entries.map(({ page }) => page))].map(describePage));
}
