import { useWindowWidth } from '@/core/react/useWindowWidth';

/** Where the style sheet of the groups page changes to its narrow form, too. */
const WIDE = 768;

export const useIsNarrow = (): boolean => useWindowWidth() < WIDE;
