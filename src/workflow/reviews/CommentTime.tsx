import { useEffect, useState } from 'react';
import { getClientLanguageKey, initializeDateLocales } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { formatReviewCommentTime } from './commentTime';

const MINUTE = 60_000;

/** Words for times come later than the first page, and nobody is to read them in another language until then. */
export const CommentTime = onDemand(async () => {
  await initializeDateLocales();
  return RunningTime;
});

/** Follows the clock while it is looked at. */
function RunningTime({ date }: { date: string }) {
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
