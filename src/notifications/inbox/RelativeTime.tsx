import { formatDistance } from 'date-fns';
import { useEffect, useReducer } from 'react';
import { dateLocale } from '@/core/i18n';

/** Older times change too seldom for anybody to wait for it. */
const YOUNG = 60 * 60 * 1000;
const INTERVAL = 15_000;

/** How long ago something happened, in words. */
export function RelativeTime({ timestamp }: { timestamp: string }) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const time = Date.parse(timestamp);
  useEffect(() => {
    if (Date.now() - time >= YOUNG) return;
    const timer = setInterval(redraw, INTERVAL);
    return () => clearInterval(timer);
  }, [time]);
  return (
    <time className="relative-time" dateTime={timestamp}>
      {describeDistance(time)}
    </time>
  );
}

function describeDistance(time: number): string {
  if (Number.isNaN(time)) return '';
  // The clocks of platform and device may differ a little.
  const now = Math.max(Date.now(), time);
  return formatDistance(time, now, { addSuffix: true, locale: dateLocale });
}
