import { wholeCount } from './Numbers.ts';

const DATE_KEY_PATTERN = /^\d{4}-\d{2}-\d{2}$/;

/** Formats as "0:01" or "125:00", without hours; rounds up to whole seconds. */
export function formatMinutesSeconds(milliseconds: number): string {
  const seconds = wholeCount(Math.ceil(milliseconds / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

/** Formats days as "3d 4h", hours as "1h 5m", and the last hour as "09:59"; rounds up to whole seconds. */
export function formatEventDuration(milliseconds: number): string {
  const seconds = wholeCount(Math.ceil(milliseconds / 1000));
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (days > 0) return `${days}d ${hours % 24}h`;
  if (hours > 0) return `${hours}h ${minutes % 60}m`;
  return [minutes, seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
}

/** Formats as "3d 4h", "1h 5m" or "59m"; rounds down. */
export function formatResetCountdown(milliseconds: number): string {
  const minutes = wholeCount(milliseconds / 60_000);
  return minutes < 60 ? `${minutes}m` : formatEventDuration(minutes * 60_000);
}

/** Returns the calendar day in the device's time zone, as YYYY-MM-DD. */
export function localDateKey(time: number): string {
  const date = new Date(time);
  const year = String(date.getFullYear()).padStart(4, '0');
  const month = String(date.getMonth() + 1).padStart(2, '0');
  const day = String(date.getDate()).padStart(2, '0');
  return `${year}-${month}-${day}`;
}

/** Checks only the format: 2026-13-45 passes. */
export function isDateKey(text: unknown): text is string {
  return typeof text === 'string' && DATE_KEY_PATTERN.test(text);
}
