import { useEffect, useState } from 'react';
import { debounce } from '../util/common';

const RESIZE_PAUSE = 100;

/** The width of the window, once the user has stopped changing it. */
export function useWindowWidth(): number {
  const [width, setWidth] = useState(window.innerWidth);
  useEffect(() => {
    const follow = debounce(() => setWidth(window.innerWidth), RESIZE_PAUSE);
    window.addEventListener('resize', follow);
    return () => window.removeEventListener('resize', follow);
  }, []);
  return width;
}
