/**
 * Writes messages to the console at three levels, each led by the scope in brackets.
 */
export interface Logger {
  info(message: string, data?: unknown): void;
  warn(message: string, data?: unknown): void;
  error(message: string, data?: unknown): void;
}

export function createLogger(scope: string): Logger {
  const prefix = `[${scope}]`;
  return {
    // Omitted or undefined `data` becomes an empty text; otherwise the console would print
    // "undefined" after the message.
    info: (message, data = '') => console.info(prefix, message, data),
    warn: (message, data = '') => console.warn(prefix, message, data),
    error: (message, data = '') => console.error(prefix, message, data),
  };
}
