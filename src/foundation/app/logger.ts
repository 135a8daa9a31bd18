/** The app's console logger, for failures that do not concern the user. Its level is "warn". */
const levels = ['debug', 'info', 'warn', 'error'] as const;
type Level = (typeof levels)[number];
export type Logger = Record<Level, (...message: unknown[]) => void>;

const threshold: Level = 'warn';

function getLogger(name: string): Logger {
  const write =
    (level: Level) =>
    (...message: unknown[]) => {
      if (levels.indexOf(level) < levels.indexOf(threshold)) return;
      if (name === 'default') console[level](...message);
      else console[level](`[${name}]: ${message[0]}`);
    };
  return { debug: write('debug'), info: write('info'), warn: write('warn'), error: write('error') };
}

export const logger = getLogger('default');
