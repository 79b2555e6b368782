/** "distracted" means lured by a scarecrow or searching for a hidden worker. */
export type HazardState =
  'idle' | 'warning' | 'active' | 'alerted' | 'attacking' | 'charging' | 'stunned' | 'distracted';

export type HazardMotion = 'idle' | 'walking' | 'attack' | 'rolling';

/** How one kind of enemy pursues its prey. All paces are factors of its own speed. */
export interface HazardBehaviour {
  pace: number;
  wanderPace: number;
  /** Pace while the worker hides. */
  searchPace: number;
  lurePace: number;
  /** Share of the turn towards the target made in 1/60 s; 1 turns at once. */
  turn: number;
  /** Like `turn`, but towards a lure. `lureTurnByAttraction` × `scarecrowAttraction` is added to it. */
  lureTurn: number;
  lureTurnByAttraction: number;
  /** Whether the enemy stays where it emerges; it warns before it harms. */
  isRooted?: boolean;
  /** Whether the enemy always knows where the worker is and ignores lures. */
  isRelentless?: boolean;
  /** Whether the enemy circles its prey instead of running straight at it. */
  isSwarming?: boolean;
  /** Pace by awakening points, highest first; the first row that is reached applies. */
  boldness?: readonly { points: number; pace: number }[];
  attack?: HazardAttack;
}

/** An attack near the prey: a visible crouch as a warning, then a rush in a straight line. */
export interface HazardAttack {
  windUpSeconds: number;
  windUpMotion: HazardMotion;
  crouch: { tremble: number; width: number; height: number; widthSwing: number; heightSwing: number };
  /** Whether the enemy takes aim when the rush starts instead of when it crouches. */
  aimsLate?: boolean;
  rushSeconds: number;
  rushPace: number;
  rushState: HazardState;
  rushMotion: HazardMotion;
  rushWidth: number;
  rushHeight: number;
  /** Text and extra knockback of a touch during the rush, which also knocks a bag off the worker's back. */
  blow?: { text: string; extraKnockback: number };
  /** Whether the enemy is dazed and harmless after a rush, for its `stunDurationSeconds`. */
  endsDazed?: boolean;
}
