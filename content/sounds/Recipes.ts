import type { SfxId } from '../../src/game/engine/SfxCatalog.ts';
import { enterCave, fly, rain } from './AirSounds.ts';
import { collect, pop, readyChime } from './BellSounds.ts';
import { boosterCompass, boosterFreeze, boosterScarecrow, boosterSpeedup } from './BoosterSounds.ts';
import { eveningMusic } from './EveningMusic.ts';
import { fieldMusic } from './FieldMusic.ts';
import { bag, cropEnterBag } from './SackSounds.ts';
import type { Sound } from './Sound.ts';
import { Synth } from './Synth.ts';
import { death, grunt } from './VoiceSounds.ts';
import { buttonClick, doorClose, doorOpen, treeCut } from './WoodSounds.ts';

interface Recipe {
  make(synth: Synth): Sound;
  /** Seamless from end to start, and as long as its beats. */
  isLoop?: boolean;
  rate?: number;
  /** Level of the loudest sample in dB; 0 is full scale. */
  peak?: number;
}

const EFFECT_RATE = 44_100;
/** Enough for music on a phone, at half the size. */
const LOOP_RATE = 22_050;
const EFFECT_PEAK = -3;

const RECIPES: Readonly<Record<SfxId, Recipe>> = {
  bag: { make: bag },
  'booster-compass': { make: boosterCompass },
  'booster-freeze': { make: boosterFreeze },
  'booster-scarecrow': { make: boosterScarecrow },
  'booster-speedup': { make: boosterSpeedup },
  'button-click': { make: buttonClick },
  collect: { make: collect, isLoop: true },
  'crop-enter-bag': { make: cropEnterBag },
  death: { make: death },
  'door-close': { make: doorClose },
  'door-open': { make: doorOpen },
  'enter-cave': { make: enterCave },
  fly: { make: fly },
  grunt: { make: grunt },
  'music-menu': { make: eveningMusic, isLoop: true, rate: LOOP_RATE },
  music: { make: fieldMusic, isLoop: true, rate: LOOP_RATE },
  pop: { make: pop },
  // Played at full volume and for long.
  rain: { make: rain, isLoop: true, rate: LOOP_RATE, peak: -14 },
  'ready-chime': { make: readyChime },
  'tree-cut': { make: treeCut },
};

/** Makes one take of a sound; the name of the take decides its chances. */
export function renderSound(id: SfxId, take: string): Sound {
  const { make, isLoop = false, rate = EFFECT_RATE, peak = EFFECT_PEAK } = RECIPES[id];
  const sound = make(new Synth(rate, take));
  if (isLoop) sound.steady((loop) => loop.highpass(35)).startAtZero();
  else sound.highpass(35).fadeOut();
  return sound.peakAt(peak);
}
