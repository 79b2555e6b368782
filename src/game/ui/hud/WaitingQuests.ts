import { Container, Sprite } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { itemIconTexture } from '../../world/textures/ItemIcons.ts';
import { fitSpriteScale, setSpriteWidthKeepAspect } from '../layout/SpriteFit.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import { createHudText, NumberLabel } from './HudDrawing.ts';
import { getGameplayHudTuning } from './HudTuning.ts';
import type { QuestTaskCard } from './QuestTaskCard.ts';

/** Size relative to a quest card, and the width of the visible part, as a share of a card's width. */
const SIZE = 0.84;
const SEEN_SHARE = 0.42;
/** Vertical positions of the icons, as shares of the height. */
const ICON_PLACES = [0.22, 0.52];
const ICON_SIZE = 0.35;
const COUNT_PLACE = 0.82;

/**
 * A card that peeks out behind the last quest card. It shows how many goals are still waiting for a card, and the items
 * of the first two, because the player may pass them already.
 */
export class WaitingQuests extends Container {
  private readonly offsetX: number;
  private readonly count: NumberLabel;
  private readonly icons: readonly Sprite[];
  private readonly iconSize: number;

  constructor() {
    super({ label: 'waiting-quests', visible: false });
    const { cardWidth, progressFontSize, countStroke } = getGameplayHudTuning().tasks;
    const panel = new Sprite(getPicture(HUD_ASSET_KEYS.taskCardBg));
    setSpriteWidthKeepAspect(panel, cardWidth * SIZE);
    this.pivot.set(panel.width / 2, panel.height / 2);
    this.offsetX = cardWidth * (0.5 + SEEN_SHARE - SIZE / 2);
    const x = cardWidth * (SIZE - SEEN_SHARE / 2);
    this.iconSize = panel.height * ICON_SIZE;
    this.icons = ICON_PLACES.map((place) => new Sprite({ anchor: 0.5, x, y: panel.height * place }));
    const text = createHudText('', progressFontSize, undefined, countStroke);
    text.position.set(x, panel.height * COUNT_PLACE);
    this.count = new NumberLabel(text, (count) => `+${count}`);
    this.addChild(panel, ...this.icons, text);
  }

  /** Follows the last card of the row, which may still be gliding to its slot. */
  show(items: readonly ItemType[], lastCard: Readonly<QuestTaskCard> | null): void {
    this.visible = items.length > 0 && lastCard !== null;
    if (!this.visible || !lastCard) return;
    this.count.show(items.length);
    for (let i = 0; i < this.icons.length; i++) this.showIcon(this.icons[i], items[i]);
    this.position.set(lastCard.x + this.offsetX, lastCard.slotCenter.y);
  }

  private showIcon(icon: Sprite | undefined, item: ItemType | undefined): void {
    if (!icon) return;
    icon.visible = item !== undefined;
    const texture = item && itemIconTexture(item);
    if (!texture || texture === icon.texture) return;
    icon.texture = texture;
    fitSpriteScale(icon, this.iconSize, this.iconSize);
  }
}
