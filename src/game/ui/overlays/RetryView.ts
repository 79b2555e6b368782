/*
 * Binds the "run-failed" layout to two booster slots and a retry button, and fits the panel to the
 * boosters that are unlocked. The constructor records the measures of the untouched layout, and
 * `show` works from these records, so it can run repeatedly without the changes adding up. While
 * the view is shown, `animate` has to be called regularly, as it refreshes the slots and drives
 * the idle motion. The player's choice lives in the slots and is read only when the retry button
 * is pressed.
 */
import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { BoosterStock, ChoosableBoosterId, OuterBoosterChoice } from '../../systems/OuterBoosterChoice.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { BoosterSlot } from '../preLevel/BoosterSlot.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { attachDialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import { breathe, standOnFeet, sway } from './IdleMotion.ts';

const EAGER = { angle: 0.03, periodMs: 900 };
/** Height of the boosters on the panel, in layout units. */
const BOOSTERS_HEIGHT = 286;

export interface RetryViewOptions {
  stocks: Readonly<Record<ChoosableBoosterId, BoosterStock>>;
  /** Called when the player taps a booster that has run out, with the position of its slot on the screen. */
  onNeedBooster: (id: ChoosableBoosterId, slotGlobal: PointData) => void;
  onRetry: (choice: OuterBoosterChoice) => void;
  onClose: () => void;
}

/** The last view of a failed run. It shows the lost energy, and lets the player choose boosters and try again. */
export class RetryView extends Container {
  private readonly panelHeight: number;
  private readonly endingY: number;
  private readonly slots: Readonly<Record<ChoosableBoosterId, BoosterSlot>>;
  private readonly firstSlotX: number;
  private readonly stocks: RetryViewOptions['stocks'];

  constructor(
    private readonly screen: LayoutScreen<'run-failed'>,
    { stocks, onNeedBooster, onRetry, onClose }: RetryViewOptions,
  ) {
    super({ label: 'run-failed-view', visible: false });
    this.stocks = stocks;
    standOnFeet(screen.get('worker'));
    // Must be read before the first `show`, which overwrites both values. Subtracting from the
    // current height instead would shrink the panel further on each call.
    this.panelHeight = screen.get('panel').height;
    this.endingY = screen.get('ending').y;
    const createSlot = (id: ChoosableBoosterId) => {
      const place = screen.get(`${id}-slot`);
      // The centre is worked out at the tap, not here, because `show` can move the backpack slot.
      const onNoneLeft = () => onNeedBooster(id, getGlobalCenter(place));
      // Without an `onLocked` callback, the slot's own handler does nothing when a locked booster
      // is tapped.
      return new BoosterSlot(place, { id, stock: stocks[id], noneLabel: '+', onNoneLeft });
    };
    this.slots = { backpack: createSlot('backpack'), time: createSlot('time') };
    this.firstSlotX = this.slots.backpack.place.x;
    onClosePress(screen.get('close-button'), onClose);
    onPress(screen.get('green-button'), () => {
      onRetry({ backpackActive: this.slots.backpack.isChosen, timeActive: this.slots.time.isChosen });
    });
    this.addChild(screen);
    attachDialogOpenAnimation(this, {
      panel: this,
      panelBounds: { x: 0, y: 0, width: DESIGN_WIDTH, height: DESIGN_HEIGHT },
      startScale: 0.86,
      peakScale: 1.085,
      durationMs: 255,
    });
  }

  show(lostEnergy: number): void {
    const { screen, stocks } = this;
    const { backpack, time } = this.slots;
    screen.get('energy').visible = lostEnergy > 0;
    screen.get('lost-energy').text = `-${lostEnergy}`;
    // Drops the choice of the previous failure, except for infinite boosters, which stay selected.
    backpack.reset();
    time.reset();
    // The backpack booster is unlocked first, and is centred as long as it is the only one.
    const hasBoosters = stocks.backpack.isUnlocked;
    time.place.visible = stocks.time.isUnlocked;
    // With slots at x = 100 and x = 300, a lone backpack stands at 200. The time slot itself never
    // moves, so the midpoint stays the same on every call.
    backpack.place.x = time.place.visible ? this.firstSlotX : (this.firstSlotX + time.place.x) / 2;
    // Without boosters, the panel gets 286 units shorter and the ending moves up by the same
    // amount to close the gap.
    const saved = hasBoosters ? 0 : BOOSTERS_HEIGHT;
    screen.get('boosters').visible = hasBoosters;
    screen.get('panel').height = this.panelHeight - saved;
    screen.get('ending').y = this.endingY - saved;
    this.visible = true;
  }

  animate(elapsedMs: number): void {
    if (!this.visible) return;
    this.slots.backpack.update();
    this.slots.time.update();
    breathe(this.screen.get('retry'), elapsedMs);
    sway(this.screen.get('worker'), elapsedMs, EAGER);
  }
}
