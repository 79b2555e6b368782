/*
 * Checks how pictures of 16 by 16 symbols become levels, and how the crops counted in them become
 * a goal of at most 15. The goal function is tested alone first, then through the pictures that
 * the game has. The last group takes the first picture, breaks one thing at a time, and expects
 * the composer to refuse it with a message that names the fault.
 */
import { describe, expect, test } from 'vitest';
import type { GoalEntry } from '../../../src/game/levels/LevelDefinition.ts';
import { composeLegacyPixelLevel } from '../../../src/game/levels/pixel/LegacyPixelLevel.ts';
import { capCropGoals } from '../../../src/game/levels/pixel/PixelGoals.ts';
import type { PixelLevelConfig } from '../../../src/game/levels/pixel/PixelLevelComposer.ts';
import { composePixelLevel } from '../../../src/game/levels/pixel/PixelLevelComposer.ts';
import { LEVEL_PIXEL_1_CONFIG, PIXEL_LEVEL_CONFIGS } from '../../../src/game/levels/pixel/PixelLevelConfigs.ts';

describe('a goal of picture crops', () => {
  // The shares keep their proportions and add up to 15. Of 30 crops, 14, 8, 5 and 3 halve to 7, 4,
  // 2.5 and 1.5; rounded down they make 14, and the one left over goes to the third. No entry
  // drops below 1, so 1000, 1 and 1 give 13, 1 and 1. A sum below 15 stays as it is.
  test.each([
    { counts: [3, 2], capped: [3, 2] },
    { counts: [14, 8, 5, 3], capped: [7, 4, 3, 1] },
    { counts: [1000, 1, 1], capped: [13, 1, 1] },
  ])('$counts shrinks to $capped', ({ counts, capped }) => {
    const goals = counts.map((count) => ({ cropType: 'Corn' as const, count }));
    expect(capCropGoals(goals, 'level').map((goal) => goal.count)).toEqual(capped);
  });

  // Sixteen entries cannot fit, since each must keep at least one crop.
  test.each<{ goals: GoalEntry[]; message: string }>([
    { goals: [], message: 'level must assign at least one crop goal.' },
    { goals: [{ cropType: 'Corn', count: 0 }], message: 'level goal "Corn" must have a positive count.' },
    {
      goals: Array.from({ length: 16 }, () => ({ cropType: 'Corn', count: 1 })),
      message: 'level has 16 crop goals; cannot cap to 15.',
    },
  ])('$message', ({ goals, message }) => {
    expect(() => capCropGoals(goals, 'level')).toThrow(message);
  });
});

test('every picture gives its goal', () => {
  const levels = [composeLegacyPixelLevel(), ...PIXEL_LEVEL_CONFIGS.map(composePixelLevel)];
  const goals = levels.map(({ id, goal }) => `${id}: ${goal.map((g) => `${g.cropType} ${g.count}`).join(', ')}`);
  // The counts in each line add up to 15. They depend on the pixels and on the rounding, so a
  // change to either shows up here.
  expect(goals).toEqual([
    'level_pixel: Potato 7, Coal 6, Diamond 2',
    'level_pixel_1: Corn 7, Potato 4, Tomato 3, Diamond 1',
    'level_pixel_2: Corn 7, Potato 4, Tomato 3, Diamond 1',
    'level_pixel_3: Corn 4, Potato 4, Tomato 4, Diamond 3',
    'level_pixel_4: Corn 5, Potato 5, Tomato 3, Diamond 2',
    'level_pixel_5: Corn 6, Potato 4, Tomato 4, Diamond 1',
    'level_pixel_6: Corn 6, Potato 4, Tomato 3, Diamond 2',
    'level_pixel_7: Corn 9, Potato 3, Tomato 2, Diamond 1',
  ]);
});

test('the crops that the low field cuts off stand on free cells of their own', () => {
  const { cropPlacements } = composeLegacyPixelLevel();
  // Two crops on the same spot would merge into one entry of the set and make it smaller than 90.
  expect(new Set(cropPlacements.map(({ x, y }) => `${x}:${y}`)).size).toBe(46 + 21 + 16 + 7);
  expect(cropPlacements).toContainEqual({
    id: 'level-pixel-relocated-diamond-10-9',
    cropType: 'Diamond',
    x: 622,
    y: 134,
    awakeningTier: 50,
    gardenBedStyle: true,
  });
});

describe('a picture that does not hold', () => {
  const { palette, sourceRows } = LEVEL_PIXEL_1_CONFIG;

  /** Changes some pixels of the first picture from one symbol to another, and adjusts the counts in the palette. */
  function repaint(from: string, to: string, pixels: number): Partial<PixelLevelConfig> {
    // The counter is shared by all rows, so pixels are replaced from the top left, row by row,
    // until the number is used up.
    let left = pixels;
    const rows = sourceRows.map((row) => row.replaceAll(from, (symbol) => (left-- > 0 ? to : symbol)));
    // The composer compares palette counts with the pixels, so both symbols need new counts, or
    // that check could fail instead of the one under test. A symbol without a palette entry adds
    // nothing.
    const recount = (symbol: string, change: number) => {
      const color = palette[symbol];
      return color ? { [symbol]: { ...color, count: color.count + change } } : {};
    };
    return { sourceRows: rows, palette: { ...palette, ...recount(from, -pixels), ...recount(to, pixels) } };
  }

  test('up to 51 of 256 pixels may block the way', () => {
    // The picture has 37 blocking pixels, and 14 more make 51, just below 20% of 256, which is
    // 51.2. Only an error about blocking fails the test, so it does not matter whether the
    // repainting breaks some other rule. One more pixel makes 52, which is refused below.
    expect(() => composePixelLevel({ ...LEVEL_PIXEL_1_CONFIG, ...repaint('.', 'B', 14) })).not.toThrow(/blocking/);
  });

  test.each<[string, Partial<PixelLevelConfig>]>([
    ['level_pixel_1 has 15 source rows; expected 16.', { sourceRows: sourceRows.slice(1) }],
    [
      'level_pixel_1 source row 1 has 15 pixels; expected 16.',
      { sourceRows: ['.'.repeat(15), ...sourceRows.slice(1)] },
    ],
    ['level_pixel_1 source symbol "?" is not mapped.', { sourceRows: ['?'.repeat(16), ...sourceRows.slice(1)] }],
    [
      'level_pixel_1 palette color "#ffdd00ff" has count 38; source has 37.',
      {
        palette: {
          ...palette,
          B: { color: '#ffdd00ff', count: 38, rule: { kind: 'choppableTree', awakeningTier: 0 } },
        },
      },
    ],
    ['level_pixel_1 blocking source pixels (52) must stay below 20% of 256.', repaint('.', 'B', 15)],
    ['level_pixel_1 goal color "#ffdd00ff" must be the least-used color "#440022ff".', { goalColor: '#ffdd00ff' }],
    ['level_pixel_9 is missing pixel level composition metadata.', { id: 'level_pixel_9' }],
  ])('%s', (message, change) => {
    // The change is spread last, so it replaces whole fields of the configuration. Changing only
    // the id is enough to be refused, because the composition metadata must exist for that id.
    expect(() => composePixelLevel({ ...LEVEL_PIXEL_1_CONFIG, ...change })).toThrow(message);
  });
});
