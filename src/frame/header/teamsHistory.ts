import type { HistoryAction } from '@/navigation/history';

/** The visited paths around the current one, which is the last of `back`. */
export interface TeamsHistory {
  back: string[];
  forward: string[];
}

/** A step that fits neither side, such as a jump over several pages, changes nothing. */
export function followHistory(
  { back, forward }: TeamsHistory,
  step: { action: HistoryAction; path: string },
): TeamsHistory {
  const { action, path } = step;
  if (action === 'push') return { back: [...back, path], forward: [] };
  if (action === 'replace') return { back: [...back.slice(0, -1), path], forward };
  if (back.length > 1 && back.at(-2) === path) {
    return { back: back.slice(0, -1), forward: [back.at(-1) as string, ...forward] };
  }
  if (forward[0] === path) {
    return { back: [...back, path], forward: forward.slice(1) };
  }
  return { back, forward };
}
