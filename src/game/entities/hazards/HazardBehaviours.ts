import { ENEMY_DEFINITIONS } from '../../core/GameConstants.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';

/** "distracted": after a scarecrow, or looking for a worker who hides. */
export type HazardState =
  'idle' | 'warning' | 'active' | 'alerted' | 'attacking' | 'charging' | 'stunned' | 'distracted';

/** What the body plays. */
export type HazardMotion = 'idle' | 'walking' | 'attack' | 'rolling';

/** How an enemy goes for its prey. Paces are parts of its own speed. */
export interface HazardBehaviour {
  pace: number;
  /** Nothing to go for. */
  wanderPace: number;
  /** The worker hides. */
  searchPace: number;
  lurePace: number;
  /** How far it turns towards its goal in a sixtieth of a second: 1 is all the way. */
  turn: number;
  lureTurn: number;
  /** Always knows where the worker is, and wants nothing else. */
  isRelentless?: boolean;
  /** Circles its prey instead of running straight at it. */
  isSwarming?: boolean;
  /** Paces at this much awakening; the first row that is reached counts. */
  boldness?: readonly { points: number; pace: number }[];
  attack?: HazardAttack;
}

/** Near its prey it crouches, so that all can see what comes, and then rushes off in a straight line. */
export interface HazardAttack {
  windUpSeconds: number;
  windUpMotion: HazardMotion;
  crouch: { tremble: number; width: number; height: number; widthSwing: number; heightSwing: number };
  /** Takes aim when the rush starts, not when it crouches. */
  aimsLate?: boolean;
  rushSeconds: number;
  rushPace: number;
  rushState: HazardState;
  rushMotion: HazardMotion;
  rushWidth: number;
  rushHeight: number;
  /** Harmless for that long after a rush. */
  stunSeconds: number;
}

const { chomp, furrball, spiderling } = ENEMY_DEFINITIONS;

export const HAZARD_BEHAVIOURS: Readonly<Record<EnemyKind, Readonly<HazardBehaviour>>> = {
  cactus: { pace: 0, wanderPace: 0, searchPace: 0, lurePace: 0, turn: 0, lureTurn: 0 },
  chomp: {
    pace: 1,
    wanderPace: 0.48,
    searchPace: 0.38,
    lurePace: 1,
    turn: 0.2,
    lureTurn: 0.2 + 0.12 * chomp.scarecrowAttraction,
    boldness: [
      { points: 100, pace: 1.22 },
      { points: 75, pace: 1.12 },
    ],
    attack: {
      windUpSeconds: 0.34,
      windUpMotion: 'attack',
      crouch: { tremble: 28, width: 1.18, height: 0.78, widthSwing: 0.08, heightSwing: -0.03 },
      aimsLate: true,
      rushSeconds: 0.28,
      rushPace: 2.35,
      rushState: 'attacking',
      rushMotion: 'attack',
      rushWidth: 0.94,
      rushHeight: 1.12,
      stunSeconds: 0,
    },
  },
  furrball: {
    pace: 0.76,
    wanderPace: 0.38,
    searchPace: 0.32,
    lurePace: 0.86,
    turn: 0.14,
    lureTurn: 0.14 + 0.18 * furrball.scarecrowAttraction,
    attack: {
      windUpSeconds: 0.5,
      windUpMotion: 'idle',
      crouch: { tremble: 22, width: 1.12, height: 0.84, widthSwing: 0.07, heightSwing: 0 },
      rushSeconds: 0.85,
      rushPace: 2.7,
      rushState: 'charging',
      rushMotion: 'rolling',
      rushWidth: 1,
      rushHeight: 1,
      stunSeconds: furrball.stunDurationSeconds,
    },
  },
  spiderling: {
    pace: 1,
    wanderPace: 0.58,
    searchPace: 0.48,
    lurePace: 1.22,
    turn: 0.16,
    lureTurn: 0.12 + 0.12 * spiderling.scarecrowAttraction,
    isSwarming: true,
  },
  guardian: {
    pace: 1,
    wanderPace: 1,
    searchPace: 0.36,
    lurePace: 1,
    turn: 0.1,
    lureTurn: 0.1,
    isRelentless: true,
  },
};
