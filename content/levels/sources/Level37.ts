/*
 * Builds level 37 from a letter grid, moves one Carrot slightly, adds two enemies and leaves out
 * grass and lanterns.
 */
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { gridLevel } from '../GridLevel.ts';
import { placeEnemies } from '../PlacedThings.ts';

/** The last garden of its row: two furrballs sleep between its beds. */
export function level37(): LevelDefinition {
  // The id level-37-carrot-14-13 points to row 14, cell 13, an r in FIRST_ROWS. If that letter
  // changes, the id no longer matches and the x override silently does nothing.
  const garden = gridLevel({ number: 37, picture: PICTURE, firstRows: FIRST_ROWS });
  return {
    ...garden,
    cropPlacements: garden.cropPlacements.map((crop) =>
      crop.id === 'level-37-carrot-14-13' ? { ...crop, x: 801.8817969694679 } : crop,
    ),
    enemies: placeEnemies('level-37', [
      ['mqhx6l3j-1', 'furrball', 50, 718, 302],
      ['mqhx6mlq-2', 'furrball', 50, 385, 300],
    ]),
    grassStrokes: [],
    lanterns: [],
  };
}

const PICTURE = `
  TTTTTTTTTTTTTTTT
  TTTTTTTTTTTTTTTT
  TTTpcrttttrcpTTT
  TTtpccccccccptTT
  TccccpptrppccccT
  TtccppcttcppcctT
  TctrtccppcctttcT
  TTTtccmmmmcctTTT
  TTpccmmmmmmccpTT
  TTpccmmppmmccpTT
  TTpccpmmmmpccpTT
  TTpcccmmmpcccpTT
  TTpccccccccccpTT
  TTpttttttttttpTT
  TTTTTTTTTTTTTTTT
  TTTTTTTTTTTTTTTT
`;

/**
 * Only three lines differ from PICTURE. Keys count from 1.
 */
const FIRST_ROWS = {
  7: 'TctrtccppcctrtcT',
  10: 'TTrccmmppmmccrTT',
  14: 'TTprrrttttrrrpTT',
};
