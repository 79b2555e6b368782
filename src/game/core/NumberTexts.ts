/** Rounds down; negative values give "0". */
export function formatWholeNumber(value: number): string {
  return String(Math.max(0, Math.floor(value)));
}

/** Like `formatWholeNumber`, with the digits in groups of three: "10 000". */
export function formatGroupedNumber(value: number): string {
  return formatWholeNumber(value).replace(/\B(?=(\d{3})+$)/g, ' ');
}

/** Shortens large numbers: "999", "1k", "1.2k", "15k", "2.5m". */
export function formatCompactNumber(value: number): string {
  if (value >= 1_000_000) return `${shorten(value / 1_000_000)}m`;
  if (value >= 1000) return `${shorten(value / 1000)}k`;
  return formatWholeNumber(value);
}

function shorten(value: number): number {
  return value >= 10 ? Math.round(value) : Math.round(value * 10) / 10;
}
