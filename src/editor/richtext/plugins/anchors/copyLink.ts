/*
 * Turns the outcome of copying into a growl, so that a failed copy does not reach callers, who
 * drop the promise.
 */
import { i18n } from '@/core/i18n';
import { copyText } from '@/core/util/clipboard';
import { showGrowl } from '@/design/legacy/Growl';

const TEXTS = 'editor.field.rich-text.plugin.anchor.growl';

/** Copies a text, and says whether that went well. */
export async function copyToClipboard(text: string): Promise<void> {
  // Nothing to copy, so no growl either.
  if (!text) return;
  const isCopied = await copyText(text).then(
    () => true,
    () => false,
  );
  showGrowl(i18n.get(`${TEXTS}.${isCopied ? 'success' : 'error'}`), { type: isCopied ? 'success' : 'error' });
}
