import { useEffect, useRef, useState } from 'react';

/** For the start, so that the change is noticed, and until it has been read out (ms). */
const START = 100;
const END = 2000;
/** Two equal texts in a row would be one for a screen reader. */
const ZERO_WIDTH_SPACE = '\u200B';

/** A text for a live region, and the way to say the next one. */
export function useAnnouncement(): [announcement: string, announce: (text: string) => void] {
  const [announcement, setAnnouncement] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout> | undefined>(undefined);
  const isSecond = useRef(false);
  useEffect(() => () => clearTimeout(timer.current), []);
  const announce = (text: string) => {
    clearTimeout(timer.current);
    setAnnouncement('');
    timer.current = setTimeout(() => {
      setAnnouncement(isSecond.current ? text + ZERO_WIDTH_SPACE : text);
      isSecond.current = !isSecond.current;
      timer.current = setTimeout(() => setAnnouncement(''), END);
    }, START);
  };
  return [announcement, announce];
}
