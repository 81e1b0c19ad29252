/**
 * Writes to the console what ranks at or above a threshold. The order of this list is the ranking,
 * so moving a level changes what is written. `Logger` has a fixed threshold, while a logger from
 * `getLogger` has its own, which `setLevel` changes for everyone who uses that name.
 */
const LEVELS = ['trace', 'debug', 'info', 'warn', 'error'] as const;

type LogLevel = (typeof LEVELS)[number];

interface NamedLogger extends Record<LogLevel, (message: unknown) => void> {
  setLevel(level: LogLevel): void;
}

const DEFAULT_LEVEL: LogLevel = 'warn';
const named = new Map<string, NamedLogger>();

/** The default logger: writes its arguments unchanged, from level "warn" upwards. */
export const Logger = Object.fromEntries(
  LEVELS.map((level) => [
    level,
    (...values: unknown[]) => isWritten(level, DEFAULT_LEVEL) && console[level](...values),
  ]),
) as Record<LogLevel, (...values: unknown[]) => void>;

/** One logger for each name; its messages begin with the name in square brackets. */
export function getLogger(name: string): NamedLogger {
  const known = named.get(name);
  if (known) return known;
  let threshold = DEFAULT_LEVEL;
  const write = (level: LogLevel) => (message: unknown) => {
    // The message turns into text here, so a plain object shows as `[object Object]`.
    if (isWritten(level, threshold)) console[level](`[${name}]: ${message}`);
  };
  const logger: NamedLogger = {
    trace: write('trace'),
    debug: write('debug'),
    info: write('info'),
    warn: write('warn'),
    error: write('error'),
    setLevel: (level) => {
      threshold = level;
    },
  };
  named.set(name, logger);
  return logger;
}

/**
 * With the threshold "warn" (3), "info" (2) is dropped and "error" (4) is written.
 */
function isWritten(level: LogLevel, threshold: LogLevel): boolean {
  return LEVELS.indexOf(level) >= LEVELS.indexOf(threshold);
}
