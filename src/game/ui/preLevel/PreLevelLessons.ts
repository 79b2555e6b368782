import type { Container } from 'pixi.js';
import { BACKPACK_BOOSTER_CELLS, TIME_BOOSTER_SECONDS } from '../../systems/Boosters.ts';
import type { ChoosableBoosterId } from '../../systems/OuterBoosterChoice.ts';
import type { PreLevelLesson } from '../../systems/PreLevelIntroductions.ts';
import type { TutorialPresentation } from '../tutorial/TutorialOverlay.ts';
import { TutorialOverlay } from '../tutorial/TutorialOverlay.ts';

// The message is over the dialog and the finger beside the target, because elsewhere they would cover other texts.
const POINTING = { dimBackground: true, blockInput: true, finger: 'beside', messagePlacement: 'belowPlates' } as const;

const PRESENTATIONS: Readonly<Record<PreLevelLesson, TutorialPresentation>> = {
  backpack: {
    ...POINTING,
    message: `Tap Backpack\n+${BACKPACK_BOOSTER_CELLS} slots this run.`,
    highlightPadding: 1,
  },
  time: { ...POINTING, message: `Tap Time\n+${TIME_BOOSTER_SECONDS} sec this run.`, highlightPadding: 1 },
  streak: { ...POINTING, highlightPadding: 6 },
};

export interface PreLevelLessonsOptions {
  targets: Readonly<Record<PreLevelLesson, Container>>;
  /** Whether a tap can select this booster. Its lesson waits for that, because it blocks all other taps. */
  canTake: (id: ChoosableBoosterId) => boolean;
  onDone: (lesson: PreLevelLesson) => void;
}

/** Introduces new boosters and the win streak in the dialog before a level, one after the other. */
export class PreLevelLessons {
  readonly overlay = new TutorialOverlay();
  private waiting: PreLevelLesson[] = [];
  private current: PreLevelLesson | null = null;
  private readonly rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly shape = { kind: 'rect', rect: this.rect } as const;

  constructor(private readonly options: PreLevelLessonsOptions) {}

  begin(lessons: readonly PreLevelLesson[]): void {
    this.waiting = [...lessons];
  }

  /** Measures the target every frame, because it moves while the dialog pops in. */
  update(dt: number): void {
    this.current ??= this.takeNext();
    if (!this.current) return;
    this.measure(this.options.targets[this.current]);
    this.overlay.render(PRESENTATIONS[this.current], this.shape);
    this.overlay.update(dt);
  }

  /** Called when the player has done what the lesson asks. */
  finish(lesson: PreLevelLesson): void {
    if (lesson !== this.current) return;
    this.current = null;
    this.overlay.render(null, null);
    this.options.onDone(lesson);
  }

  private takeNext(): PreLevelLesson | null {
    const next = this.waiting.find((lesson) => lesson === 'streak' || this.options.canTake(lesson)) ?? null;
    this.waiting = this.waiting.filter((lesson) => lesson !== next);
    return next;
  }

  private measure(target: Container): void {
    const { x, y, width, height } = target.getBounds();
    const { rect, overlay } = this;
    overlay.toLocal({ x, y }, undefined, rect);
    rect.width = width;
    rect.height = height;
  }
}
