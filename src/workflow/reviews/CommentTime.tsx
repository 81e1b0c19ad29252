import { useEffect, useState } from 'react';
import { getClientLanguageKey } from '@/core/i18n';
import { formatReviewCommentTime } from './commentTime';

const MINUTE = 60_000;

/** Follows the clock while it is looked at. */
export function CommentTime({ date }: { date: string }) {
  const [, setTicks] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => setTicks((ticks) => ticks + 1), MINUTE);
    return () => clearInterval(timer);
  }, []);
  const moment = new Date(date);
  if (Number.isNaN(moment.getTime())) return null;
  const isGerman = getClientLanguageKey().startsWith('de');
  return <time dateTime={date}>{formatReviewCommentTime(isGerman, moment)}</time>;
}
