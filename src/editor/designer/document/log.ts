import { Logger } from '@/core/logger';

/** What cannot be converted is left out and told to developers only. */
export function designerLog(message: string, level: 'info' | 'warn' | 'error' = 'info'): void {
  Logger[level](message);
}
