/*
 * Ties the names that tutorials use for their targets to shapes on the screen. Each name is
 * registered with a function, not a finished shape, so bounds, camera and chosen item are looked
 * up whenever that function is called.
 */
import type { Rect } from '../../../core/Geometry.ts';
import { rectCenter } from '../../../core/Geometry.ts';
import { IN_GAME_BOOSTER_IDS } from '../../../systems/Boosters.ts';
import type { TutorialTargetRegistry } from '../../../ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../../../ui/tutorial/TutorialTargetShape.ts';
import type { RunBasics } from '../RunBasics.ts';

/**
 * In screen units: the centre is converted by the camera, but this radius does not change with
 * zoom.
 */
const GATE_RADIUS = 96;

/** Item of the backpack that a tutorial points at; null if there is none. */
export interface BackpackLesson {
  /**
   * Written by the tutorial effects and read here, so both must be given the same object.
   */
  itemId: string | null;
}

interface RunTutorialTargetsNeeds extends Pick<RunBasics, 'level' | 'hud' | 'camera'> {
  backpackLesson: Readonly<BackpackLesson>;
}

/** Registers what tutorials can point at. Targets on the HUD have no shape while the open backpack covers them. */
export function registerTutorialTargets(targets: TutorialTargetRegistry, needs: RunTutorialTargetsNeeds): void {
  const { hud, camera, level, backpackLesson } = needs;
  const registerOnHud = (id: string, findBounds: () => Rect | null): void => {
    targets.register(id, () => toShape(hud.isBackpackOverlayVisible() ? null : findBounds()));
  };
  registerOnHud('goal-cards', () => hud.getQuestCardsScreenBounds());
  registerOnHud('goal-card-0', () => hud.getTaskCardScreenBounds(0));
  registerOnHud('awakening-bar', () => hud.getAwakeningScreenBounds());
  registerOnHud('backpack-button', () => hud.getBackpackButtonScreenBounds());
  for (const id of IN_GAME_BOOSTER_IDS) {
    registerOnHud(`${id}-button`, () => hud.getBoosterButtonScreenBounds(id));
  }
  // Registered directly, because registerOnHud would drop the shape just while the backpack is
  // open, when this button and the item below are needed.
  targets.register('backpack-drop-button', () => toShape(hud.getBackpackDialogDropButtonScreenBounds()));
  targets.register('backpack-dropping-item', () =>
    toShape(backpackLesson.itemId === null ? null : hud.getBackpackDialogItemScreenBounds(backpackLesson.itemId)),
  );
  const gate = rectCenter(level.gate);
  targets.register('extraction-gate', () => ({
    kind: 'circle',
    center: camera.worldToScreen(gate),
    radius: GATE_RADIUS,
  }));
}

function toShape(rect: Rect | null): TutorialTargetShape | null {
  return rect && { kind: 'rect', rect };
}
