/*
 * Builds and places the plain counters and the settings button along the upper edge of the screen.
 * The currency counter and the button are created here, with fixed positions in design units. The
 * heart widget and its plus button are passed in and only sized and placed, with the room for the
 * settings button kept free to their right.
 */
import type { Text } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { DESIGN_WIDTH, GAME_COLORS } from '../../core/GameConstants.ts';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { PRESS_FEEDBACK_DEFAULTS } from '../widgets/PressFeedback.ts';
import { getUiTexture } from '../widgets/UiTextures.ts';
import { getHeartUiTuning } from './HeartUiTuning.ts';
import type { HomeHeartWidget } from './HomeHeartWidget.ts';
import type { HomeRefillPlusButton } from './HomeRefillPlusButton.ts';

// Plain displays for the upper edge of the home screen, which shows `HomeTopPanel` instead.

const MENU_SETTINGS_BUTTON_SIZE = 28;
const MENU_SETTINGS_RIGHT_MARGIN = 12;
const MENU_SETTINGS_BUTTON_Y = 22;
const MENU_HEART_WIDGET_GAP = 10;
const MENU_HEART_PLUS_INSET = 6;

/**
 * The radius is half the height, which gives the panel round ends.
 */
const CURRENCY_PANEL = { x: 14, y: 20, width: 110, height: 40, radius: 20 };

export interface CurrencyHud {
  readonly view: Container;
  readonly currencyIcon: Sprite;
  readonly currencyLabel: Text;
}

export function createCurrencyHud(amount: number): CurrencyHud {
  const { x, y, width, height, radius } = CURRENCY_PANEL;
  const panel = new Sprite({ texture: getPicture('currency_panel_bg'), x, y, width, height, alpha: 0.74 });
  // Drawn at the panel's own coordinates and added to the same view, so that the mask moves along
  // with the picture it clips.
  const mask = new Graphics().roundRect(x, y, width, height, radius).fill(0xffffff);
  panel.mask = mask;
  const currencyIcon = createFittedSprite(getPicture('coin_currency'), 34);
  currencyIcon.position.set(36, 39);
  // Anchored at its left end, so a longer amount grows to the right, away from the coin.
  const currencyLabel = createGameText(formatWholeNumber(amount), {
    size: 24,
    outline: { color: 0x07090c, width: 6 },
    anchor: { x: 0, y: 0.5 },
  });
  currencyLabel.position.set(60, 39);
  const view = new Container({ label: 'main-menu-currency-hud' });
  view.addChild(panel, mask, currencyIcon, currencyLabel);
  return { view, currencyIcon, currencyLabel };
}

/** Shows a drawn gear while the UI textures are not loaded. */
export function createTopRightSettingsButton(onOpenSettings: () => void): Container {
  const size = MENU_SETTINGS_BUTTON_SIZE;
  const texture = getUiTexture('main_menu_settings_icon');
  const gear = texture ? new Sprite({ texture, width: size, height: size }) : drawGear(new Graphics(), false);
  const button = new Container({ label: 'main-menu-settings-button', alpha: 0.95, children: [gear] });
  // The right edge ends 12 units before the screen's edge, so the left edge is at `DESIGN_WIDTH` -
  // 40.
  button.position.set(DESIGN_WIDTH - MENU_SETTINGS_RIGHT_MARGIN - size, MENU_SETTINGS_BUTTON_Y);
  onPress(button, onOpenSettings, { ...PRESS_FEEDBACK_DEFAULTS, center: { x: size / 2, y: size / 2 } });
  // The drawn gear is redrawn in its hover colours, while the picture is only darkened; a white
  // tint gives it back its own colours.
  const showHover = (isHovered: boolean) => {
    if (gear instanceof Graphics) drawGear(gear, isHovered);
    else gear.tint = isHovered ? 0xe6e6e6 : 0xffffff;
  };
  button.on('pointerover', () => showHover(true));
  button.on('pointerout', () => showHover(false));
  return button;
}

/** Places the heart widget left of the settings button, and its plus button on its right end. */
export function layOutHeartHud(heartWidget: HomeHeartWidget, refillPlusButton: HomeRefillPlusButton): void {
  const { heartSize, heartY, rightMargin, plusSize, plusOffsetX, plusOffsetY } = getHeartUiTuning().topBar;
  // Both sizes must be set before measuring, because the position depends on the resulting bounds.
  heartWidget.setLayout(heartSize, plusSize);
  refillPlusButton.setSize(plusSize);
  const { width, height } = heartWidget.getMeasuredBounds();
  // 28 + 12 + 10 = 50 units. With a `rightMargin` of 0, the widget ends 10 units left of the
  // settings button.
  const settingsRoom = MENU_SETTINGS_BUTTON_SIZE + MENU_SETTINGS_RIGHT_MARGIN + MENU_HEART_WIDGET_GAP;
  const x = DESIGN_WIDTH - rightMargin - settingsRoom - width;
  heartWidget.position.set(x, heartY);
  // Before the tuned offsets, the plus ends 6 units inside the widget's right end and is centred
  // vertically: a plus of 20 in a widget of 40 starts 10 below its top.
  refillPlusButton.position.set(
    x + width - plusSize - MENU_HEART_PLUS_INSET + plusOffsetX,
    heartY + (height - plusSize) / 2 + plusOffsetY,
  );
}

function drawGear(gear: Graphics, isHovered: boolean): Graphics {
  const size = MENU_SETTINGS_BUTTON_SIZE;
  const middle = size / 2;
  const line = { color: GAME_COLORS.buttonText, width: 2 };
  // The same graphics object is redrawn on each hover change, so the old drawing has to go first.
  gear
    .clear()
    .roundRect(0, 0, size, size, 8)
    .fill(isHovered ? GAME_COLORS.buttonHover : GAME_COLORS.button)
    .stroke({ color: 0x4a3420, width: 2 });
  gear.circle(middle, middle, 5).stroke(line);
  for (let spoke = 0; spoke < 8; spoke++) {
    // Spokes are 45 degrees apart. Spoke 1 has x and y of about 0.71, so it runs from about 5 to 7
    // units right of and below the middle.
    const [x, y] = [Math.cos((spoke * Math.PI) / 4), Math.sin((spoke * Math.PI) / 4)];
    gear.moveTo(middle + 7 * x, middle + 7 * y).lineTo(middle + 10 * x, middle + 10 * y);
  }
  // One stroke draws all eight spokes, whose lines have been gathered in the path.
  return gear.stroke(line);
}
