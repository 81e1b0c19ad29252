import { useEffect, useState } from 'react';

/** The address of a picture that did not come. It is asked for again when the connection is back. */
export function useMissing() {
  const [missing, setMissing] = useState<string>();
  useEffect(() => {
    if (!missing) return;
    const askAgain = () => setMissing(undefined);
    window.addEventListener('online', askAgain);
    return () => window.removeEventListener('online', askAgain);
  }, [missing]);
  return [missing, setMissing] as const;
}
