import { fetchTwice } from '@/core/on-demand';
import { whilePressed } from '@/core/ui/whilePressed';
import { NavigationMgr } from './NavigationMgr';

/** Fetches the code of a window and opens it, unless whoever has asked for it has gone on to another page by then. */
export const openWhileHere = <Code>(
  pressed: EventTarget | null | undefined,
  fetchCode: () => Promise<Code>,
  open: (code: Code) => unknown,
): Promise<void> =>
  whilePressed(pressed, async () => {
    const page = NavigationMgr.getTopPage();
    const code = await fetchTwice(fetchCode);
    if (NavigationMgr.getTopPage() === page) await open(code);
  });
