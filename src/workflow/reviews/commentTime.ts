import { differenceInMinutes, format, formatDistance, isToday, isYesterday, min, subSeconds } from 'date-fns';
import { browserDateLocale, i18n } from '@/core/i18n';

const HOUR = 60;

/** How long ago, then the time of day, later with the day. */
export function formatReviewCommentTime(german: boolean, date: Date): string {
  const now = new Date();
  const locale = browserDateLocale;
  if (differenceInMinutes(now, date) < HOUR) {
    // Clocks differ: nobody has written in the future.
    return formatDistance(subSeconds(min([date, now]), 1), now, { addSuffix: true, locale });
  }
  const time = german ? `${format(date, 'HH:mm')} Uhr` : format(date, 'hh:mm aaa', { locale });
  const at = german ? 'am' : 'at';
  if (isToday(date)) return `${i18n.get('date.today')} ${at} ${time}`;
  if (isYesterday(date)) return `${i18n.get('date.yesterday')} ${at} ${time}`;
  return `${format(date, 'dd.MM.yyyy')} ${time}`;
}
