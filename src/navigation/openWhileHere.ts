import { whilePressed } from '@/core/ui/buttons';
import { NavigationMgr } from './NavigationMgr';

/** Fetches the code of a window and opens it, unless whoever has asked for it has gone on to something else by then. */
export const openWhileHere = <Code>(
  pressed: EventTarget | null | undefined,
  fetchCode: () => Promise<Code>,
  open: (code: Code) => unknown,
): Promise<void> =>
  whilePressed(pressed, async () => {
    const page = NavigationMgr.getTopPage();
    const request = {};
    NavigationMgr.latestRequest = request;
    const code = await fetchCode();
    if (NavigationMgr.getTopPage() === page && NavigationMgr.latestRequest === request) await open(code);
  });
