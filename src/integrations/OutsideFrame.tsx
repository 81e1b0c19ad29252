import { type ComponentPropsWithRef, useEffect, useRef, useState } from 'react';
import { defaultOnError } from '@/core/ui/forms';

/**
 * A page of somebody else. What it has loaded without a connection is an error of the browser, without a word: it
 * begins anew when there is a connection.
 */
export function OutsideFrame({ onLoad, ...attributes }: ComponentPropsWithRef<'iframe'>) {
  const [attempt, setAttempt] = useState(0);
  const isLost = useRef(false);
  useEffect(() => {
    const begin = () => {
      if (isLost.current) setAttempt((count) => count + 1);
      isLost.current = false;
    };
    window.addEventListener('online', begin);
    return () => window.removeEventListener('online', begin);
  }, []);
  return (
    <iframe
      key={attempt}
      {...attributes}
      onLoad={(event) => {
        isLost.current = Boolean(attributes.src) && !navigator.onLine;
        if (isLost.current) defaultOnError({ type: 'req-abort-bad-connection' });
        onLoad?.(event);
      }}
    />
  );
}
