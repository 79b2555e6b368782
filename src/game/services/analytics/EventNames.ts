export type EventParams = Record<string, string | number | boolean | null>;

/** Converts "runStart" and "Run start" to "run_start". */
function toSnakeCase(text: string): string {
  return text
    .trim()
    .replaceAll(/([a-z0-9])([A-Z])/g, '$1_$2')
    .replaceAll(/[^a-zA-Z0-9]+/g, '_')
    .replaceAll(/^_+|_+$/g, '')
    .toLowerCase();
}

export function toEventName(name: string): string {
  return toSnakeCase(name) || 'event';
}

/** Keeps only single values: the service accepts no lists, records or missing values. */
export function toEventParams(params: Readonly<Record<string, unknown>>): EventParams {
  const sound: EventParams = {};
  for (const [name, value] of Object.entries(params)) {
    const key = toSnakeCase(name);
    if (key && isSingleValue(value)) sound[key] = value;
  }
  return sound;
}

function isSingleValue(value: unknown): value is EventParams[string] {
  return value === null || ['string', 'number', 'boolean'].includes(typeof value);
}
