import { textToMarkup } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';

/** Tells that something is done. Notices take markup, and groups and colleagues are called as they like. */
export function useSuccessNotice(): (text: string) => void {
  return (text) => showGrowl(textToMarkup(text), { type: 'success' });
}
