import { whilePressed } from '@/core/ui/buttons';
import { NavigationMgr } from './NavigationMgr';

/** Fetches the code of a window and opens it, unless whoever has asked for it has gone on to another page by then. */
export const openWhileHere = <Code>(
  pressed: EventTarget | null | undefined,
  fetchCode: () => Promise<Code>,
  open: (code: Code) => unknown,
): Promise<void> =>
  whilePressed(pressed, async () => {
    const page = getTopPage();
    const code = await fetchCode();
    if (getTopPage() === page) await open(code);
  });

/** Open menus and dialogs stand in the history, too, and may close with the press. */
const getTopPage = () => NavigationMgr.history.findLast(({ id }) => id);
