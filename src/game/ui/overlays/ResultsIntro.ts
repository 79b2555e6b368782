import type { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { IntroPiece } from './IntroPiece.ts';
import { FIRST_LANDING_MS } from './ResultStars.ts';
import type { StarLanding } from './ResultsTimeline.ts';
import {
  endOf,
  pulseAt,
  RESULTS_TIMELINE,
  STAR_LANDINGS,
  screenScaleAt,
  starLightAt,
  starQuiverAt,
  starSwellAt,
} from './ResultsTimeline.ts';
import type { RunCompleteDialogData } from './RunCompleteData.ts';
import type { RunCompleteView } from './RunCompleteView.ts';

const { entrances, counts } = RESULTS_TIMELINE;
const OBJECTIVE_GLOW = { startMs: endOf(counts.objective), lengthMs: 360, amplitude: 1 };
const STARS_FLY_MS = STAR_LANDINGS[0].startMs - FIRST_LANDING_MS;
/** Distance between two rows, in layout units. */
const ROW_STEP = 134;
const MIDDLE = { x: 0, y: 0 };
const GOLD = 0xffd447;
const SILVER = 0xd9ecff;
const LIME = 0xd6ec3e;

/** An action that is called once, at its time in the intro. */
interface Cue {
  atMs: number;
  fire: () => void;
}

const plus = (value: number): string => `+${value}`;

/** Plays the intro of one result: the stars land, the rows slide in and count up, and the continue button appears. */
export class ResultsIntro {
  private elapsedMs = 0;
  private isOver = false;
  private readonly totalMs: number;
  private readonly landings: readonly StarLanding[];
  private readonly pieces: readonly IntroPiece[];
  /** The cues that are still to come, ordered by time. */
  private cues: Cue[];

  constructor(
    private readonly view: RunCompleteView,
    private readonly data: Readonly<RunCompleteDialogData>,
  ) {
    const { pieces, numbers, stars, bursts, title, panel, continueButton } = view;
    const hasGnomes = data.treasureHuntGnomeCount > 0;
    const delayMs = hasGnomes ? RESULTS_TIMELINE.treasureHuntMs : 0;
    this.totalMs = RESULTS_TIMELINE.totalMs + delayMs;
    this.landings = STAR_LANDINGS.slice(0, data.starCount);
    this.pieces = [...Object.values(pieces), ...Object.values(numbers)];
    this.cues = this.createCues();

    stars.hide();
    bursts.clear();
    continueButton.setEnabled(false);
    setTextFittedToWidth(title, data.title, 640);
    pieces.continue.delayMs = delayMs;
    pieces.treasureHunt.visible = hasGnomes;
    pieces.lostEnergy.visible = data.lostEnergy > 0;
    view.screen.get('lost-energy-amount').text = `-${data.lostEnergy}`;
    const rowShift = data.lostEnergy > 0 ? ROW_STEP : 0;
    for (const row of [pieces.backpack, pieces.awakening, pieces.treasureHunt]) row.shiftY = rowShift;
    // The panel ends, and the button stands, below the last visible row.
    pieces.continue.shiftY = rowShift - (hasGnomes ? 0 : ROW_STEP);
    panel.height = view.panelHeight + pieces.continue.shiftY;
    pieces.objectiveCheck.visible = data.objectiveComplete;
    // The icon only celebrates a goal that was met.
    pieces.objectiveIcon.delayMs = data.objectiveComplete ? 0 : Number.POSITIVE_INFINITY;

    numbers.time.countTo(data.completionTimeSeconds, (seconds) => formatMinutesSeconds(seconds * 1000));
    numbers.objective.countTo(data.objectiveHeld, (held) => `${held}/${data.objectiveRequired}`);
    numbers.backpack.countTo(data.backpackRewardValue, plus);
    numbers.awakening.countTo(data.awakeningRewardValue, plus);
    numbers.awakeningPercent.countTo(data.awakeningPercent, (percent) => `${percent}%`);
    numbers.treasureHunt.countTo(data.treasureHuntGnomeCount, plus);
    this.render();
  }

  update(deltaMs: number): void {
    this.elapsedMs += deltaMs;
    while (this.cues[0] && this.cues[0].atMs <= this.elapsedMs) this.cues.shift()?.fire();
    this.render();
    this.view.bursts.update(deltaMs);
  }

  /** Jumps to the end of the intro. Sounds and bursts that are still to come are left out. */
  skip(): void {
    if (this.isOver) return;
    tapRest.begin();
    this.cues = [];
    this.elapsedMs = this.totalMs;
    this.view.bursts.clear();
    this.view.stars.showEarned(this.data.starCount);
    this.finish();
    this.render();
  }

  private finish(): void {
    this.isOver = true;
    this.view.continueButton.setEnabled(true);
  }

  private createCues(): Cue[] {
    const { data, landings } = this;
    const { pieces, stars } = this.view;
    const { awakeningRewardValue, awakeningPercent } = data;
    const awakeningLabel = awakeningRewardValue > 0 ? plus(awakeningRewardValue) : `${awakeningPercent}%`;
    const cues: Cue[] = [
      { atMs: entrances.stars.startMs, fire: () => stars.showHollows() },
      { atMs: STARS_FLY_MS, fire: () => stars.fill(data.starCount) },
      {
        atMs: endOf(counts.backpack),
        fire: () => this.burstReward(pieces.backpackCoin, plus(data.backpackRewardValue), GOLD),
      },
      { atMs: endOf(counts.awakening), fire: () => this.burstReward(pieces.awakeningCoin, awakeningLabel, SILVER) },
      { atMs: this.totalMs, fire: () => this.finish() },
    ];
    for (const { startMs, at, sound, playbackRate, volumeMultiplier } of landings) {
      cues.push({
        atMs: startMs,
        fire: () => {
          audioManager.play(sound, { playbackRate, volumeMultiplier });
          this.burst(pieces.stars, GOLD, at);
        },
      });
    }
    if (data.objectiveComplete) {
      cues.push({ atMs: endOf(counts.objective), fire: () => this.burst(pieces.objectiveIcon, LIME) });
    }
    if (data.treasureHuntGnomeCount > 0) {
      const label = plus(data.treasureHuntGnomeCount);
      cues.push({ atMs: endOf(counts.treasureHunt), fire: () => this.burstReward(pieces.gnomeIcon, label, LIME) });
    }
    return cues.sort((a, b) => a.atMs - b.atMs);
  }

  private burst(piece: Container, color: number, at = MIDDLE): void {
    const { bursts } = this.view;
    bursts.burst(bursts.toLocal(at, piece), color);
  }

  private burstReward(piece: Container, label: string, color: number): void {
    const { bursts } = this.view;
    bursts.spawnRewardBurst(bursts.toLocal(MIDDLE, piece), label, color);
  }

  private render(): void {
    const { view, landings, elapsedMs: t } = this;
    const { screen, pieces } = view;
    const scale = screenScaleAt(t);
    screen.scale.set(scale);
    screen.position.set((DESIGN_WIDTH / 2) * (1 - scale), (DESIGN_HEIGHT / 2) * (1 - scale));
    screen.alpha = easeOutCubic(t / RESULTS_TIMELINE.screenPopMs);

    // The button pulses while it waits for the player.
    pieces.continue.swell = 0.018 * Math.sin(Math.max(0, t - this.totalMs) / 360);
    pieces.stars.swell = starSwellAt(t, landings);
    for (const piece of this.pieces) piece.showAt(t);
    const quiver = starQuiverAt(t);
    pieces.stars.scale.x *= 1 + quiver;
    pieces.stars.scale.y *= 1 - 0.72 * quiver;
    pieces.rays.alpha = starLightAt(t, landings);
    pieces.rays.rotation = t / 9000;
    view.objectiveGlow.alpha = this.data.objectiveComplete ? pulseAt(t, OBJECTIVE_GLOW) : 0;
  }
}
