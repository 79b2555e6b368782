/*
 * Plays a fixed sequence of steps, each described by an entry in a table: a banner, optional crops
 * and an optional action. Run events advance the sequence through goTo, which applies the new
 * entry, while updates only keep the banner in line with the current step. The last banner sent is
 * remembered so that repeated updates do not send it again.
 */
import { FIELD_WORD_COLORS, GAME_COLORS } from '../core/GameConstants.ts';
import type { FtueWave } from '../levels/FtueCropPositions.ts';
import { ftueCropPrefix, GUIDED_PATH_AWAKENING } from '../levels/FtueCropPositions.ts';
import type { RunEvent, RunEventPayloads } from './RunEventBus.ts';
import type { TutorialContext, TutorialEffects, TutorialSnapshot } from './RunTutorial.ts';
import { RunTutorial } from './RunTutorial.ts';

/**
 * Listed in playing order. The step returnGate is skipped when the player starts extracting
 * without taking the bonus crop.
 */
type FtueStep =
  'tapCarrot' | 'extraCarrots' | 'pumpkin' | 'glass' | 'scarecrow' | 'bonusChoice' | 'returnGate' | 'extract';

interface PathStep {
  /** Text of the banner for as long as the step lasts. */
  banner: string;
  /** Crops that appear with the step, and stay highlighted until it is over. */
  wave?: FtueWave;
  /**
   * Runs after the step's crops are added and targeted, but before its banner is shown.
   */
  begin?: (effects: TutorialEffects) => void;
}

/**
 * The Record type makes the compiler demand an entry for each step, so goTo needs no fallback.
 */
const STEPS: Readonly<Record<FtueStep, PathStep>> = {
  tapCarrot: { banner: 'Tap the glowing carrot.', wave: 'firstCarrot' },
  extraCarrots: {
    banner: 'Crops go into your backpack.\nHarvest two more carrots.',
    wave: 'extraCarrots',
    begin: (effects) => effects.showFloatingText('+Carrot', { x: 0, y: -72 }, FIELD_WORD_COLORS.gain),
  },
  pumpkin: { banner: 'Big crops are worth more,\nbut take more space.', wave: 'pumpkin' },
  glass: {
    banner: 'The field is waking up...\nRare crop spotted!',
    wave: 'glass',
    begin: (effects) => {
      effects.awakenTo(GUIDED_PATH_AWAKENING);
      effects.triggerScreenPulse(0.24, 4);
    },
  },
  scarecrow: {
    banner: 'Rare crop secured!\nTap Scarecrow to practice the booster.',
    begin: (effects) => {
      effects.setFtueRareFound();
      effects.showFloatingText('Rare!', { x: -28, y: -78 }, GAME_COLORS.rare);
      giveTutorialScarecrow(effects);
    },
  },
  bonusChoice: {
    banner: 'Good! The pest is distracted.\nExtract now, or grab one more?',
    wave: 'bonus',
    // Later steps leave the arrow forced; onStop releases it.
    begin: (effects) => effects.setForceGateArrow(true),
  },
  returnGate: {
    banner: 'Greedy bonus!\nReturn to the gate.',
    begin: (effects) => effects.showFloatingText('Greedy bonus!', { x: 0, y: -76 }, FIELD_WORD_COLORS.coins),
  },
  extract: { banner: 'Extract to keep your loot.' },
};

/**
 * Guides the player through tutorial levels that have no tutorial of their own. Its crops take the place of the level's
 * crops, and its banner tells them what to do, from the first carrot to the exit.
 */
export class GuidedPathTutorial extends RunTutorial {
  override readonly id = 'guided-path';
  override readonly priority = 100;
  private ftueStep: FtueStep = 'tapCarrot';
  /**
   * Text last sent to the banner, empty while it is hidden. Change it through say, or the
   * comparison there goes wrong.
   */
  private banner = '';

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return snapshot.legacyFtueActive;
  }

  override onStart({ effects }: TutorialContext): void {
    // Needed although ftueStep already holds this value, because goTo also adds the first carrot
    // and highlights it.
    this.goTo('tapCarrot', effects);
  }

  /** Also brings the banner back when a lost run is continued. */
  override onUpdate(_dt: number, { effects }: TutorialContext): void {
    this.say(STEPS[this.ftueStep].banner, effects);
  }

  override onEvent({ type, payload }: RunEvent, { snapshot, effects }: TutorialContext): void {
    const { ftueStep } = this;
    if (type === 'run:item-collected') this.handleCollectedItem(payload, snapshot, effects);
    if (type === 'run:booster-used' && payload.boosterId === 'scarecrow' && ftueStep === 'scarecrow') {
      this.goTo('bonusChoice', effects);
    }
    // Extraction that starts in an earlier step does not move the sequence on.
    if (type === 'run:extraction-started' && (ftueStep === 'bonusChoice' || ftueStep === 'returnGate')) {
      this.goTo('extract', effects);
    }
    // Leaves ftueStep alone, so a continued run resumes at the same step.
    if (type === 'run:failed') this.say('', effects);
    if (type === 'run:completed') {
      effects.triggerScreenPulse(0.28, 3);
      this.say(describeEscape(snapshot), effects);
    }
  }

  override onStop({ effects }: TutorialContext): void {
    this.say('', effects);
    effects.setTargetedCrops(null);
    effects.setBoosterHighlighted('scarecrow', false);
    effects.setForceGateArrow(false);
  }

  /**
   * Advances at most one step per item, since the step is read once and the branches exclude each
   * other. Step names and crop types differ: 'pumpkin' waits for a 'Tomato' and 'glass' for a
   * 'Diamond'. The limit of 3 in 'extraCarrots' is the run's total, so the first carrot plus two
   * more reach it, and crops of other types count as well.
   */
  private handleCollectedItem(
    { cropType, itemId }: RunEventPayloads['run:item-collected'],
    { cropsHarvested }: TutorialSnapshot,
    effects: TutorialEffects,
  ): void {
    const { ftueStep } = this;
    if (ftueStep === 'tapCarrot' && cropType === 'Carrot') this.goTo('extraCarrots', effects);
    else if (ftueStep === 'extraCarrots' && cropsHarvested >= 3) this.goTo('pumpkin', effects);
    else if (ftueStep === 'pumpkin' && cropType === 'Tomato') this.goTo('glass', effects);
    else if (ftueStep === 'glass' && cropType === 'Diamond') this.goTo('scarecrow', effects);
    else if (ftueStep === 'bonusChoice' && itemId.startsWith(ftueCropPrefix('bonus'))) this.goTo('returnGate', effects);
  }

  private goTo(step: FtueStep, effects: TutorialEffects): void {
    const { banner, wave, begin } = STEPS[step];
    this.ftueStep = step;
    if (wave) effects.addFtueCrops(wave);
    // A step without a wave passes null, which ends the highlight left by the step before.
    effects.setTargetedCrops(wave ? ftueCropPrefix(wave) : null);
    begin?.(effects);
    this.say(banner, effects);
  }

  private say(text: string, effects: TutorialEffects): void {
    // Lets onUpdate call this every frame while the effect runs only when the text changes.
    if (text !== this.banner) effects.setTutorialBanner(text);
    this.banner = text;
  }
}

/**
 * The booster must be both owned and enabled, because the step ends only when it is used. Its
 * highlight lasts until onStop, not just for this step.
 */
function giveTutorialScarecrow(effects: TutorialEffects): void {
  effects.grantBooster('scarecrow', 1);
  effects.setTutorialBoosterUseEnabled('scarecrow', true);
  effects.setBoosterHighlighted('scarecrow', true);
}

/**
 * With a value of 120, 5 crops and a rare find, the lines after "Escaped!" are "Extracted $120
 * Crops 5" and "Rare crop found  Backpack Patch: +2 slots".
 */
function describeEscape({ carriedValue, cropsHarvested, ftueRareFound }: TutorialSnapshot): string {
  const rareCrop = ftueRareFound ? 'Rare crop found  ' : '';
  return `Escaped!\nExtracted $${carriedValue}  Crops ${cropsHarvested}\n${rareCrop}Backpack Patch: +2 slots`;
}
