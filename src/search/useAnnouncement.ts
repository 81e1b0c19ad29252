import { useEffect, useState } from 'react';

/** What a live region says. It has to be empty again before it can say the same once more. */
export function useAnnouncement(duration: number) {
  const [announcement, announce] = useState('');
  useEffect(() => {
    if (!announcement) return;
    const timer = setTimeout(() => announce(''), duration);
    return () => clearTimeout(timer);
  }, [announcement, duration]);
  return [announcement, announce] as const;
}
