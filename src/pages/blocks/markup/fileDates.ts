import { i18n } from '@/core/i18n';
import { dateFormatter } from '@/core/text/dates';
import type { FileListFile } from './fileList';

/** The short date of the reader's language, such as 02.01.2027. */
const shortDate = () =>
  dateFormatter(i18n.getClientLocaleForCorvantel(), {
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    calendar: 'gregory',
    numberingSystem: 'latn',
  });

export function formatDisplayDate(stored: string): string {
  if (!stored) return '';
  // A mere day is the same day everywhere, which the browser's own reading does not grant.
  const date = new Date(/^\d{4}-\d\d-\d\d$/.test(stored) ? `${stored}T00:00` : stored);
  return Number.isNaN(date.getTime())
    ? i18n.get('widgets.config.file-item.date.invalid')
    : shortDate().format(date);
}

/** Reads what was typed in the form of the short date; nothing for a day that does not exist. */
export function parseDisplayDate(text: string): Date | undefined {
  const parts = shortDate().formatToParts();
  const order = parts.map(({ type }) => type).filter((type) => type !== 'literal');
  const numbers = text.match(/\d+/g)?.map(Number) ?? [];
  const numberOf = (type: string) => numbers[order.indexOf(type as 'day')] ?? 0;
  const [year, month, day] = [numberOf('year'), numberOf('month') - 1, numberOf('day')];
  const date = new Date(year < 100 ? year + 2000 : year, month, day);
  const exists = numbers.length === 3 && date.getMonth() === month && date.getDate() === day;
  return exists ? date : undefined;
}

/** The files of a form as they are stored: a day without a time zone is the same day for every reader. */
export const toStoredFiles = (files: FileListFile[]): FileListFile[] =>
  files.map(({ name, type, description, date, url }) => {
    const day = parseDisplayDate(date);
    const twoDigits = (value: number) => String(value).padStart(2, '0');
    const stored =
      day && `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}T00:00:00`;
    return { name, type, description, date: stored ?? date, url: url ?? '' };
  });
