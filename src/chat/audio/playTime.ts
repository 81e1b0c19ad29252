/*
 * Turns a length in seconds into a clock text or a phrase for screen readers, both built from one
 * split into whole minutes and the seconds left over.
 */
import { toIntlLocale } from '../format/times';

/** "01:05" */
export function formatMinutes(seconds: number): string {
  const [minutes, rest] = split(seconds);
  return [minutes, rest].map((part) => String(part).padStart(2, '0')).join(':');
}

/** The same to be read out: "1 minute 5 seconds". */
export function describePlayTime(seconds: number, locale: string): string {
  const [minutes, rest] = split(seconds);
  const describe = (value: number, unit: string) =>
    new Intl.NumberFormat(toIntlLocale(locale), { style: 'unit', unit, unitDisplay: 'long' }).format(value);
  return `${minutes > 0 ? `${describe(minutes, 'minute')} ` : ''}${describe(rest, 'second')}`;
}

/**
 * Fractions are dropped, so 65.9 gives [1, 5]. Hours stay in the minutes: 3600 gives [60, 0].
 */
const split = (seconds: number) => [Math.floor(seconds / 60), Math.floor(seconds % 60)] as const;
