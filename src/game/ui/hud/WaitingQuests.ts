import { Container, Sprite } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';
import { setSpriteWidthKeepAspect } from '../layout/SpriteFit.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import { createHudText, NumberLabel } from './HudDrawing.ts';
import { HUD_LAYOUT } from './HudLayout.ts';
import type { QuestTaskCard } from './QuestTaskCard.ts';

/** Size relative to a quest card, and the width of the visible part, as a share of a card's width. */
const SIZE = 0.84;
const SEEN_SHARE = 0.42;

/** A card that peeks out behind the last quest card and shows how many goals are still waiting for a card. */
export class WaitingQuests extends Container {
  private readonly offsetX: number;
  private readonly count: NumberLabel;

  constructor() {
    super({ label: 'waiting-quests', visible: false });
    const { cardWidth, progressFontSize, countStroke } = HUD_LAYOUT.tasks;
    const panel = new Sprite(getPicture(HUD_ASSET_KEYS.taskCardBg));
    setSpriteWidthKeepAspect(panel, cardWidth * SIZE);
    this.pivot.set(panel.width / 2, panel.height / 2);
    this.offsetX = cardWidth * (0.5 + SEEN_SHARE - SIZE / 2);
    const text = createHudText('', progressFontSize, undefined, countStroke);
    text.anchor.set(0.5);
    text.position.set(cardWidth * (SIZE - SEEN_SHARE / 2), panel.height / 2);
    this.count = new NumberLabel(text, (count) => `+${count}`);
    this.addChild(panel, text);
  }

  /** Follows the last card of the row, which may still be gliding to its slot. */
  show(count: number, lastCard: Readonly<QuestTaskCard> | null): void {
    this.visible = count > 0 && lastCard !== null;
    if (!this.visible || !lastCard) return;
    this.count.show(count);
    this.position.set(lastCard.x + this.offsetX, lastCard.slotCenter.y);
  }
}
