import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { showGrowl } from '@/design/legacy/Growl';

const TEXTS = 'editor.field.rich-text.plugin.anchor.growl';

/** Copies a text, and says whether that went well. */
export async function copyToClipboard(text: string): Promise<void> {
  if (!text) return;
  const isCopied = navigator.clipboard
    ? await navigator.clipboard.writeText(text).then(
        () => true,
        () => false,
      )
    : copyByCommand(text);
  showGrowl(i18n.get(`${TEXTS}.${isCopied ? 'success' : 'error'}`), { type: isCopied ? 'success' : 'error' });
}

/** Browsers have the clipboard on safe pages only. */
function copyByCommand(text: string): boolean {
  const area = DomUtil.createEl('textarea', null, null, {
    style: 'position: fixed; inset: 0 auto auto 0; width: 2em; height: 2em; opacity: 0',
  });
  area.value = text;
  document.body.append(area);
  area.select();
  try {
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    area.remove();
  }
}
