import { GARDEN_BED_NUMBERS } from '../../game/levels/GardenBeds.ts';
import { MAX_WORLD_SIZE, MIN_WORLD_SIZE } from '../../game/levels/WorldSize.ts';

const WORLD_SIDE = { min: MIN_WORLD_SIZE, max: MAX_WORLD_SIZE };
const SIDE = { max: MAX_WORLD_SIZE };
/** Things may lie outside the world, but not far away from it. */
const POSITION = { min: -MAX_WORLD_SIZE, max: 2 * MAX_WORLD_SIZE };

/** Limits of the fields that decide how much there is to draw. With much higher values, the page would hang. */
const LIMITS: ReadonlyMap<string, { min?: number; max: number }> = new Map([
  ['worldWidth', WORLD_SIDE],
  ['worldHeight', WORLD_SIDE],
  ['width', SIDE],
  ['height', SIDE],
  ['x', POSITION],
  ['y', POSITION],
  ['scale', { max: 2 }],
  ['poolCount', { max: GARDEN_BED_NUMBERS.poolCount.max }],
]);

/** Throws if the AI has set a number beyond its limits. Those that the original level has in the same place may stay. */
export function requireEditorLimits(edited: object, original: object, path = 'edited level'): void {
  const before = new Map<string, unknown>(Object.entries(original));
  const values: [field: string, value: unknown][] = Object.entries(edited);
  for (const [field, value] of values) {
    const place = path + (Array.isArray(edited) ? `[${field}]` : `.${field}`);
    const old = before.get(field);
    const { min = -Infinity, max = Infinity } = LIMITS.get(field) ?? {};
    if (typeof value === 'object' && value) requireEditorLimits(value, Object(old), place);
    if (typeof value !== 'number' || value === old) continue;
    if (value > max) throw new Error(`${place} must be ${max} at most`);
    if (value < min) throw new Error(`${place} must be ${min} at least`);
  }
}
