import type { RunEvent } from './RunEventBus.ts';
import type { TutorialContext, TutorialSnapshot, TutorialStep } from './RunTutorial.ts';
import { RunTutorial, TAP_BUTTON } from './RunTutorial.ts';

const OPEN_BACKPACK: TutorialStep = {
  ...TAP_BUTTON,
  message: 'Your backpack is full. Drop extra crops to make room for goal crops.',
  targetId: 'backpack-button',
};
const SELECT_ITEM: TutorialStep = {
  ...TAP_BUTTON,
  message: 'Select an extra crop.',
  targetId: 'backpack-dropping-item',
  finger: 'at',
  messagePlacement: 'top',
};
const DROP_ITEM: TutorialStep = {
  ...TAP_BUTTON,
  message: 'Drop it to free space.',
  targetId: 'backpack-drop-button',
};

/** Starts when the backpack is full before the goals are met, and leads the player to an item that they can drop. */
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

  /** Chooses the step from the current state, so it does not matter how the player got there. */
  override onUpdate(_dt: number, { snapshot, effects, show }: TutorialContext): void {
    const itemId = findItem(snapshot);
    if (itemId !== this.itemId) effects.setBackpackDroppingTutorialItem(itemId);
    this.itemId = itemId;
    if (itemId === null) show(null);
    else if (!snapshot.backpackOverlayOpen) show(OPEN_BACKPACK);
    else if (snapshot.selectedBackpackItemId === itemId) show(DROP_ITEM);
    else {
      // Repeated every frame, because a swipe may scroll the item out of view.
      effects.scrollBackpackDroppingTutorialItemIntoView(itemId);
      show(SELECT_ITEM);
    }
  }

  override onEvent({ type, payload }: RunEvent, context: TutorialContext): void {
    const isDropped = type === 'run:backpack-item-dropped' && payload.itemId === this.itemId;
    if (isDropped) context.completeTutorial(this.id);
  }

  override onStop({ effects }: TutorialContext): void {
    effects.setBackpackDroppingTutorialItem(null);
  }
}

/** Returns null while the backpack has room, once the goals are met, or if no item can be spared. */
function findItem(snapshot: TutorialSnapshot): string | null {
  // Not destructured, because reading the candidate searches the whole backpack.
  return snapshot.backpackFull && !snapshot.goalsMet ? snapshot.backpackDroppingCandidateItemId : null;
}
