/*
 * Turns named pieces into lists that refer to each other by index. Joints are ordered first, then
 * each piece with pictures becomes a slot with attachments in its skin, and finally the animations
 * are resolved against the finished joints, slots and events. The corners collected on the way
 * give the header its frame if the figure sets none.
 */
import { errorMessage } from '../../../src/game/core/ErrorMessages.ts';
import type { Frame } from '../../art/Raster.ts';
import type { Bender } from './Bending.ts';
import { bendPicture } from './Bending.ts';
import type { Figure } from './Figure.ts';
import type { Joint, Point } from './Joints.ts';
import { orderJoints, outOf, ROOT } from './Joints.ts';
import type { PlacedPictures } from './Pictures.ts';
import type { Skeleton, Skin, Slot } from './Skeleton.ts';
import { timelinesOf } from './Timelines.ts';

const DEFAULT_SKIN = 'default';

/** Converts a figure to the numbered form of the skeleton file. Errors name the faulty piece or animation. */
export function assemble({ pieces, animations, header }: Figure, pictures: PlacedPictures): Skeleton {
  const joints = orderJoints(pieces);
  const slots: Slot[] = [];
  const skins: Skin[] = [{ name: DEFAULT_SKIN, attachments: [] }];
  /** Corners of the pictures that the setup pose shows in the default skin and the first named skin. */
  const seen: Point[] = [];
  // The order of the pieces becomes the order of the slots, and with it the drawing order.
  for (const [name, piece] of Object.entries(pieces)) {
    const placed = pictures.get(name);
    // A piece without pictures is only a joint and gets no slot.
    if (!placed) continue;
    // Without `at` a piece has no joint of its own, so its picture is placed on the parent's.
    const { bone, place } = findJoint(piece.at ? name : (piece.on ?? ROOT), joints);
    const benders = piece.bend?.map((joint) => findJoint(joint, joints));
    const skinName = piece.skin ?? DEFAULT_SKIN;
    const skin = skins.find((one) => one.name === skinName) ?? { name: skinName, attachments: [] };
    // A skin is added at its first use, which makes the default skin index 0 and the first named
    // one index 1.
    if (!skins.includes(skin)) skins.push(skin);
    const looks = [...placed.keys()];
    const shows = piece.hidden ? null : (looks[0] ?? null);
    for (const [look, { region, box }] of placed) {
      const bending = benders ? bendPicture(box, place, benders) : null;
      // `slots.length` is the index this piece's slot is about to get, so the slot must be pushed
      // after this loop.
      skin.attachments.push({ slot: slots.length, look, region, box, bending });
      // Hidden pieces, alternative looks and later skins do not widen the frame.
      if (look === shows && skins.indexOf(skin) < 2) seen.push(...cornersOf(box).map((corner) => outOf(place, corner)));
    }
    slots.push({ name, bone, alpha: piece.alpha ?? 1, looks, shows, glows: piece.glows ?? false });
  }

  const events = [...new Set(Object.values(animations).flatMap((animation) => Object.keys(animation.events)))];
  return {
    header: header ?? frameRound(seen),
    bones: joints,
    slots,
    skins,
    events,
    animations: Object.entries(animations).map(([name, animation]) => {
      try {
        return { name, ...timelinesOf(animation, { bones: joints, slots, events }) };
      } catch (error) {
        // Adds the animation's name, since messages such as "a track has no keys." do not tell
        // where the fault is.
        throw new Error(`Animation "${name}": ${errorMessage(error)}`);
      }
    }),
  };
}

function findJoint(name: string, joints: readonly Joint[]): Bender {
  const bone = joints.findIndex((joint) => joint.name === name);
  // For an unknown name the index is -1, which finds nothing and leads to the error below.
  const joint = joints[bone];
  if (!joint) throw new Error(`There is no joint "${name}".`);
  return { bone, place: joint.place };
}

const cornersOf = ({ x, y, w, h }: Frame): readonly Point[] => [
  [x, y],
  [x + w, y],
  [x, y + h],
  [x + w, y + h],
];

/**
 * Points from (-10, 0) to (30, 50) give x -10, y 0, w 40 and h 50.
 */
function frameRound(points: readonly Point[]): Frame {
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, w: Math.max(...xs) - x, h: Math.max(...ys) - y };
}
