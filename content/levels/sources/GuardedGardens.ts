/*
 * Turns short rows of data into guarded levels. Each garden brings a number, a picture, the spot
 * of its first enemy and, in the last three, obstacles. `guardedGarden` has `gridLevel` plant the
 * picture and lay the beds, frame and decor, then puts its own clock, obstacles, enemies and goal
 * over that result. Enemies are not placed one by one: `PACK` holds their distances from the first
 * spot, so moving that spot moves the whole group. The function keeps no state between calls, so
 * the levels can be built in any order.
 */
import type { EnemyKind, LevelDefinition, ObstacleKind } from '../../../src/game/levels/LevelDefinition.ts';
import { gridLevel } from '../GridLevel.ts';

/**
 * The last four entries are all numbers, so a swapped x and y or width and height still compiles;
 * `guardedGarden` takes them apart by position. `['fence', 250, 72, 180, 24]` becomes a fence at
 * 250, 72 that is 180 wide and 24 high.
 */
type ObstacleRow = readonly [kind: ObstacleKind, x: number, y: number, width: number, height: number];

/**
 * What sets one garden apart from the next. The 80 seconds and the goal of two Carrots, two Corn
 * and two Mushrooms are written into `guardedGarden`, so a garden cannot differ in them without a
 * new field here.
 */
interface GuardedGarden {
  /**
   * Must be unique: it makes the level's id and the beginning of the ids of its crops, beds,
   * obstacles and enemies. 41 gives `level-41`, `level-41-bed-01` and `level-41-goal-enemy-1`.
   */
  number: number;
  /** Where the first enemy stands; the others take their places from it. */
  spiderling: readonly [x: number, y: number];
  /** A garden with obstacles at its edges is guarded by the whole pack, one without by the first two. */
  obstacles?: readonly ObstacleRow[];
  /**
   * Goes to `gridLevel` as it is, without `firstRows`, so the ids take their word from these
   * letters. Exchanging a letter therefore renames its crop: the `m` in row 6, column 11 of level
   * 41 is `level-41-mushroom-6-11`, with rows and columns counted from 1. Every row needs its 16
   * characters, dots for empty cells included, or the crops after a gap slide to other columns.
   */
  picture: string;
}

/**
 * Distances from the garden's `spiderling` point, where a negative `down` means further up. The
 * order counts: the first two rows are the whole guard of a garden without obstacles, and the
 * position gives the number in the enemy's id. The full pack reaches from 48 left to 216 right and
 * from 216 up to 48 down. To keep all six inside the 1100 by 1100 world, its point needs an x from
 * 48 to 884 and a y from 216 to 1052.
 */
const PACK: readonly (readonly [kind: EnemyKind, right: number, down: number])[] = [
  ['spiderling', 0, 0],
  ['furrball', 168, 0],
  ['cactus', -48, -84],
  ['chomp', 216, -84],
  ['spiderling', 84, 48],
  ['furrball', 84, -216],
];

/** Gardens of Potatoes and Tomatoes, with enemies awake from the start round the few crops of the goal. */
export function guardedGarden({ number, spiderling, obstacles = [], picture }: GuardedGarden): LevelDefinition {
  // The same id that `gridLevel` works out from the number. No `idPrefix` is passed on, so the
  // things added here and the crops and beds made there share one beginning.
  const id = `level-${number}`;
  const [firstX, firstY] = spiderling;
  // A missing list and an empty one count alike, since `obstacles` defaults to `[]`. Levels 56 to
  // 58 list five obstacles each and get six enemies; levels 41 to 55 get the spiderling and the
  // furrball. Giving one of those a single obstacle would also bring four more enemies.
  const guards = obstacles.length > 0 ? PACK : PACK.slice(0, 2);
  // The spread has to come first, because later keys win: below the others it would bring back 95
  // seconds, no obstacles, no enemies and the goal counted from the picture. For level 56, with
  // its point at 494, 692, the furrball lands at 662, 692, the cactus at 446, 608 and the chomp at
  // 710, 608.
  return {
    ...gridLevel({ number, picture }),
    durationSeconds: 80,
    obstacles: obstacles.map(([kind, x, y, width, height], index) => ({
      id: `${id}-challenge-obstacle-${index + 1}`,
      kind,
      x,
      y,
      width,
      height,
      awakeningTier: 0,
    })),
    enemies: guards.map(([kind, right, down], index) => ({
      id: `${id}-goal-enemy-${index + 1}`,
      kind,
      x: firstX + right,
      y: firstY + down,
      awakeningTier: 0,
    })),
    goal: [
      { cropType: 'Carrot', count: 2 },
      { cropType: 'Corn', count: 2 },
      { cropType: 'Mushroom', count: 2 },
    ],
  };
}

/**
 * Gardens with odd numbers are rimmed with `T`, those with even numbers with `W`. Each picture
 * must keep at least two each of `c`, `m` and `r`, the crops of the fixed goal, because nothing
 * here compares the goal with the picture. Level 41 has exactly two `m`, so losing one would leave
 * its goal out of reach.
 */
export const GUARDED_GARDENS: readonly GuardedGarden[] = [
  {
    number: 41,
    spiderling: [634, 524],
    picture: `
      TTTTTTTTTTTTTTTT
      TTTTTTTTTTTTpTTT
      TTTTTpptTTTTttTT
      TTTTTpptpTTtptpT
      TTTTTTptpTTppTTT
      TTTTTtptptmtttTT
      TTTtptptprp.tTTT
      TTpptptccctmtppT
      TTtptprttctptppT
      TptptrtttttptppT
      TptptptttrtptppT
      TTtptptptptptppT
      TTTptptptptppppT
      TTTTpptptppTTTTT
      TTTTTTTTTTTTTTTT
      TTTTTTTTTTTTTTTT
    `,
  },
  {
    number: 42,
    spiderling: [569, 860],
    picture: `
      WWWWWppWWppWWWWW
      WWWWptptptppWppW
      WppWptptptptWtpW
      WpptptptptptpppW
      WWptptptptptttWW
      pWttptptptptptWW
      ptptptptptptptpW
      WtptptprrtptptpW
      WtptptrrccptptpW
      ptttptpcctptptpW
      WWptptptptptpmWW
      WWptptptptptttWW
      WpptttptptptpppW
      ptpWpmttttmtWtpW
      WWWWWWptptWWWWWW
      WWWWWWpWWWWWWWWW
    `,
  },
  {
    number: 43,
    spiderling: [410, 692],
    picture: `
      TTTTTTTTTTTTTTTT
      TTTTTTTTTTTTTTTT
      TTTTTTTTTTttptTT
      TTTTTTTtppptpttT
      TTTTttptptptppTT
      TTppptptptptptTT
      TTptptptptptppTT
      TTTpptpccrptpTTT
      TTTTTtpcrrptpTTT
      TTTTTtmmcrptpTTT
      TTTTTTptppptpTTT
      TTTTptptTTppTTTT
      TTptTTTTTTTTTTTT
      TtpTTTTTTTTTTTTT
      TTTTTTTTTTTTTTTT
      TTTTTTTTTTTTTTTT
    `,
  },
  {
    number: 44,
    spiderling: [382, 804],
    picture: `
      WWWWWWWWWWWWWWWW
      WWWWWWWWWWWWWWWW
      WWWWWWWWWWWWWWWW
      WWWWppppptptpppW
      WWppptptptptpttW
      WWptptptptptptpW
      WtptptptptptptpW
      WtptptprrtptptpW
      WtptptprrtptpppW
      WWttptptptptptpW
      WWWmptccccptpttW
      WWWWWtptptmWptWW
      WWWWWmptptWWWWWW
      WWWWWWWWWWWWWWWW
      WWWWWWWWWWWWWWWW
      WWWWWWWWWWWWWWWW
    `,
  },
  {
    number: 45,
    spiderling: [718, 468],
    picture: `
      TTTTTTTTTTTTTTTT
      TTTTptpTTTTTTTTT
      TTTtptptppTTTTTT
      TTTTptptppTTTTTT
      TTTTttptpttmTTTT
      TTTpptcttcpttTTT
      TTttptpcctptpmTT
      TTptptprrtptppTT
      TTptptprrtptppTT
      TTptptptptptptTT
      TTptptptptptptTT
      TTTtptptptptpTTT
      TTTtptptptptpTTT
      TTTTttptptptTTTT
      TTTTTtpTTtTTTTTT
      TTTTTTTTTTTTTTTT
    `,
  },
  {
    number: 46,
    spiderling: [475, 561],
    picture: `
      WWWWWWWWWWWWWWWW
      WWWtpWWWWWWtpWWW
      WWptptWWWWptptWW
      WWptptWWWWttptWW
      WWWtptpWWtpttWWW
      WWWtptptptptpWWW
      WWWWptmtpmptWWWW
      WWWWWtrrctpWWWWW
      WWWtptccmrptpWWW
      WWptptpcrtppptWW
      WtpttpptptptpppW
      Wtpt.pppWpt.pptW
      WtptpppWWtpttppW
      WtppptpWWtppptpW
      WWptttWWWWptttWW
      WWWWWWWWWWWWWWWW
    `,
  },
  {
    number: 47,
    spiderling: [466, 636],
    picture: `
      TTTTTTptptTTTTTT
      TTTTptttttppTTTT
      TTTTTtttttpTTTTT
      TTTTTtptpttTTTTT
      TTTTptttptTTTTTT
      TTTTptptptpTTTTT
      TTTTptptptptTTTT
      TTptptrrrrptppTT
      TTptptpmmtptppTT
      TTptptccccptppTT
      TTptptptptptppTT
      TTptptptptptppTT
      TTptptptptptppTT
      TTptptptptptppTT
      TTptttptptptTTTT
      TTTTptptptpTTTTT
    `,
  },
  {
    number: 48,
    spiderling: [401, 673],
    picture: `
      WWWWWWWtWWWWWWWW
      WWWWWWWtWWWWWWWW
      WWWWWtttpWWWWWWW
      WWWWWtptptpWWWWW
      WWWWWWptptpWWWWW
      WWWWWtppptWWWWWW
      WWWWWtptpttWWWWW
      WWWtttpcccpmpWWW
      WWWWWtprrrttpWWW
      WWWtmtpcrpptppWW
      WWWtmtptppptptWW
      WWWtptptptptppWW
      WWWpptptptptpWWW
      WWWtptptptptWWWW
      WWWtptttttpWWWWW
      WWWWWtptptpWWWWW
    `,
  },
  {
    number: 49,
    spiderling: [438, 608],
    picture: `
      TTTTTTTTTtptTTTT
      TTTTTTTtTt..ptTT
      TTTTTtTtptppp.tT
      TTTTt.ptptptptpT
      TTTtcpptptptptpT
      TTp.pptptttptptT
      TTTptprttptptpTp
      TptptptmttpptpTT
      TTtptttmtprpp.pT
      pTttptptprptptTT
      pTptpttprtpp.pTT
      Tppptptptpp.cTTT
      Ttptptptpt.cTTTT
      Tp.tppttpcpTTTTT
      TTptTtTTpTTTTTTT
      TTTTTtpTTTTTTTTT
    `,
  },
  {
    number: 50,
    spiderling: [457, 617],
    picture: `
      WWWWWWWWWWWWWWWW
      WWWWWWWtpWWWWWWW
      WWWtpWptttWtpWWW
      WWppptppppppptWW
      WWptppptppptptWW
      WWppptttttptptWW
      WWWtWtctpcpWpWWW
      WWWWWrtmptrWWWWW
      WWWWWrpmmtrWWWWW
      WWWWWtptptpWWWWW
      WWWWWtttttpWWWWW
      WWWtptpcctptpWWW
      WWp.tptptptp.tWW
      WWWtptptptptpWWW
      WWWtptptptptpWWW
      WWWWWWWWWWWWWWWW
    `,
  },
  {
    number: 51,
    spiderling: [298, 608],
    picture: `
      TTTTTTTTTTTTTTTT
      TTTTTTTTpTTTTTTT
      TTTTTTTtptTTTTTT
      TTTTTttpptptpTTT
      TTTTptppptptpTTT
      TTTtttptptptptTT
      TTTTTTtccttTTTTT
      TTTTTmtcrcttTTTT
      TTTtmtpprtptpTTT
      TTptppprrpptttTT
      TTttppptptptptTT
      TTttppptptptptTT
      TTptptptptpttTTT
      TTTtTtptptptpTTT
      TTTTTtptptpTTTTT
      TTTTTTTTTTTTTTTT
    `,
  },
  {
    number: 52,
    spiderling: [494, 636],
    picture: `
      WWWWppptppWWWWWt
      WWWWptptttptWWWW
      WWWWptppptpWWWWW
      WWWWptp.tpWWWWWW
      WWtWWpt.ptpppWWW
      WWWtptmtptptptWW
      WpptptptprttptpW
      Wpptptpcctptptpp
      ptpt.ptcrrpppptp
      WWpttptc.mttptpp
      ptptt.tprmtttppp
      Wptpt.ptptttptpt
      WtptptptppptptWt
      ptptptttttttptWt
      Wtppp.tptptpWWWp
      tptpWppppppWWWWp
    `,
  },
  {
    number: 53,
    spiderling: [466, 692],
    picture: `
      TTTTTTTTTTTTTTTT
      TTTTTTTTTTTTTTTT
      TTTTTTTtptTTTTTT
      TTTTTtptpptTTTTT
      TTTTppptptptTTTT
      TTTtttptptptTTTT
      TTTTttpcccptTTTT
      TTTTtpprrtptTTTT
      TTTtptprtrcTTTTT
      TTptptpmmtTTTTTT
      TTTTppptpTTTTTTT
      TTTtttptpTTTTTTT
      TTTTptpppTTTTTTT
      TTTTptptpTTTTTTT
      TTTTptptpTTTTTTT
      TTTtptptpTTTTTTT
    `,
  },
  {
    number: 54,
    spiderling: [457, 636],
    picture: `
      WWWWWWWWWWWWWWWW
      WWWWWWWtttpWWWWW
      WWWWWWptppptWWWW
      WWWWWWppppptpWWW
      WWWWWWWtptptpWWW
      WWWWWWWtttppptWW
      WWWWWWmrptptpppW
      WWWWWtrpptpppppW
      WWWWptprmcppptpW
      WWWtptrtccptpWWW
      WWptptpcmWWWWWWW
      WtptptptWWWWWWWW
      ptptttpWWWWWWWWW
      ptptptWWWWWWWWWW
      WtptpWWWWWWWWWWW
      WWWWWWWWWWWWWWWW
    `,
  },
  {
    number: 55,
    spiderling: [410, 636],
    picture: `
      TTTTTTTtptTTTTTT
      TTTTTTTpptpTTTTT
      TTTTTtptttptTTTT
      TTTTp.tptptptTTT
      TTTTTppptptptpTT
      TTTTTTtptptptptT
      TTTTTppptttptptp
      TTTTtptttptptptp
      TTTpppmmcctttptT
      TTtptptccpppppTT
      TppptptprrTptTTT
      tptptptrrTTTTTTT
      TptptpppTTTTTTTT
      tptptptTTTTTTTTT
      TpppppTTTTTTTTTT
      TTtTtTTTTTTTTTTT
    `,
  },
  {
    number: 56,
    spiderling: [494, 692],
    obstacles: [
      ['rock', 72, 210, 72, 72],
      ['fence', 250, 72, 180, 24],
      ['fence', 670, 72, 180, 24],
      ['rock', 956, 330, 72, 72],
      ['bush', 78, 760, 116, 70],
    ],
    picture: `
      WWWWWWWWWWWWWWWW
      WWWWWWpttWWWWWWW
      WWWWWtttptttWWWW
      WWWWttppptptptWW
      WWttppppppppptpW
      WtptptptptpppppW
      Wtptptptptptpppt
      WtptpppprtpppttW
      WWttptprrrptptWW
      WWptptpmmmptpttW
      WWptptccccptpttW
      WWWtptptptptptWW
      WWWWptptptptptWW
      WWWWWtptptpttWWW
      WWWWWWptttttWWWW
      WWWWWWWWWWWWWWWW
    `,
  },
  {
    number: 57,
    spiderling: [494, 608],
    obstacles: [
      ['fence', 62, 310, 24, 170],
      ['rock', 182, 72, 72, 72],
      ['bush', 880, 78, 116, 70],
      ['fence', 1014, 550, 24, 170],
      ['rock', 294, 968, 72, 72],
    ],
    picture: `
      TTTTTTTTpttTTTTT
      TTTTTTTtptptpTTT
      TTTTTtptttptttTT
      TTTTptptptptptpT
      TTTTptptptptttTT
      TTTTTTptp.tp.tpT
      TTTTctprttptptpT
      TTTtptppmrptptTT
      TTTTptppmtTTpTTT
      TTptppprrcTTTTTT
      TtptppptcTTTTTTT
      ptppptpTTTTTTTTT
      ptpppttcTTTTTTTT
      TtppptpTTTTTTTTT
      ptptptTTTTTTTTTT
      TtttpTTTTTTTTTTT
    `,
  },
  {
    number: 58,
    spiderling: [494, 804],
    obstacles: [
      ['rock', 72, 180, 72, 72],
      ['fence', 312, 70, 170, 24],
      ['fence', 624, 70, 170, 24],
      ['bush', 906, 194, 116, 70],
      ['rock', 892, 900, 72, 72],
    ],
    picture: `
      WWWWptWtptWtpWWW
      WWWtptppppptpWWW
      WWptptttpttpptWW
      Wt.ptttptptppptW
      Wptpppttpptptptp
      Wp.ttttpttptttpW
      Wt.ptpttttpptptW
      WptptptttptptptW
      Wptprptctctppptp
      WWtptptccptptpWW
      Wpt.prpppprtpWWW
      ptptptpmmmrtpWWW
      ptptppptpt.p.tpW
      Wtttpt.ptptp.tpW
      Wtptptp.tp..tptW
      WWtWtptptptptptp
    `,
  },
];
