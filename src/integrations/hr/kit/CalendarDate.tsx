import { i18n } from '@/core/i18n';
import { FormattedDate } from '../../FormattedDate';

const FORMATS: Record<'day' | 'short', Intl.DateTimeFormatOptions> = {
  day: { year: 'numeric', month: '2-digit', day: '2-digit', timeZone: 'UTC' },
  short: { month: 'short', day: '2-digit', timeZone: 'UTC' },
};

/** A day of the calendar: the same one wherever its reader is. */
export const CalendarDate = ({ date, format = 'day' }: { date: string; format?: keyof typeof FORMATS }) => (
  <FormattedDate date={date} format={FORMATS[format]} locale={i18n.getClientLocaleForCorvantel()} />
);
