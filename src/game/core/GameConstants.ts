// The numbers that the game and the level editor share. Lengths are design pixels, which are also the units of level
// coordinates; times are seconds unless a name says milliseconds; colours are 0xRRGGBB.

// Screen
export const DESIGN_WIDTH = 390;
export const DESIGN_HEIGHT = 844;
export const GAME_FONT_NAME = 'Lilita One';
export const GAME_FONT_FAMILY = "'Lilita One', 'Arial Black', Arial, sans-serif";
export const GAME_FONT_URL = '/assets/fonts/LilitaOne-Regular.ttf';
const GAMEPLAY_VIEW_INSET = 164;
/** The camera centres and clamps the world inside this height, and all that lies over the world spans it. */
export const GAMEPLAY_VIEW_HEIGHT = DESIGN_HEIGHT - GAMEPLAY_VIEW_INSET;

// World
export const DEFAULT_WORLD_WIDTH = 1200;
export const DEFAULT_WORLD_HEIGHT = 1800;

// Run camera
/** Per second: each frame covers 1 - e^(-rate × dt) of the way. */
export const CAMERA_FOLLOW_RATE = 8;
export const CAMERA_ZOOM = 1;
export const CAMERA_MOVING_ZOOM = 0.98;
/** Per frame at 60 frames a second: a frame covers 1 - (1 - smoothing)^(dt × 60) of the way. */
export const CAMERA_ZOOM_SMOOTHING = 0.035;
export const CAMERA_ZOOM_IDLE_DELAY_MS = 0;
/** The worker counts as moving once it went farther than this since the last frame. */
export const CAMERA_MOVE_THRESHOLD = 0.3;

// Worker
export const PLAYER_RADIUS = 15;
export const PLAYER_SPEED = 170;

// Win streak
export const MAX_WIN_STREAK = 3;
export const STREAK_TIME_BONUS_SECONDS = 15;
export const STREAK_BACKPACK_BONUS_CELLS = 2;

// Harvest
export const CROP_POOL_RADIUS = 58;
/** The pool's centre lies this far from the crop's position. */
export const CROP_POOL_OFFSET_Y = -4;
export const CROP_PREVIEW_RADIUS = CROP_POOL_RADIUS + 20;

// Extraction
export const EXTRACTION_BASE_SECONDS = 2;
export const EXTRACTION_SECONDS_PER_AWAKENING_POINT = 0.04;

// Backpack. Fullness is used cells / all cells; below the start nothing spills, and the chance is one per roll.
export const BACKPACK_COLUMNS = 6;
export const BACKPACK_ROWS = 5;
export const BACKPACK_SPILL_START_FULLNESS = 0.75;
export const BACKPACK_SPILL_FULL_FULLNESS = 1;
export const BACKPACK_SPILL_MIN_CHANCE = 0.05;
export const BACKPACK_SPILL_MAX_CHANCE = 0.25;
export const BACKPACK_SPILL_CHECK_SECONDS = 4.5;
/** Until the next roll, after one that dropped a bag. */
export const BACKPACK_SPILL_COOLDOWN_SECONDS = 6;

export const AWAKENING_MAX_POINTS = 100;

// Boosters
export const FREEZE_BOOSTER_SECONDS = 10;
export const SPEED_BOOSTER_SECONDS = 10;
export const COMPASS_BOOSTER_SECONDS = 15;
export const SCARECROW_SECONDS = 8;
/** What the two boosters that are chosen before a run bring. */
export const BACKPACK_BOOSTER_CELLS = 4;
export const TIME_BOOSTER_SECONDS = 30;
/** How long the worker takes to fall back to his own speed. */
export const SPEED_BOOSTER_RECOVERY_SECONDS = 3;
export const SCARECROW_ATTRACTION_RADIUS = 420;
export const SPEED_BOOSTER_MULTIPLIER = 1.45;
export const SPEED_BOOSTER_HARVEST_MULTIPLIER = 1;
/** No enemy can hurt the worker for this long after a paid continue. */
export const PAID_PLAY_ON_PROTECTION_SECONDS = 1;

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

/** Of words that pop up over the field. Bright, since they stand on green by day and in the dark by night. */
export const FIELD_WORD_COLORS = { gain: 0xffffff, coins: 0xffe27a, loss: 0xff9a80 } as const;

/** How the world is graded, and how hard it rains on it, in one state of the awakening. */
export interface WeatherGrade {
  readonly saturation: number;
  readonly brightness: number;
  readonly contrast: number;
  readonly colorBalance: { readonly red: number; readonly green: number; readonly blue: number };
  readonly overlayColor: number;
  readonly overlayAlpha: number;
  readonly vignetteAlpha: number;
  readonly rainOpacityMultiplier: number;
  readonly rainSpeedMultiplier: number;
  readonly rainRateMultiplier: number;
  readonly rainShockwaveAlphaMultiplier: number;
}

export interface AwakeningWeatherConfig {
  /** Awakening points; a state is left again only `hysteresis` points below its own threshold. */
  readonly thresholds: { readonly gettingBad: number; readonly veryBad: number; readonly hysteresis: number };
  /** Per second: each frame covers 1 - e^(-speed × dt) of the way to the wanted grade. */
  readonly transitionSpeed: number;
  readonly normalGrade: WeatherGrade;
  readonly gettingBadGrade: WeatherGrade;
  readonly veryBadGrade: WeatherGrade;
  readonly readableLayerLift: {
    readonly saturationBlendToNormal: number;
    readonly brightnessBlendToNormal: number;
    readonly contrastBoost: number;
  };
}

const RAIN_OPACITY = 0.84;
const RAIN_INTENSITY = 1.08;

export const AWAKENING_WEATHER_CONFIG: AwakeningWeatherConfig = {
  thresholds: { gettingBad: 50, veryBad: 75, hysteresis: 2 },
  transitionSpeed: 2.35,
  normalGrade: {
    saturation: 1,
    brightness: 1,
    contrast: 1,
    colorBalance: { red: 1, green: 1, blue: 1 },
    overlayColor: 0xffffff,
    overlayAlpha: 0,
    vignetteAlpha: 0,
    rainOpacityMultiplier: 0,
    rainSpeedMultiplier: 1,
    rainRateMultiplier: 1,
    rainShockwaveAlphaMultiplier: 1,
  },
  gettingBadGrade: {
    saturation: 0.9,
    brightness: 0.9,
    contrast: 0.98,
    colorBalance: { red: 0.84, green: 0.94, blue: 1.12 },
    overlayColor: 0x243b5f,
    overlayAlpha: 0.12,
    vignetteAlpha: 0.12,
    rainOpacityMultiplier: RAIN_OPACITY * 0.9,
    rainSpeedMultiplier: 1,
    rainRateMultiplier: 1,
    rainShockwaveAlphaMultiplier: 0.9,
  },
  veryBadGrade: {
    saturation: 0.72,
    brightness: 0.79,
    contrast: 1.02,
    colorBalance: { red: 0.72, green: 0.86, blue: 1.15 },
    overlayColor: 0x18233f,
    overlayAlpha: 0.19,
    vignetteAlpha: 0.22,
    rainOpacityMultiplier: RAIN_OPACITY,
    rainSpeedMultiplier: RAIN_INTENSITY,
    rainRateMultiplier: RAIN_INTENSITY,
    rainShockwaveAlphaMultiplier: 0.92,
  },
  readableLayerLift: { saturationBlendToNormal: 0.42, brightnessBlendToNormal: 0.34, contrastBoost: 0.04 },
};

export type HapticEvent =
  | 'cropHarvested'
  | 'bundleAdded'
  | 'rareBundleAdded'
  | 'backpackFull'
  | 'enemyHit'
  | 'enemyHitLight'
  | 'enemyHitStrong'
  | 'scarecrowPlaced'
  | 'boosterActivated'
  | 'timerWarning'
  | 'playerDied'
  | 'extractionSuccess';

export interface HapticsConfig {
  readonly enabled: boolean;
  readonly storageKey: string;
  readonly respectReducedMotion: boolean;
  /** One vibration in milliseconds, or vibrations and pauses in turn. */
  readonly patterns: Readonly<Record<HapticEvent, number | readonly number[]>>;
  /** The least time between two vibrations of the same event. */
  readonly cooldownMs: Readonly<Record<HapticEvent, number>>;
  /** While the worker digs in, pulses grow longer and pauses shorter. */
  readonly extractionPulse: {
    readonly durationMinMs: number;
    readonly durationMaxMs: number;
    readonly intervalMaxMs: number;
    readonly intervalMinMs: number;
  };
}

export const HAPTICS_CONFIG: HapticsConfig = {
  enabled: true,
  storageKey: 'burrowlark.haptics.enabled',
  respectReducedMotion: true,
  patterns: {
    cropHarvested: 3,
    bundleAdded: [5, 20, 1],
    rareBundleAdded: [20, 35, 1],
    backpackFull: [25, 40, 25],
    enemyHit: [40, 30, 20],
    enemyHitLight: 18,
    enemyHitStrong: [55, 30, 25],
    scarecrowPlaced: [12, 25, 12],
    boosterActivated: [14, 26, 18],
    timerWarning: [8, 35, 8],
    playerDied: [60, 50, 90, 60, 120],
    extractionSuccess: [25, 40, 25, 40, 50],
  },
  cooldownMs: {
    cropHarvested: 70,
    bundleAdded: 180,
    rareBundleAdded: 220,
    backpackFull: 500,
    enemyHit: 650,
    enemyHitLight: 450,
    enemyHitStrong: 900,
    scarecrowPlaced: 450,
    boosterActivated: 250,
    timerWarning: 0,
    playerDied: 1500,
    extractionSuccess: 1200,
  },
  extractionPulse: { durationMinMs: 3, durationMaxMs: 22, intervalMaxMs: 280, intervalMinMs: 45 },
};
