import type { HazardMotion } from '../../levels/HazardBehaviour.ts';
import type { HazardLook } from '../../levels/HazardLook.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import { findSpineName, pickSkin } from '../../world/spine/SpineNames.ts';

/** The animation of each motion; null where the skeleton has none. */
export type EnemyAnimations = Readonly<Record<HazardMotion | 'spawn', string | null>>;

type NamedLook = Readonly<Pick<HazardLook, 'skins' | 'skinAlias' | 'ownAnimations'>>;

const SPAWN_ANIMATION = 'spawn';

/** Returns the enemy's own skin, or any other one if the skeleton lacks it. Of several own skins, none may be missing. */
export function pickEnemySkin(names: readonly string[], kind: EnemyKind, look: NamedLook): string | null {
  const { skins } = look;
  if (skins.length <= 1) {
    const candidates = getSkinCandidates(look);
    return candidates.find((skin) => names.includes(skin)) ?? pickSkin(names, candidates, 0);
  }
  for (const skin of skins) {
    if (!names.includes(skin)) throw new Error(`Enemy Spine asset is missing required ${kind} skin "${skin}".`);
  }
  return skins[Math.floor(Math.random() * skins.length)] ?? null;
}

/** Finds the animations by words. A skeleton without a rolling animation walks instead. */
export function readEnemyAnimations(names: readonly string[], { ownAnimations }: NamedLook): EnemyAnimations {
  const pickSpineAnimation = (...words: string[]) => findSpineName(names, words);
  const requireSpineAnimation = (name: string): string => {
    if (!names.includes(name)) throw new Error(`Enemy Spine asset is missing required animation "${name}".`);
    return name;
  };
  const [first = null] = names;
  const walking = pickSpineAnimation('walking', 'walk') ?? first;
  return {
    idle: pickSpineAnimation('idle') ?? first,
    walking,
    attack: ownAnimations ? requireSpineAnimation(ownAnimations.attack) : pickSpineAnimation('attack'),
    rolling: pickSpineAnimation('rolling', 'roll') ?? walking,
    spawn: requireSpineAnimation(ownAnimations?.spawn ?? SPAWN_ANIMATION),
  };
}

function getSkinCandidates({ skins, skinAlias }: NamedLook): string[] {
  return skinAlias ? [...skins, skinAlias] : [...skins];
}
