import { load } from '@/core/on-demand';
import { defaultOnError, delayedFocus } from '@/core/ui/forms';
import { pressedElement } from '@/core/ui/lastPress';
import { openWhileHere } from '@/navigation/openWhileHere';

/** The search slides in before its field can take the focus. */
const ARRIVAL = 500;

export async function openMobileSearch(): Promise<void> {
  // While the tap is handled: only then does iOS open its keyboard.
  delayedFocus(() => document.getElementById('app-search-input'), ARRIVAL);
  try {
    const fetchPage = async () => (await load('mobileSearch')).createMobileSearchPage();
    await openWhileHere(pressedElement(), fetchPage, (page) => page.show({}));
  } catch (error) {
    defaultOnError(error);
  }
}
