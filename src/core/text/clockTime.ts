import { format } from 'date-fns';
import { browserDateLocale } from '../i18n';

/** "14:05 Uhr" in German, "02:05 pm" elsewhere. */
export const formatClockTime = (date: Date, isGerman: boolean): string =>
  isGerman ? `${format(date, 'HH:mm')} Uhr` : format(date, 'hh:mm aaa', { locale: browserDateLocale });
