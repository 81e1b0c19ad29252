import { useLayoutEffect, useRef } from 'react';

/**
 * For what arrives later: it goes where the component stands by then, such as a row that was moved, and nowhere
 * when the component has gone.
 */
export function useWhileMounted<Value>(receive: (value: Value) => void): (value: Value) => void {
  const latest = useRef<typeof receive>(undefined);
  useLayoutEffect(() => {
    latest.current = receive;
    return () => {
      latest.current = undefined;
    };
  });
  return (value) => latest.current?.(value);
}
