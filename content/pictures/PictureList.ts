import type { LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { LAYOUTS } from '../layouts/Layouts.ts';
import { HUD_PICTURES } from '../layouts/pictures/HudPictures.ts';
import { FARMERS, INFINITY, PARCEL, PORTABLE_DOOR, ROPE } from '../layouts/pictures/IconPictures.ts';
import { PORTRAITS } from '../layouts/pictures/PortraitPictures.ts';
import { COIN_PICTURES } from '../layouts/pictures/TreasurePictures.ts';
import { findUiPicture, pictureOfScreens } from '../layouts/UiPicture.ts';
import { CROP_MARK_PICTURES } from './CropMarkPictures.ts';
import { EFFECT_PICTURES } from './EffectPictures.ts';
import { FIELD_PICTURES, MEADOW_PICTURE, TILE_PICTURES } from './FieldPictures.ts';
import { HARVEST_PICTURES } from './HarvestPictures.ts';
import type { Picture } from './Picture.ts';
import { pictureOfRow } from './Picture.ts';
import { SCREEN_PICTURES } from './ScreenPictures.ts';

/** UI pictures that code shows outside of layouts. */
const SHOWN_BY_CODE = [
  ...HUD_PICTURES,
  ...PORTRAITS,
  ...Object.values(COIN_PICTURES),
  INFINITY,
  PORTABLE_DOOR,
  ROPE,
  PARCEL,
  FARMERS,
];

/** Pictures that layouts enlarge even more are soft glows, which need no extra pixels. */
const LARGEST_ZOOM = 1.7;

/** Returns all UI pictures with the largest scale at which they are drawn. */
function findZooms(): ReadonlyMap<string, number> {
  const zooms = new Map(SHOWN_BY_CODE.map(({ name }) => [name, 1]));
  const visit = ({ assetId, width, scaleX = 1, children }: LayoutNode, scale: number): void => {
    if (assetId) {
      const { width: ownWidth, insets } = findUiPicture(assetId);
      const zoom = insets ? scale : (scale * width) / ownWidth;
      zooms.set(assetId, Math.max(zoom, zooms.get(assetId) ?? 0));
    }
    for (const child of children ?? []) visit(child, scale * scaleX);
  };
  for (const { children } of Object.values(LAYOUTS)) for (const node of children) visit(node, 1);
  return zooms;
}

/** All pictures of the game, except the few that the page loads by URL. */
export const PICTURES: readonly Picture[] = [
  pictureOfRow('meadow', MEADOW_PICTURE),
  ...TILE_PICTURES.map((row) => pictureOfRow('exact', row)),
  ...[FIELD_PICTURES, CROP_MARK_PICTURES, HARVEST_PICTURES, EFFECT_PICTURES].flatMap((rows) =>
    rows.map((row) => pictureOfRow('field', row)),
  ),
  ...SCREEN_PICTURES.map((row) => pictureOfRow('screens', row)),
  ...[...findZooms()].map(([name, zoom]) =>
    pictureOfScreens(findUiPicture(name), zoom > LARGEST_ZOOM ? 1 : Math.max(1, zoom)),
  ),
];
