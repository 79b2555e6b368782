import type { PlacedBackpackItem } from '../entities/backpack/Backpack.ts';
import type { GoalProgressRow } from '../ui/hud/GameplayHudState.ts';
import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import type { RunEventPayload, RunEventType } from './RunEventBus.ts';
import type { TutorialContext } from './RunTutorial.ts';
import { RunTutorial } from './RunTutorial.ts';

type Step = 'openBackpack' | 'selectItem' | 'dropItem';

const PRESENTATIONS: Readonly<Record<Step, TutorialPresentation>> = {
  openBackpack: {
    message: 'Your backpack is full. Drop extra crops to make room for goal crops.',
    targetId: 'backpack-button',
    blockInput: true,
    finger: 'above',
    messagePlacement: 'aboveTarget',
  },
  selectItem: {
    message: 'Select an extra crop.',
    targetId: 'backpack-dropping-item',
    blockInput: true,
    finger: 'at',
    messagePlacement: 'aboveTarget',
  },
  dropItem: {
    message: 'Drop it to free space.',
    targetId: 'backpack-drop-button',
    blockInput: true,
    finger: 'above',
    messagePlacement: 'aboveTarget',
  },
};

/** When the backpack is full before the goals are met: leads the player to an item that he can do without. */
export class BackpackDroppingTutorial extends RunTutorial {
  override readonly id = 'backpack-dropping';
  override readonly priority = 70;
  private step: Step = 'openBackpack';
  private itemId: string | null = null;

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return (
      snapshot.backpackFull &&
      !snapshot.goalsMet &&
      !snapshot.backpackOverlayOpen &&
      snapshot.backpackDroppingCandidateItemId !== null
    );
  }

  override onStart(context: TutorialContext): void {
    this.itemId = context.snapshot.backpackDroppingCandidateItemId;
    context.effects.setBackpackDroppingTutorialItem(this.itemId);
    this.onUpdate(0, context);
  }

  override onUpdate(_dt: number, context: TutorialContext): void {
    const { snapshot, effects } = context;
    if (this.itemId === null) throw new Error('Backpack dropping tutorial has no guided item id.');
    if (this.step === 'openBackpack' && snapshot.backpackOverlayOpen) {
      this.step = 'selectItem';
      effects.scrollBackpackDroppingTutorialItemIntoView(this.itemId);
    } else if (this.step === 'selectItem' && snapshot.selectedBackpackItemId === this.itemId) {
      this.step = 'dropItem';
    }
    effects.setRunPaused(true);
    context.show(PRESENTATIONS[this.step]);
  }

  override onEvent(type: RunEventType, { itemId }: RunEventPayload, context: TutorialContext): void {
    const isDropped = type === 'run:backpack-item-dropped' && itemId === this.itemId;
    if (isDropped && this.step === 'dropItem') context.completeTutorial(this.id);
  }

  override onStop({ effects }: TutorialContext): void {
    effects.setBackpackDroppingTutorialItem(null);
  }
}

/** The first item, row by row, that the goals do not need; null when they need them all. */
export function findBackpackDroppingCandidate(
  items: readonly Readonly<PlacedBackpackItem>[],
  goals: readonly Readonly<GoalProgressRow>[],
): string | null {
  let first: Readonly<PlacedBackpackItem> | null = null;
  for (const item of items) {
    if ((!first || isBefore(item, first)) && isSpare(item, items, goals)) first = item;
  }
  return first?.id ?? null;
}

/** The items of a type count towards its goal in their order; what comes after is spare. */
function isSpare(
  item: Readonly<PlacedBackpackItem>,
  items: readonly Readonly<PlacedBackpackItem>[],
  goals: readonly Readonly<GoalProgressRow>[],
): boolean {
  const { cropType } = item;
  let needed = 0;
  for (const goal of goals) if (goal.cropType === cropType) needed += goal.required;
  for (const other of items) if (other.cropType === cropType && isBefore(other, item)) needed--;
  return needed <= 0;
}

function isBefore(a: Readonly<PlacedBackpackItem>, b: Readonly<PlacedBackpackItem>): boolean {
  return a.gridY < b.gridY || (a.gridY === b.gridY && a.gridX < b.gridX);
}
