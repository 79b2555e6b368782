/** Thrown for a level that does not exist, so that another try would not help. */
export class UnknownLevelError extends Error {}
