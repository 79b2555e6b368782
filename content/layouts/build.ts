import { mkdirSync, writeFileSync } from 'node:fs';
import { writeAtlas } from '../art/AtlasPacker.ts';
import type { ContentBuilder } from '../build.ts';
import { LAYOUTS } from './Layouts.ts';
import { HUD_PICTURES } from './pictures/HudPictures.ts';
import * as icons from './pictures/IconPictures.ts';
import type { UiPicture } from './UiPicture.ts';
import { findUiPicture, paint } from './UiPicture.ts';

const FOLDER = 'public/generated-ui';

/** Code also takes these from the sheet by their names, whether a layout shows them or not. */
const ASKED_BY_CODE = [...HUD_PICTURES, icons.INFINITY, icons.BACKPACK];

/** Writes one file a screen and packs the pictures of all of them into one sheet. */
export const build: ContentBuilder = async (report) => {
  mkdirSync(FOLDER, { recursive: true });
  const pictures = new Set<UiPicture>(ASKED_BY_CODE);
  for (const layout of LAYOUTS) {
    writeFileSync(`${FOLDER}/${layout.name}.json`, JSON.stringify(layout));
    for (const { id } of layout.assets) pictures.add(findUiPicture(id));
  }
  report(`${LAYOUTS.length} layouts, ${pictures.size} pictures`);

  let painted = 0;
  const pieces = await Promise.all(
    [...pictures].map(async (picture) => {
      const piece = { name: picture.src, ...(await paint(picture)) };
      painted += 1;
      if (painted % 25 === 0) report(`${painted} of ${pictures.size} pictures`);
      return piece;
    }),
  );
  await writeAtlas({ file: `${FOLDER}/assets/ui/atlas.json`, maxWidth: 4096, maxHeight: 4096 }, pieces);
};
