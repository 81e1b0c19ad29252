import { isToday, isValid, isYesterday } from 'date-fns';
import { dateFormatter } from '@/core/text/dates';
import { fileNameWithoutExtension } from '../../formats';
import type { MediaEntry } from '../../values';
import { getIntlLocale, t } from '../texts';

const DAY: Intl.DateTimeFormatOptions = { month: 'short', day: '2-digit', year: 'numeric' };
const TIME: Intl.DateTimeFormatOptions = { hour: 'numeric', minute: '2-digit' };

/** "Today", "Yesterday" or "14 Dec 2026"; `withTime` adds the time to older days. */
export function formatLibraryDate(value?: string, withTime = false): string {
  const moment = new Date(value ?? '');
  if (!isValid(moment)) return '';
  if (isToday(moment)) return t('date.today');
  if (isYesterday(moment)) return t('date.yesterday');
  const locale = getIntlLocale();
  const date = dateFormatter(locale, DAY).format(moment);
  if (!withTime) return date;
  const time = dateFormatter(locale, TIME).format(moment);
  return `${date} ${t('date.at')} ${time}`;
}

/** What a file is called; one like ".env" has nothing but an extension. */
export const displayName = (fileName: string): string => fileNameWithoutExtension(fileName) || fileName;

/** Leaves out the middle: names of files often differ at their end. */
export function truncateMiddle(text: string, max: number): string {
  const characters = [...text];
  if (characters.length <= max) return text;
  const end = Math.floor((max - 6) / 2);
  return `${characters.slice(0, Math.floor(max / 2)).join('')}...${characters.slice(-end).join('')}`;
}

/** It came while the library was open. */
export const isFreshItem = (created: string | undefined, openingTime: number): boolean =>
  Date.parse(created ?? '') > openingTime;

/** The address of a picture that is just large enough for a tile. */
export function gridThumbnailUrl({
  type,
  thumbnail,
  fileExtension,
  original,
}: MediaEntry): string | undefined {
  const showsOriginal = type === 'image' && !thumbnail && fileExtension.toLowerCase() !== 'svg';
  const rendition = showsOriginal ? original : thumbnail;
  const segments = rendition?.url.split('/') ?? [];
  const start = segments.findLastIndex((segment) => segment === 'upload' || segment === 't_preview');
  if (!rendition || start < 0) return undefined;
  const { width, height } = rendition;
  const isWide = !width || !height || width >= height;
  const density = window.devicePixelRatio > 1 ? 2 : 1;
  segments.splice(start + 1, 0, isWide ? `c_limit,h_${150 * density}` : `c_limit,w_${250 * density}`);
  return segments.join('/');
}
