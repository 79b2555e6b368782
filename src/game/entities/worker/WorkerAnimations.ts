/*
 * Checks a worker skeleton and finds the names needed to animate it. Harvest tool skins, the
 * sneaking and working animations and the strike event must exist under fixed names, or reading
 * throws. Body animations are found by keyword instead: idle and walk fall back to the first
 * animation, the others to null.
 */
import type { Animation, SkeletonData } from '@esotericsoftware/spine-pixi-v8';
import { EventTimeline } from '@esotericsoftware/spine-pixi-v8';
import { HARVEST_TOOLS } from '../../levels/CropCatalog.ts';
import type { AnimationOf } from '../../world/spine/SpineAssets.ts';
import { FIRST_WORKER_SKIN } from '../../world/spine/SpineFactories.ts';
import { findSpineName } from '../../world/spine/SpineNames.ts';

export const WORKING_ANIMATIONS = ['working', 'working-2'] as const satisfies readonly AnimationOf<'worker'>[];
export const SNEAKING_ANIMATION: AnimationOf<'worker'> = 'sneaking';
export const TREE_HIT_EVENT = 'TreeHit';
const WORKER_SKIN_PREFIX = 'workers/level-';

export type WorkingAnimation = (typeof WORKING_ANIMATIONS)[number];

/** Words that identify the animations. The first match in the skeleton's own order is used. */
const KEYWORDS = {
  idle: ['idle', 'stand', 'wait'],
  walk: ['walking', 'walk', 'move'],
  running: ['running', 'sprint', 'dash'],
  dust: ['vfx-run', 'run-dust', 'run-smoke', 'dust', 'smoke'],
  jump: ['jump', 'hop', 'leap'],
  death: ['death', 'die', 'dead'],
};
const EFFECT_NAME = /vfx|dust|smoke|effect/i;

export interface WorkerAnimations {
  idle: string;
  walk: string;
  running: string | null;
  dust: string | null;
  jump: string | null;
  death: string | null;
}

/** Also throws if the skeleton lacks a part that the worker needs. */
export function readWorkerAnimations(data: SkeletonData): WorkerAnimations {
  const names = data.animations.map(({ name }) => name);
  for (const skin of HARVEST_TOOLS) requirePart('skin', skin, data.findSkin(skin));
  for (const name of [SNEAKING_ANIMATION, ...WORKING_ANIMATIONS]) requirePart('animation', name, names.includes(name));
  requirePart('event', TREE_HIT_EVENT, data.findEvent(TREE_HIT_EVENT));

  // The checks above guarantee at least one animation here, so the empty default merely satisfies
  // the type.
  const [first = ''] = names;
  // Keeps an effect such as "running-dust" from being taken for the body's running animation.
  const bodyNames = names.filter((name) => !EFFECT_NAME.test(name));
  return {
    idle: findSpineName(names, KEYWORDS.idle) ?? first,
    walk: findSpineName(names, KEYWORDS.walk) ?? first,
    running: findSpineName(bodyNames, KEYWORDS.running),
    dust: findSpineName(names, KEYWORDS.dust),
    jump: findSpineName(names, KEYWORDS.jump),
    death: findSpineName(names, KEYWORDS.death),
  };
}

/**
 * Prefers the first worker skin, then any level skin, then anything but "default", and takes
 * "default" only if nothing else exists. It throws only for a skeleton without skins.
 */
export function findWorkerSkinName({ skins }: SkeletonData): string {
  const names = skins.map(({ name }) => name);
  const found =
    names.find((name) => name === FIRST_WORKER_SKIN) ??
    names.find((name) => name.startsWith(WORKER_SKIN_PREFIX)) ??
    names.find((name) => name !== 'default') ??
    names[0];
  if (found === undefined) throw new Error('Worker Spine asset is missing a worker base skin.');
  return found;
}

/**
 * Seconds from the animation's start to its first strike event; 0 also when it has none.
 */
export function findStrikeSeconds({ timelines }: Animation): number {
  const events = timelines.flatMap((timeline) => (timeline instanceof EventTimeline ? timeline.events : []));
  return events.find(({ data }) => data.name === TREE_HIT_EVENT)?.time ?? 0;
}

/**
 * Any falsy `found` counts as missing, so it takes both lookup results and booleans.
 */
function requirePart(kind: string, name: string, found: unknown): void {
  if (!found) throw new Error(`Worker Spine asset is missing required ${kind} "${name}".`);
}
