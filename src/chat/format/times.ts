import { dateFormatter, dateIsInvalid } from '@/core/text/dates';
import type { ChatTexts } from './people';

const DAY = 24 * 60 * 60 * 1000;
/** From this many days on, the name of a weekday could be misread. */
const WEEKDAYS_UP_TO = 5;

const WEEKDAYS = [
  'timestamp.sunday',
  'timestamp.monday',
  'timestamp.tuesday',
  'timestamp.wednesday',
  'timestamp.thursday',
  'timestamp.friday',
  'timestamp.saturday',
];

/** "de_DE" as the browser's formats want it; English for what names no language. */
export function toIntlLocale(key: string): string {
  try {
    const locale = new Intl.Locale(key.replaceAll('_', '-'));
    // Serbian texts are in Latin letters.
    return locale.language === 'sr' ? 'sr-Latn' : locale.toString();
  } catch {
    return 'en-US';
  }
}

export const formatTime = (date: Date, locale: string): string =>
  format(date, locale, { hour: '2-digit', minute: '2-digit' });

/** The day above messages. */
export function formatDay(date: Date, now: Date, texts: ChatTexts, locale: string): string {
  const days = daysBetween(date, now);
  if (days === 0) return texts.get('timestamp.today');
  return days === 1 ? texts.get('timestamp.yesterday') : formatDate(date, now, locale);
}

/** When something last happened in a conversation: the nearer, the more exact. */
export function formatListTime(date: Date, now: Date, texts: ChatTexts, locale: string): string {
  const days = daysBetween(date, now);
  if (days === 0) return formatTime(date, locale);
  if (days === 1) return texts.get('timestamp.yesterday');
  if (days > 1 && days < WEEKDAYS_UP_TO) return texts.get(WEEKDAYS[date.getDay()] as string);
  return formatDate(date, now, locale);
}

function formatDate(date: Date, now: Date, locale: string): string {
  const yearAgo = startOfDay(now);
  yearAgo.setFullYear(yearAgo.getFullYear() - 1);
  const isWithinYear = startOfDay(date) > yearAgo;
  return format(date, locale, { month: 'short', day: '2-digit', ...(!isWithinYear && { year: 'numeric' }) });
}

/** Nothing for a time that cannot be read: a single one would take the whole chat along. */
function format(date: Date, locale: string, options: Intl.DateTimeFormatOptions): string {
  if (dateIsInvalid(date)) return '';
  return dateFormatter(toIntlLocale(locale), { ...options, numberingSystem: 'latn' }).format(date);
}

const startOfDay = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate());

/** Days differ in length when the clocks change. */
const daysBetween = (date: Date, now: Date): number =>
  Math.round((startOfDay(now).getTime() - startOfDay(date).getTime()) / DAY);
