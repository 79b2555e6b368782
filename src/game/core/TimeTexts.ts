import { clampOrMin } from './Numbers.ts';

/** "0:01", "125:00": a begun second counts whole, and minutes run on past the hour. */
export function formatMinutesSeconds(milliseconds: number): string {
  const seconds = clampOrMin(Math.ceil(milliseconds / 1000), 0, Number.MAX_SAFE_INTEGER);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

/** The calendar day on this device, as YYYY-MM-DD. */
export function localDateKey(time: number): string {
  const date = new Date(time);
  const year = String(date.getFullYear()).padStart(4, '0');
  const month = String(date.getMonth() + 1).padStart(2, '0');
  const day = String(date.getDate()).padStart(2, '0');
  return `${year}-${month}-${day}`;
}

/** Looks at the form only: 2026-13-45 passes. */
export function isDateKey(text: unknown): text is string {
  return typeof text === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(text);
}
