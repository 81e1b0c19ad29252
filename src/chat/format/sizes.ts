/*
 * Writes an amount of bytes in the largest fitting unit, with at most one decimal.
 */
import { toIntlLocale } from './times';

const STEP = 1024;
const UNITS = ['byte', 'kilobyte', 'megabyte', 'gigabyte', 'terabyte'];

export function formatByteSize(bytes: number, locale: string): string {
  if (bytes < 0) throw new RangeError('Amount of bytes cannot be negative');
  let [value, unit] = [bytes, 0];
  // Ends at the last unit, so the index never leaves the list.
  while (value >= STEP && unit < UNITS.length - 1) {
    value /= STEP;
    unit++;
  }
  return new Intl.NumberFormat(toIntlLocale(locale), {
    style: 'unit',
    unit: UNITS[unit],
    unitDisplay: 'narrow',
    maximumFractionDigits: 1,
  }).format(value);
}
