export type PlainObject = Record<string, unknown>;

/** Throws an error whose message begins with the field's dotted path, such as `level.gate.width`. */
export type FieldCheck = (value: unknown, path: string) => void;

export function isPlainObject(value: unknown): value is PlainObject {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Returns a check that also accepts a missing field. */
export function whenPresent(check: FieldCheck): FieldCheck {
  return (value, path) => {
    if (value !== undefined) check(value, path);
  };
}

export function requireFiniteNumber(value: unknown, path: string): asserts value is number {
  if (!Number.isFinite(value)) throw new Error(`${path} must be a finite number`);
}

export function requirePositiveNumber(value: unknown, path: string): asserts value is number {
  requireFiniteNumber(value, path);
  if (value <= 0) throw new Error(`${path} must be greater than zero`);
}

export function requireInteger(value: unknown, path: string): asserts value is number {
  if (!Number.isInteger(value)) throw new Error(`${path} must be an integer`);
}

export function requireBoolean(value: unknown, path: string): asserts value is boolean {
  if (typeof value !== 'boolean') throw new Error(`${path} must be a boolean`);
}

export function requireNonEmptyString(value: unknown, path: string): asserts value is string {
  if (typeof value !== 'string' || value.trim() === '') throw new Error(`${path} must be a non-empty string`);
}

export function requireObject(value: unknown, path: string): asserts value is PlainObject {
  if (!isPlainObject(value)) throw new Error(`${path} must be an object`);
}

export function requireObjectArray(value: unknown, path: string): asserts value is PlainObject[] {
  if (!Array.isArray(value) || !value.every(isPlainObject)) throw new Error(`${path} must be an array of objects`);
}

export const optionalFiniteNumber = whenPresent(requireFiniteNumber);

export const optionalBoolean = whenPresent((value, path) => {
  if (typeof value !== 'boolean') throw new Error(`${path} must be a boolean when present`);
});

export const optionalObject = whenPresent((value, path) => {
  if (!isPlainObject(value)) throw new Error(`${path} must be an object when present`);
});

export function requireEnumValue(allowed: readonly unknown[]): FieldCheck {
  return (value, path) => {
    if (!allowed.includes(value)) throw new Error(`${path} has an invalid value`);
  };
}

/** Returns the check of a list of records; faults in a record are reported at `path[i]`. */
export function validateEach(check: FieldCheck): FieldCheck {
  return (list, path) => {
    requireObjectArray(list, path);
    let index = 0;
    try {
      for (; index < list.length; index++) check(list[index], '');
    } catch (error) {
      throw faultInside(`${path}[${index}]`, error);
    }
  };
}

/**
 * Adds the outer path to a fault inside a record or list. Nested checks get only the last part of their path, because
 * full paths for the levels' 200,000 fields would cost time, and hardly any field has a fault.
 */
export function faultInside(path: string, fault: unknown): unknown {
  return fault instanceof Error ? new Error(`${path}${fault.message}`) : fault;
}
