import type { RunEventPayload, RunEventType } from './RunEventBus.ts';
import type { TutorialContext, TutorialSnapshot, TutorialStep } from './RunTutorial.ts';
import { RunTutorial } from './RunTutorial.ts';

const OPEN_BACKPACK: TutorialStep = {
  message: 'Your backpack is full. Drop extra crops to make room for goal crops.',
  targetId: 'backpack-button',
  blockInput: true,
  holdsRun: true,
  finger: 'above',
  messagePlacement: 'aboveTarget',
};
const SELECT_ITEM: TutorialStep = {
  message: 'Select an extra crop.',
  targetId: 'backpack-dropping-item',
  blockInput: true,
  holdsRun: true,
  finger: 'at',
  messagePlacement: 'top',
};
const DROP_ITEM: TutorialStep = {
  message: 'Drop it to free space.',
  targetId: 'backpack-drop-button',
  blockInput: true,
  holdsRun: true,
  finger: 'above',
  messagePlacement: 'aboveTarget',
};

/** When the backpack is full before the goals are met: leads the player to an item that he can do without. */
export class BackpackDroppingTutorial extends RunTutorial {
  override readonly id = 'backpack-dropping';
  override readonly priority = 70;
  override readonly isAboutBackpack = true;
  private itemId: string | null = null;

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return findItem(snapshot) !== null;
  }

  override onStart(context: TutorialContext): void {
    this.onUpdate(0, context);
  }

  /** Each step follows from how things stand, so it does not matter how the player got there. */
  override onUpdate(_dt: number, { snapshot, effects, show }: TutorialContext): void {
    const itemId = findItem(snapshot);
    if (itemId !== this.itemId) effects.setBackpackDroppingTutorialItem(itemId);
    this.itemId = itemId;
    if (itemId === null) show(null);
    else if (!snapshot.backpackOverlayOpen) show(OPEN_BACKPACK);
    else if (snapshot.selectedBackpackItemId === itemId) show(DROP_ITEM);
    else {
      // Again and again: a swipe may carry it away.
      effects.scrollBackpackDroppingTutorialItemIntoView(itemId);
      show(SELECT_ITEM);
    }
  }

  override onEvent(type: RunEventType, { itemId }: RunEventPayload, context: TutorialContext): void {
    const isDropped = type === 'run:backpack-item-dropped' && itemId === this.itemId;
    if (isDropped) context.completeTutorial(this.id);
  }

  override onStop({ effects }: TutorialContext): void {
    effects.setBackpackDroppingTutorialItem(null);
  }
}

/** Null while there is room in the backpack, and when the player has or still needs all that is in it. */
function findItem({ backpackFull, goalsMet, backpackDroppingCandidateItemId }: TutorialSnapshot): string | null {
  return backpackFull && !goalsMet ? backpackDroppingCandidateItemId : null;
}
