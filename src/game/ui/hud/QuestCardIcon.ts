import type { Texture } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { getTreeLogItemTexture } from '../../entities/crops/CropTextures.ts';
import { isPlainTreeCropType } from '../../levels/CropCatalog.ts';
import { createCropSpine } from '../../world/spine/CropSpine.ts';
import { carryBagTexture, itemIconTexture, itemIconTextureForName } from '../../world/textures/ItemIcons.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import { getUiTexture } from '../widgets/UiTextures.ts';
import { createHudIcon } from './HudDrawing.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

/** The size that crop figures and the drawn bag are made for. */
const FIGURE_SIZE = 48;
const FIGURE_SCALE = 0.72;
/** The card's picture, and the part of it that an item fills: all that the counts leave free. */
const CARD_PIXELS = { width: 191, height: 208 };
const ITEM_BOX = { centerY: 86, width: 136, height: 132 };
/** Drawn icons may be larger than the boxes the tuning names. */
const BOX_GROWTH = 1.75;

export interface TaskIconRequest {
  cropType: string;
  /** A kind of item icon, for goals that name one. */
  iconKey: string | null;
  /** The card's place in the row: picks the icon of last resort. */
  index: number;
  cardWidth: number;
  cardHeight: number;
}

/** The best picture there is for a goal: its item, else its figure or bag, else a tool, else a drawn bag. */
export function createTaskIcon({ cropType, iconKey, index, cardWidth, cardHeight }: TaskIconRequest): Container {
  const { iconMaxWidth, iconMaxHeight, iconY } = getGameplayHudTuning().tasks;
  const itemPlace = {
    centerX: cardWidth / 2,
    centerY: (cardHeight * ITEM_BOX.centerY) / CARD_PIXELS.height,
    maxWidth: (cardWidth * ITEM_BOX.width) / CARD_PIXELS.width,
    maxHeight: (cardHeight * ITEM_BOX.height) / CARD_PIXELS.height,
  };
  const fallbackPlace = {
    centerX: cardWidth / 2,
    centerY: iconY,
    maxWidth: iconMaxWidth * BOX_GROWTH,
    maxHeight: iconMaxHeight * BOX_GROWTH,
  };
  const figureScale = Math.min(fallbackPlace.maxWidth, fallbackPlace.maxHeight) / FIGURE_SIZE;
  const figurePlace = { x: fallbackPlace.centerX, y: fallbackPlace.centerY };

  const item = iconKey ? itemIconTexture(iconKey) : findItemTexture(cropType);
  if (item) return createHudIcon(item, itemPlace);
  const figure = createCropSpine(cropType);
  if (figure) return placeFigure(figure, figurePlace, FIGURE_SCALE * figureScale);
  const spare = carryBagTexture(cropType) ?? getUiTexture(HUD_ASSET_KEYS.taskIcons[index] ?? '');
  if (spare) return createHudIcon(spare, fallbackPlace);
  return placeFigure(createFallbackBagIcon(), figurePlace, figureScale);
}

function findItemTexture(cropType: string): Texture | null {
  return itemIconTextureForName(cropType) ?? (isPlainTreeCropType(cropType) ? getTreeLogItemTexture() : null);
}

function placeFigure(figure: Container, { x, y }: Point, scale: number): Container {
  figure.position.set(x, y);
  figure.scale.set(scale);
  return figure;
}

function createFallbackBagIcon(): Container {
  const leaves = new Graphics()
    .poly([-9, -2, -24, -30, -4, -16, 1, -34, 12, -12, 26, -26, 15, 0])
    .fill(0x5ec34a)
    .stroke({ color: 0x16351a, width: 4 });
  const bag = new Graphics()
    .roundRect(-21, -3, 42, 28, 12)
    .fill(0xe97830)
    .stroke({ color: 0x5a2d18, width: 4 })
    .moveTo(-8, 7)
    .lineTo(4, 9)
    .moveTo(-12, 16)
    .lineTo(10, 17)
    .stroke({ color: 0x612c16, width: 2 });
  const icon = new Container({ label: 'fallback-bag-icon' });
  icon.addChild(leaves, bag);
  return icon;
}
