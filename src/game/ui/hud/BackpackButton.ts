import type { Text } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { formatCompactNumber } from '../../core/NumberTexts.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import type { GameplayHudState } from './GameplayHudState.ts';
import { HudButton } from './HudButton.ts';
import { createDesignedIcon, createHudIcon, createHudPanel, createHudText, NumberLabel } from './HudDrawing.ts';
import { BonusCountUp, HudSwell } from './HudFeedback.ts';
import { designToScreen } from './HudLayout.ts';
import { getGameplayHudTuning } from './HudTuning.ts';
import { BONUS_TINT } from './TimerPanel.ts';

const PANEL_TOP = designToScreen(96);
const PANEL_HEIGHT = designToScreen(184);
/** Packs both numbers of a text such as "12/20" into one value for its `NumberLabel`. */
const CELL_FACTOR = 10_000;

/** Animations of the backpack button. They are separate from the button, which the HUD tuner recreates. */
export class BackpackFeedback {
  readonly bonus = new BonusCountUp();
  readonly fill = new HudSwell(0.24);
  /** Bonus cells that the backpack already has, but the button does not count before they have flown in. */
  pendingCells = 0;
}

/** Opens the backpack, and shows how full it is and what its contents are worth. */
export class BackpackButton extends HudButton {
  /** Holds all contents and pulses about its middle, independently of the button's press feedback. */
  private readonly body = new Container({ label: 'backpack-button-body' });
  private readonly openOutline: Graphics;
  private readonly value: NumberLabel;
  private readonly cells: NumberLabel;

  constructor(
    private readonly feedback: BackpackFeedback,
    onTap: () => void,
  ) {
    super('backpack-button', getGameplayHudTuning().backpack, onTap);
    const { width, height } = getGameplayHudTuning().backpack;
    const iconPlace = { centerX: 96.5, centerY: 178, maxWidth: 137, maxHeight: 128 };
    const backpack = createDesignedIcon(HUD_ASSET_KEYS.backpackIcon, iconPlace);
    const valueText = createHudText('0', getGameplayHudTuning().currency.fontSize, 0xffffff, designToScreen(9));
    const cellsText = createHudText('0/0', designToScreen(42), undefined, designToScreen(8));
    cellsText.position.set(designToScreen(97), designToScreen(255.5));
    this.value = new NumberLabel(valueText, (value) => `+${formatCompactNumber(value)}`, designToScreen(112));
    this.cells = new NumberLabel(cellsText, (cells) => `${Math.floor(cells / CELL_FACTOR)}/${cells % CELL_FACTOR}`);
    this.openOutline = new Graphics({ visible: false })
      .roundRect(-2, PANEL_TOP - 2, width + 4, PANEL_HEIGHT + 4, 18)
      .stroke({ color: 0xffffff, width: 3, alpha: 0.72 });

    const countPlate = {
      x: designToScreen(40),
      y: designToScreen(232),
      width: designToScreen(113),
      height: designToScreen(48),
    };
    this.body.addChild(
      createPriceStrip(valueText),
      createHudPanel('gameplay_backpack_bg', { y: PANEL_TOP, width, height: PANEL_HEIGHT }),
      backpack,
      createHudPanel('gameplay_backpack_quantity_bg', countPlate),
      cellsText,
      this.openOutline,
    );
    this.body.pivot.set(width / 2, height / 2);
    this.body.position.copyFrom(this.body.pivot);
    this.addChild(this.body);
    this.place(0);
  }

  /** Moves up by the inset like the boosters, to keep its distance from them. */
  place(bottomInset: number): void {
    const { x, y } = getGameplayHudTuning().backpack;
    this.position.set(x, y - bottomInset);
  }

  showOpen(isOpen: boolean): void {
    this.openOutline.visible = isOpen;
  }

  update({ backpack, carriedValue }: Readonly<GameplayHudState>, dt: number): void {
    const { bonus, fill, pendingCells } = this.feedback;
    bonus.advance(dt);
    fill.advance(dt);
    const totalCells = Math.round(bonus.shownValue(Math.max(0, backpack.totalCells - pendingCells)));
    this.cells.show(backpack.usedCells * CELL_FACTOR + totalCells);
    this.value.show(carriedValue);

    this.cells.text.tint = bonus.isRunning ? BONUS_TINT : 0xffffff;
    this.cells.text.scale.set(1 + 0.08 * Math.max(bonus.amount, fill.amount));
    this.body.scale.set(1 + Math.max(0.14 * bonus.amount, 0.055 * fill.amount));
  }
}

function createPriceStrip(valueText: Text): Container {
  const { x, y, width, height, iconSize, textX, textY } = getGameplayHudTuning().currency;
  const strip = new Container({ label: 'backpack-price-strip', position: { x, y } });
  const coin = createHudIcon(getPicture(HUD_ASSET_KEYS.coinIcon), {
    centerX: designToScreen(40.493),
    centerY: designToScreen(40.493),
    maxWidth: iconSize,
    maxHeight: iconSize,
  });
  valueText.anchor.set(0, 0.5);
  valueText.position.set(textX, textY);
  strip.addChild(createHudPanel('gameplay_backpack_price_bg', { width, height }), coin, valueText);
  return strip;
}
