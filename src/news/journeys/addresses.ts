import { usePageRouter } from '@/navigation/pages/PageHostRouter';

export const NAVIGATOR_PATH = '/journey-navigator';

/** Reads which journey a page shows, and the step to which it scrolls. */
export function useJourneyAddress(): { journeyId?: string; stepId?: string } {
  const segments = usePageRouter().path.split('/').filter(Boolean);
  const after = (name: string) => {
    const position = segments.indexOf(name);
    return position < 0 ? undefined : segments[position + 1];
  };
  return {
    journeyId: segments.includes('detail-view') ? after('detail-view') : after('journey-navigator'),
    stepId: segments.includes('steps') ? segments.at(-1) : undefined,
  };
}
