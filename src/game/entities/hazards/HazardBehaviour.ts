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
  /** The same towards a lure, and how much more of it the enemy's whole `scarecrowAttraction` makes. */
  lureTurn: number;
  lureTurnByAttraction: number;
  /** Stays where it comes up, and warns before it harms. */
  isRooted?: boolean;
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
  /** What a touch during the rush says, and how much farther it pushes. It throws a bag off the worker's back too. */
  blow?: { text: string; extraKnockback: number };
  /** After a rush it is dazed, and harmless, for its `stunDurationSeconds`. */
  endsDazed?: boolean;
}
