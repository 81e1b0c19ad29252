/*
 * Turns raw media facts (lengths, file names, byte counts and creation dates) into short display
 * texts. The four time formatters share one split into hours, minutes and seconds and differ in
 * their unit, rounding and padding. Both size formatters pick their unit through one helper and
 * screen out sizes that are not positive before calling it. The date label is a hook, since its
 * words come from the text adapter.
 */
import { format, isToday, isValid, isYesterday } from 'date-fns';
import { useMemo } from 'react';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { formatClockTime } from '@/core/text/clockTime';

const UNITS = ['Bytes', 'KB', 'MB', 'GB', 'TB'];

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Whole hours, minutes and seconds; the hours go on counting after a day. */
function splitTime(seconds: number): [hours: number, minutes: number, seconds: number] {
  // Rounding comes before the split so that a carry reaches the higher units: 59.6 becomes 60 and
  // gives [0, 1, 0], never a minute with 60 seconds.
  const whole = Math.round(seconds);
  return [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, whole % 60];
}

/** "00:01:05" */
export function formatDurationPadded(seconds?: number): string {
  // A missing length, zero and NaN all end up as "00:00:00".
  return splitTime(seconds || 0)
    .map(twoDigits)
    .join(':');
}

/** "0:01:05" */
export function formatPlayTime(seconds: number): string {
  const [hours, ...rest] = splitTime(seconds);
  return [hours, ...rest.map(twoDigits)].join(':');
}

/** "1:05", and "1:01:05" after an hour */
export function formatPlaybackTime(milliseconds: number): string {
  // The sign is taken off first and put back below, because flooring a negative number would move
  // it away from zero: -65000 gives "-1:05".
  const [hours, minutes, seconds] = splitTime(Math.floor(Math.abs(milliseconds) / 1000));
  const passed = hours > 0 ? [hours, twoDigits(minutes)] : [minutes];
  return `${milliseconds < 0 ? '-' : ''}${[...passed, twoDigits(seconds)].join(':')}`;
}

/** "02:05 min", and "01:30 h" from an hour on */
export function formatLength(duration: number): string {
  // Floored so that the split agrees with the comparison below. Rounded, 3599.9 would carry to a
  // full hour yet still take the minutes branch and read "00:00 min".
  const [hours, minutes, seconds] = splitTime(Math.floor(duration)).map(twoDigits);
  return duration < 3600 ? `${minutes}:${seconds} min` : `${hours}:${minutes} h`;
}

/** "MP4" of "clip.final.mp4" */
export function fileExtensionLabel(fileName: string): string {
  // A name that ends in a dot gives an empty text, not "OTHER".
  return fileName.includes('.') ? fileName.slice(fileName.lastIndexOf('.') + 1).toUpperCase() : 'OTHER';
}

export function fileNameWithoutExtension(fileName: string): string {
  return fileName.includes('.') ? fileName.slice(0, fileName.lastIndexOf('.')) : fileName;
}

/** In units of a thousand: "1.5 KB" */
export function formatFileSize(bytes: number): string {
  // Written as a negation so that NaN is caught as well as zero and negative sizes.
  if (!(bytes > 0)) return 'n/a';
  const [value, unit] = inUnits(bytes);
  // The conversion to a number drops a trailing zero: "2.0" is shown as 2.
  return `${Number(value)} ${unit}`;
}

/** Always with one decimal: "2.0 MB". Nothing for an unknown size. */
export const formatExactFileSize = (bytes = 0): string => (bytes > 0 ? inUnits(bytes).join(' ') : '');

function inUnits(bytes: number): [value: string, unit: string | undefined] {
  // Three decimal digits make one step: 1500 has a logarithm of about 3.18, a third of which
  // floors to 1, hence "1.5 KB". The cap keeps larger sizes in TB. Expects at least one byte, as a
  // fraction would give a negative index.
  const unit = Math.min(UNITS.length - 1, Math.floor(Math.log10(bytes) / 3));
  return [(bytes / 1000 ** unit).toFixed(1), UNITS[unit]];
}

/** When something was made: "Today, 02:15 pm" */
export function useCreatedTimeLabel(date: string): string {
  const texts = useTexts();
  return useMemo(() => {
    const moment = new Date(date);
    // Has to come before the formatting, since date-fns throws on an invalid date.
    if (!isValid(moment)) return '';
    const time = formatClockTime(moment, i18n.getClientLanguage()?.key === 'de');
    if (isToday(moment)) return `${texts.get('date.today')}, ${time}`;
    if (isYesterday(moment)) return `${texts.get('date.yesterday')}, ${time}`;
    return `${format(moment, 'dd.MM.yyyy')}, ${time}`;
  }, [date, texts]);
}
