import type { SfxId } from '../../src/game/engine/sound/SfxCatalog.ts';
import { enterCave, fly, rain } from './AirSounds.ts';
import { collect, pop, readyChime } from './BellSounds.ts';
import { boosterCompass, boosterFreeze, boosterScarecrow, boosterSpeedup } from './BoosterSounds.ts';
import { eveningMusic } from './EveningMusic.ts';
import { fieldMusic } from './FieldMusic.ts';
import { phoneLoudness, playSound } from './PhoneEar.ts';
import { bag, cropEnterBag } from './SackSounds.ts';
import type { Sound } from './Sound.ts';
import { Synth } from './Synth.ts';
import { death, grunt } from './VoiceSounds.ts';
import { buttonClick, doorClose, doorOpen, treeCut } from './WoodSounds.ts';

interface Recipe {
  make(synth: Synth): Sound;
  /** Loudness on a phone at the sound's base volume, in dB; 0 is the loudest that a phone can play. */
  loudness: number;
  /** Whether the sound loops without a seam. */
  isLoop?: boolean;
  rate?: number;
}

const EFFECT_RATE = 44_100;
/** Sample rate of loops. It is low because phones play little above 8 kHz and music loads over mobile networks. */
const LOOP_RATE = 16_000;

/**
 * All sounds. To make one louder or softer in the game, change its loudness here. Effects must begin within 10 ms, or
 * they seem late.
 */
const RECIPES: Readonly<Record<SfxId, Recipe>> = {
  bag: { make: bag, loudness: -21 },
  'booster-compass': { make: boosterCompass, loudness: -15.5 },
  'booster-freeze': { make: boosterFreeze, loudness: -15.5 },
  'booster-scarecrow': { make: boosterScarecrow, loudness: -15.5 },
  'booster-speedup': { make: boosterSpeedup, loudness: -15.5 },
  'button-click': { make: buttonClick, loudness: -21 },
  collect: { make: collect, loudness: -18, isLoop: true },
  'crop-enter-bag': { make: cropEnterBag, loudness: -18 },
  death: { make: death, loudness: -16 },
  'door-close': { make: doorClose, loudness: -20 },
  'door-open': { make: doorOpen, loudness: -20 },
  'enter-cave': { make: enterCave, loudness: -18 },
  fly: { make: fly, loudness: -22.8 },
  grunt: { make: grunt, loudness: -16 },
  'music-menu': { make: eveningMusic, loudness: -26, isLoop: true, rate: LOOP_RATE },
  music: { make: fieldMusic, loudness: -26, isLoop: true, rate: LOOP_RATE },
  pop: { make: pop, loudness: -18 },
  rain: { make: rain, loudness: -34, isLoop: true, rate: LOOP_RATE },
  'ready-chime': { make: readyChime, loudness: -15 },
  'tree-cut': { make: treeCut, loudness: -17 },
};

/** Renders one take of a sound. The name of the take is the seed of its random values. */
export function renderSound(id: SfxId, take: string): Sound {
  const { make, loudness, isLoop = false, rate = EFFECT_RATE } = RECIPES[id];
  const sound = make(new Synth(rate, take));
  if (isLoop) sound.steady((loop) => loop.highpass(35)).startAtRest();
  else sound.highpass(35).fadeOut();
  return sound.shape(10 ** ((loudness - phoneLoudness(playSound(sound, { id }))) / 20));
}
