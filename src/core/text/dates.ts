import { i18n } from '../i18n';

export interface DateOptions {
  /** Says yesterday, today or tomorrow. */
  relative?: boolean;
  includeDate?: boolean;
  includeTime?: boolean;
  /** Shows the current year too. */
  showYear?: boolean;
  shortMonth?: boolean;
  /** Puts the parts into spans of the classes "day", "month", "year" and "time". */
  wrapped?: boolean;
  dateTimeSeparator?: string;
}

type DateValue = Date | string | number | null | undefined;

const DAY = 24 * 60 * 60 * 1000;
const TIME: Intl.DateTimeFormatOptions = { hour: 'numeric', minute: 'numeric' };
const WRAPPED_PARTS = ['day', 'month', 'year'];

/** A date in the language of the interface; the year shows only where it is not the current one. */
export function formatDate(date: DateValue, options: DateOptions = {}): string {
  const value = parse(date);
  if (!value) return '';
  const { relative, includeDate = true, includeTime = true, wrapped, dateTimeSeparator = ' ' } = options;
  const wrap = (className: string, text: string) =>
    wrapped ? `<span class="${className}">${text}</span>` : text;
  const locale = i18n.getClientLocaleForCorvantel();
  const dayWord = relative && relativeDay(value, locale);
  const separator = /^(?:zh|ja)/.test(locale) ? '' : dateTimeSeparator;

  const datePart = () => {
    if (dayWord) return wrap('day', dayWord);
    const withYear = options.showYear || !isThisYear(value);
    const parts = dateParts(value, locale, {
      day: 'numeric',
      month: options.shortMonth || !isThisYear(value) ? 'short' : 'long',
      year: withYear ? 'numeric' : undefined,
    });
    return parts
      .map(({ type, value: text }) => (WRAPPED_PARTS.includes(type) ? wrap(type, text) : text))
      .join('');
  };
  const timePart = () => wrap('time', separator + dateFormatter(locale, TIME).format(value));
  return (includeDate ? datePart() : '') + (includeTime ? timePart() : '');
}

/** The date of a news post, always with its time. */
export function formatDateForNews(date: DateValue): string {
  const value = parse(date);
  if (!value) return '';
  const locale = i18n.getClientLocaleForCorvantel();
  const dayWord = isThisYear(value) && relativeDay(value, locale);
  if (dayWord) return `${dayWord} ${dateFormatter(locale, TIME).format(value)}`;
  const format: Intl.DateTimeFormatOptions = isThisYear(value)
    ? { day: 'numeric', month: 'long', ...TIME }
    : { day: 'numeric', month: 'short', year: 'numeric', ...TIME };
  return dateParts(value, locale, format)
    .map((part) => part.value)
    .join('');
}

/** Calendar days from the reference to the date. */
export function dateDistanceInDays(date: Date, reference = new Date()): number {
  const day = (value: Date) => Date.UTC(value.getFullYear(), value.getMonth(), value.getDate()) / DAY;
  return day(date) - day(reference);
}

export function dateIsInvalid(value: unknown): boolean {
  return value instanceof Date && Number.isNaN(value.getTime());
}

export function capitalize(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

function parse(date: DateValue): Date | null {
  if (date === null || date === undefined || date === '') return null;
  const value = new Date(date);
  return dateIsInvalid(value) ? null : value;
}

function isThisYear(date: Date): boolean {
  return date.getFullYear() === new Date().getFullYear();
}

function relativeDay(date: Date, locale: string): string | undefined {
  const distance = dateDistanceInDays(date);
  if (Math.abs(distance) > 1) return undefined;
  return capitalize(new Intl.RelativeTimeFormat(locale, { numeric: 'auto' }).format(distance, 'day'));
}

const formatters = new Map<string, Intl.DateTimeFormat>();

/** A feed writes the same kind of date again and again, and making a formatter takes long. */
export function dateFormatter(
  locale: string | undefined,
  format: Intl.DateTimeFormatOptions,
): Intl.DateTimeFormat {
  const key = locale + JSON.stringify(format);
  const known = formatters.get(key) ?? new Intl.DateTimeFormat(locale, format);
  formatters.set(key, known);
  return known;
}

/** Czech and Slovak write short months as numbers; readers there expect three letters. */
function dateParts(
  date: Date,
  locale: string,
  format: Intl.DateTimeFormatOptions,
): Array<{ type: string; value: string }> {
  const shortens = format.month === 'short' && /^(?:cs|sk)/.test(locale);
  return dateFormatter(locale, shortens ? { ...format, month: 'long' } : format)
    .formatToParts(date)
    .map((part) => (shortens && part.type === 'month' ? { ...part, value: shortMonth(part.value) } : part));
}

/** June and July begin with the same three letters in Czech. */
function shortMonth(month: string): string {
  return { června: 'čvn', července: 'čvc' }[month] ?? month.slice(0, 3);
}
