import { useDebounce } from './hooks';

/** In a region that was empty before, and once the number no longer changes. */
const REST = 300;

/** Tells those who listen to the screen what others see at a glance, such as how much there is in a list. */
export const Announcement = ({ children }: { children: string }) => (
  <output className="sr-only" aria-live="polite">
    {useDebounce(children, REST, '')}
  </output>
);
