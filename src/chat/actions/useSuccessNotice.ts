import { useGrowl } from '@/core/adapters';
import { textToMarkup } from '@/core/util/html';

/** Tells that something is done. Notices take markup, and groups and colleagues are called as they like. */
export function useSuccessNotice(): (text: string) => void {
  const growl = useGrowl();
  return (text) => growl.show(textToMarkup(text), { type: 'success' });
}
