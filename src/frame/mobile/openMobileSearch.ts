import { isMissingCode, load } from '@/core/on-demand';
import { defaultOnError, delayedFocus } from '@/core/ui/forms';

/** The search slides in before its field can take the focus. */
const ARRIVAL = 500;

export async function openMobileSearch(): Promise<void> {
  // While the tap is handled: only then does iOS open its keyboard.
  delayedFocus(() => document.getElementById('app-search-input'), ARRIVAL);
  try {
    const { createMobileSearchPage } = await load('mobileSearch');
    const page = await createMobileSearchPage();
    await page.show({});
  } catch (error) {
    defaultOnError(isMissingCode(error) ? { type: 'req-abort-bad-connection' } : error);
  }
}
