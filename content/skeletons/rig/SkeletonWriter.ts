/*
 * Turns a numbered skeleton into one binary buffer. All values pass through a single
 * `SkeletonOutput`, which keeps them in the order of the calls, so that order is the file format
 * and can't be changed freely. Names of looks and regions are gathered first, because slots,
 * attachments and show timelines refer to them by number. A hash of the finished body goes in
 * front at the very end.
 */
import { createHash } from 'node:crypto';
import { clamp01 } from '../../../src/game/core/Numbers.ts';
import type { Key } from './Motion.ts';
import type { Attachment, Mesh, Skeleton, Skin, Timelines } from './Skeleton.ts';

const VERSION = '4.3.00';
const BLENDING = { normal: 0, additive: 1 } as const;
/**
 * The kind sits in the low bits and the flags are added on top: a weighted mesh with a region name
 * is 2 | 16 | 128 = 146.
 */
const ATTACHMENT = { region: 0, mesh: 2, hasRegionName: 16, isWeighted: 128 } as const;
const TIMELINE = { show: 0, fade: 5 } as const;
const CURVE = { linear: 0, bezier: 2 } as const;
const WHITE = 0xffffffff;
const NO_DARK_COLOUR = 0xffffffff;

/** Writes a skeleton in the binary form that the game's animation runtime reads. */
export function writeSkeleton(skeleton: Skeleton): Buffer {
  // A name that is missing here would be written as 0, the number for null, so each look or region
  // passed to `reference` has to occur in some skin.
  const strings = [
    ...new Set(skeleton.skins.flatMap(({ attachments }) => attachments.flatMap(({ look, region }) => [look, region]))),
  ];
  const out = new SkeletonOutput(strings);
  const { x, y, w, h } = skeleton.header;

  out.text(VERSION);
  for (const value of [x, y, w, h]) out.float(value);
  out.float(100); // Reference scale of physics, which no skeleton uses.
  out.flag(false); // No extra data for an editor.
  out.list(strings, (text) => out.text(text));
  out.list(skeleton.bones, (bone, index) => {
    out.text(bone.name);
    // The first bone is written without a parent number, so the root has to lead the list.
    if (index > 0) out.count(bone.parent);
    for (const value of [bone.turn, bone.x, bone.y, bone.width, bone.height, 0, 0]) out.float(value);
    out.byte(0); // Inherits the whole transform of its parent.
    out.float(0);
    out.flag(false);
  });
  out.list(skeleton.slots, (slot) => {
    out.text(slot.name);
    out.count(slot.bone);
    // Alpha takes the lowest byte: 0.5 becomes 128 and the colour 0xffffff80. Nothing clamps it
    // here, so it has to lie between 0 and 1.
    out.int32((WHITE & ~0xff) | Math.round(slot.alpha * 255));
    out.int32(NO_DARK_COLOUR);
    out.reference(slot.shows);
    out.count(slot.glows ? BLENDING.additive : BLENDING.normal);
  });
  out.count(0); // No constraints.
  writeSkins(out, skeleton.skins);
  out.list(skeleton.events, (event) => {
    out.text(event);
    writeEventValues(out);
    out.text(null); // No audio file.
  });
  out.list(skeleton.animations, (animation) => writeAnimation(out, animation));

  const body = out.toBuffer();
  return Buffer.concat([createHash('sha1').update(body).digest().subarray(0, 8), body]);
}

/**
 * The first skin is known by its position and gets neither a name nor a place in the count.
 * Without any skin, an empty attachment list still fills that position.
 */
function writeSkins(out: SkeletonOutput, [first, ...others]: readonly Skin[]): void {
  writeAttachments(out, first?.attachments ?? []);
  out.list(others, ({ name, attachments }) => {
    out.text(name);
    out.count(0); // No bones that belong to this skin only.
    out.count(0); // No constraints that belong to this skin only.
    writeAttachments(out, attachments);
  });
}

/**
 * Groups attachments by slot, in the order in which the slots first appear.
 */
function writeAttachments(out: SkeletonOutput, attachments: readonly Attachment[]): void {
  out.list([...new Set(attachments.map(({ slot }) => slot))], (slot) => {
    out.count(slot);
    out.list(
      attachments.filter((attachment) => attachment.slot === slot),
      (attachment) => {
        out.reference(attachment.look);
        if (attachment.bending) writeMesh(out, attachment.region, attachment.bending);
        else writeRegion(out, attachment);
      },
    );
  });
}

function writeRegion(out: SkeletonOutput, { region, box: { x, y, w, h } }: Attachment): void {
  out.byte(ATTACHMENT.region | ATTACHMENT.hasRegionName);
  out.reference(region);
  // The box starts at its lower left corner, but the centre is written: x = -10 and w = 40 give
  // 10.
  for (const value of [x + w / 2, y + h / 2, 1, 1, w, h]) out.float(value);
}

function writeMesh(out: SkeletonOutput, region: string, { corners, triangles }: Mesh): void {
  out.byte(ATTACHMENT.mesh | ATTACHMENT.hasRegionName | ATTACHMENT.isWeighted);
  out.reference(region);
  out.count(corners.length); // Length of the outline, on which all corners lie.
  out.count(corners.length);
  // One entry for the pull count of each corner and one for each pull: four corners with two pulls
  // each give 12.
  out.count(corners.reduce((sum, { pulls }) => sum + 1 + pulls.length, 0));
  for (const { pulls } of corners)
    out.list(pulls, ({ bone, x, y, weight }) => {
      out.count(bone);
      for (const value of [x, y, weight]) out.float(value);
    });
  for (const { u, v } of corners) {
    out.float(u);
    out.float(v);
  }
  // No length precedes these numbers, so it has to follow from the corner counts. An outline of
  // six corners splits into four triangles, which makes 12 numbers.
  for (const corner of triangles) out.count(corner);
  out.count(0); // No slots that share its deformation.
}

function writeAnimation(out: SkeletonOutput, { name, bones, fades, shows, events }: Timelines): void {
  out.text(name);
  out.count(bones.length + fades.length + shows.length + events.length);

  // Both kinds of timeline stand together under their slot's number, so the slots come from both
  // lists, without duplicates.
  out.list([...new Set([...fades, ...shows].map(({ slot }) => slot))], (slot) => {
    const fade = fades.filter((timeline) => timeline.slot === slot);
    const show = shows.filter((timeline) => timeline.slot === slot);
    out.count(slot);
    out.count(fade.length + show.length);
    for (const { keys } of show) {
      out.byte(TIMELINE.show);
      out.list(keys, ({ time, look }) => {
        out.float(time);
        out.reference(look);
      });
    }
    for (const { keys } of fade) {
      out.byte(TIMELINE.fade);
      // Without the clamp, a value of 1.2 would become 306, which a byte stores as 50.
      writeCurve(out, keys, (value) => out.byte(Math.round(clamp01(value) * 255)));
    }
  });

  out.list([...new Set(bones.map(({ bone }) => bone))], (bone) => {
    out.count(bone);
    out.list(
      bones.filter((timeline) => timeline.bone === bone),
      ({ channel, keys }) => {
        out.byte(channel);
        writeCurve(out, keys, (value) => out.float(value));
      },
    );
  });

  // No constraints (five kinds), deformations, draw order or draw order folders.
  for (let kind = 0; kind < 8; kind++) out.count(0);
  out.list(events, ({ time, event }) => {
    out.float(time);
    out.count(event);
    writeEventValues(out);
  });
}

function writeEventValues(out: SkeletonOutput): void {
  out.count(0);
  out.float(0);
  out.text(null);
}

/**
 * Writes each key as time and value, followed from the second key on by the curve that leads to it
 * from the key before.
 */
function writeCurve(out: SkeletonOutput, keys: readonly Key[], write: (value: number) => void): void {
  const isStraight = (from: Key, to: Key): boolean => {
    // Two keys at the same time make this infinite or NaN. Both comparisons then fail, and the
    // segment is written as a curve whose handles lie on its keys.
    const slope = (to.value - from.value) / (to.time - from.time);
    return Math.abs(from.slopeOut - slope) < 1e-4 && Math.abs(to.slopeIn - slope) < 1e-4;
  };
  // Entry i describes the segment from key i to key i + 1. The count below and the curves both use
  // this list, so they can't disagree.
  const bends = keys.slice(1).map((key, index) => !isStraight(keys[index] ?? key, key));
  out.count(keys.length);
  out.count(bends.filter(Boolean).length);
  for (const [index, key] of keys.entries()) {
    out.float(key.time);
    write(key.value);
    const before = keys[index - 1];
    if (!before) continue;
    if (!bends[index - 1]) {
      out.byte(CURVE.linear);
      continue;
    }
    // Handles a third of the way in reproduce the slopes exactly. From 0 at 0 s with slope 30 to 6
    // at 0.3 s with slope 0, they are (0.1, 3) and (0.2, 6).
    const third = (key.time - before.time) / 3;
    out.byte(CURVE.bezier);
    out.float(before.time + third);
    out.float(before.value + before.slopeOut * third);
    out.float(key.time - third);
    out.float(key.value - key.slopeIn * third);
  }
}

/** Writes values as the runtime reads them: big endian, counts in groups of seven bits, strings after their length. */
class SkeletonOutput {
  private readonly chunks: Buffer[] = [];

  constructor(private readonly strings: readonly string[]) {}

  byte(value: number): void {
    this.chunks.push(Buffer.from([value]));
  }

  flag(value: boolean): void {
    this.byte(value ? 1 : 0);
  }

  int32(value: number): void {
    const chunk = Buffer.alloc(4);
    // Bit operations give signed numbers, such as -128 for 0xffffff80, and `writeUInt32BE` throws
    // on negative ones.
    chunk.writeUInt32BE(value >>> 0);
    this.chunks.push(chunk);
  }

  float(value: number): void {
    const chunk = Buffer.alloc(4);
    chunk.writeFloatBE(value);
    this.chunks.push(chunk);
  }

  /**
   * Lowest group first, with the top bit set while more follow: 300 becomes 0xac 0x02. The value
   * must not be negative.
   */
  count(value: number): void {
    let rest = value;
    for (; rest > 0x7f; rest >>>= 7) this.byte((rest & 0x7f) | 0x80);
    this.byte(rest);
  }

  /**
   * The length is in bytes, plus one, so that null (0) differs from an empty string (1).
   */
  text(value: string | null): void {
    const bytes = Buffer.from(value ?? '');
    this.count(value === null ? 0 : bytes.length + 1);
    this.chunks.push(bytes);
  }

  /** Writes a string as its number in the shared string table. */
  reference(value: string | null): void {
    this.count(value === null ? 0 : this.strings.indexOf(value) + 1);
  }

  list<Item>(items: readonly Item[], write: (item: Item, index: number) => void): void {
    this.count(items.length);
    for (const [index, item] of items.entries()) write(item, index);
  }

  toBuffer(): Buffer {
    return Buffer.concat(this.chunks);
  }
}
