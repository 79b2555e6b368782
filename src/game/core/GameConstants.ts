// Numbers that the game and the level editor share. Lengths are in design pixels, which are also the units of level
// coordinates; times are in seconds unless a name says milliseconds; colours are 0xRRGGBB.

// Screen
export const DESIGN_WIDTH = 390;
export const DESIGN_HEIGHT = 844;
export const GAME_FONT_NAME = 'Lilita One';
export const GAME_FONT_FAMILY = "'Lilita One', 'Arial Black', Arial, sans-serif";
export const GAME_FONT_URL = '/assets/fonts/LilitaOne-Regular.ttf';
const GAMEPLAY_VIEW_INSET = 164;
/** Height of the part of the screen in which the camera centres the worker and keeps the field. */
export const GAMEPLAY_VIEW_HEIGHT = DESIGN_HEIGHT - GAMEPLAY_VIEW_INSET;

// World
export const DEFAULT_WORLD_WIDTH = 1200;
export const DEFAULT_WORLD_HEIGHT = 1800;

// Worker
export const PLAYER_RADIUS = 15;

// Backpack size in cells
export const BACKPACK_COLUMNS = 6;
export const BACKPACK_ROWS = 5;

const colors = {
  canvas: 0x0d1512,
  field: 0x94a862,
  fieldPatch: 0x304a37,
  path: 0x5d5538,
  player: 0xf3d36b,
  playerStroke: 0x251d15,
  hud: 0x121c19,
  hudBorder: 0x385445,
  button: 0xe0c36a,
  buttonHover: 0xf2d980,
  buttonText: 0x24180f,
  text: 0xf5f0dc,
  mutedText: 0xa8b8a4,
  warning: 0xce5d4a,
  crop: 0x8e4c9e,
  gate: 0xd9bb67,
  hazard: 0xb53f4b,
  guardian: 0x742447,
  rare: 0xeaa7ff,
  vine: 0x456b38,
  success: 0x6fbf73,
};
export const GAME_COLORS: Readonly<typeof colors> = colors;

/** Colours of the words that pop up over the field; bright, to be readable on grass by day and by night. */
export const FIELD_WORD_COLORS = { gain: 0xffffff, coins: 0xffe27a, loss: 0xff9a80 } as const;
