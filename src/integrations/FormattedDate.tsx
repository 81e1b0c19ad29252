/*
 * Writes a date in the reader's language within a `time` element, or a text in its place if the
 * date cannot be read.
 */
import { useTexts } from '@/core/adapters';
import { dateFormatter } from '@/core/text/dates';

interface FormattedDateProps {
  date: Date | number | string;
  format?: Intl.DateTimeFormatOptions;
  locale?: string;
}

const DAY: Intl.DateTimeFormatOptions = { year: 'numeric', month: '2-digit', day: '2-digit' };

export function FormattedDate({ date, format = DAY, locale }: FormattedDateProps) {
  const texts = useTexts();
  const moment = new Date(date);
  // Has to come before `toISOString`, which throws on an invalid date.
  if (Number.isNaN(moment.getTime())) return texts.get('formatted-date.invalid-date');
  return (
    <time dateTime={moment.toISOString()}>{dateFormatter(validLocale(locale), format).format(moment)}</time>
  );
}

/** Without a proper name of a language the browser takes its own. */
export function validLocale(locale?: string): string | undefined {
  try {
    // EN-us becomes en-US. A malformed name throws, and a missing one gives an empty list; both
    // end as undefined.
    return Intl.getCanonicalLocales(locale)[0];
  } catch {
    return undefined;
  }
}
