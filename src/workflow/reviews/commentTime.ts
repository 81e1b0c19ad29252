import { differenceInMinutes, format, formatDistance, isToday, isYesterday, min, subSeconds } from 'date-fns';
import { browserDateLocale, i18n } from '@/core/i18n';
import { formatClockTime } from '@/core/text/clockTime';

const HOUR = 60;

/** How long ago, then the time of day, later with the day. */
export function formatReviewCommentTime(german: boolean, date: Date): string {
  const now = new Date();
  if (differenceInMinutes(now, date) < HOUR) {
    // Clocks differ: nobody has written in the future.
    const options = { addSuffix: true, locale: browserDateLocale };
    return formatDistance(subSeconds(min([date, now]), 1), now, options);
  }
  const time = formatClockTime(date, german);
  const at = german ? 'am' : 'at';
  if (isToday(date)) return `${i18n.get('date.today')} ${at} ${time}`;
  if (isYesterday(date)) return `${i18n.get('date.yesterday')} ${at} ${time}`;
  return `${format(date, 'dd.MM.yyyy')} ${time}`;
}
