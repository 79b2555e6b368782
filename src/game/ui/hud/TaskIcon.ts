import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { findItemIcon } from '../../entities/backpack/ItemPicture.ts';
import { createCropSpine } from '../../world/spine/SpineFactories.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import type { IconPlace } from './HudDrawing.ts';
import { createHudIcon } from './HudDrawing.ts';

/** Side of the square that a moving figure and the drawn bag fill. */
const FULL_SIZE = 48;
const FIGURE_SHARE = 0.72;

/**
 * Creates the icon of a goal. A crop without a picture shows its moving figure; without one, the first three cards show
 * a tool and the others a drawn bag.
 */
export function createTaskIcon(cropName: string, cardIndex: number, place: Readonly<IconPlace>): Container {
  const texture = findItemIcon({ name: cropName });
  if (texture) return createHudIcon(texture, place);
  const figure = createCropSpine(cropName);
  if (figure) return placeInBox(figure, place, FIGURE_SHARE);
  const tool = HUD_ASSET_KEYS.taskIcons[cardIndex];
  return tool ? createHudIcon(getPicture(tool), place) : placeInBox(createFallbackBagIcon(), place);
}

function placeInBox(view: Container, place: Readonly<IconPlace>, share = 1): Container {
  const { centerX, centerY, maxWidth, maxHeight } = place;
  view.position.set(centerX, centerY);
  view.scale.set((view.scale.x * share * Math.min(maxWidth, maxHeight)) / FULL_SIZE);
  return view;
}

function createFallbackBagIcon(): Graphics {
  return new Graphics({ label: 'fallback-bag-icon' })
    .poly([-9, -2, -24, -30, -4, -16, 1, -34, 12, -12, 26, -26, 15, 0])
    .fill(0x5ec34a)
    .stroke({ width: 4, color: 0x16351a })
    .roundRect(-21, -3, 42, 28, 12)
    .fill(0xe97830)
    .stroke({ width: 4, color: 0x5a2d18 })
    .moveTo(-8, 7)
    .lineTo(4, 9)
    .moveTo(-12, 16)
    .lineTo(10, 17)
    .stroke({ width: 2, color: 0x612c16 });
}
