import { textToMarkup } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';

/** Tells that something is done. Notices take markup, and groups and colleagues are called as they like. */
export const showSuccess = (text: string) => showGrowl(textToMarkup(text), { type: 'success' });
