/*
 * Turns what a tutorial asks for into calls and flag changes on the parts of the run. The returned
 * object keeps no state of its own: its methods forward to the HUD, the camera, the harvest and
 * other parts, or write a flag that is read elsewhere. Some effects come back to the tutorials:
 * the lesson hold lets the host keep updating them before the worker has arrived, and the backpack
 * lesson object tells the registered targets which item to point at.
 */
import { PLAYER_RADIUS } from '../../../core/GameConstants.ts';
import { createFtueCrops } from '../../../levels/FtueCropPositions.ts';
import { moveToFreePosition } from '../../../levels/MovementBlockers.ts';
import type { TutorialEffects } from '../../../tutorials/RunTutorial.ts';
import type { TutorialJoystickGesture } from '../../../tutorials/TutorialJoystickGesture.ts';
import type { BoosterUse } from '../boosters/BoosterUse.ts';
import type { GoalCompass } from '../boosters/GoalCompass.ts';
import type { GateArrow } from '../GateArrow.ts';
import type { BackpackMenu } from '../harvest/BackpackMenu.ts';
import type { CropHarvest } from '../harvest/CropHarvest.ts';
import type { CropSpawns } from '../harvest/CropSpawns.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { AwakeningTiers } from '../threats/AwakeningTiers.ts';
import type { BackpackLesson } from './RunTutorialTargets.ts';

export interface RunTutorialEffectsNeeds extends RunBasics {
  crops: CropSpawns;
  harvest: CropHarvest;
  menu: BackpackMenu;
  boosts: BoosterUse;
  compass: GoalCompass;
  awakeningTiers: AwakeningTiers;
  gateArrow: GateArrow;
}

interface TutorialEffectsNeeds extends RunTutorialEffectsNeeds {
  gesture: TutorialJoystickGesture;
  backpackLesson: BackpackLesson;
}

/** Creates everything that tutorials can do to the run. */
export function createTutorialEffects(needs: TutorialEffectsNeeds): TutorialEffects {
  const { options, level, state, worker, layers, hud, gesture, backpackLesson } = needs;
  const { awakening, camera, floats, movement, crops, harvest, menu, boosts, compass } = needs;
  return {
    setHudTutorialVisibility: (mask) => {
      // Parts of the HUD that were hidden during the whole run must not appear at its end.
      if (mask || !state.end) hud.setTutorialVisibilityMask(mask);
    },
    setJoystickPreviewVisible: (isVisible) => options.input.setJoystickPreviewVisible(isVisible),
    playJoystickMoveGesture: (direction) => gesture.playMoveGesture(direction),
    clearJoystickMoveGesture: () => gesture.stop(),
    setGoalCompassCropTypes: (cropTypes) => {
      // Copies the types into a new set, so later changes to the caller's collection have no
      // effect here. A null is passed on as it is.
      compass.goalCompassCropTypes = cropTypes && new Set(cropTypes);
    },
    revealLevel1FtueCarrots: () => needs.awakeningTiers.revealLevel1FtueCarrots(),
    setRunPaused: (isPaused) => {
      state.hold('lesson', isPaused);
      // The message may lie where an arrow is.
      layers.pointers.visible = !isPaused;
    },
    grantBooster: (id, count) => {
      const controller = options.boosterController;
      // Fills only an empty stock: a player who has one left keeps one, and a player with none is
      // granted the count. Without a controller nothing happens.
      if (controller && controller.getCount(id) <= 0) controller.grant(id, count);
    },
    setBoosterHighlighted: (id, isHighlighted) => {
      if (id === 'scarecrow') boosts.highlightScarecrow = isHighlighted;
    },
    setTutorialBoosterUseEnabled: (id, isEnabled) => {
      if (isEnabled) boosts.tutorialBoosterUseEnabled.add(id);
      else boosts.tutorialBoosterUseEnabled.delete(id);
    },
    setBackpackDroppingTutorialItem: (itemId) => {
      // Changes the shared object in place, because the target 'backpack-dropping-item' reads the
      // item from this same object.
      backpackLesson.itemId = itemId;
      // Naming an item clears the current selection; ending the lesson with null leaves the
      // selection alone.
      if (itemId !== null) menu.selectBackpackItem(null);
    },
    scrollBackpackDroppingTutorialItemIntoView: (itemId) => hud.scrollBackpackDialogItemIntoView(itemId),
    closeBackpack: () => hud.closeBackpack(),

    setTutorialBanner: (text) => needs.banner.setTutorialBanner(text),
    addFtueCrops: (wave) => {
      for (const crop of createFtueCrops(level.gate, wave)) {
        // Levels may have trees, water or their edge there.
        moveToFreePosition(crop, PLAYER_RADIUS, movement.blockers);
        // Added after the move, so that the placement carries the free position.
        crops.addCropPlacement(crop, { playSpawnPop: wave === 'firstCarrot' });
      }
    },
    setTargetedCrops: (idPrefix) => harvest.setTargetedCrops(idPrefix),
    // Raises the points to the given total and never adds a negative amount: at 30 points,
    // awakenTo(50) adds 20, and at 60 it adds 0.
    awakenTo: (points) => awakening.add(Math.max(0, points - awakening.getPoints())),
    triggerScreenPulse: (seconds, strength) => camera.triggerScreenPulse(seconds, strength),
    // The given position is an offset from where the worker stands at the time of the call.
    showFloatingText: (text, { x, y }, color) => floats.showFloatingText(text, worker.x + x, worker.y + y, color),
    setForceGateArrow: (isForced) => {
      // The host reads this flag too, to choose the height of the guided path's banner.
      needs.gateArrow.forceGateArrow = isForced;
    },
    setFtueRareFound: () => {
      state.ftueRareFound = true;
    },
  };
}
