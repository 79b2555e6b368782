import type {
  Animation,
  AnimationState,
  Bone,
  Skeleton,
  Skin,
  Spine,
  TrackEntry,
} from '@esotericsoftware/spine-pixi-v8';
import type { AnimationOf, BoneOf, SkinOf, SpineFamily } from './SpineAssets.ts';

/** A skeleton with typed skins, animations and bones: a name that does not exist does not compile. */
export interface NamedSpine<Family extends SpineFamily> extends Spine {
  state: NamedState<AnimationOf<Family>>;
  skeleton: NamedSkeleton<SkinOf<Family>, BoneOf<Family>>;
}

interface NamedState<AnimationName extends string> extends AnimationState {
  setAnimation(track: number, name: AnimationName, isLoop?: boolean): TrackEntry;
  setAnimation(track: number, animation: Animation, isLoop?: boolean): TrackEntry;
  addAnimation(track: number, name: AnimationName, isLoop?: boolean, delay?: number): TrackEntry;
  addAnimation(track: number, animation: Animation, isLoop?: boolean, delay?: number): TrackEntry;
}

interface NamedSkeleton<SkinName extends string, BoneName extends string> extends Skeleton {
  setSkin(name: SkinName): void;
  setSkin(skin: Skin | null): void;
  findBone(name: BoneName): Bone | null;
}
